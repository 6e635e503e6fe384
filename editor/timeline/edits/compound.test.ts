import { beforeEach, expect, test, vi } from 'vitest';
import { film, written } from '../../../tests/films/film';
import { U } from '../../base/u';
import { registerClipTimes } from '../../model/clips/clip-times';
import { S } from '../../model/s';
import { isInFilm } from '../../model/tracks/tracks';
import type { Clip } from '../../model/types';
import { Preview } from '../../preview/preview';
import { textTimes } from '../../text/cut-texts';
import { makeTextData } from '../../text/record';
import { Compound } from './compound';
import { moveLayer } from './layers';
import { splitAtPlayhead } from '../cutting/at-playhead';
import { removeGaps } from '../cutting/gaps';
import { deleteSelected } from './commands';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});

const selectClips = (...clips: Clip[]): void => S.select(clips.map(({ id }) => id));
/** The compound clip that was just made, or whatever is selected first. */
const made = (): Clip => S.selectedClips()[0].clip;
const wrap = (clip: Clip): void => Compound.wrapAsClip(S.findClip(clip.id)!);
const explode = (clip = made()): void => Compound.explode(S.findClip(clip.id)!);

registerClipTimes(textTimes);
beforeEach(() => void toast.mockClear());

test('clips of several tracks become one in the place of the video, and come back as they were', () => {
  const { A, B, C } = film('text 4-9', 'video 2-6 20-22', 'audio 3-5');
  A.follow = C.follow = B.id;
  const before = written();
  selectClips(A, B);
  Compound.createFromSelection();
  expect(written()).toEqual(['text', 'video 2-9 20-22', 'audio 3-5']);
  expect(made()).toMatchObject({ type: 'compound', mediaId: null, in: 0, speed: 1 });
  expect(made().children!.map(({ id, start, duration }) => [id, start, duration])).toEqual([
    [B.id, 0, 4],
    [A.id, 2, 5],
  ]);
  expect(toast).toHaveBeenLastCalledWith('Compound clip created (2 items from 2 track(s))');

  explode();
  expect(written()).toEqual(before);
  const [video, title] = S.selectedClips().map(({ clip }) => clip);
  expect([title.follow, S.project.tracks[1].clips[1].follow]).toEqual([video.id, video.id]);
  expect(video).toEqual({ ...B, id: expect.any(String) });
  expect(S._undo).toHaveLength(2);
});

test('what cannot be combined or taken apart stays, without an undo step', () => {
  const { A, B, C } = film('text 0-1', 'video 0-2 2-4', 'audio');
  S.project.tracks[0].locked = true;
  selectClips(A, B);
  Compound.createFromSelection();
  expect(toast).toHaveBeenLastCalledWith('Select at least 2 clips (Ctrl+click)');
  explode(C);
  expect(toast).toHaveBeenLastCalledWith('This is not a compound clip');
  C.children = [];
  selectClips(B, C);
  Compound.createFromSelection();
  expect(toast).toHaveBeenLastCalledWith("Can't nest compound clips", true);
  wrap(C);
  expect(toast).toHaveBeenLastCalledWith('This is already a compound clip');
  expect([written(), S._undo.length]).toEqual([['text 0-1', 'video 0-2 2-4', 'audio'], 0]);
});

test('a single text becomes a compound clip, a single video needs another clip', () => {
  const { A, B } = film('text 0-1', 'video 0-2', 'audio');
  selectClips(B);
  Compound.convertSelected();
  expect([toast.mock.lastCall?.[0], S._undo.length]).toEqual(['Select at least 2 clips (Ctrl+click)', 0]);
  selectClips(A);
  Compound.convertSelected();
  expect(made().children).toHaveLength(1);
  S.undo();
  selectClips(A, B);
  Compound.convertSelected();
  expect(made().children).toHaveLength(2);
});

test.each<[what: string, before: string[], after: string[]]>([
  ['on a free track', ['text 0-4', 'video', 'video 0-9'], ['text', 'video 0-4', 'video 0-9']],
  ['in front of the film', ['text 0-4', 'video 0-9', 'video'], ['text', 'video 0-4', 'video 0-9', 'video']],
  ['below other texts', ['text 0-4', 'text 0-4', 'video'], ['text', 'text 0-4', 'video 0-4']],
  ['above its own track', ['video 0-4'], ['video 0-4', 'video']],
  [
    'behind what covers it',
    ['text', 'video', 'video 1-3', 'video 0-4'],
    ['text', 'video', 'video 1-3', 'video 0-4', 'video'],
  ],
])('a wrapped element lies %s, and returns', (_what, before, after) => {
  const clips = film(...before, 'audio');
  const clip = before.at(-1) === 'video 0-4' ? Object.values(clips).at(-1)! : clips.A;
  clip.transition = { type: 'wipe', duration: 1 };
  wrap(clip);
  expect(written()).toEqual([...after, 'audio']);
  expect(made().transition).toEqual({ type: 'wipe', duration: 1 });
  expect(made().children![0].transition.type).toBe('none');
  explode();
  expect(written().filter((row) => /\d/.test(row))).toEqual(before.filter((row) => /\d/.test(row)));
});

