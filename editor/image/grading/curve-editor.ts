// The graph in which the user bends the colour curves of a clip.
import { clamp } from '../../base/values/numbers';
import { el, textEl } from '../../base/window/elements';
import { followPointer, holdKeys } from '../../base/window/pointer';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { CHANNELS, type CurvePoint, defaultCurve, defaultCurves, evalCurve, pointsOf } from './curves';

const SIZE = 256;
/**
 * Sampling each 4th pixel gives 256 / 4 + 1 = 65 places, so the drawn curve reaches both edges.
 */
const STEP = 4;
const DOT = 5;
/** How far from a point a press still takes it, in 0..1. */
const REACH = 0.06;

type Channel = (typeof CHANNELS)[number];

const COLOURS: Record<Channel, string> = { rgb: '#ffffff', r: '#ff6b6b', g: '#5ad46b', b: '#5b9cff' };

/** Adds the editor to `container`; `onChange` is called after every change of the clip's curves. */
export function buildEditor(container: HTMLElement, clip: Pick<Clip, 'grade'>, onChange: () => void): void {
  let channel: Channel = 'rgb';
  const canvas = Object.assign(el('canvas', 'curve-graph'), { width: SIZE, height: SIZE });
  const tabs = el('div', 'row curve-tabs');

  /** A curve that was never touched is stored with its first change. */
  const points = (): CurvePoint[] => {
    const stored = pointsOf(clip.grade.curves?.[channel]);
    return stored.length > 0 ? stored : defaultCurve();
  };
  const show = (): void => {
    // The selector needs `data-channel`, which keeps the reset button, a child of the same row,
    // from being marked.
    for (const tab of tabs.querySelectorAll<HTMLElement>('[data-channel]'))
      tab.classList.toggle('on', tab.dataset.channel === channel);
    drawGraph(canvas.getContext('2d')!, points(), COLOURS[channel]);
  };
  const write = (changed: CurvePoint[]): void => {
    // The record has to be a new one: `tableOf` keeps its tables by the record, so writing into
    // the old one would go on drawing with the old table. The order of the spreads matters too:
    // defaults first, then what is stored, then the changed channel.
    clip.grade.curves = { ...defaultCurves(), ...clip.grade.curves, [channel]: changed };
    show();
    onChange();
  };
  const writeAtOnce = (changed: CurvePoint[]): void => S.edit(() => write(changed));

  for (const name of CHANNELS) {
    const tab = textEl('button', 'btn small', name.toUpperCase());
    tab.dataset.channel = name;
    tab.style.setProperty('--curve', COLOURS[name]);
    tab.addEventListener('click', () => {
      channel = name;
      show();
    });
    tabs.append(tab);
  }
  const reset = textEl('button', 'btn small ghost', '↺');
  reset.title = I18N.t('colorgrade.resetCurve');
  reset.addEventListener('click', () => writeAtOnce(defaultCurve()));
  tabs.append(reset);

  canvas.addEventListener('pointerdown', (event) => {
    if (event.button !== 0) return;
    // The gesture begins before the first `write`, so that a point added by this press and the
    // drag that follows are ended or cancelled together.
    S.beginGesture();
    const pressed = placeOf(canvas, event);
    let list = points();
    let held = pointAt(list, pressed);
    if (!held) {
      held = pressed;
      // Sorting moves the same objects about, so `indexOf` still finds `held` by identity
      // afterwards.
      list = [...list, held].sort((a, b) => a.x - b.x);
      write(list);
    }
    const i = list.indexOf(held);
    // The curve always spans all levels.
    const isEnd = i === 0 || i === list.length - 1;
    const move = (moved: MouseEvent): void => {
      const { x, y } = placeOf(canvas, moved);
      // Each move starts from the list as it was at the press, which makes `i` hold good for the
      // whole drag. A point dragged past its neighbour is stored out of order; `pointsOf` sorts it
      // on the next reading.
      write(list.with(i, { x: isEnd ? held.x : x, y }));
    };
    // The callback names `freeKeys` before that constant is set, which works because it runs
    // later, once the handler has reached its end.
    const letGo = followPointer(move, () => {
      freeKeys();
      S.endGesture();
    });
    const freeKeys = holdKeys(() => {
      letGo();
      freeKeys();
      S.cancelGesture();
    });
  });
  canvas.addEventListener('dblclick', (event) => {
    const list = points();
    // A miss gives `indexOf(undefined)`, which is -1, and fails the test below just as the first
    // point does. Of three points, index 1 alone can be removed.
    const i = list.indexOf(pointAt(list, placeOf(canvas, event))!);
    if (i > 0 && i < list.length - 1) writeAtOnce(list.toSpliced(i, 1));
  });

  container.append(tabs, canvas);
  show();
}

/**
 * Dividing by the size on screen makes the result independent of how the canvas is scaled. Levels
 * grow upwards while `clientY` grows downwards: a press a quarter below the top gives y = 0.75.
 * Clamping keeps a point inside when the pointer leaves the graph.
 */
function placeOf(canvas: HTMLCanvasElement, { clientX, clientY }: MouseEvent): CurvePoint {
  const { left, top, width, height } = canvas.getBoundingClientRect();
  return {
    x: clamp((clientX - left) / width, 0, 1),
    y: clamp(1 - (clientY - top) / height, 0, 1),
  };
}

/**
 * The distance is measured in levels, so 0.06 is about 15 of the canvas's 256 pixels, three times
 * the radius of a dot. Where several points are near, the leftmost wins, not the nearest.
 */
const pointAt = (points: CurvePoint[], { x, y }: CurvePoint): CurvePoint | undefined =>
  points.find((point) => Math.hypot(point.x - x, point.y - y) < REACH);

function drawGraph(g: CanvasRenderingContext2D, points: CurvePoint[], colour: string): void {
  // On an empty path the first `lineTo` acts as a `moveTo`, so no separate start is needed.
  const line = (stroke: string, width: number, places: [x: number, y: number][]): void => {
    g.strokeStyle = stroke;
    g.lineWidth = width;
    g.beginPath();
    for (const [x, y] of places) g.lineTo(x, y);
    g.stroke();
  };
  g.fillStyle = '#101114';
  // Filling the whole square wipes the previous drawing; grid, diagonal, curve and dots then go on
  // top in this order.
  g.fillRect(0, 0, SIZE, SIZE);
  for (const at of [SIZE / 4, SIZE / 2, (SIZE * 3) / 4]) {
    line('#26272c', 1, [
      [at, 0],
      [at, SIZE],
    ]);
    line('#26272c', 1, [
      [0, at],
      [SIZE, at],
    ]);
  }
  // The diagonal is where levels come out unchanged, for comparison with the curve.
  line('#3a3b42', 1, [
    [0, SIZE],
    [SIZE, 0],
  ]);
  const columns = Array.from({ length: SIZE / STEP + 1 }, (_, i) => i * STEP);
  line(
    colour,
    2,
    columns.map((x) => [x, SIZE - evalCurve(points, x / SIZE) * SIZE]),
  );
  g.fillStyle = colour;
  for (const { x, y } of points) {
    g.beginPath();
    g.arc(x * SIZE, SIZE - y * SIZE, DOT, 0, 2 * Math.PI);
    g.fill();
  }
}
