// Draws the waves of clips into their blocks, as vectors: a canvas would be a layer of the window by itself, and hundreds of them would slow the playhead down.
import { _clipNode } from './block-place';
import { clamp, toTenths } from '../../base/values/numbers';
import { inAfter } from '../../model/clips/clip-span';
import { isCompound, mediaById } from '../../model/clips/clips';
import type { Clip, MediaItem, TimelineTrack } from '../../model/types';
import { timeToX } from './scale';
import { state } from '../state';
import {
  _compoundWaveFn,
  _ensureWave,
  _waveSrc,
  _waveVal,
  waveLook,
  wavePeaks,
  type Amplitude,
} from './wave-source';

/** Pixels; longer clips are only drawn around the view. */
const MAX_WIDTH = 8000;
const HEIGHT = { strip: 26, full: 38 };

const BAR_STEP = 2;
/** Half a bar's width: the line of a bar that begins with a pixel. */
const BAR_MIDDLE = 0.75;
const DOT_STEP = 5;
const DOT_TOP = 2.5;

export const hasPartialWave = ({ duration }: Clip): boolean => timeToX(duration) > MAX_WIDTH;

/** The drawn part of a clip, in pixels from its start. */
function spanOf(clip: Clip): { from: number; to: number; clipWidth: number } {
  const clipWidth = Math.max(4, Math.floor(timeToX(clip.duration)));
  if (clipWidth <= MAX_WIDTH) return { from: 0, to: clipWidth, clipWidth };
  const left = timeToX(clip.start);
  const from = Math.floor(clamp(state.drawn.from - left, 0, clipWidth));
  const to = Math.ceil(clamp(state.drawn.to - left, from, from + MAX_WIDTH));
  return { from, to: Math.min(to, clipWidth), clipWidth };
}

const path = (className: string, d: string): string => (d ? `<path class="${className}" d="${d}"/>` : '');

/** `loudness` is asked by the pixel of the drawing. */
function bars(width: number, height: number, loudness: (x: number) => number): string {
  let [fitting, tooLoud, dots] = ['', '', ''];
  let lastDot = -Infinity;
  for (let x = 0; x < width; x += BAR_STEP) {
    const value = loudness(x);
    if (value <= 1) {
      const bar = toTenths(Math.max(1, value * height));
      fitting += `M${x + BAR_MIDDLE} ${toTenths((height - bar) / 2)}v${bar}`;
      continue;
    }
    tooLoud += `M${x + BAR_MIDDLE} 0v${height}`;
    if (x - lastDot < DOT_STEP) continue;
    lastDot = x;
    dots += `M${x + BAR_MIDDLE} ${DOT_TOP}h0`;
  }
  return (
    path('wave-bars', fitting) +
    path('wave-bars too-loud', tooLoud) +
    path('wave-dots', dots) +
    path('wave-dots cores', dots)
  );
}

/** Compound clips have no media of their own. */
function _drawWave(wave: SVGElement, clip: Clip, media: MediaItem | undefined): void {
  const { from, to, clipWidth } = spanOf(clip);
  const height = HEIGHT[wave.classList.contains('strip') ? 'strip' : 'full'];
  wave.style.left = `${from}px`;
  wave.style.width = `${to - from}px`;
  wave.style.height = `${height}px`;

  const source = isCompound(clip) ? null : _waveSrc(clip, media);
  wave.classList.toggle('denoised', !!source?.denoised);
  let amplitude: Amplitude;
  if (source) amplitude = (time, length) => _waveVal(clip, source, time, length);
  else if (isCompound(clip)) amplitude = _compoundWaveFn(clip);
  else return wave.replaceChildren();

  const { fadeIn, fadeOut, gain } = clip.audio;
  const secondsPerPixel = (clip.speed || 1) / state.pxPerSec;
  const end = inAfter(clip, clip.duration);
  const drawing = bars(to - from, height, (x) => {
    const time = clip.in + (from + x) * secondsPerPixel;
    return amplitude(time, clamp(end - time, 0, BAR_STEP * secondsPerPixel)) * clip.volume * gain;
  });
  const fadeWidth = (seconds: number): number => clamp(seconds / clip.duration, 0, 1) * clipWidth;
  /** Rises from the clip's edge to `full`. */
  const fade = (seconds: number, edge: number, full: number): string =>
    seconds > 0 ? path('wave-fade', `M${edge} 0V${height}L${full} 0`) : '';
  wave.innerHTML =
    drawing +
    fade(fadeIn, -from, fadeWidth(fadeIn) - from) +
    fade(fadeOut, clipWidth - from, clipWidth - fadeWidth(fadeOut) - from);
}

interface Drawn {
  wave: SVGElement;
  /** All that the drawing depends on besides the peaks. */
  key: string;
  peaks: unknown[];
}

/** By clip id. A redraw of the timeline makes all blocks anew, and copies their waves. */
const drawn = new Map<string, Drawn>();
const MOST_DRAWN = 2000;

function keyOf(clip: Clip, look: string): string {
  const { duration, speed, volume, audio, stabilized, stab, reversed, reverse, children } = clip;
  const source = [clip.in, speed, stabilized && stab, reversed && reverse, children];
  return JSON.stringify([look, spanOf(clip), state.pxPerSec, duration, volume, audio, source]);
}

/** The wave of a clip for its new block, if the block shows one. */
export function waveOf(clip: Clip, track: TimelineTrack, media: MediaItem | undefined): SVGElement[] {
  const look = waveLook(clip, track, media);
  if (!look) return [];
  if (!isCompound(clip)) void _ensureWave(media);
  const [key, peaks] = [keyOf(clip, look), wavePeaks(clip, media)];
  const before = drawn.get(clip.id);
  if (before?.key === key && before.peaks.every((list, i) => list === peaks[i])) {
    return [before.wave.cloneNode(true) as SVGElement];
  }
  const wave = document.createElementNS('http://www.w3.org/2000/svg', 'svg');
  wave.classList.add('clip-wave', look);
  _drawWave(wave, clip, media);
  if (drawn.size >= MOST_DRAWN) drawn.clear();
  drawn.set(clip.id, { wave, key, peaks });
  return [wave];
}

/** Shows a change that is still going on. */
export function redrawWave(clip: Clip): void {
  const wave = _clipNode(clip)?.querySelector<SVGElement>('.clip-wave');
  if (!wave) return;
  drawn.delete(clip.id);
  _drawWave(wave, clip, mediaById(clip.mediaId));
}
