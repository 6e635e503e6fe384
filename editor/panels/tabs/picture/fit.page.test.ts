/*
 * Checks the transform that filling or fitting the frame leaves on a clip: its scale, place and
 * kept rotation. The page and the texts are set up once, while each test starts from a new
 * project, so the undo counts belong to that test alone. Results are read from the clip itself, or
 * from its box where the transform alone wouldn't tell where the picture lies.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { addClip, openPicture } from '../../../../tests/page/on-picture';
import { _clipBox } from '../../../canvas/boxes/clip-box';
import { KF } from '../../../model/keyframes';
import { S } from '../../../model/s';
import { TextClips } from '../../../text/text-clips';
import { fillScreen, fitScreen } from './fit';

beforeAll(() => {
  openPicture();
  TextClips.init();
});
beforeEach(() => {
  S.newProject();
});

test('a clip fits into the frame, or covers it, also when it is turned', () => {
  // A quarter turn makes the 1920 × 1080 picture 1080 wide and 1920 high. Fitting is then bound by
  // the height, 1080 / 1920 = 0.5625, and covering by the width, 1920 / 1080 ≈ 1.78.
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
  // With no film left inside, the whole 1080 × 1920 frame counts as the content, and turned it
  // needs 1920 / 1080.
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
  expect(_clipBox(clip, 0, 1920, 1080)!.cx).toBeCloseTo(960);
});
