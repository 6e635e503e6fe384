import { beforeEach, expect, test } from 'vitest';
import { picture } from '../../../../tests/page/pixels';
import { S } from '../../../model/s';
import type { Clip, MediaItem } from '../../../model/types';
import { _splitClipAt } from '../../../timeline/cutting/cut';
import { watchCuts } from '../../../timeline/placing/pieces';
import { copyEntries } from '../../../timeline/placing/track-clips';
import { makeTextData } from '../../../text/record';
import type { WidgetClip } from '../../core/types';
import { newReading } from '../region/region';
import { defaults, readingOf } from '../settings';
import { speedo } from '../speedometer';
import { state } from '../state';
import type { SpeedoReading } from '../types';
import { _sample } from '../values/readings';
import { crop } from './crop';
import { changedIn, sourcesOf } from './ranges';
import type { Found, Order } from './read-film';
import { store } from './store';

const film = { id: 'film', type: 'video', duration: 60, path: 'film.mp4' } as MediaItem;
const PLACE = { x: 0.1, y: 0.1, w: 0.2, h: 0.1, rot: 0 };

let clip: WidgetClip;
let read: SpeedoReading;

function lay(...clips: Clip[]): void {
  S.project.tracks = [[clip], clips].map((clips) => ({ ...S.makeTrack('video', ''), clips }));
}

const filmAt = (start: number, changes: Partial<Clip> = {}): Clip => ({
  ...S.makeClip(film, start, 10),
  ...changes,
});

beforeEach(() => {
  S.newProject();
  S.media = [film];
  state._cancel = false;
  read = {
    ...newReading({ mediaId: 'film', variant: '' }, PLACE),
    segs: [{ t0: 0, dt: 1, v: [50, 50, 50] }],
  };
  clip = {
    ...S.makeClip(null, 0, 30),
    text: { ...makeTextData({}), widget: { kind: 'speedo', ...defaults(), read } },
  };
  lay(filmAt(0));
});

/** Reads the whole film, beginning now. */
function begin(): (found?: Partial<Found>) => boolean {
  const job = { seconds: [0, 1, 2], dt: 1 };
  const order: Order = {
    clip,
    pieces: watchCuts([clip]),
    read: structuredClone(read),
    bytes: 0,
    variant: '',
    media: film,
    jobs: [{ ...job, variant: '', path: '' }],
    isPartial: false,
  };
  return (found) => store(order, { results: [{ job, v: [60, 60, 60] }], failure: null, ...found });
}

const values = (): unknown => readingOf(clip.text.widget)?.segs[0].v;

test('what was read is kept in one step that can be undone', () => {
  read.dirty = [[0, 1]];
  expect(begin()()).toBe(true);
  expect(values()).toEqual([60, 60, 60]);
  expect(read).toMatchObject({ dirty: [], stats: { n: 3, ok: 3, max: 60 } });
  S.undo();
  clip = S.findClip(clip.id)!.clip as WidgetClip;
  expect(values()).toEqual([50, 50, 50]);
});

test('all pieces of a speedometer that is cut meanwhile have it, a copy doesn’t', () => {
  read.dirty = [[0, 1]];
  const end = begin();
  const right = S.edit(() => _splitClipAt(clip, S.findClip(clip.id)!.track, 10));
  const [{ clip: copy }] = copyEntries([S.findClip(clip.id)!]);
  S.edit(() => S.project.tracks[0].clips.push({ ...copy, start: 40 }));
  S._undo = [];
  expect(end()).toBe(true);
  const kept = [clip, right, copy].map(({ id }) => readingOf(S.findClip(id)!.clip.text!.widget!));
  expect(kept).toMatchObject([
    { segs: [{ v: [60, 60, 60] }], dirty: [] },
    { segs: [{ v: [60, 60, 60] }], dirty: [] },
    { segs: [{ v: [50, 50, 50] }] },
  ]);
  expect(S._undo).toHaveLength(1);
});

test('the dial of another look reaches as far as what was read', () => {
  read.stats = { n: 20, ok: 20, max: 300 };
  clip.text.widget.autoMaxBase = 100;
  speedo.onLook!(clip);
  expect(clip.text.widget).toMatchObject({ max: 360, autoMaxBase: 240 });
});

test('a place that an undo brought back keeps its readings', () => {
  read.x = 0.7;
  const end = begin();
  read.x = PLACE.x;
  expect(end()).toBe(false);
  read.variant = 'rev@3.000+5.000';
  expect(end()).toBe(false);
  expect(values()).toEqual([50, 50, 50]);
});

