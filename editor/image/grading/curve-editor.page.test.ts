import { beforeEach, expect, test, vi } from 'vitest';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { ColorGrade } from './color-grade';

let clip: Clip;
let canvas: HTMLCanvasElement;
const onChange = vi.fn<() => void>();

beforeEach(() => {
  document.body.innerHTML = '<div style="width: 256px"></div>';
  S.newProject();
  clip = S.makeClip(null, 0, 1);
  S.project.tracks[0].clips = [clip];
  S.markSaved();
  onChange.mockClear();
  ColorGrade.buildEditor(document.querySelector('div')!, clip, onChange);
  canvas = document.querySelector('canvas')!;
});

const tab = (name: string): HTMLElement =>
  [...document.querySelectorAll('button')].find(({ textContent }) => textContent === name)!;

/** In the units of the graph. */
function mouse(type: string, x: number, y: number): void {
  const { left, top, width, height } = canvas.getBoundingClientRect();
  const place = { clientX: left + x * width, clientY: top + (1 - y) * height };
  canvas.dispatchEvent(new PointerEvent(type, { ...place, buttons: 1, bubbles: true }));
}

function drag(...places: [x: number, y: number][]): void {
  mouse('pointerdown', ...places[0]);
  for (const place of places.slice(1)) mouse('pointermove', ...place);
  mouse('pointerup', ...places.at(-1)!);
}

const points = (channel: 'rgb' | 'g'): number[][] =>
  clip.grade.curves![channel]!.map(({ x, y }) => [x, y].map((value) => Math.round(value * 100) / 100));

test('looking changes nothing', () => {
  tab('G').click();
  expect([clip.grade.curves, S.isDirty(), onChange.mock.calls]).toEqual([null, false, []]);
});

test('a press adds a point, which follows the mouse beyond the graph, in one step', () => {
  drag([0.5, 0.8], [0.4, 0.9], [0.3, 2]);
  expect(points('rgb')).toEqual([
    [0, 0],
    [0.3, 1],
    [1, 1],
  ]);
  expect(S._undo).toHaveLength(1);
  expect(onChange).toHaveBeenCalledTimes(3);
});

test('Escape takes a drag back, and the mouse has nothing in hand any more', () => {
  mouse('pointerdown', 0.5, 0.8);
  window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
  mouse('pointermove', 0.4, 0.9);
  mouse('pointerup', 0.4, 0.9);
  expect([S.findClip(clip.id)!.clip.grade.curves, S._undo.length]).toEqual([null, 0]);
});

test('the ends only go up and down, and stay', () => {
  drag([0.01, 0], [0.5, 0.3]);
  mouse('dblclick', 0, 0.3);
  expect(points('rgb')).toEqual([
    [0, 0.3],
    [1, 1],
  ]);
  expect(S._undo).toHaveLength(1);
});

test('a double click takes a point out, and a reset one curve back', () => {
  drag([0.5, 0.8]);
  tab('G').click();
  drag([0.5, 0.2]);
  drag([0.7, 0.4]);
  mouse('dblclick', 0.5, 0.2);
  expect(points('g')).toEqual([
    [0, 0],
    [0.7, 0.4],
    [1, 1],
  ]);
  tab('↺').click();
  expect([points('g').length, points('rgb').length]).toEqual([2, 3]);
});
