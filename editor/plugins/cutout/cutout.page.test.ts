/*
 * Runs the cutting out of pictures in a real page, with figures drawn on a canvas in place of
 * photos. The first test calls the processing directly and compares method, neck, reuse and size.
 * The second goes through the panel's button while the clip is being split, and then undoes the
 * job. File dialogs, saving, importing and the person model are replaced, and the media library is
 * filled anew before each test.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { all, drawn, find, newClips, openPanel, press, show } from '../../../tests/page/panel';
import { widgetClip } from '../../../tests/plugins/clip';
import { param } from '../../../tests/plugins/widget';
import { BgRemove } from '../../image/cut-out/bg-remove';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { _splitClipAt } from '../../timeline/cutting/cut';
import { PWidget } from '../pwidget';
import { przetworz } from './process';

/**
 * Hoisted because vi.mock is moved above the imports, and its factory reads this object. Tests
 * change what is picked through it.
 */
const files = vi.hoisted(() => ({ picked: [] as string[] }));
vi.mock('../../base/bridge', () => ({
  zx: {
    openMedia: async () => files.picked,
    saveRecording: async ({ base }: { base: string }) => `/media/${base}.png`,
  },
}));

interface Drawn {
  ground?: string;
  /** Their widths, from the top in steps of 10 px. */
  widths: number[];
}

/** A figure in the middle of 200 × 200 px. */
function draw({ ground, widths }: Drawn): string {
  const canvas = Object.assign(document.createElement('canvas'), { width: 200, height: 200 });
  const g = canvas.getContext('2d')!;
  if (ground) {
    g.fillStyle = ground;
    g.fillRect(0, 0, 200, 200);
  }
  g.fillStyle = '#a04020';
  // Each bar is centred on x = 100, so a width of 40 covers 80 to 120.
  for (const [i, width] of widths.entries()) g.fillRect(100 - width / 2, 10 * i, width, 10);
  return canvas.toDataURL();
}

/**
 * The first row is empty and eight follow, the widest of 70 px, so the trimmed head is 70 × 80.
 */
const HEAD = [0, 40, 60, 70, 70, 70, 70, 60, 50];
const PICTURES: Record<string, Drawn> = {
  head: { ground: '#fff', widths: HEAD },
  portrait: { ground: '#fff', widths: [...HEAD, 30, 30, 60, 100, 100, 100] },
  margins: { widths: HEAD },
  tight: { widths: Array.from({ length: 20 }, (_, i) => (i < 10 ? 200 : 100)) },
};

const add = (name: string, url: string): MediaItem => {
  const item = { id: name, name, path: `/${name}`, url, type: 'image' } as MediaItem;
  S.media.push(item);
  return item;
};

beforeAll(() => {
  PWidget.init();
  openPanel();
});
beforeEach(async () => {
  await newClips();
  S.media = [];
  for (const [name, picture] of Object.entries(PICTURES)) add(`${name}.png`, draw(picture));
  // The model finds nobody here, which leaves colour and existing transparency as the ways to a
  // result.
  vi.spyOn(BgRemove, 'wytnijObraz').mockResolvedValue(null);
  vi.spyOn(Media, 'importPath').mockImplementation(async (path) => add(path.split('/').at(-1)!, ''));
});

test('a head loses its ground and its shoulders, and only a tight transparent picture stays as it is', async () => {
  const made = [];
  for (const item of S.media) {
    const { canvas, sposob, szyja, bezZmian } = (await przetworz(item))!;
    made.push([sposob, szyja, bezZmian, canvas.width, canvas.height].join(' '));
  }
  // The portrait's narrow rows begin at y = 90 and its figure at 10. Smoothed widths move the cut
  // by a few rows, so the height is only matched as eighty-odd.
  expect(made).toEqual([
    'kolor false false 70 80',
    expect.stringMatching(/^kolor true false 70 8\d$/),
    'przezr false false 70 80',
    'przezr false true 200 200',
  ]);
});

test('a set of pictures is filled from files in one undo step, also in a widget that is cut meanwhile', async () => {
  const field = (key: string) =>
    param(key, 'image', { cutout: true, set: 'faces', match: [key], default: '' });
  const clip = widgetClip({ params: [field('left'), field('right')] }, { left: { mediaId: 'old' } });
  await show('pwidget', clip);
  // No name contains "left" or "right", so the first two files go to the fields in order and the
  // third is only reported.
  files.picked = ['/tight.png', '/head.png', '/margins.png'];
  press('📁 Load 2 images from files at once (background removed)…');
  // One button for the set, two for the left field, which has a picture, and one for the right.
  expect(all('#propContent .btn:disabled')).toHaveLength(4);
  const piece = S.edit(() => _splitClipAt(clip, S.findClip(clip.id)!.track, clip.start + 1));
  await vi.waitFor(() => expect(clip.pw!.params.right).toEqual({ mediaId: 'head-bez-tla.png' }));
  expect(clip.pw!.params.left).toEqual({ mediaId: 'tight.png' });
  expect(piece.pw!.params).toEqual(clip.pw!.params);
  await drawn();
  expect(find('#toast').textContent).toBe(
    'Done — images without background: 2 · More files than fields — the first 2 were used',
  );
  // Takes back both pictures at once; the split was a step before them.
  S.undo();
  expect(S.findClip(clip.id)!.clip.pw!.params).toEqual({ left: { mediaId: 'old' } });
});
