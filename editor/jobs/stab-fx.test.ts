import { beforeEach, expect, test, vi } from 'vitest';
import type { StabiliseOptions } from '../../common/bridge';
import { film } from '../../tests/films/film';
import { zx } from '../base/bridge';
import { U } from '../base/u';
import { S } from '../model/s';
import type { Clip } from '../model/types';
import { _splitClipAt } from '../timeline/cutting/cut';
import { freezeFrame } from '../timeline/cutting/freeze';
import { detachAudio } from '../timeline/edits/detach';
import { ReverseFx } from './reverse';
import { StabFx } from './stab-fx';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
const bar = vi.spyOn(U.progress, 'start').mockImplementation(() => {});
vi.spyOn(console, 'warn').mockImplementation(() => {});
vi.spyOn(zx, 'reverse').mockResolvedValue('/back.mp4');
vi.spyOn(zx, 'jobCancel').mockResolvedValue(true);
const host = vi.spyOn(zx, 'stabilise');

const now = ({ id }: Clip): Clip => S.findClip(id)!.clip;
const said = () => toast.mock.lastCall?.[0];
const stabOf = (clip: Clip) => now(clip).stab;

beforeEach(() => {
  vi.clearAllMocks();
  host.mockImplementation(
    async ({ start, duration, strength, smooth }: StabiliseOptions) =>
      `/${start}+${duration}${strength}${smooth || ''}.mp4`,
  );
});

test('every strength is made from the source, and each change is one undo step', async () => {
  const { A } = film('video 0-10');
  A.in = 5;
  await StabFx.setStrength({ clip: A }, 'std');
  expect(A).toMatchObject({ in: 0, stabilized: true });
  expect(A.stab).toEqual({ path: '/5+10std.mp4', srcIn: 5, srcDur: 10, strength: 'std', smooth: 0 });
  A.in = 2;
  A.duration = 3;
  await StabFx.setStrength({ clip: A }, 'strong');
  expect(A.stab).toMatchObject({ path: '/7+3strong.mp4', srcIn: 7, srcDur: 3 });
  expect(said()).toBe('🎯 Clip stabilized ✔');
  await StabFx.setStrength({ clip: A }, '');
  expect([A.in, A.stabilized, A.stab, said()]).toEqual([7, false, null, '↩ Stabilization disabled']);
  expect([host.mock.calls.length, S._undo.length]).toEqual([2, 3]);
  S.undo();
  expect(stabOf(A)).toMatchObject({ strength: 'strong' });
});

test('slow motion and strength are set apart, and a new speed changes only the former', async () => {
  const { A } = film('video 0-4');
  A.speed = 0.5;
  await StabFx.setSmooth({ clip: A }, true);
  expect(A.stab).toMatchObject({ path: '/0+260.mp4', strength: '', smooth: 60 });
  await StabFx.setStrength({ clip: A }, '');
  expect(A.stab).toMatchObject({ smooth: 60 });
  await StabFx.setStrength({ clip: A }, 'light');
  expect(A.stab).toMatchObject({ strength: 'light', smooth: 60 });
  Object.assign(A, { speed: 0.25, duration: 8 });
  await StabFx.speedChanged([A]);
  expect(A.stab).toMatchObject({ path: '/0+2light120.mp4' });
  Object.assign(A, { speed: 1, duration: 2 });
  await StabFx.speedChanged([A]);
  expect(A.stab).toMatchObject({ path: '/0+2light.mp4', srcDur: 2, smooth: 0 });
  await StabFx.speedChanged([A]);
  expect(host).toHaveBeenCalledTimes(4);
});

