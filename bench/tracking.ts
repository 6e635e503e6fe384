// How well and how quickly a clip follows an object in the film: against its true place, and against plain decoding.
import { join } from 'node:path';
import { openEditor } from '../tests/editor';
import { filmOf, type Scene } from '../tests/films/followed';
import { FPS, type Place, SIDE } from '../tests/films/followed-size';
import type { Followed } from './page/tracking';
import { callInPage, loadScript } from './page/run-in-editor';

const SECONDS = 5;
/** The object is marked here, and followed both ways. */
const MARKED_AT = 1;
const GOOD_OVERLAP = 0.5;

const across = (t: number): Place => ({ x: 150 + 130 * t, y: 270 + 30 * Math.sin(2 * t) });

const SCENES: Scene[] = [
  { name: 'walks across', at: across },
  { name: 'turns by 100°', at: (t) => ({ ...across(t), turn: 20 * t }) },
  { name: 'grows to more than twice its size', at: (t) => ({ ...across(t), zoom: 0.9 + 0.25 * t }) },
  { name: 'shrinks', at: (t) => ({ ...across(t), zoom: 1.8 - 0.15 * t }) },
  { name: 'passes behind a narrow pillar', at: across, pillar: [430, 490] },
  { name: 'is hidden altogether for half a second', at: across, pillar: [400, 550] },
  { name: 'in a blurred film', at: across, filter: 'gblur=sigma=5' },
  { name: 'in a noisy film', at: across, filter: 'noise=alls=50:allf=t' },
  { name: 'while the light changes', at: across, filter: "eq=brightness='0.25*sin(4*t)':eval=frame" },
  {
    name: 'meets its double',
    at: across,
    others: (t) => [{ x: 800 - 130 * t, y: 300 }],
  },
  {
    name: 'quickly to and fro, up to 600 pixels a second',
    at: (t) => ({ x: 480 + 350 * Math.sin(1.7 * t), y: 270 }),
  },
  { name: 'while the camera moves along', at: (t) => ({ x: 400 + 40 * t, y: 250 }), pan: 150 },
  {
    name: 'in a shaking film',
    at: (t) => ({ x: across(t).x + 12 * Math.sin(23 * t), y: 270 + 12 * Math.sin(31 * t) }),
  },
  { name: 'half out of the frame at the end', at: (t) => ({ x: 300 + 130 * t, y: 270 }) },
];

/** Of two upright boxes: what both cover against what any covers. */
function overlap(a: Place, b: Place): number {
  const shared = (side: 'x' | 'y', length: number): number => {
    const [near, far] = [a, b].map(({ zoom = 1 }) => (zoom * length) / 2) as [number, number];
    return Math.max(0, Math.min(a[side] + near, b[side] + far) - Math.max(a[side] - near, b[side] - far));
  };
  const both = shared('x', SIDE.w) * shared('y', SIDE.h);
  const area = ({ zoom = 1 }: Place): number => zoom * zoom * SIDE.w * SIDE.h;
  return both / (area(a) + area(b) - both);
}

export async function run(): Promise<{ name: string; value: string; against: string }[]> {
  const editor = await openEditor();
  try {
    await loadScript(editor.page, 'tracking');
    const table = [];
    for (const [i, scene] of SCENES.entries()) {
      const path = filmOf(scene, SECONDS, join(editor.folder, `${i}.mp4`));
      const start = scene.at(MARKED_AT);
      const { places, seconds, decoding } = await callInPage<Followed>(
        editor.page,
        'follow',
        path,
        start,
        MARKED_AT,
        SECONDS,
      );
      const overlaps = places.map((place, frame) => overlap(place, scene.at(frame / FPS)));
      const good = overlaps.filter((share) => share >= GOOD_OVERLAP).length;
      const mean = overlaps.reduce((sum, share) => sum + share, 0) / overlaps.length;
      table.push({
        name: `Following: ${scene.name}`,
        value: `${Math.round((100 * good) / places.length)} % of the frames, ${(seconds / decoding).toFixed(1)} × the time`,
        against: `overlap of a half (mean ${mean.toFixed(2)}); decoding every frame`,
      });
    }
    return table;
  } finally {
    await editor.close();
  }
}
