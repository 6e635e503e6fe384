import { beforeEach, expect, test, vi } from 'vitest';
import { film } from '../../../tests/films/film';
import { U } from '../../base/u';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { _splitClipAt } from '../../timeline/cutting/cut';
import { removeClip } from '../../timeline/placing/track-clips';
import { ColorMatch } from './color-match';
import { probki } from './samples';
import { stats, transfer } from './transfer';

vi.mock(import('./samples'), async (original) => ({ ...(await original()), probki: vi.fn<typeof probki>() }));
const samples = vi.mocked(probki);
const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
const isExporting = vi.spyOn(S, 'isExporting');
for (const part of ['start', 'set', 'done'] as const) vi.spyOn(U.progress, part).mockImplementation(() => {});

/** Two shades of a colour. */
const shot = (r: number, g: number, b: number): Uint8ClampedArray[] => [
  new Uint8ClampedArray([r, g, b, 255, r / 2, g / 2, b / 2, 255]),
];

let clips: Record<string, Clip>;

beforeEach(() => {
  clips = film('video 0-5 5-9 9-12', 'video 0-3');
  samples.mockImplementation(async (clip) =>
    clip.id === clips.A.id ? shot(200, 120, 60) : shot(60, 70, 110),
  );
});

test('the colours of one shot are moved to those of another', () => {
  const dark = { mean: [50, 0, 0], std: [10, 5, 0] } as never;
  const bright = { mean: [60, 10, -10], std: [40, 1, 8] } as never;
  const moved = (...colour: [number, number, number]) =>
    transfer(dark, bright)(...colour).map((level) => Math.round(level * 255));
  expect(moved(0.2, 0.4, 0.6)).toEqual([52, 93, 165]);
  expect(moved(0.5, 0.5, 0.5)).toEqual([177, 162, 185]);
});

test('transparent pixels are not measured', () => {
  const [data] = shot(255, 255, 255);
  data.fill(0, 4);
  expect(stats([data])).toMatchObject({ n: 1, std: [0, 0, 0] });
  expect(stats([data])!.mean[0]).toBeCloseTo(100, 3);
  expect(stats([new Uint8ClampedArray(8)])).toBeNull();
});

test('the selected clips take the colours of the reference in one step, those on locked tracks don’t', async () => {
  const { A, B, C, D } = clips as Record<'A' | 'B' | 'C' | 'D', Clip>;
  S.project.tracks[1].locked = true;
  S.select([A.id, B.id, C.id, D.id]);
  await ColorMatch.apply(B, A.id);
  const luts = S.project.luts!.map(({ id, name }) => [id, name]);
  expect(luts).toEqual([[B.grade.lutId, 'Colors like: ']]);
  expect([A, B, C, D].map(({ grade }) => grade.lutId)).toEqual(['', luts[0][0], luts[0][0], '']);
  expect(toast).toHaveBeenLastCalledWith(expect.stringContaining('2 clips'));
  expect(S._undo).toHaveLength(1);
  S.undo();
  S.redo();
  expect(S.project.luts).toHaveLength(1);
});

test('what can’t be matched is told, and changes nothing', async () => {
  const { A, B } = clips as Record<'A' | 'B', Clip>;
  const running = ColorMatch.apply(B, A.id);
  S.project.tracks[0].locked = true;
  await running;
  expect(toast).toHaveBeenLastCalledWith(expect.stringContaining('failed: The track is locked'), true);
  S.project.tracks[0].locked = false;
  samples.mockImplementation(async (clip) => (clip.id === A.id ? shot(9, 9, 9) : [new Uint8ClampedArray(4)]));
  await ColorMatch.apply(B, A.id);
  expect(toast).toHaveBeenLastCalledWith(expect.stringContaining('cannot read'), true);
  S.project.tracks[0].locked = true;
  await ColorMatch.apply(B, A.id);
  expect(toast).toHaveBeenLastCalledWith(expect.stringContaining('locked'), true);
  await ColorMatch.apply(B, '');
  expect(toast).toHaveBeenLastCalledWith('Choose a reference shot', true);
  expect([S._undo, S.project.luts]).toEqual([[], []]);
});

test('a clip that is cut meanwhile takes the colours on both sides, one that is deleted ends the match silently', async () => {
  const { A, B, C } = clips as Record<'A' | 'B' | 'C', Clip>;
  S.select([B.id, C.id]);
  const running = ColorMatch.apply(B, A.id);
  const D = S.edit(() => _splitClipAt(C, S.project.tracks[0], 10));
  S.edit(() => removeClip(S.findClip(C.id)!));
  await running;
  expect(samples.mock.lastCall![0]).toMatchObject({ id: C.id, duration: 3 });
  expect([B, D].map(({ grade }) => grade.lutId)).toEqual(Array(2).fill(S.project.luts![0].id));
  expect(toast).toHaveBeenLastCalledWith(expect.stringContaining('2 clips'));
  toast.mockClear();
  const late = ColorMatch.apply(B, A.id);
  S.edit(() => [B, D].forEach(({ id }) => removeClip(S.findClip(id)!)));
  await late;
  expect(toast).not.toHaveBeenCalled();
});

test('the result reaches the clip that an undo has put in its place, and no other project', async () => {
  const { A, B } = clips as Record<'A' | 'B', Clip>;
  S.edit(() => (B.volume = 0.5));
  const running = ColorMatch.apply(B, A.id);
  S.undo();
  await running;
  expect(S.findClip(B.id)!.clip).toMatchObject({ volume: 1, grade: { lutId: S.project.luts![0].id } });

  isExporting.mockImplementationOnce(() => {
    S.newProject();
    return false;
  });
  await ColorMatch.apply(S.findClip(B.id)!.clip, A.id);
  expect(S.project.luts).toEqual([]);
});

test('clips with a picture are offered as a reference', () => {
  const { A, B, C, D } = clips as Record<'A' | 'B' | 'C' | 'D', Clip>;
  B.audioOnly = true;
  C.children = [];
  A.name = 'A name that is much too long for a list';
  expect(ColorMatch.candidates(D)).toEqual([[A.id, 'A name that is much too long · 0:00']]);
});