test('the film for a new speed is undone and redone with that, whatever happened while it was made', async () => {
  const { A } = film('video 0-4');
  const setSpeed = (speed: number): unknown =>
    S.edit(() => Object.assign(now(A), { speed, duration: 2 / speed }));
  const slowDown = (meanwhile: () => void): Promise<void> => {
    setSpeed(0.25);
    host.mockImplementationOnce(async () => {
      meanwhile();
      return '/slow.mp4';
    });
    return StabFx.speedChanged([now(A)]);
  };
  const after = (...steps: (() => void)[]): string[] =>
    steps.map((step) => {
      step();
      return `${now(A).speed}x ${StabFx.smoothOf(now(A))}`;
    });
  const { undo, redo } = S;
  setSpeed(0.5);
  await StabFx.setSmooth({ clip: A }, true);

  await slowDown(() => S.edit(() => (now(A).volume = 0.5)));
  expect(after(undo, undo, redo, undo)).toEqual(['0.25x 120', '0.5x 60', '0.25x 120', '0.5x 60']);
  await slowDown(undo);
  expect(after(redo, undo)).toEqual(['0.25x 120', '0.5x 60']);
  await slowDown(() => {
    setSpeed(0.4);
    void StabFx.speedChanged([now(A)]);
  });
  expect(said()).toContain('ready');
  expect(after(() => {}, undo, undo)).toEqual(['0.4x 75', '0.25x 120', '0.5x 60']);
  await slowDown(() => after(undo, undo));
  expect(said()).toContain('Computing');
  expect(after(() => {}, redo, redo, undo)).toEqual(['0.5x 0', '0.5x 60', '0.25x 120', '0.5x 60']);
  await slowDown(() => {
    const piece = S.edit(() => _splitClipAt(now(A), S.project.tracks[0], 4));
    S.edit(() => (piece.speed = 0.4));
    void StabFx.speedChanged([piece]);
  });
  expect(S.project.tracks[0].clips.map(StabFx.smoothOf)).toEqual([120, 75]);
  expect(toast.mock.calls.join()).not.toContain('re-enable');
});

test('the user is told where smooth slow motion does nothing', async () => {
  const { A, B, C } = film('video 0-122 200-320.8', 'video 0-4');
  const smooth = async (...clips: Clip[]) => {
    S.select(clips.map(({ id }) => id));
    await StabFx.setSmooth({ clip: clips[0] }, true);
    return said();
  };
  expect(await smooth(C)).toContain('below 1x');
  for (const clip of [A, B, C]) clip.speed = 0.5;
  expect(await smooth(A, B)).toContain('Skipped clips: 1 ');
  expect([A.stab, B.stab?.smooth]).toEqual([null, 60]);
  C.speed = 0.9;
  S.project.fps = 25;
  expect(await smooth(C)).toContain('Not needed');
  S.select([]);
  C.freeze = true;
  await StabFx.setSmooth({ clip: C }, true);
  expect([said(), host.mock.calls.length]).toEqual(['Select a video clip on the timeline', 1]);
});

test('a clip that fails keeps the film that it had, and its failure is told last', async () => {
  const { A, B } = film('video 0-4 4-8');
  await StabFx.setStrength({ clip: A }, 'light');
  S.select([A.id, B.id]);
  host.mockRejectedValueOnce(new Error('No space left'));
  const running = StabFx.setStrength({ clip: A }, 'std');
  const refused = StabFx.setSmooth({ clip: A }, true);
  expect(said()).toContain('Please wait');
  await Promise.all([running, refused]);
  expect([stabOf(A)?.strength, stabOf(B)?.strength]).toEqual(['light', 'std']);
  expect(toast).toHaveBeenLastCalledWith("Couldn't stabilize the clip: No space left", true);
});

test('a frame that is frozen meanwhile stands as steady as the film around it', async () => {
  const { A } = film('video 0-10');
  A.in = 5;
  host.mockImplementationOnce(async () => {
    S.playhead = 4;
    freezeFrame();
    S.select([A.id]);
    detachAudio();
    return '/steady.mp4';
  });
  await StabFx.setStrength({ clip: A }, 'std');
  const shown = [...S.everyClip()].map((clip) => [clip.start, clip.in, clip.stab?.path]);
  expect(shown).toEqual(
    [
      [0, 0],
      [4, 4],
      [6, 4],
      [0, 0],
    ].map((times) => [...times, '/steady.mp4']),
  );
  expect([host.mock.calls.length, said()]).toEqual([1, '🎯 Clip stabilized ✔']);
});

