// Draws the waves of clips into their blocks, at one bitmap pixel for each pixel of the screen.
import { clamp } from '../base/numbers';
import { isCompound, mediaById } from '../model/clips';
import { S } from '../model/s';
import type { Clip, MediaItem } from '../model/types';
import { _clipNode } from './rename';
import { timeToX } from './scale';
import { state } from './state';
import { _compoundWaveFn, _waveSrc, _waveVal, type Amplitude } from './wave-source';

/** Pixels; longer clips are only drawn around the view. */
const MAX_WIDTH = 8000;
const STRIP_HEIGHT = 26;
const FULL_HEIGHT = 38;
/** Stands in for the width of a view that isn't laid out. */
const VIEW_WIDTH = 2000;

const BAR_STEP = 2;
const BAR_WIDTH = 1.5;
const DOT_STEP = 5;

const DENOISED = 'rgba(140,255,170,0.9)';
const STRIP = 'rgba(150,240,215,0.95)';
const FULL = 'rgba(180,220,255,0.7)';
const TOO_LOUD = 'rgba(255,120,110,0.95)';

/** The part of the content, in pixels, that is on screen or one view's width away. */
export function nearView(): { from: number; to: number } {
  const { clientWidth, scrollLeft } = state.els.scroll;
  const view = clientWidth || VIEW_WIDTH;
  return { from: scrollLeft - view, to: scrollLeft + 2 * view };
}

/** Sizes and places the bitmap; gives where it begins and how wide the clip is, in the block's pixels. */
function layOut(bitmap: HTMLCanvasElement, clip: Clip): { offset: number; clipWidth: number } {
  const clipWidth = Math.max(4, Math.floor(timeToX(clip.duration)));
  const windowed = clipWidth > MAX_WIDTH;
  let [offset, width] = [0, clipWidth];
  if (windowed) {
    const { from, to } = nearView();
    const left = timeToX(clip.start);
    offset = Math.floor(clamp(from - left, 0, clipWidth));
    width = clamp(Math.ceil(clamp(to - left, 0, clipWidth)) - offset, 4, MAX_WIDTH);
  }
  bitmap.classList.toggle('windowed', windowed);
  // Also clears it.
  bitmap.width = width;
  bitmap.height = bitmap.classList.contains('strip') ? STRIP_HEIGHT : FULL_HEIGHT;
  bitmap.style.left = `${offset}px`;
  bitmap.style.width = `${width}px`;
  return { offset, clipWidth };
}

type Surface = CanvasRenderingContext2D;

/** `loudness` is asked by the bitmap's pixel; gives the places that are too loud. */
function drawBars(g: Surface, colour: string, loudness: (x: number) => number): number[] {
  const { width, height } = g.canvas;
  const tooLoud: number[] = [];
  g.fillStyle = colour;
  for (let x = 0; x < width; x += BAR_STEP) {
    const value = loudness(x);
    if (value > 1) {
      tooLoud.push(x);
      continue;
    }
    const bar = Math.max(1, value * height);
    g.fillRect(x, (height - bar) / 2, BAR_WIDTH, bar);
  }
  g.fillStyle = TOO_LOUD;
  for (const x of tooLoud) g.fillRect(x, 0, BAR_WIDTH, height);
  return tooLoud;
}

function dot(g: Surface, x: number, radius: number, colour: string): void {
  g.fillStyle = colour;
  g.beginPath();
  g.arc(x + 0.5, 2.5, radius, 0, 2 * Math.PI);
  g.fill();
}

function markTooLoud(g: Surface, places: number[]): void {
  let last = -Infinity;
  for (const x of places) {
    if (x - last < DOT_STEP) continue;
    last = x;
    dot(g, x, 2, '#ff2b20');
    dot(g, x, 0.7, 'rgba(255,255,255,0.85)');
  }
}

/** A sound fade: it rises from the clip's `edge` to `top`, both in the bitmap's pixels. */
function drawFade(g: Surface, edge: number, top: number): void {
  const { height } = g.canvas;
  g.fillStyle = 'rgba(0,0,0,0.45)';
  g.strokeStyle = 'rgba(255,255,255,0.9)';
  g.lineWidth = 1.5;
  g.beginPath();
  g.moveTo(edge, height);
  g.lineTo(top, 0);
  g.lineTo(edge, 0);
  g.fill();
  g.beginPath();
  g.moveTo(edge, height);
  g.lineTo(top, 0);
  g.stroke();
}

/** Compound clips have no media of their own. */
export function _drawWave(bitmap: HTMLCanvasElement, clip: Clip, media: MediaItem | undefined): void {
  const { offset, clipWidth } = layOut(bitmap, clip);
  const g = bitmap.getContext('2d');
  if (!g) return;
  const source = isCompound(clip) ? null : _waveSrc(clip, media);
  let amplitude: Amplitude;
  if (source) amplitude = (time) => _waveVal(clip, source, time);
  else if (isCompound(clip)) amplitude = _compoundWaveFn(clip);
  else return;

  const { fadeIn, fadeOut } = clip.audio;
  const gain = clip.volume * clip.audio.gain;
  const speed = clip.speed || 1;
  const ownColour = bitmap.classList.contains('strip') ? STRIP : FULL;
  const tooLoud = drawBars(
    g,
    source?.denoised ? DENOISED : ownColour,
    (x) => amplitude(clip.in + ((offset + x) / state.pxPerSec) * speed) * gain,
  );
  markTooLoud(g, tooLoud);

  const [start, end] = [-offset, clipWidth - offset];
  const fadeWidth = (seconds: number): number => clamp(seconds / clip.duration, 0, 1) * clipWidth;
  if (fadeIn > 0) drawFade(g, start, start + fadeWidth(fadeIn));
  if (fadeOut > 0) drawFade(g, end, end - fadeWidth(fadeOut));
}

const waveOf = (block: Element | null): HTMLCanvasElement | null =>
  block?.querySelector<HTMLCanvasElement>('.clip-wave') ?? null;

export function redrawWave(clip: Clip): void {
  const bitmap = waveOf(_clipNode(clip));
  if (bitmap) _drawWave(bitmap, clip, mediaById(clip.mediaId));
}

/** After scrolling: the waves of very long clips are only drawn around the view. */
export function _redrawWindowWaves(): void {
  for (const bitmap of state.els.tracks.querySelectorAll<HTMLCanvasElement>('.clip-wave.windowed')) {
    const found = S.findClip(bitmap.closest<HTMLElement>('.clip')?.dataset.clip ?? '');
    if (found) _drawWave(bitmap, found.clip, mediaById(found.clip.mediaId));
  }
}
