/*
 * Swaps one film for a refreshed one and checks what becomes of three readings: one of the plain
 * film, one of a stabilised file, and one of a file that no clip plays. The readings sit in text
 * clips of the project, where followFilm looks for them, while the swapped film clips are handed
 * over as pairs.
 */
import { expect, test } from 'vitest';
import { S } from '../../../model/s';
import type { Clip, MediaItem } from '../../../model/types';
import { makeTextData } from '../../../text/record';
import { newReading } from '../region/region';
import { defaults } from '../settings';
import type { SpeedoReading } from '../types';
import { followFilm } from './refreshed-film';

/**
 * The middle number of the key, 1000 or 2000, is the size that the reading's bytes are expected to
 * take over.
 */
const [old, fresh] = ['old', 'new'].map(
  (id, i) => ({ id, type: 'video', path: id, _key: `${id}:${i + 1}000:1` }) as MediaItem,
);
const region = { x: 0, y: 0, w: 1, h: 1, rot: 0 };

test('readings move with the clips that get the refreshed film', () => {
  S.newProject();
  S.media = [old, fresh];
  const steadyFrom = (srcIn: number): Clip => ({
    ...S.makeClip(old, 0, 5),
    stabilized: true,
    stab: { path: 's.mp4', srcIn, srcDur: 5 },
  });
  const read = ['', 'stab:@110.000+5.000', 'stab:@7.000+5.000'].map((variant): SpeedoReading => ({
    ...newReading({ mediaId: 'old', variant }, region),
    keys: [{ t: 120, ...region }],
    segs: [{ t0: 110, dt: 0.1, v: [1] }],
    dirty: [[110, 120]],
    bytes: 1000,
  }));
  // The clips hold the very objects of `read`, so the expectations below can look there for what
  // changed.
  S.project.tracks[0].clips = read.map((one) => ({
    ...S.makeClip(null, 0, 5),
    text: { ...makeTextData({}), widget: { kind: 'speedo', ...defaults(), read: one } },
  }));
  // Readings of the plain film hold for it too.
  const back = {
    ...S.makeClip(old, 0, 5),
    reversed: true,
    reverse: { path: 'r.mp4', srcIn: 110, srcDur: 5 },
  };
  const clips: [Clip, Clip][] = [
    [back, { ...back, mediaId: 'new' }],
    [steadyFrom(110), { ...steadyFrom(12), mediaId: 'new' }],
  ];
  // The new film begins at second 98 of the old one, so the plain reading's 120 becomes 22 and its
  // 110 becomes 12. The stabilised file's reading keeps its 110, since those seconds count from
  // that file's own start, and only its variant is renamed.
  followFilm({ from: old, to: fresh, range: { a: 98, b: 200 }, clips });
  expect(read).toMatchObject([
    { mediaId: 'new', bytes: 2000, variant: '', keys: [{ t: 22 }], segs: [{ t0: 12 }], dirty: [[12, 22]] },
    { mediaId: 'new', variant: 'stab:@12.000+5.000', segs: [{ t0: 110 }] },
    // No clip plays that file any more.
    { mediaId: 'old' },
  ]);
});