test('what changed during the reading, or was not reached, is still to be read', () => {
  const end = begin();
  read.x = 0.7;
  read.dirty = [[-1e9, 1e9]];
  expect(end()).toBe(true);
  expect(read.dirty).toHaveLength(1);
  expect(begin()({ failure: 'timeout' })).toBe(true);
  expect(read.dirty).toHaveLength(1);
});

test.each<[string, Partial<Found>]>([
  ['cancelled', {}],
  ['that failed', { failure: 'timeout' }],
])('a reading %s leaves the old values where the film was not reached', (_, found) => {
  read.segs = [{ t0: 0, dt: 1, v: [50, 51, 52, 53, 54, 55, 56] }];
  read.dirty = [[5, 9]];
  const end = begin();
  state._cancel = !found.failure;
  // Nothing can be read from second 1 on, and from second 2 on nothing was reached.
  const v = [60, 60, 60, null, null, null];
  end({
    results: [{ job: { seconds: Array.from({ length: 30 }, (_, i) => i / 3), dt: 1 / 3 }, v }],
    ...found,
  });
  const { segs } = readingOf(clip.text.widget)!;
  expect([0, 1, 1.9, 2, 4, 6].map((t) => _sample(segs, t))).toEqual([60, 60, 52, 52, 54, null]);
});

/** Each stretch, and the file in which it is read. */
const toRead = () => sourcesOf(clip, read).map(({ stretch, path }) => [...stretch, path]);
const close = (from: number, to: number, path = 'film.mp4') => [
  expect.closeTo(from),
  expect.closeTo(to),
  path,
];

test('the film is read where it lies under the speedometer, inside compound clips too', () => {
  lay(filmAt(0, { in: 10 }), filmAt(10, { in: 20.5 }), filmAt(20, { in: 40, freeze: true }));
  expect(toRead()).toEqual([close(9.6, 30.9), close(39.6, 40.4)]);
  const inside = filmAt(0, { in: 5 });
  lay({ ...S.makeClip(null, 2, 4), type: 'compound', in: 0, children: [inside] });
  expect(toRead()).toEqual([close(4.6, 9.4)]);
});

test('digits marked on a stabilised picture are read in each picture that is shown, others in the film itself', () => {
  const steady = (srcIn: number) => ({ stabilized: true, stab: { path: `${srcIn}.mp4`, srcIn, srcDur: 10 } });
  const reverse = { path: 'r.mp4', srcIn: 40, srcDur: 10 };
  lay(filmAt(0, steady(20)), filmAt(10, steady(10)), filmAt(20, { reversed: true, reverse }));
  expect(toRead()).toEqual([close(9.6, 30.4), close(39.6, 50.4)]);
  read.variant = 'stab:@20.000+10.000';
  expect(toRead()).toEqual([close(0, 10, '20.mp4'), close(-10, 0, '10.mp4'), close(20, 30, 'r.mp4')]);

  // After a change of the place too, while all these files are there.
  read.segs = [0, -10].map((t0) => ({ t0, dt: 1, v: [50, 50, 50] }));
  read.dirty = [[-1e9, 1e9]];
  const files = () => changedIn(sourcesOf(clip, read), read)?.map(({ path }) => path);
  expect(files()).toEqual(['20.mp4', '10.mp4']);
  lay(filmAt(0, steady(20)));
  expect(files()).toBeUndefined();
});

test('the marked place is cut out upright', () => {
  // A bar that rises to the right by 45°, with a green end.
  const frame = picture(400, 200, (x, y) => {
    const [along, across] = [(x - 200 - (y - 100)) / Math.SQRT2, (x - 200 + y - 100) / Math.SQRT2];
    if (Math.abs(across) > 10 || Math.abs(along) > 40) return [0, 0, 0, 255];
    return along > 20 ? [0, 255, 0, 255] : [255, 0, 0, 255];
  });
  const region = { x: 0.5 - 50 / 400, y: 0.5 - 10 / 200, w: 100 / 400, h: 20 / 200, rot: -45 };
  const decoded = new VideoFrame(frame, { timestamp: 0 });
  for (const source of [frame, decoded]) {
    const { data, w, h } = crop(source, 400, 200, region)!;
    expect([w, h]).toEqual([400, 80]);
    const colourAt = (x: number): number[] =>
      Array.from(data.subarray(4 * (40 * w + x), 4 * (40 * w + x) + 3));
    expect([5, 100, 320, 395].map(colourAt)).toEqual([
      [0, 0, 0],
      [255, 0, 0],
      [0, 255, 0],
      [0, 0, 0],
    ]);
  }
  decoded.close();
  expect(crop(frame, 400, 200, { ...region, h: 0.01 })).toBeNull();
});
