// Tells ffmpeg's denoiser what the noise of a recording sounds like, learnt from a pause in it.
import { runFfmpeg } from '../ffmpeg/ffmpeg';
import { heardStretch } from '../sources/heard-track';
import { START_ALIGNMENT } from './prepared-sound';
import { floorAndSpeech, pieceLevels, type Range } from './sound-levels';

/** Left to itself the denoiser takes most hiss for sound and hardly touches it. */
const OWN_TRACKING = /nf=(-\d+):tn=1/g;
/** dB of a noise that the floors in the filters fit. */
const FITTING_NOISE = -29;
const FLOOR = { min: -80, max: -20 };

const PIECES_PER_SECOND = 20;
/** In pieces. */
const PAUSE = 10;
/** dB between the loudest and the softest piece of a noise; words vary by 20 and more. */
const STEADY = 8;
/** dB below which nobody hears a noise; digital silence between two sounds teaches nothing. */
const INAUDIBLE = -80;
/** dB between a pause and the speech. What lies closer may be music. */
const CONTRAST = 8;
/** Seconds on both sides of the stretch, so that the parts of a divided clip learn from the same pause. */
const AROUND = 30;

/** The filters with the learnt noise; unchanged when the recording has no pause to learn from. */
export async function fitToNoise(chain: string, file: string, range: Range): Promise<string> {
  const preFilter = chain.slice(0, chain.indexOf('afftdn='));
  try {
    const noise = await learnNoise(file, preFilter, range);
    if (!noise) return chain;
    return chain.replaceAll(OWN_TRACKING, (_, usual: string) => {
      const floor = Number(usual) + noise.level - FITTING_NOISE;
      const fitting = Math.min(FLOOR.max, Math.max(FLOOR.min, floor));
      return `nf=${fitting.toFixed(1)}:nt=custom:bn=${noise.bands}`;
    });
  } catch (error) {
    console.warn('próbka szumu:', (error as Error).message);
    return chain;
  }
}

async function learnNoise(file: string, preFilter: string, { ss, t }: Range) {
  const start = Math.max(0, ss - AROUND);
  const listened = { ss: start, t: t && ss + t + AROUND - start };
  const pieces = `${START_ALIGNMENT},aresample=48000,${preFilter}asetnsamples=${48_000 / PIECES_PER_SECOND}`;
  const pause = quietestPause(await pieceLevels(file, pieces, listened));
  if (!pause) return null;
  const log = await runFfmpeg([
    ...(await heardStretch(file, start + pause.piece / PIECES_PER_SECOND, PAUSE / PIECES_PER_SECOND)),
    '-vn',
    '-af',
    `aresample=48000,${preFilter}aformat=channel_layouts=mono,asetnsamples=1200,asendcmd=c='0 afftdn sn start;0.45 afftdn sn stop',afftdn`,
    '-f',
    'null',
    '-',
  ]);
  // How loud the noise is in each of the denoiser's 15 bands.
  const bands = /\] bn=((?:-?[\d.]+ ){14}-?[\d.]+)/.exec(log)?.[1];
  return bands ? { level: pause.level, bands: bands.replaceAll(' ', '|') } : null;
}

/** By the levels of pieces that follow each other; null when nothing stands out from the speech. */
export function quietestPause(levels: number[]): { piece: number; level: number } | null {
  const speech = floorAndSpeech(levels)?.speech;
  if (speech === undefined) return null;
  let quietest = { piece: 0, level: speech - CONTRAST };
  for (let piece = 0; piece + PAUSE <= levels.length; piece++) {
    const heard = levels.slice(piece, piece + PAUSE);
    const softest = Math.min(...heard);
    if (softest < INAUDIBLE || Math.max(...heard) - softest > STEADY) continue;
    const power = heard.reduce((sum, level) => sum + 10 ** (level / 10), 0) / PAUSE;
    const level = 10 * Math.log10(power);
    if (level < quietest.level) quietest = { piece, level };
  }
  return quietest.level < speech - CONTRAST ? quietest : null;
}
