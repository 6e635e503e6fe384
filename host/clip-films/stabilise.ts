// Makes the film that a stabilised clip, or one in smooth slow motion, plays instead of its source.
import { join } from 'node:path';
import type { StabiliseOptions } from '../../common/bridge';
import { isTooLong } from '../../common/smooth-slow-motion';
import { evenSizeFilter } from '../ffmpeg/encoders';
import { filtryBinarki, hasFilter } from '../ffmpeg/filters';
import { longJob, partOf, type Step } from '../ffmpeg/long-job';
import { otherTracksOff } from '../sources/heard-track';
import { probe } from '../sources/probe';
import { plynneZwolnienie } from './smooth';
import { STAB_PARAMS, stabilizujPlik, type Strength } from './steady';
import { state } from '../state';
import { STRETCH_MIN } from '../ffmpeg/stretch-args';
import { M } from '../texts';
import { tonemapFilter } from '../sources/tone-mapping';
import { milliseconds, shortHash, sourceKey, whileUnchanged, workFile } from '../files/work-file';

/**
 * The wanted rate is rounded and then held within these limits: 10 becomes 24, and 300 becomes
 * 240.
 */
const FPS = { min: 24, max: 240 };

/** Share of the job that is done when the film is steady and the new frames are still to come. */
const STEADY_BY = 0.3;

/** Answers the path of an MP4 file that is as long as the stretch. */
export const stabilise = (options: StabiliseOptions): Promise<string> =>
  longJob('clip', options.filePath, (step) => make(options, step));

/**
 * Steadying alone ends early. For slow motion the new frames are drawn from the source or, when a
 * strength is given too, from the steady film that is made first.
 */
async function make(options: StabiliseOptions, step: Step): Promise<string> {
  const { filePath, hasAudio, smooth } = options;
  const start = Math.max(0, options.start);
  const duration = Math.max(STRETCH_MIN, options.duration);
  const stretch = { filePath, start, duration, hasAudio };
  // A strength that is no key of the table itself counts as none; names that objects inherit, such
  // as "toString", don't pass either.
  const strength = Object.hasOwn(STAB_PARAMS, options.strength) ? (options.strength as Strength) : null;
  const fpsOut = smooth > 0 ? Math.min(FPS.max, Math.max(FPS.min, Math.round(smooth))) : 0;
  if (!fpsOut) return stabilizujPlik({ ...stretch, strength: strength ?? 'std' }, step);

  if (isTooLong(duration)) throw new Error(M('errSmoothTooLong'));
  const filters = await filtryBinarki();
  const lacking = ['minterpolate', 'tpad'].find((name) => !hasFilter(filters, name));
  if (lacking) throw new Error(M('errNoFilter') + lacking);

  const source = await sourceKey(filePath);
  // Steadying probes the film and maps its tones on its own, so only the way without it needs the
  // probe here.
  const info = strength ? null : await probe(filePath);
  const toneMap = tonemapFilter(info, filters);
  // The file's name comes from this key, so a new setting that changes the picture must go in
  // here, or two different films would share a path. The rate is in it as rounded: 59.7 and 60
  // give the same film.
  const key = [
    'plynne2',
    source,
    ...milliseconds(start, duration),
    strength ?? 'none',
    fpsOut,
    ...(toneMap ? ['tm1'] : []),
    ...(await otherTracksOff(filePath)),
  ];
  const path = join(state.TEMP_DIR, `zx_stab_${shortHash(key.join('|'), 12)}.mp4`);
  return workFile(path, async (out) => {
    if (!strength) {
      // Steps that aren't needed are dropped before joining, as an empty one would leave a stray
      // comma in the filter chain.
      const pre = [evenSizeFilter(info), toneMap].filter(Boolean).join(',');
      return whileUnchanged([filePath], () => plynneZwolnienie({ ...stretch, fpsOut, pre, out }, step));
    }
    const steady = await stabilizujPlik({ ...stretch, strength }, partOf(step, 0, STEADY_BY));
    // The steady film holds just the stretch, so it is read from 0: with a start of 0.5, using
    // that again would skip half a second. Its size and tones are already settled, hence the empty
    // `pre` below.
    const whole = { filePath: steady, start: 0, duration, hasAudio };
    return plynneZwolnienie({ ...whole, fpsOut, pre: '', out }, partOf(step, STEADY_BY, 1 - STEADY_BY));
  });
}
