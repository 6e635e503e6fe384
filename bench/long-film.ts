// What everyday work costs in a film of an hour with clips of every kind, against the same work in its first minute alone.
import { existsSync } from 'node:fs';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { notice, openEditor, type OpenEditor } from '../tests/editor';
import { startExport } from '../tests/films/film-export';
import { makeFilm } from '../tests/films/make-film';
import { BOARD, installBoard } from '../tests/plugins/project';
import { workClock } from './page/work-clock';

const MINUTES = 60;
/**
 * Shared by all minutes, so a longer project has more clips but no more media.
 */
const FILMS = 5;
const FILM =
  '-f lavfi -i testsrc2=s=1280x720:r=30:d=60 -f lavfi -i sine=d=60 -c:v libx264 -preset veryfast -pix_fmt yuv420p -c:a aac';
const WIDGETS =
  'stopwatch countdown clock progress counter chapters checklist subscribe score trip lens chartRace'.split(
    ' ',
  );
/**
 * One for each of the ten clips that a minute has on its main video track; `minute` picks them by
 * the clip's index.
 */
const TRANSITIONS = ['none', 'fade', 'slide-left', 'none', 'zoom', 'none', 'blur', 'none', 'wipe', 'none'];
const times = <T>(count: number, make: (n: number) => T): T[] =>
  Array.from({ length: count }, (_, n) => make(n));

/** Warm: red grows more than blue. */
const LUT = {
  id: 'lut',
  name: 'Warm',
  size: 2,
  data: Buffer.from(times(8, (n) => [n & 1 && 255, n & 2 && 240, n & 4 && 220]).flat()).toString('base64'),
};

type ClipData = { start: number; duration: number; [property: string]: unknown };

/** The clips of one minute by their tracks, the topmost first. */
function minute(m: number): ClipData[][] {
  // In seconds. A minute holds 32 clips besides its widget and board, so the hour has 1,920 of
  // them, and 40 widgets and 12 boards more.
  const at = m * 60;
  // Clips next to each other come from different films: in minute 3 the clip with n = 4 shows
  // film2 from its second 20. The latest start is 45 s, so that even the clips of six seconds end
  // within the film's minute.
  const film = (n: number) => ({ type: 'video', mediaId: `film${(m + n) % FILMS}`, in: n * 5 });
  // Ends ten seconds before the board starts, as both lie on the same track.
  const widget = {
    type: 'text',
    start: at,
    duration: 20,
    text: { widget: { kind: WIDGETS[m % WIDGETS.length] } },
  };
  const board = { type: 'pwidget', start: at + 30, duration: 10, pw: BOARD };
  return [
    [...(m % 3 < 2 ? [widget] : []), ...(m % 5 === 0 ? [board] : [])],
    times(8, (n) => ({
      type: 'text',
      start: at + n * 7,
      duration: 4,
      text: { content: `Stop ${n + 1}`, size: 60 },
    })),
    times(4, (n) => ({
      ...film(n),
      start: at + n * 15,
      duration: 5,
      transform: { scale: 0.3, x: 500, y: -250 },
      kf: { x: [0, 5].map((t) => ({ t, v: 500 - 200 * t, ease: 'easeInOut' })) },
    })),
    times(10, (n) => ({
      ...film(n),
      start: at + n * 6,
      duration: 6,
      transition: { type: TRANSITIONS[n], duration: 0.6 },
      grade: { enabled: n === 5, lutId: LUT.id, lutMix: 1 },
      effects: { preset: n === 7 ? 'warm' : '' },
    })),
    times(10, (n) => ({
      ...film(n),
      type: 'audio',
      audioOnly: true,
      start: at + n * 6,
      duration: 5,
      volume: 0.3,
    })),
  ];
}

function project(minutes: number, folder: string): string {
  // Minute 0 is the same in every project, so the short one equals the beginning of the long one.
  const parts = times(minutes, minute);
  // The types have to stand in the order of the rows that `minute` returns, since each track
  // collects its clips by the row's index.
  const tracks = ['text', 'text', 'video', 'video', 'audio'].map((type, row) => ({
    type,
    clips: parts.flatMap((rows) => rows[row]),
  }));
  // Ids and paths have to match the `mediaId` of the clips and the files that `run` makes.
  const media = times(FILMS, (n) => ({
    id: `film${n}`,
    path: join(folder, `film ${n}.mp4`),
    type: 'video',
    hasAudio: true,
  }));
  return JSON.stringify({ version: 1, project: { fps: 30, tracks, luts: [LUT] }, media });
}

