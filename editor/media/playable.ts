// Tells from what a file holds whether the window can play it.
import type { MediaInfo } from '../../common/bridge';

/** Video codecs that the preview decodes itself. */
const _SUPPORTED_CODECS = ['h264', 'vp8', 'vp9', 'av1', 'mjpeg', 'png', 'gif', 'theora'];
/** Sounds that the window plays. The others stay silent beside a picture, without an error. */
const PLAYED_SOUND = /^(aac|mp3|opus|vorbis|flac|pcm_\w+)$/;
const DEEP_PIXELS = /1[02][lb]e|p010/;
/** Red, green and blue, as some screen recorders store them: the window would take them for brightness and colours. */
const RGB_PIXELS = /^gbr/;
const HDR_TRANSFERS = ['arib-std-b67', 'smpte2084'];

/** As ffmpeg names them, with an "a" for alpha among the colours. */
const TRANSPARENT_PIXELS = /^(yuva|gbrap|rgba|bgra|argb|abgr|ya\d)/;

/** The copies that are made for the window have none of it. */
export const isTransparent = ({ pixFmt }: MediaInfo): boolean => TRANSPARENT_PIXELS.test(pixFmt);

const _is10bit = ({ pixFmt }: MediaInfo): boolean => DEEP_PIXELS.test(pixFmt);

/** Also true for 8-bit files: without tone mapping their colours look washed out. */
export const _isHdr = ({ colorTransfer }: MediaInfo): boolean =>
  HDR_TRANSFERS.includes(colorTransfer.toLowerCase());

export function _needsTranscode(info: MediaInfo): boolean {
  if (!info.hasVideo) return false;
  if (info.codec && !_SUPPORTED_CODECS.includes(info.codec)) return true;
  return _is10bit(info) || _isHdr(info) || RGB_PIXELS.test(info.pixFmt);
}

export const hasForeignSound = ({ audioCodec, soundOff }: MediaInfo): boolean =>
  soundOff || (audioCodec !== '' && !PLAYED_SOUND.test(audioCodec));

/** What the user is told to be converted: "HEVC 10-bit HDR", or "AC3" when only the sound can't be played. */
export function codecName(info: MediaInfo): string {
  if (hasForeignSound(info) && !_needsTranscode(info)) return info.audioCodec.toUpperCase();
  const depth = _is10bit(info) ? ' 10-bit' : '';
  return `${info.codec.toUpperCase() || '?'}${depth}${_isHdr(info) ? ' HDR' : ''}`;
}
