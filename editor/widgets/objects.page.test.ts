// Objects made from pictures: the morph, the medal and the box.
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { onRedraw } from '../base/redraw';
import { libraryPicture, loadPictures } from '../media/library-pictures';
import { S } from '../model/s';
import type { MediaItem } from '../model/types';
import { _scene } from './box3d/draw';
import { boxDefaults } from './box3d/settings';
import { box, paint } from './core/painting';
import { mediaIds, replaceMedia } from './core/pictures/media';
import { configOnly, makeTextData } from './core/record';
import { angleAt, type Turning } from './core/space/turning';
import type { WidgetText } from './core/types';
import { Widgets } from './widgets';

beforeAll(Widgets.init);

/** A picture of one colour with an ending of its own, so that each test loads it anew. */
function picture(id: string, colour: string, width = 40, height = 40): MediaItem {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const g = canvas.getContext('2d')!;
  g.fillStyle = colour;
  g.fillRect(0, 0, width, height);
  return { id, name: id, type: 'image', url: canvas.toDataURL() } as MediaItem;
}

beforeEach(async () => {
  S.newProject();
  // The green picture is twice as wide as it is high: fitted into a square grid it fills half the
  // height, on which the morph test relies.
  S.media = [picture('red', '#f00'), picture('green', '#0f0', 80, 40)];
  // Without waiting, the morph would find no library picture and draw its sample circle and star.
  await loadPictures(['red', 'green']);
});

const widget = (kind: string, settings: object): WidgetText => {
  const text = makeTextData(kind);
  Object.assign(text.widget, settings);
  return text;
};

/** `tl` seconds after the start of a clip of 4; answers the colour at a point around the middle. */
function draw(text: WidgetText, tl?: number): (x: number, y: number) => string {
  const canvas = Object.assign(document.createElement('canvas'), { width: 800, height: 800 });
  const g = canvas.getContext('2d', { willReadFrequently: true })!;
  // Widgets paint around the origin, so it is moved to the middle of the canvas.
  g.translate(400, 400);
  const clip = { ...S.makeClip(null, 0, 4), type: 'text' as const, text };
  paint(g, text, tl === undefined ? {} : { tl, dur: 4, clip });
  return (x, y) => {
    const [r, gr, b, alpha] = g.getImageData(400 + x, 400 + y, 1, 1).data;
    // Less than half opaque counts as nothing, which is how the tests find an edge.
    if (alpha < 128) return '';
    const strongest = Math.max(r, gr, b);
    // Names the channels that exceed 0.6 of the strongest. Half-way between red and green both are
    // about 128, which gives "RG"; cyan gives "GB".
    return 'RGB'.replaceAll(/./g, (name, i: number) => ([r, gr, b][i] > 0.6 * strongest ? name : ''));
  };
}

test('their frames have room for all that is drawn', () => {
  const size = (kind: string, settings = {}) => box(widget(kind, settings));
  expect(size('medal').w).toBeCloseTo(496.4);
  expect(size('medal').h).toBeCloseTo(602);
  // Without its shadow the medal needs 132 less in height; the width is not affected by what falls
  // below.
  expect(size('medal', { shadow: false }).h).toBeCloseTo(470);
  expect(size('box3d').w).toBeCloseTo(685.512, 3);
  expect(size('box3d').h).toBeCloseTo(954);
  // So small a `refl` takes no room: the height falls from 954 to that of the width.
  expect(size('box3d', { refl: 0.005 }).h).toBeCloseTo(685.512, 3);
  // The default size is 520, and 24 are added for room.
  expect(size('morph')).toEqual({ w: 544, h: 544 });
});

test('a flip overshoots, settles and waits for the next one', () => {
  const flip = { rot: 'flip', flipEvery: 1.5, angle: 0 } as Turning;
  // At 0.35 s the angle, 3.30, is beyond half a turn, 3.14; by 0.7 s it has settled. At 1.6 s the
  // second flip is 0.1 s old.
  const angles = [0, 0.35, 0.7, 1.49, 1.6].map((tl) => angleAt(flip, tl, 32));
  const expected = [0, 3.298672, Math.PI, Math.PI, 4.766428];
  expect(angles).toEqual(expected.map((angle) => expect.closeTo(angle, 4)));
  const turn = (more: Partial<Turning>, tl?: number): number =>
    Math.round((angleAt({ ...flip, speed: 1, swingAmp: 0, ...more }, tl, 32) * 180) / Math.PI);
  // Spin: 10 - 0.5 × 0.5 × 360 = -80. Swing: an amplitude of 0 is taken as 35, reached after a
  // quarter of a second. Without a time the last argument, 32, comes out.
  expect([
    turn({ rot: 'spin', speed: -0.5, angle: 10 }, 0.5),
    turn({ rot: 'swing' }, 0.25),
    turn({ rot: 'still', angle: 10 }, 3),
    turn({}),
  ]).toEqual([-80, 35, 10, 32]);
});

