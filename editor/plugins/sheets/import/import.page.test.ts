/*
 * Takes drawn pictures through the whole import, from files to the frames stored in a clip's list,
 * on real canvases. `single` and `HABITS` supply the pictures, a map plays the disk, and `open`
 * makes a clip whose list receives what `importuj` writes. Tests read the import through `rows`
 * and the clip through `stored` and `states`. Import and media are shared by all tests, so the
 * import is closed and the map emptied before each one.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { newClips } from '../../../../tests/page/panel';
import { drawFigure, HABITS } from '../../../../tests/page/sprites';
import { widgetClip } from '../../../../tests/plugins/clip';
import { fields, param } from '../../../../tests/plugins/widget';
import type { ListItem } from '../../../../common/bridge';
import { Media } from '../../../media/media';
import { S } from '../../../model/s';
import type { Clip, MediaItem } from '../../../model/types';
import { PWFrames } from '../../frames/pw-frames';
import { PWImport } from '../pw-import';
import { pomin } from './arrange';
import { dodajPliki } from './files';
import { cofnij } from './history';
import { ustawSiatke, ustawTryb, ustawUklad } from './layout';
import { importuj } from './plan';
import type { ImportRow, SheetSource } from './state';
import { zamknij } from './window';

// Saving only answers with a path made from the base name, so a picture without its ground is
// known by that path.
vi.mock('../../../base/bridge', () => ({
  zx: { saveRecording: async ({ base }: { base: string }) => `/${base}.png` },
}));

/** What the disk holds, by path. */
const pictures = new Map<string, HTMLCanvasElement>();

/**
 * The dust is a block at the right edge, apart from the figure, so the picture can seem to hold
 * two figures.
 */
function single(name: string, x: number, height = 40, dust = false): void {
  const canvas = Object.assign(document.createElement('canvas'), { width: 100, height: 60 });
  const g = canvas.getContext('2d')!;
  drawFigure(g, { x, y: 55, height, step: 0 });
  if (dust) g.fillRect(90, 40, 8, 15);
  pictures.set(`/${name}`, canvas);
}

let clip: Clip;
const stored = (): ListItem[] =>
  (S.findClip(clip.id)!.clip.pw!.params.frames as ListItem[] | undefined) ?? [];
const states = (): string =>
  stored()
    .map(({ state }) => state)
    .join(' ');

/**
 * `max` is the most frames that the list takes, and `frames` names the states of those already in
 * it, which have no picture.
 */
function open(max: number, frames: string[] = []): void {
  const options = ['idle', 'walk', 'run'].map((name) => [name, { en: name }]);
  const state = { key: 'state', type: 'choice', label: {}, options };
  const list = {
    max,
    fields: [state, ...fields('image image')],
    frames: { state: 'state', image: 'image', height: 'height', crisp: 'crisp' },
    default: [],
  };
  const params = [
    param('frames', 'list', list),
    param('height', 'number', { default: 600 }),
    param('crisp', 'bool', { default: false }),
  ];
  clip = widgetClip({ params }, { frames: frames.map((name) => ({ state: name, image: '' })) });
  Object.assign(PWFrames, { _clipId: clip.id, _key: 'frames', _stan: '' });
}

const rows = (): ImportRow[] => PWImport._zr.flatMap(({ wiersze }) => wiersze);

beforeAll(() => {
  vi.spyOn(Media, 'importPath').mockImplementation(async (path) => {
    // A cleared copy is not in the map and becomes an empty canvas; tests look only at its id,
    // which is its path.
    const picture = pictures.get(path) ?? document.createElement('canvas');
    const { width, height } = picture;
    const item = {
      id: path,
      name: path.slice(1),
      path,
      url: picture.toDataURL(),
      type: 'image',
      width,
      height,
    };
    S.media.push(item as MediaItem);
    return item as MediaItem;
  });
});
beforeEach(async () => {
  await newClips();
  zamknij();
  pictures.clear();
});

// The picture with dust counts as a frame because others of the same name and size are plainly
// single ones.
test('numbered pictures become one row in the order of their numbers, cut alike, whatever dust they hold', async () => {
  open(20);
  single('run_10.png', 60);
  single('run_2.png', 50, 40, true);
  single('run_1.png', 40, 30);
  await dodajPliki([...pictures.keys()]);
  const [row, ...others] = rows();
  expect([others, row.stan]).toEqual([[], 'run']);
  expect(row.klatki.map(({ mediaId }) => mediaId)).toEqual(['/run_1.png', '/run_2.png', '/run_10.png']);
  // One distinct crop: the box around all three figures, although they stand at 40, 50 and 60 and
  // differ in height.
  expect(new Set(row.klatki.map(({ crop }) => crop.join())).size).toBe(1);
});

