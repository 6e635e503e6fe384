/*
 * Runs `placeTogether` on small films written as text and compares the start it answers and the
 * tracks afterwards. `film` builds first the new clips, then the film that receives them, and the
 * two are joined by row.
 */
import { expect, test } from 'vitest';
import { film, written } from '../../../tests/films/film';
import { S } from '../../model/s';
import { placeTogether } from './together';

// In the second case the film clip, wanted at 8, waits for 13. The title, 1 s later, would come at
// 14 into 13.5-15, so the start becomes 14; that lies in 13-17, which gives 17.
test.each<[what: string, before: string[], added: string[], time: number, start: number, after: string[]]>([
  [
    'a title and a sound wait with their film',
    ['text 9-13', 'video 0-5 5-13 13-17', 'audio 0-2'],
    ['text 1-3', 'video 0-5', 'audio 0-5'],
    8,
    13,
    ['text 9-13 14-16', 'video 0-5 5-13 13-18 18-22', 'audio 0-2 13-18'],
  ],
  [
    'and once more where the wait brings the title into another',
    ['text 13.5-15', 'video 0-5 5-13 13-17'],
    ['text 1-3', 'video 0-5'],
    8,
    17,
    ['text 13.5-15 18-20', 'video 0-5 5-13 13-17 17-22'],
  ],
  [
    'what makes room for one makes room for the next too',
    ['video 0-10 10-20 22-30'],
    ['video 3-5 8-10'],
    10,
    10,
    ['video 0-10 10-12 15-17 17-27 29-37'],
  ],
  [
    'what finds room between them stays there',
    ['video 0-3 20-21', 'audio 0-9'],
    ['video 0-2 10-12', 'audio'],
    0,
    0,
    ['video 0-2 2-5 10-12 22-23', 'audio 0-9'],
  ],
])('several clips keep their distances: %s', (_what, before, added, time, start, after) => {
  film(...added);
  // Taken before the second `film` call changes the project. Each track needs its row here, so a
  // bare 'audio' is given where nothing is added.
  const clips = S.project.tracks.map((track) => track.clips);
  film(...before);
  const entries = S.project.tracks.flatMap((track, row) => clips[row].map((clip) => ({ clip, track })));
  expect(placeTogether(entries, time)).toBe(start);
  expect(written()).toEqual(after);
});