test('after a cancel all clips are as they were', async () => {
  const { A, B } = film('video 0-4 4-8');
  S.select([A.id, B.id]);
  host
    .mockImplementationOnce(async () => '/a.mp4')
    .mockImplementationOnce(async () => {
      bar.mock.lastCall![1]!();
      throw new Error('cancelled');
    });
  await StabFx.setStrength({ clip: A }, 'std');
  expect(bar).toHaveBeenCalledWith('🎬 Stabilizing video', expect.any(Function));
  expect([A.stabilized, B.stabilized, S._undo.length]).toEqual([false, false, 0]);
  expect(said()).toContain('Stabilizing clip');
});

test('the cancel of another job costs a clip nothing but time', async () => {
  const { A } = film('video 0-4');
  host.mockRejectedValueOnce(new Error('cancelled'));
  await StabFx.setStrength({ clip: A }, 'std');
  expect([A.stabilized, said()]).toEqual([true, '🎯 Clip stabilized ✔']);
});

test('a stabilised clip that is turned round is stabilised anew from its reversed film', async () => {
  const { A } = film('video 0-4');
  A.in = 6;
  await StabFx.setStrength({ clip: A }, 'std');
  await ReverseFx.setReversed({ clip: A }, true);
  expect(host).toHaveBeenLastCalledWith(expect.objectContaining({ filePath: '/back.mp4', start: 0 }));
  expect(A).toMatchObject({ reverse: { srcIn: 6 }, stab: { srcIn: 0, strength: 'std' } });

  host.mockRejectedValueOnce(new Error('disk'));
  await ReverseFx.setReversed({ clip: A }, false);
  expect(A).toMatchObject({ in: 6, reversed: false, stabilized: false });
  expect(said()).toBe("Couldn't re-stabilize the clip: disk");
});

test('a film that was transparent is told to be opaque now, once', async () => {
  const { A } = film('video 0-4');
  S.mediaById(A.mediaId)!.isTransparent = true;
  const loss = 'See-through parts are solid now';
  await StabFx.setStrength({ clip: A }, 'std');
  expect(said()).toContain(loss);
  await ReverseFx.setReversed({ clip: A }, true);
  expect(said()).not.toContain(loss);
  await StabFx.setStrength({ clip: A }, '');
  await ReverseFx.setReversed({ clip: A }, false);
  await ReverseFx.setReversed({ clip: A }, true);
  expect(said()).toContain(loss);
});

test('a job that moves the picture under censors tells it, others don’t', async () => {
  const { A, B } = film('video 0-4 4-8');
  Object.assign(S.mediaById('video')!, { isTransparent: false, _key: ':100:1' });
  A._hides = [{ by: 'censor', of: ['100 '], isRound: false, at: [[0, 1, 0, 0, 1, 0, 0]] }];
  const loss = 'The picture under a censor has changed';
  await StabFx.setStrength({ clip: A }, 'std');
  expect(said()).toContain(`🎯 Clip stabilized ✔\n⚠ ${loss}`);
  await StabFx.setStrength({ clip: B }, 'std');
  expect(said()).not.toContain(loss);
  await StabFx.setStrength({ clip: A }, 'strong');
  expect(said()).toContain(loss);
  await StabFx.setStrength({ clip: A }, '');
  expect(said()).toBe('↩ Stabilization disabled');
  A._hides[0].of = ['100 std'];
  await ReverseFx.setReversed({ clip: A }, true);
  expect(said()).not.toContain(loss);
});

test('an opened project gets its films back', async () => {
  const { A, B, C } = film('video 0-4 4-8 8-12');
  const stab = { path: '/gone.mp4', srcIn: 3, srcDur: 4 };
  for (const clip of [A, B, C]) Object.assign(clip, { stabilized: true, stab: { ...stab } });
  Object.assign(A, { reversed: true, reverse: { path: '/back.mp4', srcIn: 1, srcDur: 9 } });
  B.mediaId = 'unknown';
  C.stab!.smooth = 60;
  C.stab!.strength = '';
  await StabFx.ensureAll();
  expect(host.mock.calls[0][0]).toMatchObject({ filePath: '/back.mp4', strength: 'std', smooth: 0 });
  expect([A, B, C].map((clip) => clip.stab?.path)).toEqual(['/3+4std.mp4', undefined, '/3+460.mp4']);
  expect(bar).not.toHaveBeenCalled();
});
