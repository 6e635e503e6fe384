// Draws the waves of clips into their blocks, at one bitmap pixel for each pixel of the screen.
import { U } from '../base/u';
import { isCompound, mediaById } from '../model/clips';
import type { Clip, MediaItem, TimelineTrack } from '../model/types';
import { _clipNode } from './rename';
import { timeToX } from './scale';
import { state } from './state';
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
const STRIP_HEIGHT = 26;
const FULL_HEIGHT = 38;

const BAR_STEP = 2;
const BAR_WIDTH = 1.5;
const DOT_STEP = 5;

const DENOISED = 'rgba(140,255,170,0.9)';
const STRIP = 'rgba(150,240,215,0.95)';
const FULL = 'rgba(180,220,255,0.7)';
const TOO_LOUD = 'rgba(255,120,110,0.95)';

/** Sizes and places the bitmap; gives where it begins and how wide the clip is, in the block's pixels. */
function layOut(bitmap: HTMLCanvasElement, clip: Clip): { offset: number; clipWidth: number } {
  const clipWidth = Math.max(4, Math.floor(timeToX(clip.duration)));
  let [offset, width] = [0, clipWidth];
  if (clipWidth > MAX_WIDTH) {
    const { from, to } = state.drawn;
    const left = timeToX(clip.start);
    offset = Math.floor(U.clamp(from - left, 0, clipWidth));
    width = U.clamp(Math.ceil(U.clamp(to - left, 0, clipWidth)) - offset, 4, MAX_WIDTH);
  }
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
  const fadeWidth = (seconds: number): number => U.clamp(seconds / clip.duration, 0, 1) * clipWidth;
  if (fadeIn > 0) drawFade(g, start, start + fadeWidth(fadeIn));
  if (fadeOut > 0) drawFade(g, end, end - fadeWidth(fadeOut));
}

/** What a bitmap shows, or will show once it is on the page. */
interface Shown {
  key: string;
  peaks: unknown[];
}

const shown = new WeakMap<HTMLCanvasElement, Shown>();

interface Undrawn {
  bitmap: HTMLCanvasElement;
  clip: Clip;
  media: MediaItem | undefined;
}

let undrawn: Undrawn[] = [];

/** Most new blocks look like the old ones, which then stay, and their waves with them. */
function drawNewWaves(): void {
  for (const { bitmap, clip, media } of undrawn) if (bitmap.isConnected) _drawWave(bitmap, clip, media);
  undrawn = [];
}

/** All that a wave depends on besides the peaks. */
function waveKey(clip: Clip): string {
  const { duration, speed, volume, audio, stabilized, stab, reversed, reverse, children } = clip;
  const source = [clip.in, speed, stabilized && stab, reversed && reverse, children];
  return JSON.stringify([state.pxPerSec, duration, volume, audio, source]);
}

/** The wave of a clip for its new block, if the block shows one; drawn when the running code has ended. */
export function waveOf(clip: Clip, track: TimelineTrack, media: MediaItem | undefined): HTMLElement[] {
  const look = waveLook(clip, track, media);
  if (!look) return [];
  if (!isCompound(clip)) void _ensureWave(media);
  const bitmap = U.el('canvas', `clip-wave ${look}`);
  layOut(bitmap, clip);
  shown.set(bitmap, { key: waveKey(clip), peaks: wavePeaks(clip, media) });
  if (undrawn.length === 0) queueMicrotask(drawNewWaves);
  undrawn.push({ bitmap, clip, media });
  return [bitmap];
}

const bitmapIn = (block: HTMLElement | null) => block?.querySelector<HTMLCanvasElement>('.clip-wave');

export function isSameWave(...blocks: [HTMLElement, HTMLElement]): boolean {
  const [a, b] = blocks.map(bitmapIn);
  if (!a || !b) return !a && !b;
  const [before, after] = [shown.get(a), shown.get(b)];
  return before?.key === after?.key && !!before?.peaks.every((list, i) => list === after?.peaks[i]);
}

/** Shows a change that is still going on. */
export function redrawWave(clip: Clip): void {
  const bitmap = bitmapIn(_clipNode(clip));
  if (!bitmap) return;
  shown.delete(bitmap);
  _drawWave(bitmap, clip, mediaById(clip.mediaId));
}
