import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { instance, widget } from '../../../tests/plugins/widget';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Playback } from '../../playback/playback';
import type { LogicInput } from '../engine/types';
import { Plugins } from '../plugins';
import { PLogic } from '../sandbox/logic';
import { beginFilm, forgetLogic, lacking, runDrawing, runLogic } from './logic';
import { block } from './marks';
import { withoutVerdict } from './memory';

const redrawSoon = vi.hoisted(() => vi.fn());
vi.mock('../../base/bridge', () => ({ zx: {} }));
vi.mock('../../base/redraw', async (original) => ({ ...(await original<object>()), redrawSoon }));

const late = { ok: false, blad: 'too long', ms: 0, zaDlugo: true } as const;
const good = (x: number) => ({ ok: true, wartosci: { x }, ms: 0 }) as const;

const clip = { ...instance(8), type: 'pwidget' } as Clip;
const def = widget({ logic: 'logic/a.js' });
const plugin = { klucz: 'k', ok: true, wlaczony: true, manifest: { id: 'pl.x' }, widgets: { test: def } };

const frame = vi.spyOn(PLogic, 'frame');
const prepare = vi.spyOn(PLogic, 'prepare');
const isExporting = vi.spyOn(S, 'isExporting');

let T = 0;
/** The outputs of the next frame. */
const next = (params = {}) =>
  runLogic(clip, { plugin, def } as never, (T += 0.04), { params, dur: 8 } as LogicInput).outputs;
const budgets = () => frame.mock.calls.splice(0).map(([, , , ms]) => ms);

beforeEach(() => {
  Plugins.list = [plugin as never];
  vi.spyOn(Plugins, 'logic').mockReturnValue({ blad: null } as never);
  prepare.mockReturnValue({ ok: true, wynik: 'ok', ms: 0 });
  isExporting.mockReturnValue(false);
  Playback.playing = true;
});
afterEach(() => {
  forgetLogic(() => false);
  frame.mockReset();
  prepare.mockReset();
});

test('while the film plays, late logic shows what it showed before, but not for ever', () => {
  frame.mockReturnValueOnce(good(1)).mockReturnValue(late);
  const shown = Array.from({ length: 17 }, () => next());
  expect([shown[0], shown[15], shown[16], block.fault(clip)]).toEqual([{ x: 1 }, { x: 1 }, {}, 'logic']);
  frame.mockReturnValue(good(2));
  expect([next(), block.fault(clip)]).toEqual([{ x: 2 }, null]);
});

test('a film gives logic more time, and tells of the frames that it spoiled', () => {
  isExporting.mockReturnValue(true);
  beginFilm();
  frame.mockReturnValueOnce(late).mockReturnValueOnce(good(1));
  expect([next(), budgets(), lacking.size]).toEqual([{ x: 1 }, [60, 2000], 0]);
  // What much time doesn't help is not waited for again.
  frame.mockReturnValue(late);
  expect([next(), next(), budgets(), lacking.size]).toEqual([{}, {}, [60, 2000, 60], 2]);
  beginFilm();
  next();
  expect([budgets(), lacking.size]).toEqual([[60, 2000], 1]);
});

test('the preview that stands has time', () => {
  frame.mockReturnValue(good(1));
  next();
  Playback.playing = false;
  next();
  expect(budgets()).toEqual([8, 60]);
});

test('logic is prepared once for its settings; what never ends is not tried for every frame', () => {
  frame.mockReturnValue(good(1));
  next({ a: 1 });
  next({ a: 1 });
  next({ a: 2 });
  expect(prepare).toHaveBeenCalledTimes(2);
  prepare.mockReturnValue(late);
  expect([next({ a: 3 }), next({ a: 3 })]).toEqual([{}, {}]);
  expect(prepare).toHaveBeenCalledTimes(3);
  // Other failures may pass.
  prepare.mockReturnValue({ ...late, zaDlugo: false });
  next({ a: 4 });
  next({ a: 4 });
  expect([prepare.mock.calls.length, block.fault(clip)]).toEqual([5, 'logic']);
  prepare.mockReturnValue({ ok: true, wynik: 'ok', ms: 0 });
  expect([next({ a: 4 }), block.fault(clip)]).toEqual([{ x: 1 }, null]);
});