test('the shape of one picture becomes that of the other', () => {
  // Linear easing makes 2 of the clip's 4 seconds exactly half of the way.
  const text = widget('morph', { imgA: 'red', imgB: 'green', ease: 'linear' });
  // The second picture is half as high.
  const edges = [0, 2, 4].map((tl) => {
    const at = draw(text, tl);
    // The first transparent pixel below the middle is the half height of the shape; 300 steps
    // reach past the largest, 244.
    return [at(0, 0), Array.from({ length: 300 }, (_, y) => at(0, y)).indexOf('')];
  });
  expect(edges.map(([colour]) => colour)).toEqual(['R', 'RG', 'G']);
  // The margin of 0.03 on both sides leaves 0.94 of the grid, half of it 0.47. That makes 244.4,
  // 183.3 and 122.2 px; a precision of -1 allows less than 5 px of error.
  const heights = [1, 0.75, 0.5].map((share) => expect.closeTo(0.47 * 520 * share, -1));
  expect(edges.map(([, edge]) => edge)).toEqual(heights);

  const way = (): string[] => [0, 2, 4].map((tl) => draw(text, tl)(0, 0));
  text.widget.pingpong = true;
  expect(way()).toEqual(['R', 'G', 'R']);
  // Ping-pong stays on: its way of 0, 1, 0 is turned round afterwards into 1, 0, 1.
  text.widget.reverse = true;
  expect(way()).toEqual(['G', 'R', 'G']);
});

test('a medal shows its back, and the front on both sides when it has no other picture', () => {
  const sides = (settings: object): string[] => {
    const text = widget('medal', { imgFront: 'red', gloss: 0, ...settings });
    // At the default speed of 0.5 the medal has turned by 0, 144 and 360 degrees, so only the
    // second moment shows the back. Gloss is off to keep the colours plain.
    return [0, 0.8, 2].map((tl) => draw(text, tl)(0, 0));
  };
  expect(sides({ imgBack: 'green' })).toEqual(['R', 'G', 'R']);
  expect(sides({})).toEqual(['R', 'R', 'R']);
});

test('a box shows the sides that face the camera, the farthest first', () => {
  const seen = (angle: number, settings = {}): string[] =>
    _scene({ ...boxDefaults(), ...settings }, (angle * Math.PI) / 180).map(({ side }) => side);
  expect(seen(-30)).toEqual(['top', 'front', 'right']);
  expect(seen(30)).toContain('left');
  expect(seen(180)).toEqual(['top', 'back']);
  expect(seen(-30, { tiltX: -60 })).toContain('bottom');

  const at = draw(widget('box3d', { imgFront: 'red', imgRight: 'green', rot: 'still', edgeDark: 0 }), 0);
  // Neither picture is blue, so the "B" on top is a colour of the box itself.
  expect([at(-60, 0), at(130, 0), at(0, -205)]).toEqual(['R', 'G', 'B']);
});

test('a picture that has just been loaded is drawn at once, and another file anew', async () => {
  // Listens before the first drawing, so that the redraw it brings about can't be missed.
  const drawn = new Promise<void>((resolve) => void onRedraw('frame', resolve));
  S.media.push(picture('late', '#0ff'));
  const text = widget('medal', { imgFront: 'late', gloss: 0, rot: 'still' });
  // The picture isn't there yet and gold shows: in #d9a521 green is 165 of 217, above 0.6, and
  // blue only 33.
  expect(draw(text, 0)(0, 60)).toBe('RG');
  await drawn;
  expect(draw(text, 0)(0, 60)).toBe('GB');
  const before = libraryPicture('late');
  // The id stays and only the file changes, so a picture kept by its id alone would be out of
  // date.
  S.media.at(-1)!.url = picture('late', '#f0f').url;
  await loadPictures(['late']);
  expect(libraryPicture('late')).not.toBe(before);
  expect(draw(text, 0)(0, 60)).toBe('RB');
});

test('the library knows what they show, and can put another picture in its place', () => {
  const clip = { ...S.makeClip(null, 0, 4), type: 'text' as const, text: widget('box3d', {}) };
  Object.assign(clip.text.widget, { imgFront: 'red', imgLeft: 'green', imgTop: 'red' });
  // A picture used twice is listed twice, and sides without one are left out.
  expect(mediaIds(clip)).toEqual(['red', 'green', 'red']);
  // Answers the number of places that were changed.
  expect(replaceMedia(clip, 'red', 'blue')).toBe(2);
  expect(mediaIds(clip)).toEqual(['blue', 'green', 'blue']);
  expect(configOnly(clip.text.widget)).not.toHaveProperty('imgTop');
});