test('a title with its sound becomes a clip above the film, not behind its end', () => {
  const { A, C } = film('text 2-4', 'video 0-60', 'audio 2-3');
  selectClips(A, C);
  Compound.createFromSelection();
  expect(written()).toEqual(['text', 'video 2-4', 'video 0-60', 'audio']);
  S.undo();
  S.project.tracks[1].clips = [];
  selectClips(...S.project.tracks.flatMap(({ clips }) => clips));
  Compound.createFromSelection();
  expect(written()).toEqual(['text', 'video 2-4', 'audio']);
});

test('what is hidden or muted stays so, and what is heard stays heard', () => {
  const { A, C, E } = film('video 0-4', 'text 0-4', 'video 0-4', 'video 0-4', 'audio 0-4', 'audio 0-4');
  const [logo, titles, main, lower, , sound] = S.project.tracks;
  logo.role = 'logo';
  titles.hidden = lower.hidden = sound.muted = true;
  main.muted = true;
  C.volume = 0.5;
  const before = written();
  selectClips(...S.project.tracks.flatMap(({ clips }) => clips));
  Compound.createFromSelection();
  expect(written()).toEqual(['video', 'text 0-4', 'video 0-4', 'video', 'video 0-4', 'audio', 'audio 0-4']);
  expect(S.findClip(made().id)!.track.muted).toBe(false);
  expect(made().children!.map(({ id, volume }) => [id, volume])).toEqual([
    [E.id, 1],
    [C.id, 0],
    [A.id, 1],
  ]);
  explode();
  expect(written().filter((row) => row !== 'video')).toEqual(before);
  expect(main.clips[0].volume).toBe(0.5);
});

test('what a track left out of the film with the compound clip on it stays out when that is taken apart', () => {
  const { C } = film('text 0-4', 'video', 'video 0-4', 'audio 0-4');
  C.volume = 0.5;
  selectClips(...S.project.tracks.flatMap(({ clips }) => clips));
  Compound.createFromSelection();
  const home = S.findClip(made().id)!.track;
  Object.assign(home, { muted: true, hidden: true });
  explode();
  const homes = S.selectedClips().map(({ clip, track }) => [
    clip.volume,
    track.type,
    isInFilm(track),
    track.muted,
  ]);
  expect(homes).toEqual([
    [0.5, 'audio', false, true],
    [1, 'video', false, true],
    [1, 'text', false, false],
  ]);
  S.undo();
  const { clip, track } = S.findClip(S.project.tracks.flatMap(({ clips }) => clips)[0].id)!;
  Object.assign(track, { muted: false, hidden: false });
  clip.volume = 0;
  explode(clip);
  expect(S.selectedClips().every((entry) => entry.clip.volume === 0 && !entry.track.muted)).toBe(true);
});

test('what is seen and heard in a compound clip stays so, whatever its old tracks leave out by now', () => {
  const { A, B, C } = film('text 0-4', 'video 0-4', 'audio 0-4');
  selectClips(A, B, C);
  Compound.createFromSelection();
  const [titles, , sounds] = S.project.tracks;
  titles.hidden = sounds.muted = true;
  explode();
  expect(S.selectedClips().map(({ track }) => [track.type, track.hidden, track.muted])).toEqual([
    ['audio', false, false],
    ['video', false, false],
    ['text', false, false],
  ]);
});

test('what lies between the combined clips, or reaches in among them, stays where it is', () => {
  const { A, B, D } = film('text 3-7', 'video 0-4 4-6 6-9', 'audio');
  selectClips(B, D);
  Compound.createFromSelection();
  expect(written()).toEqual(['text 3-7', 'video 0-9', 'video 4-6', 'audio']);
  S.undo();
  selectClips(A, S.findClip(D.id)!.clip);
  Compound.createFromSelection();
  expect(written()).toEqual(['text', 'video 3-9', 'video 0-4 4-6', 'audio']);
});

/** A compound clip from 10 s on with these children, whose tracks are written like those of `film`. */
function compound(changes: Partial<Clip>, ...rows: string[]): Clip {
  film(...rows);
  selectClips(...S.project.tracks.flatMap(({ clips }) => clips));
  Compound.createFromSelection();
  return Object.assign(made(), { start: 10 }, changes);
}

test('taken apart at another speed, the clips play as they did inside', () => {
  const clip = compound({ speed: 2, duration: 4 }, 'text 0-1', 'video 4-8', 'audio');
  const child = clip.children![0];
  Object.assign(child, {
    in: 3,
    speed: 1.5,
    kf: {
      x: [
        { t: 0.0033, v: 1 },
        { t: 3, v: 2 },
      ],
    },
  });
  explode();
  expect(written()[1]).toBe('video 12-14');
  expect(made()).toMatchObject({ in: 3, speed: 3, kf: { x: [{ t: 0.002 }, { t: 1.5 }] } });
});

