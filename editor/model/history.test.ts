import { beforeEach, expect, test, vi } from 'vitest';
import { I18N } from '../i18n/i18n';
import { snapshot } from './history';
import { S } from './s';

beforeEach(() => {
  S._listeners = {};
  S.newProject();
});

function edit(change: () => void): void {
  S.edit(change);
}

test('undo and redo bring the film back, and leave all that belongs to no step', () => {
  const lut = { id: 'l', size: 2, data: '', name: '' };
  const clip = S.makeClip(null, 1, 2);
  edit(() => S.project.tracks[1].clips.push(clip));
  const before = structuredClone(S.project);
  S.select([clip.id]);
  edit(() => {
    Object.assign(S.project, { name: 'Trip', ratio: '1:1', fps: 60, res: 720, luts: [lut] });
    S.project.tracks[1].clips[0].transform.x = 50;
    S.project.tracks[2].clips.push(S.makeClip(null, 0, 1));
  });
  const after = structuredClone(S.project);
  S.playhead = 9;
  S.select([clip.id, S.project.tracks[2].clips[0].id]);

  const raised: string[] = [];
  for (const name of ['selection', 'change', 'project'] as const) S.on(name, () => raised.push(name));
  S.undo();
  expect(raised).toEqual(['project', 'change', 'selection']);
  expect(S.project).toEqual({ ...before, res: 720, luts: [lut] });
  expect([S.playhead, S.selection]).toEqual([9, [clip.id]]);
  S.redo();
  expect(S.project).toEqual(after);
});

test('an undo leaves default names of tracks in the language chosen since', () => {
  edit(() => S.project.tracks[1].clips.push(S.makeClip(null, 0, 1)));
  const { lang } = I18N;
  I18N.lang = 'es';
  S.undo();
  expect(S.project.tracks[1].name).toBe('Vídeo 2');
  I18N.lang = lang;
});

test('new projects start with the frame that an undo brought back', () => {
  const { ratio } = S.project;
  edit(() => {
    S.project.ratio = '9:16';
    S.saveDefaults('9:16', 30, 1080);
  });
  S.undo();
  S.newProject();
  expect(S.project.ratio).toBe(ratio);
});

test('the history holds 60 steps, and a new edit ends the way forward', () => {
  for (let n = 1; n <= 61; n++) edit(() => (S.project.name = `${n}`));
  for (let n = 0; n < 70; n++) S.undo();
  expect(S.project.name).toBe('1');
  expect(S._redo).toHaveLength(60);
  edit(() => (S.project.name = 'new'));
  S.redo();
  expect(S.project.name).toBe('new');
  S.undo();
  const told = vi.fn<() => void>();
  S.on('change', told);
  S.undo();
  expect(told).not.toHaveBeenCalled();
});

/** Half way through it fails. */
function fail(change: () => void): void {
  const failing = (): void => {
    change();
    throw new Error('half way');
  };
  expect(() => edit(failing)).toThrow('half way');
}

test('of an edit that fails nothing stays, and what was undone can still come back', () => {
  const [clip, other] = [S.makeClip(null, 0, 4), S.makeClip(null, 4, 4)];
  const [, track] = S.project.tracks;
  edit(() => (track.clips = [clip, other]));
  edit(() => (clip.volume = 0.5));
  S.undo();
  const before = structuredClone(S.project);
  fail(() => {
    Object.assign(S.project, { name: 'Half', ratio: '1:1', res: 720 });
    S.project.tracks = S.project.tracks.filter(({ type }) => type !== 'audio');
    Object.assign(track, { role: 'bg', clips: [S.makeClip(null, 9, 1)] });
    Object.assign(other, { start: 5, name: 'Half' });
    other.transform.x = 50;
  });
  expect(S.project).toEqual(before);
  expect([S._undo.length, S._redo.length]).toEqual([1, 1]);
  edit(() => (S.project.name = 'Trip'));
  expect(S._undo).toHaveLength(2);
});

test('a job that fails during a drag leaves the clip in the hand, and the drag is one step', () => {
  const [clip, other] = [S.makeClip(null, 0, 4), S.makeClip(null, 4, 4)];
  const [, from, to] = S.project.tracks;
  edit(() => (from.clips = [clip, other]));
  const before = snapshot();
  S.beginGesture();
  clip.start = 5;
  fail(() => {
    from.clips = [];
    for (const each of [clip, other]) each.volume = 0.5;
  });
  // The hand goes on with the records that it has.
  from.clips.splice(from.clips.indexOf(clip), 1);
  to.clips.push(clip);
  S.endGesture();
  expect(S.project.tracks.map(({ clips }) => clips.map(({ start, volume }) => [start, volume]))).toEqual([
    [],
    [[4, 1]],
    [[5, 1]],
    [],
    [],
  ]);
  expect(S._undo).toHaveLength(2);
  S.undo();
  expect(snapshot()).toEqual(before);
});

