/*
 * Checks the small pictures on tiles by reading their pixels: the drawer paints red for a still
 * and blue for movement, so the colour tells which of the two is on show. Stills are kept by key
 * beyond a single test, which is why each test uses keys of its own. The last test uses the real
 * drawers instead and compares whole pictures.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { S } from '../../model/s';
import { Effects } from '../../preview/effects/effects';
import { Transitions } from '../../preview/transitions/transitions';
import { MiniPreview } from './mini-preview';
import type { Drawer } from './mini-preview/drawers';

const nextFrame = () => new Promise(requestAnimationFrame);
const colour = (badge: HTMLCanvasElement): number[] => [
  ...badge.getContext('2d')!.getImageData(20, 20, 1, 1).data,
];

/** Red while still, blue while moving. */
const draw = vi.fn<Drawer>((g, _phase, isStill) => {
  g.fillStyle = isStill ? '#f00' : '#00f';
  g.fillRect(0, 0, 999, 999);
});
const RED = [255, 0, 0, 255];
const BLUE = [0, 0, 255, 255];

/**
 * The tile must be in the page, since a badge outside it stops moving at its next frame.
 */
function tileWith(key: string): { tile: HTMLElement; badge: HTMLCanvasElement } {
  const tile = document.createElement('button');
  document.body.append(tile);
  return { tile, badge: MiniPreview.attach(tile, key, draw, true) };
}

const point = (tile: HTMLElement, type: 'enter' | 'leave') =>
  tile.dispatchEvent(new PointerEvent(`pointer${type}`));

// Forgets the calls but keeps the painting, so counts start at zero in every test.
beforeEach(() => void draw.mockClear());
afterEach(() => void vi.restoreAllMocks());

test('a still is drawn once, and not while a film is exported', () => {
  const exporting = vi.spyOn(S, 'isExporting').mockReturnValue(true);
  // During an export nothing is painted and nothing is kept, so the badge stays transparent and
  // the same key can still get its picture later.
  expect(colour(tileWith('a').badge)).toEqual([0, 0, 0, 0]);
  exporting.mockReturnValue(false);
  expect(colour(tileWith('a').badge)).toEqual(RED);
  expect(colour(tileWith('a').badge)).toEqual(RED);
  // The first red badge was drawn; the second was copied from the kept still.
  expect(draw).toHaveBeenCalledTimes(1);
});

test('one badge at a time moves, and is still again after the pointer has left', async () => {
  const [first, second] = [tileWith('b'), tileWith('c')];
  point(first.tile, 'enter');
  await nextFrame();
  await nextFrame();
  expect(colour(first.badge)).toEqual(BLUE);
  // Leaving puts the kept still back at once, without calling the drawer.
  point(first.tile, 'leave');
  point(second.tile, 'enter');
  await nextFrame();
  await nextFrame();
  expect([first, second].map(({ badge }) => colour(badge))).toEqual([RED, BLUE]);

  // The panel was built anew.
  second.tile.remove();
  // In this frame the movement notices that its badge has left the page and ends; only calls after
  // it are counted.
  await nextFrame();
  draw.mockClear();
  for (let i = 0; i < 5; i++) await nextFrame();
  expect(draw).not.toHaveBeenCalled();
});

test('who wants no movement on the screen sees stills', async () => {
  vi.spyOn(window, 'matchMedia').mockReturnValue({ matches: true } as MediaQueryList);
  const { tile, badge } = tileWith('d');
  point(tile, 'enter');
  await nextFrame();
  await nextFrame();
  // The badge keeps the still from its making, because the movement is not even started.
  expect(colour(badge)).toEqual(RED);
});

test('every effect and transition shows a picture of its own', () => {
  const { filterDraw, motionDraw, overlayDraw, transitionDraw } = MiniPreview;
  const lists = {
    filters: Effects.presets.map(({ id, filter }) => [id, filterDraw(filter)] as const),
    motion: Effects.motion.map(({ id }) => [id, motionDraw(id)] as const),
    overlays: Effects.overlays.map(({ id }) => [id, overlayDraw(id)] as const),
    transitions: Transitions.list.map(({ id }) => [id, transitionDraw(id)] as const),
  };
  for (const [name, drawers] of Object.entries(lists)) {
    // A new map for each list: pictures must differ within a list, but may be alike across lists.
    const known = new Map<string, string>();
    for (const [id, drawer] of drawers) {
      // A still needs no page, so a loose button will do. The list's name in the key keeps equal
      // ids, such as "none" for motion and overlays, from sharing one still.
      const badge = MiniPreview.attach(document.createElement('button'), `${name} ${id}`, drawer, false);
      const picture = badge.toDataURL();
      // On failure, the message names the later id and the received value the earlier one with the
      // same picture.
      expect(known.get(picture), `"${id}" looks like this one`).toBeUndefined();
      known.set(picture, id);
    }
  }
});