const timed = async (work: () => Promise<unknown>): Promise<number> => {
  const began = performance.now();
  await work();
  return performance.now() - began;
};

/** Milliseconds, of the page's own work where others could disturb. */
async function measure(editor: OpenEditor, name: string, minutes: number): Promise<Record<string, number>> {
  const { page, answers, folder } = editor;
  const path = join(folder, `${name}.ludra`);
  await writeFile(path, project(minutes, folder));
  // Queued before the click, so that the answer is there when the editor asks which file to open.
  answers.open.push([path]);
  const opening = await timed(async () => {
    await page.click('[data-act="open"]');
    await notice(page, 'Project loaded');
  });
  // Pictures of the films and their sound follow.
  await sleep(5000);
  const clock = await workClock(page);
  // Takes the difference of the page's work clock, in seconds, so idle waiting adds nothing. The
  // half second after the act catches work that it leaves behind, and is part of every figure.
  const work = async (act: () => Promise<unknown>): Promise<number> => {
    const before = await clock();
    await act();
    await sleep(500);
    return ((await clock()) - before) * 1000;
  };
  // With the half second that `work` adds this makes the whole second named in `WORK`.
  const resting = await work(() => sleep(500));
  const clip = page.locator('.clip.video').first();
  const scrolling = await work(async () => {
    await page
      .locator('#tracksArea, #tlScroll')
      .first()
      .hover({ position: { x: 300, y: 60 } });
    // Fifteen steps to the right and as many back, so that the timeline ends at its start and the
    // first clip can be clicked next.
    for (let n = 0; n < 30; n++) await page.mouse.wheel(n < 15 ? 200 : -200, 0);
  });
  // Selects the clip that Delete removes. This stays outside the measured work.
  await clip.click({ position: { x: 20, y: 20 } });
  const changing = await work(async () => {
    // Each undo brings the clip back, so all rounds do the same work and the project ends as it
    // was.
    for (let n = 0; n < 5; n++) {
      await page.keyboard.press('Delete');
      await page.keyboard.press('Control+z');
    }
  });
  // Playing from the start leaves the playhead at about four seconds, which is the range that the
  // export below takes. So playing has to come before exporting.
  await page.keyboard.press('Home');
  const playing = await work(async () => {
    await page.keyboard.press('Space');
    await sleep(4000);
    await page.keyboard.press('Space');
  });
  // Time on the clock from the key press until the notice, unlike the page's own work measured
  // above.
  const saving = await timed(async () => {
    await page.keyboard.press('Control+s');
    await notice(page, 'Project saved');
  });
  const exporting = await timed(async () => {
    const film = await startExport(editor, name, { expRes: '720', expRange: 'toPlayhead' });
    // Looks every 50 ms, so the result may be late by about that much.
    while (!existsSync(film)) await sleep(50);
  });
  // Both dialogs are closed because the next call of `measure` goes on in the same page.
  await page.click('dialog[open]:has-text("Open the folder") button:text("No")');
  await page.click('#btnExportCancel');
  // The keys have to be those of `WORK`, by which `run` looks them up.
  return { opening, resting, scrolling, changing, playing, saving, exporting };
}

const WORK = {
  opening: 'Opening it',
  resting: 'Doing nothing for a second',
  scrolling: 'Scrolling the timeline',
  changing: 'Deleting a clip and undoing that, five times',
  playing: 'Playing four seconds',
  saving: 'Saving',
  exporting: 'Exporting four seconds',
};

export async function run(): Promise<{ name: string; value: string; against: string }[]> {
  const data = await mkdtemp(join(tmpdir(), 'tavelo-bench-'));
  // Before the editor opens, which is given this folder as its data.
  await installBoard(data);
  const editor = await openEditor({ data });
  try {
    for (let n = 0; n < FILMS; n++) makeFilm(join(editor.folder, `film ${n}.mp4`), FILM);
    // The first time the films' own pictures are made.
    await measure(editor, 'first', 1);
    const short = await measure(editor, 'short', 1);
    const long = await measure(editor, 'long', MINUTES);
    // Each figure is the hour's time divided by the short film's: 300 ms against 200 ms gives 1.5
    // ×, and 1.0 × means that the length costs nothing.
    return Object.entries(WORK).map(([key, name]) => ({
      name: `A film of an hour. ${name} (${Math.round(long[key])} ms)`,
      value: `${(long[key] / short[key]).toFixed(1)} ×`,
      against: `its first minute alone (${Math.round(short[key])} ms)`,
    }));
  } finally {
    await editor.close();
    // After the editor is closed, since it works with this folder.
    await rm(data, { recursive: true, force: true });
  }
}
