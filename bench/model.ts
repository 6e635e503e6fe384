// What edits and undo cost in a large project, against writing it out once as JSON.
import { S } from '../editor/model/s';

const TRACKS = 12;
const CLIPS = 1000;
const ROUNDS = 40;

function openLargeProject(): void {
  S.newProject();
  S.project.tracks = Array.from({ length: TRACKS }, (_, t) => {
    const track = S.makeTrack(t < 3 ? 'text' : t < 9 ? 'video' : 'audio', `Track ${t}`);
    for (let n = t; n < CLIPS; n += TRACKS) {
      track.clips.push(S.makeClip({ id: 'media', type: 'video' }, n * 5, 4));
    }
    return track;
  });
  S.knowAllTracks();
}

const writeOut = (): string => JSON.stringify(S.project);

function moveOneClip(): void {
  S.edit(() => (S.project.tracks[5].clips[40].start += 0.01));
}

const median = (times: number[]): number => times.toSorted((a, b) => a - b)[times.length >> 1];

/** Medians in ms; the jobs take turns, so that a busy moment of the machine meets all of them. */
function measure(...jobs: (() => void)[]): number[] {
  const times: number[][] = jobs.map(() => []);
  for (let round = 0; round < ROUNDS; round++) {
    jobs.forEach((job, i) => {
      const started = performance.now();
      job();
      times[i].push(performance.now() - started);
    });
  }
  return times.map(median);
}

export async function run(): Promise<{ name: string; value: string; against: string }[]> {
  openLargeProject();
  const [plain, edit, undo] = measure(writeOut, moveOneClip, S.undo) as [number, number, number];
  const against = `writing ${CLIPS} clips as JSON once (${plain.toFixed(1)} ms)`;
  return [
    { name: 'One edit', value: `${(edit / plain).toFixed(2)} ×`, against },
    { name: 'One undo', value: `${(undo / plain).toFixed(2)} ×`, against },
  ];
}
