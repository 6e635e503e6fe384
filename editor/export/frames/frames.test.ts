import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { film } from '../../../tests/films/film';
import { SeqDec } from '../../media/seqdec/seqdec';
import { S } from '../../model/s';
import { Playback } from '../../playback/playback';
import { stages } from '../../preview/kinds';
import { _frameUsesBgRemove, _prepareFrame } from './frames';
import { _clearSnapshots, _snapshot } from './snapshots';
import { state } from '../state';

vi.mock('../../base/bridge', () => ({ zx: { fileKeys: async () => ['now'], isClosed: async () => false } }));

/** What happens to the clips, in this order. */
const course = vi.hoisted(() => [] as string[]);
/** Players that never reach their frame. */
const stuck = vi.hoisted(() => new Set<string>());
vi.mock('./players', async (original) => ({
  ...(await original<typeof import('./players')>()),
  _atFrame: ({ clip, t }: { clip: { id: string }; t: number }) => course.includes(`${clip.id} sought ${t}`),
  _seekVideo: async ({ clip, t }: { clip: { id: string }; t: number }) =>
    void course.push(`${clip.id} sought ${stuck.has(clip.id) ? 'in vain' : t}`),
  hasPicture: ({ seeking }: HTMLVideoElement) => !seeking,
}));
vi.mock('./seq-path', async (original) => ({
  ...(await original<typeof import('./seq-path')>()),
  _seqFrame: async ({ id }: { id: string }, _: unknown, t: number) => {
    course.push(`${id} decoded ${t}`);
    return id !== 'broken';
  },
  _preOpenSeq: () => {},
}));

const video = (properties = {}) => ({ videoWidth: 4, videoHeight: 2, ...properties }) as HTMLVideoElement;

beforeEach(() => {
  vi.spyOn(SeqDec, 'dostepny').mockReturnValue(true);
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(Playback, '_entryFor').mockImplementation(({ id }) => Playback._elements.get(id)!);
  vi.spyOn(Playback, '_drop').mockImplementation((id) => void Playback._elements.delete(id));
  Object.assign(state, { running: true, _cancel: false, _frame: 7 });
  course.splice(0);
});
afterEach(() => {
  state.running = false;
  state._lru.clear();
  Playback._elements.clear();
  delete stages.people.prepare;
  vi.restoreAllMocks();
});

/** Four films at once: one that decodes, one that fails to, one in front of its background, one too quick to decode. */
function fourFilms(): void {
  const clips = film('video 0-5', 'video 0-5', 'video 0-5', 'video 0-5');
  const ids = ['decoded', 'broken', 'person', 'quick'];
  for (const [i, clip] of Object.values(clips).entries()) {
    clip.id = ids[i];
    Playback._elements.set(clip.id, { video: video() } as never);
  }
  Object.assign(clips.C, { bgRemove: true });
  Object.assign(clips.D, { speed: 30 });
}

test('each film is put on its frame by its own way; one that can’t be decoded goes to its player at once', async () => {
  fourFilms();
  stages.people.prepare = async (clip, _picture, sw, sh, second) =>
    void course.push(`${clip.id} cut out of ${sw}×${sh} at ${second}`);
  await _prepareFrame(1, false, true);
  expect(course.splice(0)).toEqual(['quick sought 30', 'person sought 1', 'person cut out of 4×2 at 1']);
  await _prepareFrame(1, true, false);
  expect(course.splice(0)).toEqual(['broken decoded 1', 'decoded decoded 1', 'broken sought 1']);
  stuck.add('quick');
  await _prepareFrame(1);
  expect(course.filter((step) => step === 'quick sought in vain')).toHaveLength(2);
  expect(_frameUsesBgRemove(1)).toBe(true);
  expect(_frameUsesBgRemove(5)).toBe(false);
});

test('a frame waits for a picture that is still being opened, and refuses another one', async () => {
  const { A } = film('video 0-5');
  Object.assign(A, { type: 'image', mediaId: 'image' });
  const decode = async (): Promise<void> => {
    await new Promise((later) => setTimeout(later));
    course.push('opened');
  };
  Playback._elements.set(A.id, { img: { complete: false, decode } } as never);
  await _prepareFrame(1);
  expect(course).toEqual(['opened']);
  S.mediaById('image')!._key = 'as the preview has shown it';
  await expect(_prepareFrame(1)).rejects.toThrow('changed');
});

test('players go on only when every one of them has a picture that was copied', async () => {
  fourFilms();
  const copy = { close: vi.fn<() => void>() };
  vi.stubGlobal('createImageBitmap', async () => copy);
  state._seq.set('decoded', {} as never);
  expect(await _snapshot(1)).toBe(true);
  expect([...state._snap.keys()].sort()).toEqual(['broken', 'person', 'quick']);
  Playback._elements.set('quick', { video: video({ seeking: true }) } as never);
  expect(await _snapshot(1)).toBe(false);
  expect([state._snap.size, copy.close.mock.calls.length]).toEqual([2, 3]);
  _clearSnapshots();
  expect(copy.close).toHaveBeenCalledTimes(5);
  state._seq.clear();
  vi.unstubAllGlobals();
});
