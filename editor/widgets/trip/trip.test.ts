import { expect, test } from 'vitest';
import { film } from '../../../tests/films/film';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import type { WidgetClip } from '../core/types';
import { fmtDist, statsAt } from './figures';
import { tripDefaults, unitsOf } from './settings';
import { readingOf } from '../speedometer/settings';
import { table } from './table';

const w = tripDefaults();

/** Ten seconds with a speedometer over a film, and a trip widget. */
function ride(settings: object): { clip: Clip; speedo: WidgetClip; under: Clip } {
  const { A, B, C } = film('text 0-10', 'text 0-10', 'video 0-10');
  Object.assign(A, { type: 'text', text: { widget: { kind: 'trip' } } });
  const read = {
    x: 0,
    y: 0,
    w: 1,
    h: 1,
    rot: 0,
    keys: [],
    stats: null,
    dirty: [],
    mediaId: 'video',
    variant: '',
    segs: [{ t0: 0, dt: 1, v: Array.from({ length: 61 }, () => 30) }],
  };
  const widget = { kind: 'speedo', source: 'video', unit: 'km/h', smooth: 0, manual: 30, read, ...settings };
  Object.assign(B, { type: 'text', text: { widget } });
  return { clip: A, speedo: B as WidgetClip, under: C };
}

const distAt = (clip: Clip): string => {
  const made = table(clip, '')!;
  return fmtDist(statsAt(made, w, 10).dist, w, made.units);
};

test('distance and time are those of the recording', () => {
  const { clip, under } = ride({});
  under.speed = 4;
  expect([distAt(clip), Math.round(statsAt(table(clip, '')!, w, 10).time)]).toEqual(['333 m', 40]);
  under.freeze = true;
  expect(distAt(clip)).toBe('0 m');
  const smooth = { path: 's.mp4', srcIn: 0, srcDur: 10, strength: '', smooth: 120 };
  Object.assign(under, { freeze: false, speed: 0.25, stabilized: true, stab: smooth });
  expect(distAt(clip)).toBe('21 m');
  expect(distAt(ride({ source: 'manual' }).clip)).toBe('83 m');
});

test('a speedometer without readings knows no speed, and a far one isn’t followed', () => {
  const { clip, speedo } = ride({ read: null });
  expect(table(clip, '')!.hasValues).toBe(false);
  speedo.start = 11.5;
  expect(table(clip, '')).toBeUndefined();
  speedo.start = 10.5;
  expect(table(clip, '')).toBeDefined();
});

test('a film that was turned round is counted anew', () => {
  const { clip, speedo, under } = ride({});
  readingOf(speedo.text.widget)!.segs[0].v = Array.from({ length: 61 }, (_, i) => i);
  const speedAt = (t: number): number => Math.round(statsAt(table(clip, '')!, w, t).now!);
  expect(speedAt(2)).toBe(2);
  Object.assign(under, { reversed: true, reverse: { path: 'r.mp4', srcIn: 0, srcDur: 10 } });
  expect(speedAt(2)).toBe(8);
});

test('the figures are kept until something under them changes', () => {
  const { clip, speedo } = ride({ source: 'manual' });
  const made = table(clip, '');
  expect(table(clip, '')).toBe(made);
  speedo.text.widget.manual = 60;
  expect(distAt(clip)).toBe('167 m');
  S.project.tracks = [];
  expect(table(clip, '')).toBeUndefined();
  expect([unitsOf(' KM/H ').dist, unitsOf('m/s').f, unitsOf('constructor').dist]).toEqual(['km', 0.001, '']);
});
