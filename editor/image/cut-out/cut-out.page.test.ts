import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { picture, type Pixel, pixels } from '../../../tests/page/pixels';
import { onRedraw, redraw } from '../../base/redraw';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { BgRemove } from './bg-remove';
import { getMasked, getMaskedSync } from './cut-out';

/** Takes all that is red for people. */
const asked = vi.hoisted(() => ({ times: 0, fail: 0, isSilent: false, opened: 0 }));
vi.mock('./model', () => ({
  MODEL: 0,
  SIDE: 256,
  openModel: async () => {
    asked.opened++;
    return async ({ data, width }: ImageData) => {
      asked.times++;
      if (asked.isSilent) await new Promise(() => {});
      if (asked.fail > 0 && asked.fail--) throw new Error('no results');
      return picture(width, width, (x, y) => [0, 0, 0, data[(y * width + x) * 4] > 128 ? 255 : 0]);
    };
  },
}));

const [W, H] = [64, 36];
const RED: Pixel = [255, 0, 0, 255];
const BLUE: Pixel = [0, 0, 255, 255];
/** A person who stands at the left or at the right. */
const scene = (isLeft: boolean) => picture(W, H, (x) => (x < W / 2 === isLeft ? RED : BLUE));

/** Where people are seen: left and right. */
const seen = (shown: HTMLCanvasElement | null): string =>
  shown ? [8, W - 8].map((x) => (pixels(shown, W, H)[(18 * W + x) * 4 + 3] ? '#' : ' ')).join('') : 'whole';

let clips: Clip[];
let source: HTMLCanvasElement;
let shown: string[];
beforeEach(() => {
  document.body.innerHTML = '<div id="toast"></div>';
  Object.assign(asked, { times: 0, fail: 0, isSilent: false, opened: 0 });
  Object.assign(BgRemove, { _seg: null, _failed: false, isPlaying: false, uncut: null });
  BgRemove._cache.clear();
  clips = ['a', 'b'].map((mediaId) => ({ ...S.makeClip(null, 0, 9), mediaId }));
  source = scene(true);
  vi.spyOn(console, 'warn').mockReturnValue();
});
afterEach(() => {
  onRedraw('frame', () => {});
  vi.restoreAllMocks();
  vi.useRealTimers();
});

/** What a stopped preview shows once nothing is asked any more, and how often the model was asked. */
async function settled(): Promise<unknown[]> {
  onRedraw('frame', () => {
    shown = clips.map((clip) => seen(getMasked(clip, source, W, H, 1)));
  });
  redraw('frame');
  let before;
  do {
    before = asked.times;
    await new Promise((done) => setTimeout(done, 100));
  } while (BgRemove._busy || BgRemove._loading || asked.times !== before);
  return [...shown, asked.times];
}

test('a stopped preview is drawn until nobody is behind, and then rests', async () => {
  expect(await settled()).toEqual(['# ', '# ', 2]);
  source = scene(false);
  expect(await settled()).toEqual([' #', ' #', 4]);
  clips[0].bgAI = { ...clips[0].bgAI, edge: 3 };
  expect(await settled()).toEqual([' #', ' #', 5]);
  // Another file must not show people of the one before.
  clips[1].mediaId = 'c';
  expect(getMasked(clips[1], source, W, H, 1)).toBeNull();
});

test('a stopped preview shows the frame’s own people, a playing one smooths them over time', async () => {
  const [clip] = clips as [Clip];
  /** How opaque the left half is 0.1 s after a frame without people there. */
  const left = async (): Promise<number> => {
    BgRemove._cache.clear();
    await getMaskedSync(clip, scene(false), W, H, 1);
    const cut = await getMaskedSync(clip, scene(true), W, H, 1.1);
    return pixels(cut!, W, H)[(18 * W + 8) * 4 + 3];
  };
  expect(await left()).toBe(255);
  BgRemove.isPlaying = true;
  expect(await left()).toBeLessThan(200);
  // The playhead stops within that frame.
  BgRemove.isPlaying = false;
  await settled();
  expect(pixels(getMasked(clip, source, W, H, 1.1)!, W, H)[(18 * W + 8) * 4 + 3]).toBe(255);
});

test('a model that fails makes way for another; after two in a row pictures stay whole', async () => {
  asked.fail = 1;
  expect(await settled()).toEqual(['# ', '# ', 3]);
  expect(asked.opened).toBe(2);
  asked.fail = 9;
  source = scene(false);
  expect(await settled()).toEqual(['whole', 'whole', 5]);
  expect(document.getElementById('toast')!.textContent).toContain('chroma key');
  expect(await getMaskedSync(clips[0], source, W, H, 1)).toBeNull();
});

test('a film gets the people of exactly its picture, or is told that they are missing', async () => {
  const [clip] = clips as [Clip];
  const inFilm = () => seen(getMasked(clip, source, W, H, 1));
  BgRemove.uncut = new Map();
  expect(seen(await getMaskedSync(clip, source, W, H, 1))).toBe('# ');
  expect([inFilm(), BgRemove.uncut.size]).toEqual(['# ', 0]);
  source = scene(false);
  expect([inFilm(), [...BgRemove.uncut.keys()]]).toEqual(['whole', [clip.id]]);
  expect(asked.times).toBe(1);
});

test('a model that doesn’t answer holds nobody up for ever', async () => {
  await BgRemove._load();
  vi.useFakeTimers();
  asked.isSilent = true;
  for (const clip of clips) {
    const answer = getMaskedSync(clip, source, W, H, 1).catch(() => 'failed');
    await vi.advanceTimersByTimeAsync(10_000);
    expect(await answer).toBe('failed');
  }
  expect([BgRemove._busy, BgRemove._failed]).toEqual([false, true]);
});

test('a single picture is cut out onto a surface of its own, and nothing of it is kept', async () => {
  const cut = await BgRemove.wytnijObraz(source, W, H);
  expect([seen(cut), BgRemove._cache.size]).toEqual(['# ', 0]);
  asked.fail = 1;
  expect(await BgRemove.wytnijObraz(source, W, H)).toBeNull();
});
