/*
 * Plays random editing commands on a small film and checks after each one that the film still
 * keeps its rules and that the history grew by one step exactly when something changed. Commands
 * are drawn by name from a table, `faults` lists the broken rules, and the states gathered on the
 * way are compared again while undoing. The random numbers start from a seed set for each round,
 * so a failing round can be repeated.
 */
import { expect, test, vi } from 'vitest';
import { film } from '../../tests/films/film';
import { U } from '../base/u';
import { snapshot } from '../model/history';
import { S } from '../model/s';
import type { ClipEntry } from '../model/types';
import { snapToPrevious } from './edits/commands';
import { Compound } from './edits/compound';
import { detachAudio } from './edits/detach';
import { _wrappable } from './edits/nest';
import { _compatible } from './placing/overlap';
import { Timeline } from './timeline';

vi.spyOn(U, 'toast').mockImplementation(() => {});
// Questions are answered with yes, so commands that ask run on without a user.
vi.spyOn(U, 'ask').mockResolvedValue(true);

const FILMS = 25;
const EDITS = 40;

/**
 * Must not be 0, which would stay 0. The modulus is prime, so no other seed below it ever gets
 * there, and the products stay small enough to be exact.
 */
let seed = 1;
/** 0..1, the same in every run. */
const random = (): number => (seed = (seed * 48_271) % 2_147_483_647) / 2_147_483_647;
const anyOf = <T>(list: readonly T[]): T => list[Math.floor(random() * list.length)];
const entries = (): ClipEntry[] =>
  S.project.tracks.flatMap((track) => track.clips.map((clip) => ({ clip, track })));
/**
 * In a film without clips `anyOf` answers undefined, and the command is skipped.
 */
const onAnyClip = (command: (entry: ClipEntry) => void): void => {
  const entry = anyOf(entries());
  if (entry) command(entry);
};

const COMMANDS: Record<string, () => unknown> = {
  split: Timeline.splitAtPlayhead,
  trimLeft: () => Timeline.trimToPlayhead('L'),
  trimRight: () => Timeline.trimToPlayhead('R'),
  glue: Timeline.glueSelected,
  freeze: Timeline.freezeFrame,
  detach: detachAudio,
  remove: Timeline.deleteSelected,
  copy: Timeline.copySelected,
  paste: Timeline.pasteAtPlayhead,
  duplicate: Timeline.duplicateSelected,
  snap: () => onAnyClip(({ clip, track }) => snapToPrevious(clip, track)),
  gaps: () => Timeline.removeGaps(anyOf(S.project.tracks)),
  allGaps: () => Timeline.removeGaps(),
  group: Timeline.groupSelected,
  emptyTracks: Timeline.removeEmptyTracks,
  addTrack: () => Timeline.addTrack(anyOf(['video', 'audio', 'text'] as const)),
  layerUp: () => Timeline.moveLayer(-1),
  layerDown: () => Timeline.moveLayer(1),
  nest: Compound.createFromSelection,
  wrap: () => onAnyClip((entry) => _wrappable(entry.clip, entry.track) && Compound.wrapAsClip(entry)),
  explode: () => onAnyClip(Compound.explode),
  drop: () => Timeline.insertMedia(anyOf(S.media), anyOf(S.project.tracks), random() * 60),
  insert: () => Timeline.insertMediaAt(anyOf(S.media), random() * 60),
  overlay: () => Timeline.insertOverlayAt(anyOf(S.media), random() * 60),
  append: () => Timeline.appendMedia(anyOf(S.media)),
};

/** What must hold whatever the user has done; one line for each fault. */
function faults(): string[] {
  return S.project.tracks.flatMap((track) =>
    track.clips.flatMap((clip, i) => {
      const media = S.mediaById(clip.mediaId);
      // Images, frozen frames and clips without media have no end to run past. For the others, a
      // clip from second 2 that plays 3 s at double speed needs a source of 8 s.
      const length = media && media.type !== 'image' && !clip.freeze ? media.duration : Infinity;
      const before = track.clips[i - 1];
      const rules = {
        'has a place': clip.start >= 0 && clip.duration > 0 && clip.in >= 0,
        'lies behind the one before': !before || !S.overlaps(clip.start, clip.start + clip.duration, before),
        'ends with its source': clip.in + clip.duration * clip.speed < length + 1e-3,
        'lies on a fitting track': _compatible(clip, track),
        'has an id of its own': entries().filter((other) => other.clip.id === clip.id).length === 1,
      };
      return Object.entries(rules).flatMap(([rule, holds]) => (holds ? [] : `not: ${clip.type} ${rule}`));
    }),
  );
}

test('whatever is done to a film, it stays sound, each edit is one undo step, and all of them go back', async () => {
  for (let round = 1; round <= FILMS; round++) {
    seed = round * 7919;
    film('text 0-3 5-9', 'video 2-8', 'video 0-10 10-20 25-30', 'audio 0-30', 'audio 3-9');
    const now = (): string => snapshot().join();
    const states = [now()];
    const done: string[] = [];
    for (let i = 0; i < EDITS; i++) {
      S.playhead = random() * 30;
      S.select(entries().flatMap(({ clip }) => (random() < 0.2 ? clip.id : [])));
      done.push(anyOf(Object.keys(COMMANDS)));
      // A command may answer a promise; without the wait its change would be counted with the next
      // one.
      await COMMANDS[done.at(-1)!]();
      if (now() !== states.at(-1)) states.push(now());
      // The first state needs no undo step: after three edits that changed something there are
      // four states and three steps. Any fault makes the list longer, and the message names the
      // commands played so far.
      expect([S._undo.length, ...faults()], done.join()).toEqual([states.length - 1]);
    }
    // Newest first: each state is compared before the undo that leads to the one before it. The
    // last call, at the first state, has no step left to take back.
    const undone = states.toReversed().map((state) => {
      const same = now() === state;
      S.undo();
      return same;
    });
    expect(undone, done.join()).not.toContain(false);
  }
});
