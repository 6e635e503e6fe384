// Tells from what a film's file holds whether the window can play it.
import type { MediaInfo } from '../../common/bridge';

/** Video codecs that the preview decodes itself. */
export const _SUPPORTED_CODECS = ['h264', 'vp8', 'vp9', 'av1', 'mjpeg', 'png', 'gif', 'theora'];
const DEEP_PIXELS = /1[02][lb]e|p010/;
const HDR_TRANSFERS = ['arib-std-b67', 'smpte2084'];

export const _is10bit = ({ pixFmt }: MediaInfo): boolean => DEEP_PIXELS.test(pixFmt);

/** Also true for 8-bit files: without tone mapping their colours look washed out. */
export const _isHdr = ({ colorTransfer }: MediaInfo): boolean =>
  HDR_TRANSFERS.includes(colorTransfer.toLowerCase());

export function _needsTranscode(info: MediaInfo): boolean {
  if (!info.hasVideo) return false;
  if (info.codec && !_SUPPORTED_CODECS.includes(info.codec)) return true;
  return _is10bit(info) || _isHdr(info);
}

/** Like "HEVC 10-bit HDR". */
export function codecName(info: MediaInfo): string {
  const depth = _is10bit(info) ? ' 10-bit' : '';
  return `${info.codec.toUpperCase() || '?'}${depth}${_isHdr(info) ? ' HDR' : ''}`;
}