test('single frames lose their flat ground, photographs keep theirs', async () => {
  open(20);
  for (const name of ['run_1.png', 'photo.png']) {
    single(name, 50);
    const g = pictures.get(`/${name}`)!.getContext('2d')!;
    // Paints behind what is there, so the figure stays on top and what is filled first covers what
    // is filled later. The photo thus gets a white upper third over red, and no single colour runs
    // round its edge.
    g.globalCompositeOperation = 'destination-over';
    g.fillStyle = '#fff';
    if (name === 'photo.png') g.fillRect(0, 0, 100, 20);
    g.fillStyle = name === 'photo.png' ? '#a33' : '#fff';
    g.fillRect(0, 0, 100, 60);
  }
  await dodajPliki([...pictures.keys()]);
  expect(rows().map(({ klatki: [{ mediaId }] }) => mediaId)).toEqual(['/run-bez-tla.png', '/photo.png']);
});

test('another grid keeps the states of the rows, another layout proposes them anew', async () => {
  open(20);
  pictures.set('/idle.png', HABITS['clear ground']().canvas);
  await dodajPliki(['/idle.png']);
  const source = PWImport._zr[0] as SheetSource;
  const now = (): string =>
    rows()
      .map(({ stan, klatki }) => `${stan} ${klatki.length}`)
      .join();
  // Named after an animation, the sheet starts as one long row: three rows of 6 make 18.
  expect(now()).toBe('idle 18');
  ustawUklad(source, 'rzedy');
  expect(now()).toBe(' 6, 6, 6');
  rows()[1].stan = 'walk';
  ustawTryb(source, 'siatka');
  ustawSiatke(source, 'kol', 3);
  // Three columns leave 3 frames in each row, and the state set by hand stays with the second.
  expect(now()).toBe(' 3,walk 3, 3');
  ustawUklad(source, 'kolumny');
  expect(now()).toBe('idle 9');
});

test('a full list keeps the frames of other states, and one undo takes the import back', async () => {
  open(6, ['walk', 'run', 'run', 'idle']);
  pictures.set('/run.png', HABITS['a strip of large frames']().canvas);
  await dodajPliki(['/run.png']);
  importuj();
  // Old frames of `run` give way to the new ones. `walk` and `idle` keep two of the six places, so
  // four are left for the strip.
  expect(states()).toBe('walk run run run run idle');
  const refs = stored().map(({ image }) => (image as { ref?: number }).ref);
  // The old frames have no `ref`, which counts as one value; the new ones share the other.
  expect(new Set(refs).size).toBe(2);
  expect(S.findClip(clip.id)!.clip.pw!.params).toMatchObject({ crisp: false });
  expect(S.findClip(clip.id)!.clip.pw!.params).not.toHaveProperty('height');
  S.undo();
  expect(states()).toBe('walk run run idle');
});

test('a figure that bends keeps the scale that it got when it stood', async () => {
  open(20);
  single('idle.png', 50, 40);
  single('run.png', 50, 20);
  for (const path of pictures.keys()) {
    await dodajPliki([path]);
    importuj();
    // Closing in between means that the scale can only come from the frames already in the clip.
    zamknij();
  }
  const [idle, run] = stored().map(({ image }) => image as { crop: number[]; ref: number });
  expect(run.ref).toBe(idle.ref);
  // `run` is drawn half as high as `idle`, so a scale taken from its own height would fail here.
  expect(run.crop[3]).toBeLessThan(run.ref / 1.5);
});

test('undo leaves what came in after the step', async () => {
  open(20);
  single('idle.png', 50);
  single('run.png', 50);
  await dodajPliki(['/idle.png']);
  // Not awaited: the step of this batch is already in the history when `pomin` adds the next, and
  // the picture arrives after both.
  const reading = dodajPliki(['/run.png']);
  pomin(new Set([rows()[0].klatki[0].fid]));
  await reading;
  const names = (): string[] => rows().map(({ nazwa }) => nazwa);
  // Takes back the skipping only, as `add` has put the new source into the later copy too. The
  // second undo reaches the copy made before the batch, which holds just `idle`.
  cofnij();
  expect(names()).toEqual(['idle', 'run']);
  cofnij();
  expect(names()).toEqual(['idle']);
});

test('what is still being read when the import closes is dropped', async () => {
  open(20);
  single('run.png', 50);
  const reading = dodajPliki(['/run.png']);
  // With the import closed, the copy kept for this batch is no longer in the history, so
  // `isWanted` is false and nothing gets added.
  zamknij();
  await reading;
  expect(rows()).toEqual([]);
});