test('an edit inside another belongs to that one', () => {
  const told = vi.fn<() => void>();
  S.on('change', told);
  const name = S.edit(() => {
    edit(() => (S.project.fps = 24));
    return (S.project.name = 'Trip');
  });
  expect([name, S._undo.length, told.mock.calls.length]).toEqual(['Trip', 1, 1]);
  fail(() => edit(() => (S.project.fps = 60)));
  expect(S.project.fps).toBe(24);
});

test('a command that changes nothing leaves no step, and what was undone can still come back', () => {
  edit(() => (S.project.name = 'Trip'));
  S.undo();
  edit(() => {});
  expect(S._undo).toEqual([]);
  S.redo();
  expect(S.project.name).toBe('Trip');
});

test('listeners of an edit see tracks for pictures and sound, and clips side by side', () => {
  const track = S.project.tracks[2];
  let seen = '';
  S.on('change', () => {
    seen = S.project.tracks.map(({ type, clips }) => `${type}${clips.map((c) => ` ${c.start}`)}`).join('|');
  });
  edit(() => {
    S.project.tracks = S.project.tracks.filter(({ type }) => type !== 'audio');
    track.clips = [S.makeClip(null, 0, 5), S.makeClip(null, 3, 1)];
  });
  expect(seen).toBe('text|video|video 0, 5|audio');
  S.undo();
  expect(S.project.tracks).toHaveLength(5);
});

test('a failing listener does not cost the step', () => {
  S.on('change', () => {
    throw new Error('panel');
  });
  expect(() => edit(() => (S.project.name = 'Trip'))).toThrow('panel');
  expect(S._undo).toHaveLength(1);
});

test('what a job changes during a gesture waits for its end and goes into its step', () => {
  const [clip, other] = [S.makeClip(null, 0, 4), S.makeClip(null, 4, 4)];
  edit(() => (S.project.tracks[1].clips = [clip, other]));
  const before = snapshot();
  S.beginGesture();
  clip.start = 5;
  edit(() => (other.stabilized = true));
  expect([clip.start, other.start]).toEqual([5, 4]);
  clip.start = 20;
  S.endGesture();
  expect([clip.start, other.start, S._undo.length]).toEqual([20, 4, 2]);
  S.undo();
  expect(snapshot()).toEqual(before);
});

test('while the film is exported no change begins; a gesture from before still ends', () => {
  const [track] = S.project.tracks;
  edit(() => (track.muted = true));
  S.beginGesture();
  track.hidden = true;
  const exporting = vi.spyOn(S, 'isExporting').mockReturnValue(true);
  S.endGesture();
  for (const begin of [() => edit(() => (track.locked = true)), S.beginGesture, S.undo])
    expect(begin).toThrow('is being exported');
  exporting.mockRestore();
  expect([S._undo.length, track]).toMatchObject([2, { muted: true, hidden: true, locked: false }]);
});

test('a gesture that is taken back leaves nothing, unless a job has ended meanwhile', () => {
  const { fps } = S.project;
  edit(() => (S.project.name = 'Trip'));
  const give = (up: () => void): void => {
    S.beginGesture();
    S.project.name = 'Half';
    up();
    S.cancelGesture();
    S.endGesture();
  };
  give(() => {});
  expect([S.project.name, S._undo.length, S._redo.length]).toEqual(['Trip', 1, 0]);
  give(() => edit(() => (S.project.fps = 24)));
  expect([S.project.name, S.project.fps]).toEqual(['Trip', fps]);
  S.redo();
  expect(S.project.fps).toBe(24);
});

test('a gesture without a change, or ended by an undo, leaves no step', () => {
  edit(() => (S.project.name = 'Trip'));
  S.beginGesture();
  S.endGesture();
  expect(S._undo).toHaveLength(1);
  S.beginGesture();
  S.project.name = 'Half';
  S.undo();
  S.endGesture();
  expect(S._undo).toHaveLength(0);
});

test('an undo puts new records only in the places of clips that it changes, or that may be in the hand', () => {
  const [clip, other] = [S.makeClip(null, 0, 4), S.makeClip(null, 4, 4)];
  const present = () => S.project.tracks[1].clips;
  edit(() => (S.project.tracks[1].clips = [clip, other]));
  edit(() => (clip.volume = 0.5));
  S.undo();
  expect([present()[0] === clip, present()[0].volume, present()[1] === other]).toEqual([false, 1, true]);
  S.redo();
  S.beginGesture();
  S.undo();
  expect(present()[1] === other).toBe(false);
});

test('a clip that a file holds twice is still two clips after an undo', () => {
  const clip = S.makeClip(null, 0, 4);
  edit(() => [1, 2].forEach((row) => S.project.tracks[row].clips.push(structuredClone(clip))));
  edit(() => (S.project.name = 'Trip'));
  S.undo();
  const [first, second] = [1, 2].map((row) => S.project.tracks[row].clips[0]);
  expect([first, first === second]).toEqual([second, false]);
});
