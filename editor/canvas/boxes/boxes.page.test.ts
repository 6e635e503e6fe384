import { beforeAll, beforeEach, expect, test } from 'vitest';
import { addClip, openPicture } from '../../../tests/page/on-picture';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import { Preview } from '../../preview/preview';
import { Shapes } from '../../text/shapes/shapes';
import { TextClips } from '../../text/text-clips';
import { _mousePos } from '../view';
import { _clipBox } from './clip-box';
import { fillScreen, fitScreen } from './fit';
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
  expect(boxOf(addClip(place))).toEqual({ cx: 970, cy: 560, w: 1920, h: 540, rot: 30 });
  const shape = { type: 'shape', shape: { ...Shapes.defaults('rect'), w: 400, h: 400 } } as const;
  expect(boxOf(addClip({ scale: 0.5 }, shape))).toMatchObject({ w: 540, h: 540 });
  expect(boxOf(addClip(place, { type: 'bg' }))).toEqual({ cx: 960, cy: 540, w: 1920, h: 1080, rot: 0 });
  expect(boxOf(addClip({}, { children: [] }))).toMatchObject({ w: 0.96 * 1920, h: 0.96 * 1080 });
  const words = (text: string) => addClip({}, { type: 'text', text: TextClips.makeTextData({ text }) });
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
  expect(ids(at(960))).toEqual([below.id, above.id, above.id]);
  // Turned upright, it's 540 px wide, and its border belongs to it.
  expect(at(690)!.top.clip).toBe(above);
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
  Preview.setZoom(1);
});

test('a clip fits into the frame, or covers it, also when it is turned', () => {
  const clip = addClip({ x: 50, scale: 3, scaleX: 2, rotation: 90 });
  KF.set(clip, 'y', 1, 70);
  fitScreen(clip);
  expect(clip.transform).toMatchObject({ x: 0, y: 0, scaleX: 1, rotation: 90 });
  expect(clip.transform.scale).toBeCloseTo(1080 / 1920);
  expect(KF.hasAny(clip)).toBe(false);
  fillScreen(clip);
  expect(clip.transform.scale).toBeCloseTo(1920 / 1080);
  expect(S._undo).toHaveLength(2);
});

test('the film in a compound clip fills the frame, not the black bars around it', () => {
  const clip = addClip({ rotation: 90, flipH: true });
  const film = S.makeClip(S.media[0], 1, 5);
  Object.assign(film.transform, { y: 300, rotation: 90 });
  const text = { ...S.makeClip(null, 0, 5), type: 'text' as const };
  Object.assign(clip, { mediaId: null, children: [text, film], in: 2 });
  S.project.ratio = '9:16';
  fillScreen(clip);
  // The film is 1080 × 607.5 there, and lies upright again.
  expect(clip.transform.scale).toBeCloseTo(1920 / 607.5);
  expect([clip.transform.x, clip.transform.y]).toEqual([
    expect.closeTo((300 * 1920) / 607.5),
    expect.closeTo(0),
  ]);
  clip.children = [text];
  fillScreen(clip);
  expect(clip.transform.scale).toBeCloseTo(1920 / 1080);
});

test('all selected clips fill the frame, each by its own shape', () => {
  const clips = [addClip(), addClip({ rotation: 90 })];
  S.select(clips.map(({ id }) => id));
  fillScreen(clips[0]);
  expect(clips[0].transform.scale).toBeCloseTo(1);
  expect(clips[1].transform.scale).toBeCloseTo(1920 / 1080);
  expect(S._undo).toHaveLength(1);
});

test('a title that stands at its left edge is fitted in the middle', () => {
  const text = { ...TextClips.makeTextData({ text: 'Hello' }), anchor: 'left', x: 0.5 };
  const clip = addClip({}, { type: 'text', text });
  fitScreen(clip);
  expect(boxOf(clip)!.cx).toBeCloseTo(960);
});
