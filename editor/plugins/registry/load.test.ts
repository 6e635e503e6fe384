import { afterEach, expect, test, vi } from 'vitest';
import { load } from './load';
import type { Plugin } from './state';

vi.mock('../../base/bridge', () => ({ zx: {} }));

afterEach(() => vi.unstubAllGlobals());

test('a picture too large for the memory is never unpacked', async () => {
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
  const { images } = await load({ klucz: 'pl.x', sciezki, logika: {} } as unknown as Plugin);
  expect([[...images.keys()], decode.mock.calls.length]).toEqual([['assets/a.png'], 1]);
});
