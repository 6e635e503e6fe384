// How well the numbers on filmed displays are read.
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { openEditor } from '../tests/editor';
import { makeFilm } from '../tests/films/make-film';
import type { Display, read } from './page/digits';
import { callInPage, loadScript } from './page/run-in-editor';

interface Scene extends Omit<Display, 'height'> {
  name: string;
  /**
   * Left out, it becomes 44 pixels in `run`.
   */
  height?: number;
  /** Of ffmpeg. */
  filter?: string;
  /**
   * The CRF that x264 gets: higher values compress more, and 23 is used where a scene names none.
   */
  quality?: number;
  /**
   * For seven segments at most three digits, and a point only before the last of them, as `draw`
   * has three places and puts the point after the second. A blank leaves the display dark.
   */
  values?: string[];
}

const VALUES = ['7', '18', '62', '101', '88', '96', '135', '240', '59', '43', '170', '206'];
const FPS = 30;
/** Frames for each number, and those in which the one before may still be seen. */
const EACH = 15;
/**
 * Both the length of the `tmix` filter and the tolerance in `judge`, so the two change together.
 */
const FADE = 7;

const LED = { ink: '#ff2a1a', ground: '#120505', glow: 4 };
const LCD = { ink: '#1c2a18', ground: '#93a877', unlit: 0.08 };
const SCREEN = { ink: '#f4f7ff', ground: '#10141c', font: '"Inter Variable"' };

const SCENES: Scene[] = [
  { name: 'red LED', ...LED },
  { name: 'red LED, slanted', ...LED, slant: 0.16 },
  { name: 'LCD, dark on green', ...LCD },
  { name: 'LCD, slanted', ...LCD, slant: 0.14 },
  { name: 'red on green', ink: '#d02010', ground: '#2f6a2f' },
  { name: "printed digits of a car's screen", ...SCREEN },
  { name: 'printed digits, dark on bright', ink: '#202020', ground: '#d8d4c8', font: '"DejaVu Sans Mono"' },
  { name: 'with a decimal point', ...LED, glow: 2, values: ['9.5', '12.8', '37.4', '60.1', '88.3', '71.6'] },
  { name: 'small', ...LED, height: 15 },
  {
    name: 'with glare that moves',
    ...LCD,
    filter:
      "geq=lum='min(235,lum(X,Y)+150*exp(-pow((X-320*T/6)/50,2)-pow((Y-60)/50,2)))':cb='cb(X,Y)':cr='cr(X,Y)'",
  },
  { name: 'blurred', ...LED, slant: 0.1, filter: 'gblur=sigma=3' },
  { name: 'strongly compressed', ...LCD, quality: 42 },
  { name: 'at night, with noise', ...LED, filter: 'eq=brightness=-0.2,noise=alls=35:allf=t' },
  {
    name: 'camera shakes',
    ...LED,
    filter: "rotate='0.04*sin(23*t)',crop=320:180:10+5*sin(31*t):10+5*sin(37*t)",
  },
  { name: 'each number fades into the next', ...LCD, filter: `tmix=frames=${FADE}` },
  {
    name: 'goes dark after each number',
    ...LED,
    values: ['7', ' ', '62', ' ', '101', ' ', '88', ' ', '135', ' '],
    filter: 'noise=alls=12:allf=t',
  },
  {
    name: 'seen from the side',
    ...SCREEN,
    filter: 'perspective=x0=0:y0=0:x1=W:y1=25:x2=0:y2=H:x3=W:y3=H-25',
  },
];

type Found = Awaited<ReturnType<typeof read>>;

/** How many frames were read rightly, were unsure, and were read wrongly. */
function judge(found: Found, values: string[]): [right: number, unsure: number, wrong: number] {
  // In the order right, unsure, wrong, which `row` relies on. The index into `found` has to be the
  // frame's number in the film.
  const counts: [number, number, number] = [0, 0, 0];
  for (const [frame, value] of found.entries()) {
    // While one number fades into the next either may be seen.
    const shown = [frame, frame - FADE].map((at) => Number(values[Math.max(0, Math.floor(at / EACH))]));
    counts[value === null ? 1 : shown.includes(value) ? 0 : 2]++;
  }
  return counts;
}

function row(name: string, counts: number[]): { name: string; value: string; against: string } {
  // The shares are rounded one by one: counts of 170, 8 and 2 give 94.4 %, 4.4 % and 1.1 %, which
  // add up to 99.9 %.
  const all = counts.reduce((sum, count) => sum + count);
  const [right, unsure, wrong] = counts.map((count) => `${((100 * count) / all).toFixed(1)} %`);
  return { name, value: `${right} right, ${wrong} wrong`, against: `${unsure} left out as unsure` };
}

export async function run(): Promise<{ name: string; value: string; against: string }[]> {
  const editor = await openEditor();
  try {
    await loadScript(editor.page, 'digits');
    const table = [];
    const total = [0, 0, 0];
    for (const [i, scene] of SCENES.entries()) {
      // ffmpeg's `null` filter passes pictures on unchanged, so the chain below stays valid for
      // scenes without a filter. What is left in `look` goes to the page as it is.
      const { name, filter = 'null', quality = 23, values = VALUES, ...look } = scene;
      // The default comes first so that a scene's own height replaces it.
      const display = { height: 44, ...look };
      const path = join(editor.folder, `${i}`);
      for (const [n, value] of values.entries()) {
        const picture = await callInPage<string>(editor.page, 'draw', value, display);
        writeFileSync(`${path}-${n}.png`, picture, 'base64');
      }
      // Two pictures are read per second and `fps` repeats each to 15 frames. The scene's filter
      // comes after that, so that noise, glare and shaking differ from frame to frame. The last
      // crop takes the middle of the 340 × 200 picture, whose margin of 10 pixels gives a shaking
      // camera room to move.
      const film = makeFilm(
        `${path}.mp4`,
        `-framerate ${FPS / EACH} -i ${path}-%d.png -vf fps=${FPS},${filter},crop=320:180 -c:v libx264 -crf ${quality} -pix_fmt yuv420p`,
      );
      // The middle of each frame, such as 0.0167 s for the first, so that rounding can't pick a
      // neighbour.
      const seconds = Array.from({ length: EACH * values.length }, (_, frame) => (frame + 0.5) / FPS);
      const found = await callInPage<Found>(editor.page, 'read', film, seconds, display.height);
      const counts = judge(found, values);
      // Frames are added up, not percentages, so a film with twelve numbers weighs twice as much
      // as one with six.
      for (const [kind, count] of counts.entries()) total[kind] += count;
      table.push(row(`Digits: ${name}`, counts));
    }
    return [...table, row('Digits: all films', total)];
  } finally {
    await editor.close();
  }
}
