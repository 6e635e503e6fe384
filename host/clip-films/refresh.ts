// Makes old footage look better: a few seconds to compare, or a new film for the library.
import { basename, extname, join } from 'node:path';
import type { MediaInfo, RefreshOptions, RefreshResult } from '../../common/bridge';
import { DVD_EXT, VIDEO_EXT } from '../../common/media-endings';
import { refreshParams, sampleLength } from '../../common/refresh-params';
import { ulamek } from '../export/copy-plan';
import { mfAudioArgs, mfEncoderArgs } from '../ffmpeg/encoders';
import { bezpiecznaNazwaPliku } from '../files/file-name';
import { filtryBinarki, type Filters } from '../ffmpeg/filters';
import { ffmpegStep, longJob, type Step } from '../ffmpeg/long-job';
import { otherTracksOff } from '../sources/heard-track';
import { existingProject, recordingsDir } from '../projects/media-folder';
import { endingOf } from '../files/paths';
import { probeMedia } from '../sources/probe';
import { fileExists } from '../files/read-files';
import { buildRefreshArgs, refreshFilter, refreshOutSize } from './refresh-args';
import { state } from '../state';
import { M } from '../texts';
import { milliseconds, shortHash, sourceKey, whileUnchanged, workFile } from '../files/work-file';

/** On the x264 scale; better than working files, as the film will be edited. */
const QUALITY = 15;
/** Of the picture before only what every film needs. */
const UNTOUCHED = refreshParams({ denoise: 0, sharpen: 0, scale: 'keep', deinterlace: 'off' });
/** Characters; a long film with damaged pictures fills a log without end. */
const LOG_MAX = 10_000;

export const refresh = (options: RefreshOptions): Promise<RefreshResult> =>
  longJob('refresh', options.src, (step) => make(options, step));

async function make(o: RefreshOptions, step: Step): Promise<RefreshResult> {
  const { src } = o;
  const info = await readFilm(src);
  const filters = await filtryBinarki();
  const params = refreshParams(o.params);
  const filter = refreshFilter(params, info, filters);
  const size = refreshOutSize(params, info);
  const { start, duration } = stretchOf(o, info);

  const source = [await sourceKey(src), ...milliseconds(start, duration), size.height];
  const tracks = await otherTracksOff(src);
  const keyOf = (chain: string) => shortHash([...source, chain, ...tracks].join('|'), 10);
  const videoArgs = mfEncoderArgs({ ...size, fps: info.fps }, QUALITY);
  const sound = o.sample ? { audioArgs: [], noAudio: true } : { audioArgs: mfAudioArgs() };

  const render = (path: string, chain: string, length = duration || info.duration): Promise<string> =>
    workFile(path, async (out) => {
      const stretch = { start: start - EARLY, duration };
      const args = buildRefreshArgs({
        src,
        out,
        tracks,
        ...stretch,
        filter: chain,
        info,
        videoArgs,
        ...sound,
      });
      await whileUnchanged([src], () =>
        ffmpegStep(step, args, length, { maxLog: LOG_MAX }).catch((error: Error) => {
          throw withFilters(error, chain, filters);
        }),
      );
    });

  if (o.sample) {
    const temp = (name: string, chain: string) => join(state.TEMP_DIR, `${name}_${keyOf(chain)}.mp4`);
    const before = refreshFilter(UNTOUCHED, info, filters);
    // Done in a moment: the bar is for the other one.
    const orig = await render(temp('zx_refresh_orig', before), before, 0);
    const out = await render(temp('zx_refresh', filter), filter);
    return { out, orig, filter, ...size };
  }
  const folder = await recordingsDir(await existingProject(o.projectPath));
  const name = bezpiecznaNazwaPliku(o.name || basename(src, extname(src)));
  const out = await render(join(folder, `${name} [${keyOf(filter)}].mp4`), filter);
  return { out, filter, ...size, start };
}

async function readFilm(src: string): Promise<MediaInfo> {
  if (!(await fileExists(src))) throw new Error(M('errRefreshNoFile'));
  if (![...VIDEO_EXT, ...DVD_EXT].includes(endingOf(src))) throw new Error(M('errRefreshKind'));
  const info = await probeMedia(src);
  if (!info?.hasVideo) throw new Error(M('errRefreshNoFilm'));
  return info;
}

/** Pictures. */
const ROUNDING = 1e-3;
/** Seconds: many files round the times of their pictures, and ffmpeg drops one that begins too early. */
const EARLY = 0.001;

/**
 * The seconds to read, a `duration` of 0 means all. They begin with the picture that is seen at the asked start: cuts
 * lie between two pictures, and a clip would begin with one of another scene if the new film's came a little later.
 */
function stretchOf(o: RefreshOptions, { fps, fpsRat }: MediaInfo): { start: number; duration: number } {
  const length = o.sample ? sampleLength(o.duration) : Math.max(0, o.duration ?? 0);
  if (length === 0) return { start: 0, duration: 0 };
  const from = Math.max(0, o.start ?? 0);
  const rate = ulamek(fpsRat) || fps;
  const start = Math.floor(from * rate + ROUNDING) / rate;
  return { start, duration: length + from - start };
}

/** Builds of ffmpeg differ in their filters: the failure says what was asked for, and whether it is there. */
function withFilters(error: Error, chain: string, filters: Filters): Error {
  const [first, ...log] = error.message.split('\n');
  if (log.length === 0) return error;
  const name = /No such filter: '([^']+)'/.exec(error.message)?.[1];
  const listed = name && filters ? `, ${name} ${filters.has(name) ? 'NA liście' : 'nie na liście'}` : '';
  const known = filters ? `${filters.size} pozycji${listed}` : 'brak';
  // Not at the end: there ffmpeg says what is wrong.
  const facts = `[filtry: ${chain || '—'}] [lista filtrów binarki: ${known}]`;
  return new Error([first, facts, ...log].join('\n'), { cause: error });
}