test.each<[what: string, changes: Partial<Clip>, after: string]>([
  ['what the trims hid comes back', { in: 2, duration: 2 }, 'video 9-13 13-15'],
  ['a clip wholly before the start stays away', { in: 5, duration: 2 }, 'video 10-12'],
  ['no clip begins before the film', { in: 2, duration: 5, start: 0 }, 'video 0-3 3-5'],
])('%s', (_what, changes, after) => {
  compound(changes, 'video 0-1 1-5 5-7', 'audio');
  explode();
  expect(written()[0]).toBe(after);
});

test('a layer whose track is gone, or taken by something else, gets another there', () => {
  const { A, B, C } = film('text 0-4', 'video 0-3', 'video 0-2', 'audio');
  selectClips(A, B, C);
  Compound.createFromSelection();
  S.project.tracks.splice(2, 1);
  S.project.tracks[0].clips = [S.makeClip(null, 3, 3)];
  explode();
  expect(written()).toEqual(['text 0-4', 'text 3-6', 'video 0-3', 'video 0-2', 'audio']);
});

test('layers whose tracks are gone lie above each other as before', () => {
  const { A, B, C, D } = film('video 0-1', 'video 0-2', 'video 0-3', 'video 0-4', 'audio');
  selectClips(A, B, C, D);
  Compound.createFromSelection();
  S.project.tracks.splice(1, 3);
  explode();
  expect(written()).toEqual(['video 0-1', 'video 0-2', 'video 0-3', 'video 0-4', 'audio']);
});

test('what was cut out of a compound clip does not come back over the film that has taken its place', () => {
  film('video 4-6', 'video 0-10', 'audio');
  selectClips(...S.project.tracks.flatMap(({ clips }) => clips));
  Compound.createFromSelection();
  for (const time of [3, 5]) {
    S.playhead = time;
    splitAtPlayhead();
  }
  const [left, middle, right] = S.project.tracks[0].clips;
  selectClips(middle);
  deleteSelected();
  removeGaps();
  explode(left);
  explode(right);
  expect(written()).toEqual(['video 3-4', 'video 0-3 3-8', 'audio']);
});

test('a follower taken out of the right half of a compound clip stays where it was seen', () => {
  const { A, B } = film('text 0-4', 'video 0-4', 'audio');
  B.kf.x = [
    { t: 0, v: 0, e: 'linear' },
    { t: 4, v: 400 },
  ];
  A.follow = B.id;
  selectClips(A, B);
  Compound.createFromSelection();
  S.playhead = 3;
  splitAtPlayhead();
  explode(S.project.tracks[1].clips[1]);
  const [title] = S.project.tracks[0].clips;
  expect([3, 3.5].map((time) => Math.round(Preview.transformAt(title, time).x))).toEqual([300, 350]);
});

test('cut and then taken apart, a compound clip leaves what cutting its clips would have', () => {
  const { A, B, C, D } = film('text 0-4', 'video 0-2 2-4', 'audio 0-4');
  Object.assign(D.audio, { fadeIn: 1, fadeOut: 1 });
  A.groupId = C.groupId = 'group';
  A.text = makeTextData({ text: 'Hi' });
  for (const clip of [A, C]) {
    Object.assign(clip, { videoFade: { in: 1, out: 1 }, transition: { type: 'wipe', duration: 1 } });
    clip.animIn.type = clip.animOut.type = 'fade';
    clip.kf.x = [
      { t: 0, v: 0, e: 'linear' },
      { t: 2, v: 20 },
    ];
  }
  const all = (): Clip[] => S.project.tracks.flatMap(({ clips }) => clips);
  const cut = (): void => {
    for (const time of [2.5, 3]) {
      S.playhead = time;
      splitAtPlayhead();
    }
  };
  const pieces = () => {
    const groups = all().map(({ groupId }) => groupId);
    return all().map((clip) => ({ ...clip, id: '', groupId: groups.indexOf(clip.groupId) }));
  };
  selectClips(A, B, C, D);
  cut();
  const wanted = pieces();
  while (S._undo.length > 0) S.undo();
  selectClips(...all());
  Compound.createFromSelection();
  cut();
  all().forEach((clip) => explode(clip));
  expect(pieces()).toEqual(wanted);
});

test.each([
  ['left', 'one track', 0],
  ['right', 'one track', 1],
  ['left', 'two tracks', 0],
])('of a compound clip cut in two, the %s piece comes apart first, on %s', (_side, place, first) => {
  const { A, B, C } = film('text 0-3', 'video 0-0.3 0.3-2', 'audio');
  A.follow = C.id;
  selectClips(A, B, C);
  Compound.createFromSelection();
  S.playhead = 0.9;
  splitAtPlayhead();
  const pieces = [...S.project.tracks[1].clips];
  if (place === 'two tracks') {
    selectClips(pieces[1]);
    moveLayer(1);
  }
  explode(pieces[first]);
  explode(pieces[1 - first]);
  expect(written().slice(0, 2)).toEqual(['text 0-0.9 0.9-3', 'video 0-0.3 0.3-0.9 0.9-2']);
  const [titles, films] = S.project.tracks.map(({ clips }) => clips);
  expect(titles.map(({ follow }) => follow)).toEqual([films[1].id, films[2].id]);
});
