import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { film } from '../../../tests/films/film';
import { SeqDec } from '../../media/seqdec/seqdec';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { _trimDecoders } from './live-decoders';
import { _closeSeq, _mediaTylkoSeq, _preOpenSeq, _seqFrame, _seqStaty, _seqUsable } from './seq-path';
import { state } from '../state';

vi.mock('../../base/bridge', () => ({ zx: { seqCloseAll: async () => true } }));

/** What a source does when it is asked for a frame. */
let frameAt: (source: FakeSource, second: number) => unknown;
let opened: FakeSource[];

class FakeSource {
  sprzetowo: boolean;
  _blad = null;
  isClosed = false;
  [counter: string]: unknown;
  constructor(
    readonly path: string,
    readonly start: number,
    readonly fps: number,
    { programowo }: { programowo: boolean },
  ) {
    this.sprzetowo = !programowo;
    Object.assign(this, { klatek: 3, pominietych: 2, pustych: 1 });
    opened.push(this);
  }
  open = async () => true;
  frameAt = async (second: number) => frameAt(this, second);
  _dogrywaj = vi.fn();
  close = () => {
    this.isClosed = true;
  };
}

const video = () => Object.assign(S.mediaById('video')!, { path: '/films/video.mp4', fps: 60 });
const broken = () => {
  throw Object.assign(new Error('broken'), { dekoder: true });
};

beforeEach(() => {
  vi.spyOn(SeqDec, 'dostepny').mockReturnValue(true);
  vi.spyOn(SeqDec, 'Source').mockImplementation(FakeSource as never);
  vi.spyOn(console, 'warn').mockReturnValue();
  opened = [];
  frameAt = () => ({});
  Object.assign(state, { _expFps: 30, _frame: 0 });
  SeqDec.zeruj();
});
afterEach(() => {
  _closeSeq();
  state._lru.clear();
  state._proxies.clear();
  vi.restoreAllMocks();
});

test.each<[Partial<Clip>, boolean]>([
  [{ speed: 8 }, true],
  [{ speed: 9 }, false],
  [{ speed: 9, freeze: true }, true],
  [{ bgRemove: true }, false],
  [{ bgRemove: true, chroma: { enabled: true, color: '', similarity: 0, smoothness: 0 } }, true],
])('a clip at 60 frames a second with %j is decoded without seeking: %s', (properties, isUsable) => {
  const { A, B } = film('video 0-5 5-9');
  Object.assign(A, properties);
  Object.assign(B, { reversed: true, speed: 20 });
  expect(_seqUsable(A, video())).toBe(isUsable);
  // What plays a file of its own doesn't count.
  expect(_mediaTylkoSeq('video', 0, 9)).toBe(isUsable);
  expect(_mediaTylkoSeq('video', 5, 9)).toBe(false);
});

test('a decoder that fails gets one try in software, then the player takes over', async () => {
  const { A } = film('video 0-5');
  frameAt = ({ sprzetowo }) => (sprzetowo ? broken() : {});
  expect(await _seqFrame(A, video(), 1)).toBe(true);
  expect(opened.map(({ sprzetowo, isClosed }) => [sprzetowo, isClosed])).toEqual([
    [true, true],
    [false, false],
  ]);
  frameAt = broken;
  expect(await _seqFrame(A, video(), 1)).toBe(false);
  expect(opened).toHaveLength(2);
  expect(_seqUsable(A, video())).toBe(false);
  expect(_seqStaty()).toMatchObject({ awarie: 2, powody: ['broken', 'broken'], wideo: 1 });
});

test('a frame asked for when the export ends is no failure', async () => {
  const { A } = film('video 0-5');
  frameAt = () => {
    _closeSeq();
    return broken();
  };
  expect(await _seqFrame(A, video(), 1)).toBe(false);
  expect([opened.length, state._seqFailed.size, _seqStaty()!.awarie]).toEqual([1, 0, 0]);
});

test('sources open shortly before their clip, on the file that it plays, and stay until it has passed', async () => {
  const { B, D } = film('video 0-2 2.8-5', 'video 0-1 2.9-3 3.2-4');
  B.in = 15.5;
  state._proxies.set('video', [{ a: 12, b: 30, path: '/piece.mp4' }]);
  state._frame = 60;
  _preOpenSeq(2);
  expect([...state._seq.keys()]).toEqual([B.id, D.id]);
  expect(opened[0]).toMatchObject({ path: '/piece.mp4', start: 3.5 });
  await vi.waitFor(() => expect(opened[0]._dogrywaj).toHaveBeenCalled());
  expect(_seqStaty()).toMatchObject({ klatek: 6, pominietych: 4, pustych: 2 });

  const asked: number[] = [];
  frameAt = (_, second) => asked.push(second);
  await _seqFrame(B, video(), 16);
  expect([opened.length, asked]).toEqual([2, [4]]);
  _trimDecoders(89);
  expect(state._seq.size).toBe(2);
  _trimDecoders(90);
  expect(opened.map(({ isClosed }) => isClosed)).toEqual([true, true]);
});
