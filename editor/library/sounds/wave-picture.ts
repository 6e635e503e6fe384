// The sound of a file as a small picture for its tile.
import type { MediaItem } from '../../model/types';

const SVG = 'http://www.w3.org/2000/svg';
const BARS = 40;
const HEIGHT = 100;
/** Silence is a thin line. */
const LOWEST = 0.03;

/** The loudest peak of each bar, 1 for the loudest of all. */
function waveBars(waveform: Float32Array, count: number): number[] {
  const bars = Array.from({ length: count }, (_, i) => {
    const from = Math.floor((i * waveform.length) / count);
    const to = Math.max(from + 1, Math.floor(((i + 1) * waveform.length) / count));
    return waveform.subarray(from, to).reduce((highest, peak) => Math.max(highest, peak), 0);
  });
  const loudest = Math.max(...bars);
  return loudest > 0 ? bars.map((bar) => bar / loudest) : bars;
}

/** Null until the sound has been read. */
export function wavePicture({ waveform }: MediaItem): SVGElement | null {
  if (!waveform?.length) return null;
  const lines = waveBars(waveform, BARS).map((bar, i) => {
    const half = (Math.max(LOWEST, bar) * HEIGHT) / 2;
    return `M${i + 0.5} ${(HEIGHT / 2 - half).toFixed(1)}v${(2 * half).toFixed(1)}`;
  });
  const picture = document.createElementNS(SVG, 'svg');
  picture.setAttribute('class', 'tile-wave');
  picture.setAttribute('viewBox', `0 0 ${BARS} ${HEIGHT}`);
  picture.setAttribute('preserveAspectRatio', 'none');
  const path = document.createElementNS(SVG, 'path');
  path.setAttribute('d', lines.join(''));
  picture.append(path);
  return picture;
}
