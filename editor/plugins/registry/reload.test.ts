/*
 * Checks how a reload swaps the plugins in the shared `state`: together, after loading or a
 * limited wait, and not while a film is being made. Host, `load` and `release` are mocked, so each
 * case decides when an answer arrives and can see which loaded plugins were let go. Several cases
 * start a second reload before the first has ended, since only the latest one may change the
 * state.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { PluginList } from '../../../common/bridge';
import { Media } from '../../media/media';
import { PLogic } from '../sandbox/logic';
import { load, release } from './load';
import { isComing, reload, whenReady } from './reload';
import { type Loaded, state } from './state';

/**
 * Vitest runs mock factories before the module's own constants exist, so the mock that they share
 * has to be hoisted too.
 */
const host = vi.hoisted(() => ({ list: vi.fn<() => Promise<PluginList>>() }));
vi.mock('../../base/bridge', () => ({ zx: { plugins: host } }));
vi.mock('./load');

const plugin = (klucz: string, ok = true) =>
  ({
    klucz,
    zrodlo: 'installed',
    ok,
    wlaczony: true,
    manifest: {},
    widgets: {},
  }) as unknown as PluginList['pluginy'][0];
const answer = (...pluginy: PluginList['pluginy']): PluginList => ({ pluginy, dev: false });
/**
 * The revision, the listed keys, then after "|" the loaded ones. A broken plugin therefore stands
 * only on the left.
 */
const keys = () => [state.rev, ...state._byKey.keys(), '|', ...state._loaded.keys()];

beforeEach(() => {
  vi.spyOn(PLogic, 'init').mockResolvedValue(true);
  // The key is put into what was loaded, so that `released` can tell later whose it was.
  vi.mocked(load).mockImplementation(
    async ({ klucz }) => ({ images: new Map(), fonts: new Map(), klucz }) as never,
  );
  vi.mocked(release).mockReset();
  // `_begun` and `_ended` are not reset and go on counting from case to case; the code only
  // compares them with each other and with a reload's own turn.
  Object.assign(state, { list: [], rev: 0, _byKey: new Map(), _loaded: new Map() });
});
afterEach(() => vi.restoreAllMocks());

const released = () =>
  vi.mocked(release).mock.calls.map(([one]) => (one as Loaded & { klucz: string }).klucz);

test('plugins are taken over together, once all of them are loaded and no film is being made', async () => {
  host.list.mockResolvedValueOnce(answer(plugin('a'), plugin('broken', false)));
  await reload();
  expect(keys()).toEqual([1, 'a', 'broken', '|', 'a']);

  host.list.mockResolvedValueOnce(answer(plugin('b')));
  let endFilm = (): void => {};
  vi.spyOn(Media, 'exportEnded').mockReturnValueOnce(new Promise((done) => (endFilm = done)));
  const loading = reload();
  // By now "b" is loaded and waits only for the film, so the old plugins must still be in use and
  // unreleased.
  await vi.waitFor(() => expect(Media.exportEnded).toHaveBeenCalled());
  expect([keys(), released(), isComing()]).toEqual([[1, 'a', 'broken', '|', 'a'], [], true]);
  endFilm();
  await loading;
  expect([keys(), released(), isComing()]).toEqual([[2, 'b', '|', 'b'], ['a'], false]);
});

test('a plugin that takes long to start comes later; a film and the others don’t lack one another', async () => {
  vi.useFakeTimers();
  let start = (): void => {};
  vi.mocked(load).mockImplementation(async ({ klucz }) => {
    if (klucz === 'slow') await new Promise<void>((done) => (start = done));
    return { fonts: new Map(), klucz } as never;
  });
  const loadBoth = async (): Promise<void> => {
    host.list.mockResolvedValueOnce(answer(plugin('slow'), plugin('a')));
    const listed = reload();
    // This is the whole patience of a reload, so it goes on with "a" alone while "slow" is still
    // starting.
    await vi.advanceTimersByTimeAsync(3000);
    await listed;
  };
  await loadBoth();
  expect([keys(), isComing()]).toEqual([[1, 'slow', 'a', '|', 'a'], false]);
  const all = whenReady();
  start();
  await all;
  // Nothing is released, because the second takeover holds the very same "a" as the first.
  expect([keys(), released()]).toEqual([[2, 'slow', 'a', '|', 'a', 'slow'], []]);

  // Another project was opened before it came.
  await loadBoth();
  host.list.mockResolvedValueOnce(answer(plugin('b')));
  await reload();
  start();
  await vi.advanceTimersByTimeAsync(0);
  // Revisions 1 and 2 came from the first round, 3 from the second and 4 from "b". The third
  // takeover released the first "a" and "slow", the fourth the second "a"; the last "slow" came
  // too late and was released without ever being used.
  expect([keys(), released()]).toEqual([
    [4, 'b', '|', 'b'],
    ['a', 'slow', 'a', 'slow'],
  ]);
  vi.useRealTimers();
});

test('a list that can’t be had changes nothing, and one that was overtaken is dropped', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  host.list.mockResolvedValueOnce(answer(plugin('a')));
  await reload();
  // The failure is only warned about, yet the reload counts as ended; otherwise `isComing` would
  // stay true.
  host.list.mockRejectedValueOnce(new Error('no host'));
  await reload();
  expect([keys(), isComing()]).toEqual([[1, 'a', '|', 'a'], false]);

  let late!: (list: PluginList) => void;
  // Answers are given out in the order of the calls, so the first reload gets this one and hangs
  // until `late` is called.
  host.list.mockReturnValueOnce(new Promise((done) => (late = done)));
  const first = reload();
  host.list.mockResolvedValueOnce(answer(plugin('new')));
  void reload();
  await whenReady();
  late(answer(plugin('old')));
  await first;
  // "old" was still loaded after its list came, so it has to be released as well, though it never
  // got into the state.
  expect([keys(), released()]).toEqual([
    [2, 'new', '|', 'new'],
    ['a', 'old'],
  ]);
});

test('who waits for plugins has them, also when others have asked for them again meanwhile', async () => {
  let news!: (list: PluginList) => void;
  host.list.mockResolvedValueOnce(answer(plugin('old')));
  const first = reload();
  host.list.mockReturnValueOnce(new Promise((done) => (news = done)));
  void reload();
  // The timer lets the first reload finish its own work before the second has its list. It must
  // then wait for the second, or `first` would resolve with no plugins in place.
  setTimeout(() => news(answer(plugin('new'))));
  await first;
  expect(keys()).toEqual([1, 'new', '|', 'new']);
});

test('a plugin that is tried out stays, since the host knows nothing of it', async () => {
  const tested = { ...plugin('__test__'), zrodlo: 'test' as const };
  state.list = [tested];
  state._loaded.set('__test__', { fonts: new Map() } as Loaded);
  host.list.mockResolvedValueOnce(answer(plugin('a')));
  await reload();
  // The tested plugin is added after those of the host and keeps what was loaded for it.
  expect([keys(), released()]).toEqual([[1, 'a', '__test__', '|', 'a', '__test__'], []]);
});
