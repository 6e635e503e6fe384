// How long a project of 1,000 clips takes from the click to the window that shows it, without its media.
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { openEditor, type OpenEditor } from '../tests/editor';

const TRACKS = 12;
const CLIPS = 1000;
const ROUNDS = 7;

function projectWith(clips: number): string {
  const tracks = Array.from({ length: TRACKS }, (_, t) => ({
    type: t < 3 ? 'text' : t < 9 ? 'video' : 'audio',
    name: `Track ${t}`,
    clips: [] as object[],
  }));
  for (let n = 0; n < clips; n++)
    tracks[n % TRACKS].clips.push({
      id: `clip${n}`,
      type: 'text',
      start: n * 0.4,
      duration: 4,
      name: `Clip ${n}`,
    });
  return JSON.stringify({ project: { tracks } });
}

/** Opens one of the recent projects; answers the milliseconds. */
async function timeOpening({ page }: OpenEditor, name: string): Promise<number> {
  await page.click('[data-act="recent"]');
  return page.evaluate(async (wanted) => {
    const title = document.getElementById('projectTitle')!;
    const rows = [...document.querySelectorAll<HTMLElement>('.recent')];
    const started = performance.now();
    rows.find((row) => row.textContent!.includes(wanted))!.click();
    const isOpen = () => title.textContent === wanted && !document.querySelector('[inert]');
    while (!isOpen()) await new Promise(requestAnimationFrame);
    await new Promise(requestAnimationFrame);
    return performance.now() - started;
  }, name);
}

/** Milliseconds of opening the large project and of opening the empty one. */
async function measure(editor: OpenEditor): Promise<[number, number]> {
  const files = { Empty: 0, Large: CLIPS, Other: 0 };
  for (const [name, clips] of Object.entries(files)) {
    const path = join(editor.folder, `${name}.ludra`);
    await writeFile(path, projectWith(clips));
    editor.answers.open.push([path]);
    await editor.page.click('[data-act="open"]');
    await editor.page.locator('#projectTitle', { hasText: name }).waitFor();
  }
  let [large, empty] = [Infinity, Infinity];
  for (let round = 0; round < ROUNDS; round++) {
    // Each replaces an empty project: one with clips would be saved before.
    large = Math.min(large, await timeOpening(editor, 'Large'));
    await timeOpening(editor, 'Empty');
    empty = Math.min(empty, await timeOpening(editor, 'Other'));
  }
  return [large, empty];
}

export async function run(): Promise<{ name: string; value: string; against: string }[]> {
  const editor = await openEditor();
  try {
    const [large, empty] = await measure(editor);
    return [
      {
        name: `Opening ${CLIPS} clips (${Math.round(large)} ms)`,
        value: `${(large / empty).toFixed(2)} ×`,
        against: `an empty project (${Math.round(empty)} ms)`,
      },
    ];
  } finally {
    await editor.close();
  }
}
