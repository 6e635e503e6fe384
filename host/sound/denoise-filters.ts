// What noise removal does to a sound, as a chain of ffmpeg's filters for each of its modes.
import type { DenoiseMode } from '../../common/bridge';
import { fitToNoise } from './noise-profile';
import { gateThreshold, type Range } from './sound-levels';

/** "{thr}" stands for the threshold of the gate, which is measured for each sound. */
export const DENOISE_FILTERS: Record<DenoiseMode, string> = {
  std: 'afftdn=nf=-25:tn=1',
  strong: 'afftdn=nr=30:nf=-25:tn=1,afftdn=nr=12:nf=-30:tn=1',
  wind: 'highpass=f=200:p=2,highpass=f=120:p=2,afftdn=nr=20:nf=-25:tn=1',
  voice: 'highpass=f=80:p=2,lowpass=f=12000,afftdn=nr=16:nf=-25:tn=1',
  gate: 'highpass=f=70:p=2,afftdn=nf=-25:tn=1,agate=threshold={thr}:ratio=8:attack=10:release=260:range=0.02',
  voiceonly:
    'highpass=f=150:p=2,highpass=f=150:p=2,lowpass=f=9000,afftdn=nr=26:nf=-25:tn=1,afftdn=nr=12:nf=-30:tn=1,agate=threshold={thr}:ratio=9:attack=10:release=240:range=0.015',
};

const RATE = 48_000;
/** By which each denoiser in a chain hands its sound on too late. */
const DELAY_SAMPLES = 1200;

/** The mode that a request means, null for none. */
export function denoiseMode(wanted: unknown): DenoiseMode | null {
  const mode = wanted === true ? 'std' : String(wanted);
  return Object.hasOwn(DENOISE_FILTERS, mode) ? (mode as DenoiseMode) : null;
}

/** The mode's filters with all that is measured for this stretch of the file. Its sound keeps its place in time. */
export async function denoiseFilter(mode: DenoiseMode, file: string, range: Range): Promise<string> {
  let chain = await fitToNoise(DENOISE_FILTERS[mode], file, range);
  if (chain.includes('{thr}')) {
    const threshold = await gateThreshold(file, chain.split(',agate=')[0], range);
    if (!range.t)
      console.log(`próg bramki: ${threshold.toFixed(4)} (${(20 * Math.log10(threshold)).toFixed(1)} dB)`);
    chain = chain.replaceAll('{thr}', threshold.toFixed(4));
  }
  const delay = DELAY_SAMPLES * (chain.split('afftdn=').length - 1);
  return `aresample=${RATE},apad=pad_len=${delay},${chain},atrim=start_sample=${delay},asetpts=N/SR/TB`;
}
