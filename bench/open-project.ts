// How long opening and saving a large project takes, against reading and writing its text.
import { readFile, stat, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { openEditor, type OpenEditor } from '../tests/editor';

/**
 * Has to equal the number of types listed in `largeProject`, as clips are dealt out by the
 * remainder.
 */
const TRACKS = 12;
const CLIPS = 5000;
/** None of them is there. */
const FILMS = 500;
const ROUNDS = 5;
const MEGABYTE = 1024 * 1024;

function largeProject(): string {
  const types = [...Array(3).fill('text'), ...Array(6).fill('video'), ...Array(3).fill('audio')];
  const tracks = types.map((type, t) => ({ type, name: `Track ${t}`, clips: [] as object[] }));
  // Clips go to the tracks in turn, so those of one track start 12 × 0.4 = 4.8 s apart. With a
  // duration of 4 s they never overlap.
  for (let n = 0; n < CLIPS; n++) {
    const { type, clips } = tracks[n % TRACKS];
    // Text clips need no film; the others go through the list of films again and again.
    const mediaId = type === 'text' ? null : `film${n % FILMS}`;
    clips.push({ id: `clip${n}`, type, mediaId, start: n * 0.4, duration: 4, name: `Clip ${n}` });
  }
  // The paths lead nowhere, which brings up the notice about missing files that `run` waits for.
  const media = Array.from({ length: FILMS }, (_, n) => ({
    id: `film${n}`,
    path: `/gone/film ${n}.mp4`,
    name: `film ${n}.mp4`,
    type: 'video',
    duration: 60,
  }));
  return JSON.stringify({ project: { tracks }, media });
}

/** Milliseconds from the click on a button until the notice about its end. */
const timeUntil = ({ page }: OpenEditor, button: string, end: string): Promise<number> =>
  page.evaluate(
    ([selector, text]) => {
      const toast = document.getElementById('toast')!;
      // Cleared so that the notice of an earlier round can't be taken for this one's. The observer
      // starts later and isn't told of this change.
      toast.textContent = '';
      const started = performance.now();
      document.querySelector<HTMLElement>(selector)!.click();
      return new Promise<number>((resolve) => {
        const observer = new MutationObserver(() => {
          // Other notices may come first; only one that contains the expected text ends the
          // measurement.
          if (!toast.textContent.includes(text)) return;
          observer.disconnect();
          // Observers are called as microtasks, so the time ends when the text is set, not when it
          // has been painted.
          resolve(performance.now() - started);
        });
        // Setting `textContent` replaces the child nodes, so watching these is enough.
        observer.observe(toast, { childList: true });
      });
    },
    [button, end],
  );

/**
 * The minimum, since a disturbance by other programs only makes a round longer. The rounds run one
 * after another.
 */
async function fastest(measure: () => Promise<number>): Promise<number> {
  let best = Infinity;
  for (let round = 0; round < ROUNDS; round++) best = Math.min(best, await measure());
  return best;
}

async function timed(work: () => Promise<unknown>): Promise<number> {
  const started = performance.now();
  await work();
  return performance.now() - started;
}

export async function run(): Promise<{ name: string; value: string; against: string }[]> {
  const editor = await openEditor();
  const { page, answers, folder } = editor;
  try {
    // The notices waited for below are in English.
    await page.selectOption('#langSwitch', 'en');
    const path = join(folder, 'Large.ludra');
    await writeFile(path, largeProject());
    // Only the time of the second `timeUntil` is returned, so making the new project doesn't
    // count.
    const opening = await fastest(async () => {
      // In place of an empty project: one with clips would be saved before.
      await timeUntil(editor, '[data-act="newProject"]', 'New project');
      // One answer for each round, as each opens the file once.
      answers.open.push([path]);
      return timeUntil(editor, '[data-act="open"]', 'files are missing');
    });
    const saving = await fastest(() => timeUntil(editor, '[data-act="save"]', 'Project saved'));
    // Read after the rounds of saving, so that the writing below uses the text that the file holds
    // by then.
    const text = await readFile(path, 'utf8');
    // Includes parsing the JSON, which opening can't do without.
    const reading = await fastest(() => timed(async () => JSON.parse(await readFile(path, 'utf8'))));
    // `flush` makes the promise wait until the data has been flushed to disk. The copy leaves the
    // project's own file alone.
    const writing = await fastest(() => timed(() => writeFile(join(folder, 'copy'), text, { flush: true })));
    const size = `${((await stat(path)).size / MEGABYTE).toFixed(0)} MB`;
    return [
      {
        name: `Opening ${CLIPS} clips and ${FILMS} missing films (${Math.round(opening)} ms)`,
        value: `${(opening / reading).toFixed(1)} ×`,
        against: `reading their ${size} (${Math.round(reading)} ms)`,
      },
      {
        name: `Saving them (${Math.round(saving)} ms)`,
        value: `${(saving / writing).toFixed(1)} ×`,
        against: `writing the text (${Math.round(writing)} ms)`,
      },
    ];
  } finally {
    await editor.close();
  }
}
