import { beforeEach, expect, test, vi } from 'vitest';
import { S } from '../../../model/s';
import type { Clip, MediaItem } from '../../../model/types';
import { Playback } from '../../../playback/playback';
import { _splitClipAt } from '../../../timeline/cutting/cut';
import { makeTextData } from '../../core/record';
import type { WidgetClip } from '../../core/types';
import { coverage } from '../reading/ranges';
import type { Found, Order } from '../reading/read-film';
import { readingOf } from '../settings';
import { noteOlderReadings, speedos } from '../values/speedos';
import { newReading } from './region';
import { _scheduleReread, rereadFilm, rereadUndone } from './reread';

const readFilm = vi.hoisted(() => vi.fn<(order: Order) => Promise<Found>>());
vi.mock('../reading/read-film', () => ({ readFilm }));
vi.spyOn(Playback, 'pause').mockImplementation(() => {});

const OLD = 50;
const NEW = 80;

let film: MediaItem;
let clip: WidgetClip;

beforeEach(() => {
  vi.useFakeTimers();
  readFilm.mockReset().mockImplementation(async ({ jobs }) => ({
    results: jobs.map((job) => ({ job, v: job.seconds.map(() => NEW) })),
    failure: null,
  }));
  S.newProject();
  film = { id: 'film', type: 'video', duration: 60, path: 'film.mp4', _key: 'film.mp4:1000:1' } as MediaItem;
  S.media = [film];
  const text = makeTextData('speedo');
  text.widget.read = {
    ...newReading({ mediaId: 'film', variant: '' }, { x: 0.1, y: 0.1, w: 0.2, h: 0.1, rot: 0 }),
    segs: [{ t0: 0, dt: 1, v: Array.from({ length: 12 }, () => OLD) }],
  };
  clip = { ...S.makeClip(null, 0, 10), text };
  S.project.tracks = [[clip], [S.makeClip(film, 0, 10)]].map((clips, i) => ({
    ...S.makeTrack(i === 0 ? 'text' : 'video', ''),
    clips,
  }));
  return () => vi.useRealTimers();
});

const wait = (): Promise<unknown> => vi.advanceTimersByTimeAsync(10_000);

test('a speedometer that is cut before its film is read again has it read for both pieces', async () => {
  readingOf(clip.text.widget)!.dirty = [[0, 10]];
  _scheduleReread(clip);
  const right = _splitClipAt(clip, S.project.tracks[0], 4);
  await wait();
  expect(readFilm.mock.calls.map(([order]) => order.clip.id)).toEqual([clip.id, right.id]);
});

/** What each speedometer has, inside compound clips too. */
const values = (): unknown[] =>
  [...S.everyClip()].flatMap(({ text }: Clip) => {
    const read = text?.widget && readingOf(text.widget);
    return read ? [[...new Set(read.segs.flatMap(({ v }) => v))]] : [];
  });

test('a film that another one has replaced is read again, once for all that has its readings, undone or not', async () => {
  noteOlderReadings();
  S.edit(() => _splitClipAt(clip, S.project.tracks[0], 4));
  S.edit(() => {
    const [text, video] = S.project.tracks;
    const children = [...video.clips, ...text.clips];
    video.clips = [{ ...S.makeClip(null, 0, 10), type: 'compound', in: 0, children }];
    text.clips = [];
  });
  S.edit(() => (S.project.tracks[1].clips[0].start = 3));
  S.undo();

  rereadFilm(film);
  await wait();
  expect(readFilm).not.toHaveBeenCalled();
  Object.assign(film, { _key: 'film.mp4:2000:2', duration: 8 });
  rereadFilm(film);
  await wait();
  expect(readFilm).toHaveBeenCalledOnce();
  expect(values()).toEqual([[NEW], [NEW]]);
  S.redo();
  expect([S.project.tracks[1].clips[0].start, ...values()]).toEqual([3, [NEW], [NEW]]);
  // The first film is back, and longer than the other.
  Object.assign(film, { _key: 'film.mp4:1000:3', duration: 60 });
  rereadFilm(film);
  await wait();
  expect(speedos().map(coverage)).toEqual([1, 1]);
  for (let i = 0; i < 3; i++) S.undo();
  expect(values()).toEqual([[NEW]]);
});

test('an undo to another region reads the new film there too, and redo still works', async () => {
  noteOlderReadings();
  S.on('change', rereadUndone);
  S.edit(() => {
    const read = readingOf(clip.text.widget)!;
    read.x = 0.5;
    read.segs = [{ t0: 0, dt: 1, v: Array.from({ length: 12 }, () => OLD + 1) }];
  });
  Object.assign(film, { _key: 'film.mp4:2000:2' });
  rereadFilm(film);
  await wait();
  S.undo();
  expect(values()).toEqual([[OLD]]);
  await wait();
  expect(values()).toEqual([[NEW]]);
  S.redo();
  await wait();
  expect([readingOf(speedos()[0].text.widget)!.x, ...values()]).toEqual([0.5, [NEW]]);
  expect(readFilm).toHaveBeenCalledTimes(2);
});