test('a plugin that has once used up the time to prepare gets little, but each film gives it its time again', () => {
  const prepareBudgets = () => prepare.mock.calls.splice(0).map(([, , , ms]) => ms);
  frame.mockReturnValue(good(1));
  prepare.mockReturnValue(late);
  const other = { ...plugin };
  const nextOf = (plugin: object, a: number) =>
    runLogic(clip, { plugin, def } as never, (T += 0.04), { params: { a }, dur: 8 } as never).outputs;
  for (const a of [1, 2, 3]) nextOf(other, a);
  expect(prepareBudgets()).toEqual([2000, 60, 60]);
  isExporting.mockReturnValue(true);
  beginFilm();
  prepare.mockReturnValueOnce({ ok: true, wynik: 'ok', ms: 0 });
  expect([nextOf(other, 3), nextOf(other, 4), nextOf(other, 5)]).toEqual([{ x: 1 }, {}, {}]);
  expect(prepareBudgets()).toEqual([2000, 2000, 60]);
});

test('of a late layer no other copy is asked in that picture; a film tries for long first', () => {
  const draw = vi.spyOn(PLogic, 'draw').mockReturnValue({ ok: true, polecenia: [[1]], ms: 0 });
  const picture = (): [commands: unknown[][], budgets: unknown[]] => {
    const input = {} as never;
    const commands = ['a#0', 'a#1', 'a#2', 'b'].map((klucz) =>
      runDrawing(clip.id, { plugin, def } as never, (T += 0.04), input, { id: klucz[0], klucz } as never),
    );
    return [commands, draw.mock.calls.splice(0).map(([, , , ms]) => ms)];
  };
  expect(picture()).toEqual([
    [[[1]], [[1]], [[1]], [[1]]],
    [8, 8, 8, 8],
  ]);
  draw.mockReturnValueOnce(late);
  expect(picture()).toEqual([
    [[[1]], [[1]], [[1]], [[1]]],
    [8, 8],
  ]);
  isExporting.mockReturnValue(true);
  beginFilm();
  draw.mockReturnValueOnce(late);
  expect(picture()).toEqual([
    [[[1]], [[1]], [[1]], [[1]]],
    [60, 2000, 60, 60, 60],
  ]);
  draw.mockReturnValueOnce(late).mockReturnValueOnce(late);
  expect(picture()).toEqual([
    [[], [], [], [[1]]],
    [60, 2000, 60],
  ]);
});

test('a drawing that fails in every frame is marked once', async () => {
  frame.mockReturnValue(good(1));
  const draw = vi.spyOn(PLogic, 'draw').mockReturnValue({ ...late, zaDlugo: false });
  const drawn = async () => {
    redrawSoon.mockReset();
    next();
    runDrawing(clip.id, { plugin, def } as never, T, {} as never, { id: 'a', klucz: 'a' } as never);
    await Promise.resolve();
    return [block.fault(clip), redrawSoon.mock.calls.length];
  };
  expect([await drawn(), await drawn()]).toEqual([
    ['logic', 1],
    ['logic', 0],
  ]);
  // As the box around a selected widget does.
  withoutVerdict(clip.id, next);
  expect(block.fault(clip)).toBe('logic');
  draw.mockReturnValue({ ok: true, polecenia: [], ms: 0 });
  expect(await drawn()).toEqual([null, 1]);
});

test('a script that was changed is not answered for by the old one', () => {
  frame.mockReturnValueOnce(good(1)).mockReturnValue(late);
  expect([next(), next({ a: 1 })]).toEqual([{ x: 1 }, { x: 1 }]);
  vi.spyOn(Plugins, 'logic').mockReturnValue({ blad: null } as never);
  Plugins.rev++;
  expect([next(), block.fault(clip)]).toEqual([{}, 'logic']);
});
