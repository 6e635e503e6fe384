import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import type { LogicInput } from '../engine/types';
import { PLogic } from './logic';
import type { PluginLogic } from './load';
import type { LogicEntry } from './state';

const FILE = 'logic/main.js';
const INPUT: LogicInput = {
  time: 2,
  timeLeft: 3,
  progress: 0.4,
  dur: 5,
  recTime: 2,
  tt: 2,
  params: { speed: 7 },
  events: { hit: [1, 2, 4] },
  w: 200,
  h: 100,
};

const loaded: PluginLogic[] = [];
async function logic(code: string): Promise<LogicEntry> {
  const files = await PLogic.load('pl.test', { [FILE]: code });
  loaded.push(files);
  return files.get(FILE)!;
}

beforeAll(() => PLogic.init());
beforeEach(() => void PLogic.logi.splice(0));
afterEach(() => loaded.splice(0).forEach(PLogic.unload));

/** With time enough for a busy computer. */
const frame = (entry: LogicEntry, input = INPUT) => PLogic.frame(entry, 'clip', input, 1000);
const outputsOf = (entry: LogicEntry, input?: LogicInput) => {
  const result = frame(entry, input);
  return result.ok ? result.wartosci : result.blad;
};

test('a frame has the outputs of the logic', async () => {
  const entry = await logic(`export default {
    outputs: { a: "number" },
    prepare: () => (x) => x * 2,
    frame: (f) => ({ a: f.cache(21), b: [1], "9c": 1, r: f.rand(42)(), t: f.fmt(-5, { time: "mm:ss.d" }) }),
  }`);
  expect(entry).toMatchObject({
    blad: null,
    info: { outputs: { a: 'number' }, prepare: true, frame: true, draw: false },
  });
  expect(PLogic.prepare(entry, 'clip', INPUT)).toMatchObject({ ok: true });
  expect(outputsOf(entry)).toEqual({ a: 42, r: 0.3077305785845965, t: '-00:05.0' });
});
