/*
 * Checks the boxes around clips, the choice of a clip under a point, and the way from the mouse to
 * the picture, all on a frame of 1920 × 1080. The page is set up once, and each test starts from a
 * new project and adds its own clips.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { addClip, openPicture } from '../../../tests/page/on-picture';
import { S } from '../../model/s';
import { Preview } from '../../preview/preview';
import { Shapes } from '../../text/shapes/shapes';
import { TextClips } from '../../text/text-clips';
import { _mousePos } from '../view';
import { _clipBox } from './clip-box';
import { _pickAt, hitTest } from './hits';

beforeAll(() => {
  openPicture();
  TextClips.init();
  Shapes.init();
});
beforeEach(() => {
  S.newProject();
});

const boxOf = (...[clip, time = 0]: [clip: ReturnType<typeof addClip>, time?: number]) =>
  _clipBox(clip, time, 1920, 1080);

test('a box encloses what is drawn of each kind of clip, and there is none around nothing', () => {
  const place = { x: 10, y: 20, scale: 0.5, scaleX: 2, rotation: 30 };
  // The width is 1920 × 0.5 × 2 = 1920 and the height 1080 × 0.5 = 540; the middle moves from 960,
  // 540 by 10 and 20.
  expect(boxOf(addClip(place))).toEqual({ cx: 970, cy: 560, w: 1920, h: 540, rot: 30 });
  const shape = { type: 'shape', shape: { ...Shapes.defaults('rect'), w: 400, h: 400 } } as const;
  // The square is fitted to the frame's height of 1080 and then halved, so its own 400 px don't
  // show in the result.
  expect(boxOf(addClip({ scale: 0.5 }, shape))).toMatchObject({ w: 540, h: 540 });
  expect(boxOf(addClip(place, { type: 'bg' }))).toEqual({ cx: 960, cy: 540, w: 1920, h: 1080, rot: 0 });
  expect(boxOf(addClip({}, { children: [] }))).toMatchObject({ w: 0.96 * 1920, h: 0.96 * 1080 });
  const words = (text: string) => addClip({}, { type: 'text', text: TextClips.makeTextData({ text }) });
  // Only the order of the widths is compared, since the exact ones depend on the font.
  expect(boxOf(words('Hi'))!.w).toBeLessThan(boxOf(words('Hi there'))!.w);
  for (const empty of [words(''), addClip({}, { mediaId: 'gone' }), addClip({}, { audioOnly: true })])
    expect(boxOf(empty)).toBeNull();
});

test('a press takes the selected clip under another one, and never what is hidden, locked or over', () => {
  const below = addClip();
  const above = addClip({ scale: 0.5, rotation: 90 });
  const at = (x: number, y = 540) => _pickAt(0, { x, y });
  const ids = (pick: ReturnType<typeof at>) =>
    pick && [pick.hit, pick.top, pick.below].map(({ clip }) => clip.id);
  expect(ids(at(960))).toEqual([above.id, above.id, below.id]);
  S.select([below.id]);
  // The selected clip is second of two hits, so what lies below it wraps round to the topmost.
  expect(ids(at(960))).toEqual([below.id, above.id, above.id]);
  // Turned upright, it's 540 px wide, and its border belongs to it.
  expect(at(690)!.top.clip).toBe(above);
  // The left edge is at 960 − 540 / 2 = 690. One pixel further out only the large clip is hit.
  expect(at(689)!.top.clip).toBe(below);
  expect(hitTest(5, 960, 540)).toBeNull();
  S.project.tracks[0].hidden = true;
  S.project.tracks[1].locked = true;
  expect(at(960)).toBeNull();
});

test('the mouse points at the same place of the picture while it is magnified', () => {
  Preview.setZoom(2, 100, 50);
  const { left, top } = Preview.canvas.getBoundingClientRect();
  expect(_mousePos({ clientX: left + 480, clientY: top + 270 })).toEqual({ x: 480, y: 270 });
  // The zoom is set on the shared preview, so it's put back for whatever runs next.
  Preview.setZoom(1);
});
