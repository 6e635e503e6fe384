// What a media file holds, read with ffprobe.
import type { MediaInfo } from '../../common/bridge';
import { whileAnswering } from '../../desktop/silent-drives';
import { runFfmpeg, secondsDone } from '../ffmpeg/ffmpeg';
import { isCutShort } from './cut-short';
import { heardTrack, isSwitchedOff } from './heard-track';
import { answersByFile } from '../files/answers-by-file';
import { fileExists } from '../files/read-files';
import { isPlaylist } from './playlist';
import { fileReport, readReport, type Report, type Stream } from './report';

/** The page's question: it may name files, but no other inputs of ffmpeg. Rejects when the drive falls silent. */
export async function probe(path: string): Promise<MediaInfo | null> {
  if (!(await fileExists(path))) return null;
  // A failure may have been the tool's own.
  return (await fileInfo(path)) ?? whileAnswering(path, () => probeMedia(path));
}

/** Null when there is nothing to read. `input` is a path or a "concat:" of the host's own making. */
export async function probeMedia(input: string, asked = readReport(input)): Promise<MediaInfo | null> {
  try {
    const report = await asked;
    const container = report?.format?.format_name ?? '';
    if (report?.code !== 0 || isPlaylist(container)) return null;
    const info = readProbe(report);
    if (BARE_SOUND.test(container) || isWithoutLength(info) || isLateSound(info))
      return await withRealLength(input, info);
    if (!MP4.test(container) || !(await isCutShort(input))) return info;
    return { ...info, end: (await withRealLength(input, info)).duration };
  } catch {
    return null;
  }
}

/** Asks once for each state of a file. */
export const fileInfo = answersByFile((path) => probeMedia(path, fileReport(path)));

/** These may hold no length, and ffprobe's guess from the first seconds can be many times off. */
const BARE_SOUND = /^(aac|mp3)$/;
const MP4 = /^mov,mp4/;
/** Like what browsers record. */
const isWithoutLength = ({ duration, hasVideo, hasAudio }: MediaInfo): boolean =>
  duration === 0 && (hasVideo || hasAudio);
/** Seconds by which a right length may differ from the measured one. */
const LENGTH_TOLERANCE = 0.1;
/** Pieces cut out of a sound may tell the length of the whole. */
const isLateSound = ({ start, hasVideo, isCover }: MediaInfo): boolean =>
  start > LENGTH_TOLERANCE && (!hasVideo || isCover);

async function withRealLength(input: string, info: MediaInfo): Promise<MediaInfo> {
  // Reads through the file without decoding it: an hour of sound takes less than a second. "V" leaves out covers.
  // ffmpeg tells when the last packet begins, and those of a recorded voice are long: each is told to begin at its end.
  const streams = '-map 0:V? -map 0:a? -c copy -bsf setts=ts=TS+DURATION -f null -'.split(' ');
  const log = await runFfmpeg(['-i', input, ...streams]);
  const duration = secondsDone(log) ?? 0;
  return duration > 0 && Math.abs(duration - info.duration) > LENGTH_TOLERANCE ? { ...info, duration } : info;
}

const isCover = (stream: Stream): boolean => stream.disposition?.attached_pic === 1;

/** Matroska, and pieces cut out of MP4 films, count the length from 0, wherever the film begins. */
function lengthFrom(start: number, end: number, container = '', tracks: (Stream | undefined)[]): number {
  if (container.includes('matroska')) return Math.max(0, end - start);
  const ends = tracks.flatMap((track) => (track ? Number(track.start_time) + Number(track.duration) : []));
  return Math.min(end, Math.max(start, ...ends) - start) || end;
}

export function readProbe(report: Report): MediaInfo {
  const streams = report.streams ?? [];
  const container = report.format?.format_name;
  const pictures = streams.filter((stream) => stream.codec_type === 'video');
  const video = pictures.find((stream) => !isCover(stream)) ?? pictures[0];
  const sounds = streams.filter((stream) => stream.codec_type === 'audio');
  const audio = heardTrack(sounds, container);
  const start = Number(report.format?.start_time) || 0;
  const end = Number(report.format?.duration) || 0;
  return {
    duration: start > 0 ? lengthFrom(start, end, container, [video, audio]) : end,
    start,
    pictureStart: Math.max(0, Number(video?.start_time) - start || 0),
    width: video?.width ?? 0,
    height: video?.height ?? 0,
    ...frameRate(video?.r_frame_rate),
    nbFrames: Math.trunc(Number(video?.nb_frames)) || 0,
    hasVideo: !!video,
    isCover: !!video && isCover(video),
    hasAudio: !!audio,
    codec: (video ?? audio)?.codec_name ?? '',
    audioCodec: audio?.codec_name ?? '',
    soundOff: !!audio && isSwitchedOff(audio, container),
    audioLayout: audio?.channel_layout ?? '',
    // VP8 and VP9 hold their transparency in a stream of its own.
    pixFmt: video?.tags?.alpha_mode === '1' ? 'yuva420p' : (video?.pix_fmt ?? ''),
    fieldOrder: video?.field_order ?? '',
    timeBase: video?.time_base ?? '',
    sar: video?.sample_aspect_ratio ?? '',
    rotation: video ? rotacjaZProbe(video) : 0,
    colorTransfer: video?.color_transfer ?? '',
    colorPrimaries: video?.color_primaries ?? '',
    colorSpace: video?.color_space ?? '',
    colorRange: video?.color_range ?? '',
  };
}

/** Of films with uneven times, as screens and browsers are recorded, the fraction tells the unit of these times. */
const FPS_MAX = 240;
/** Fine enough for them. */
export const FPS_UNEVEN = 60;

function frameRate(fraction = ''): Pick<MediaInfo, 'fps' | 'fpsRat'> {
  const [n = 0, d = 0] = fraction.split('/').map(Number);
  if (!(n > 0 && d > 0)) return { fps: 30, fpsRat: '' };
  if (n / d > FPS_MAX) return { fps: FPS_UNEVEN, fpsRat: '' };
  return { fps: Math.round((n / d) * 100) / 100, fpsRat: `${n}/${d}` };
}

/** Degrees clockwise that a decoded frame must be turned to stand upright. */
export function rotacjaZProbe(stream: Stream): MediaInfo['rotation'] {
  const matrix = (Array.isArray(stream.side_data_list) ? stream.side_data_list : []).find(
    (data) =>
      Number.isFinite(data.rotation) && /display\s*matrix/i.test(data.side_data_type ?? 'Display Matrix'),
  );
  const tag = stream.tags?.rotate;
  // The matrix turns counter-clockwise, the older tag clockwise.
  const clockwise = matrix ? -matrix.rotation! : tag ? Number(tag) : 0;
  if (!Number.isFinite(clockwise)) return 0;
  const turned = (Math.round(clockwise / 90) * 90) % 360;
  return ((turned + 360) % 360) as MediaInfo['rotation'];
}
