import { afterEach, expect, test, vi } from 'vitest';
import { ZA_DLUGO } from '../sandbox/limits';
import { PLogic } from '../sandbox/logic';
import { forgiveEndless, load } from './load';
import type { Plugin } from './state';

vi.mock('../../base/bridge', () => ({ zx: {} }));

afterEach(() => vi.unstubAllGlobals());

test('a picture too large for the memory is never unpacked, and the author reads which', async () => {
  const decode = vi.fn();
  class Picture extends EventTarget {
    naturalWidth = 0;
    naturalHeight = 20_000;
    decode = decode;
    set src(address: string) {
      this.naturalWidth = address.includes('bomb') ? 20_000 : 100;
      queueMicrotask(() => this.dispatchEvent(new Event('load')));
    }
  }
  vi.stubGlobal('Image', Picture);
  vi.spyOn(console, 'warn').mockReturnValueOnce();
  const sciezki = { 'assets/a.png': '/a.png', 'assets/b.png': '/bomb.png' };
  const { images } = await load({ klucz: 'pl.x', manifest: {}, sciezki, logika: {} } as unknown as Plugin);
  expect([[...images.keys()], decode.mock.calls.length]).toEqual([['assets/a.png'], 1]);
  expect(PLogic.logi).toMatchObject([{ plugin: 'pl.x', tekst: expect.stringContaining('assets/b.png') }]);
});

test('logic that never ends is started again only when it is another, or the user wants it', async () => {
  const start = vi.spyOn(PLogic, 'load').mockImplementation(async (plugin, files) => {
    const entry = { plugin, thread: null, blad: ZA_DLUGO } as never;
    return new Map(Object.keys(files).map((path) => [path, entry]));
  });
  const starts = async (code: string, version = '1.0.0'): Promise<number> => {
    const logika = { 'logic/a.js': code };
    const { logic } = await load({ klucz: 'k', manifest: { version }, sciezki: {}, logika } as never);
    expect(logic.get('logic/a.js')!.blad).toBe(ZA_DLUGO);
    return start.mock.calls.splice(0).length;
  };
  expect([await starts('a'), await starts('a'), await starts('b'), await starts('b', '1.0.1')]).toEqual([
    1, 0, 1, 1,
  ]);
  forgiveEndless();
  expect(await starts('b', '1.0.1')).toBe(1);
});
