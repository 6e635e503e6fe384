import { expect, test } from 'vitest';
import type { Ctx } from '../types';
import { _drawParticles } from './particles';

interface Call {
  name: string;
  args: number[];
  /** The surface's settings at that moment. */
  with: Record<string, unknown>;
}

/** What an overlay draws on a frame of 1920 × 1080. */
function drawn(type: string, intensity: number, time: number): Call[] {
  const calls: Call[] = [];
  const settings: Record<string, unknown> = {};
  const surface = new Proxy(settings, {
    get: (_, name: string) => {
      if (name in settings) return settings[name];
      return (...args: number[]) => {
        calls.push({ name, args, with: { ...settings } });
        return { addColorStop: () => undefined };
      };
    },
  });
  _drawParticles(surface as unknown as Ctx, { type, intensity }, time, 1920, 1080);
  return calls;
}

const named = (calls: Call[], ...names: string[]): Call[] => calls.filter(({ name }) => names.includes(name));

test('a snowflake falls and sways', () => {
  const [flake] = named(drawn('snow', 0.5, 2), 'arc');
  const [x, y, radius] = flake.args;
  expect([x, y, radius, flake.with.globalAlpha]).toEqual(
    [799.86, -347.14, 2.358, 0.3876].map((value) => expect.closeTo(value, 2)),
  );
});

test.each([
  ['snow', 'fill', 35, 120],
  ['rain', 'stroke', 46, 160],
  ['bokeh', 'fillRect', 9, 28],
  ['sparks', 'fill', 23, 80],
  ['confetti', 'fillRect', 29, 100],
  ['bubbles', 'stroke', 2 * 16, 2 * 49],
  ['hearts', 'fillText', 9, 30],
  ['stars', 'fill', 14, 42],
  ['petals', 'fillText', 11, 36],
  ['fire', 'fillRect', 27 + 1, 74 + 1],
  ['fireworks', 'fill', 26, 26],
  ['dust', 'fill', 34, 110],
  ['smoke', 'fillRect', 10, 25],
  ['constructor', 'fill', 0, 0],
])('%s: how many there are at the lowest and the highest density', (type, call, least, most) => {
  expect([0.05, 1].map((density) => named(drawn(type, density, 3), call).length)).toEqual([least, most]);
});

test('no density from a file draws more than the highest', () => {
  expect(drawn('snow', 1000, 2)).toEqual(drawn('snow', 1, 2));
});

test('fog crosses the frame both ways for ever', () => {
  const middles = (time: number) => named(drawn('fog', 0.5, time), 'translate').map(({ args: [x] }) => x);
  const [before, after] = [middles(36_000), middles(36_001)];
  for (const x of before) expect(Math.abs(x)).toBeLessThanOrEqual(0.8 * 1920);
  expect(after.map((x, i) => Math.round(x - before[i]))).toEqual([12, -18, 24, -30]);
});

test.each([
  [65.4, '01:05', 1],
  [65.7, '01:05', 0],
  [6000, '100:00', 1],
])('the viewfinder at second %s', (time, timer, lights) => {
  const calls = drawn('rec', 0.5, time);
  expect(named(calls, 'fillText').map(({ args: [text] }) => text)).toEqual(['REC', timer]);
  expect(named(calls, 'arc')).toHaveLength(lights);
});

test('code runs in columns from edge to edge', () => {
  const columns = new Set(named(drawn('matrixrain', 1, 3), 'fillText').map(({ args: [, x] }) => x));
  expect(columns.size).toBeGreaterThan(36);
  expect(Math.max(...columns)).toBeCloseTo(960 - 1920 / 44 / 2);
});
