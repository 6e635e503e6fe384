// Brings pictures into the import: sheets and strips, or heaps of single frames.
import { zx } from '../../../base/bridge';
import { S } from '../../../model/s';
import type { MediaItem } from '../../../model/types';
import { brzegTla, PLAIN } from '../../cutout/figure';
import { importPicture } from '../../panel/list/from-files';
import { _analiza, _usunTlo, forgetAnalysis, framesIn, type Source } from '../analyses';
import { around, kotwica } from '../boxes';
import { LPC_GRID, lpc, middleIn, siatkaZNazwy } from '../grid';
import { czystaNazwa, rodzaj } from '../names';
import type { Box } from '../types';
import { remember } from './history';
import { _przelicz, proposeState } from './layout';
import { _kl, type FoundFrame, type ImportSource, type SheetSource, state, view } from './state';

/** Files that are brought in together. */
interface Batch {
  /** False once its step is undone, or the import closed. */
  isWanted(): boolean;
  add(source: ImportSource): void;
}

const newId = (): string => `z${++state._licz}`;

/** Adds a sheet, a picture with many frames. */
async function _dodajArkusz(item: MediaItem, batch: Batch): Promise<void> {
  const analysis = await _analiza(item);
  if (!analysis) return;
  const { W, H } = analysis;
  const found = framesIn(analysis);
  const isLpc = lpc(W, H);
  const grid = isLpc ? LPC_GRID : siatkaZNazwy(item.name, W, H);
  // Named after one animation, it holds one that goes on from row to row.
  const isOne = !isLpc && found.length > 1 && rodzaj(item.name) !== null;
  const picture: Source = { it: item };
  await _usunTlo(picture, analysis);
  const source: SheetSource = {
    id: newId(),
    typ: 'arkusz',
    nazwa: item.name,
    mediaId: picture.it.id,
    url: picture.it.url,
    W,
    H,
    tryb: grid ? 'siatka' : 'auto',
    kol: grid?.kol ?? Math.max(1, ...found.map(({ klatki }) => klatki.length)),
    wier: grid?.wier ?? Math.max(1, found.length),
    uklad: isOne ? 'calosc' : 'rzedy',
    lpc: isLpc,
    sklejone: false,
    bezTla: picture.bezTla,
    _surowe: [],
    wiersze: [],
  };
  _przelicz(source);
  batch.add(source);
}

/** What a picture shows, taken for a single frame. */
interface Figure extends Pick<FoundFrame, 'ax' | 'oh'> {
  box: Box;
}

interface Looked {
  item: MediaItem;
  /** The same picture, or its copy without a ground. */
  shown: MediaItem;
  /** It stands on a ground of one colour. */
  isFlat: boolean;
  W: number;
  H: number;
  /** Null for an empty picture. */
  figure: Figure | null;
  /** Several figures may be the frames of a sheet, or a figure with its dust. */
  kind: 'sheet' | 'several' | 'single';
}

async function look(item: MediaItem): Promise<Looked | null> {
  const analysis = await _analiza(item);
  if (!analysis) return null;
  const { m, W, H, tlo } = analysis;
  const isFlat = brzegTla(tlo, W, H) > PLAIN;
  const seen = { item, shown: item, isFlat, W, H };
  const frames = framesIn(analysis).flatMap(({ klatki }) => klatki);
  const hasGrid = lpc(W, H) || siatkaZNazwy(item.name, W, H) !== null;
  const kind = hasGrid ? 'sheet' : frames.length > 1 ? 'several' : 'single';
  if (kind === 'single') forgetAnalysis(item.id);
  if (frames.length === 0) return { ...seen, kind, figure: null };
  const box = around(frames.map(({ crop: [x, y, w, h] }) => ({ x, y, w, h })));
  const oh = Math.max(...frames.map((frame) => frame.oh));
  return { ...seen, kind, figure: { box, ax: kotwica(m, W, box), oh } };
}

/** Photographs have no ground that could be taken away. */
async function clearGround(picture: Looked): Promise<void> {
  const { item, isFlat } = picture;
  const analysis = isFlat && (await _analiza(item));
  const source: Source = { it: item };
  if (analysis) await _usunTlo(source, analysis);
  picture.shown = source.it;
  for (const { id } of [item, source.it]) forgetAnalysis(id);
}

const groupName = ({ item }: Looked): string => czystaNazwa(item.name).toLowerCase() || '?';

/** Pictures of one name and size are frames of one animation once one of them is a single frame. */
function singlesAmong(pictures: readonly Looked[]): Looked[] {
  const runOf = (picture: Looked): string => `${groupName(picture)} ${picture.W} ${picture.H}`;
  const runs = new Set(pictures.filter(({ kind }) => kind === 'single').map(runOf));
  return pictures.filter((picture) => picture.kind !== 'sheet' && runs.has(runOf(picture)));
}

/** Analyses of whole pictures: more would fill the memory. A sheet among them is analysed again. */
const MOST_HELD = 8;

const byNumber = new Intl.Collator(undefined, { numeric: true });

/** All frames of one size are cut alike, so that the figure moves as in its pictures. */
function framesOfRun(run: readonly Looked[]): FoundFrame[] {
  const sorted = run.toSorted((a, b) => byNumber.compare(a.item.name, b.item.name));
  const figures = sorted.flatMap(({ shown, figure }) => (figure ? [{ shown, ...figure }] : []));
  if (figures.length === 0) return [];
  const [{ W, H }] = sorted;
  const common = sorted.every((other) => other.W === W && other.H === H)
    ? around(figures.map(({ box }) => box))
    : null;
  return figures.map(({ shown: { id: mediaId, url }, box, ax, oh }) => {
    const { x, y, w, h } = common ?? box;
    return { mediaId, url, crop: [x, y, w, h], ax: common ? middleIn(W, common) : ax, oh };
  });
}

function _dodajKlatki(pictures: readonly Looked[], batch: Batch): void {
  for (const nazwa of new Set(pictures.map(groupName))) {
    const run = pictures.filter((picture) => groupName(picture) === nazwa);
    const kind = rodzaj(nazwa);
    const klatki = framesOfRun(run).map(_kl);
    const row = { nazwa, rodzaj: kind, stan: proposeState(nazwa, kind), fps: 0, klatki };
    batch.add({
      id: newId(),
      typ: 'klatki',
      nazwa: `${nazwa} (${run.length})`,
      wiersze: klatki.length > 0 ? [row] : [],
    });
  }
}

/** One step of the import, which the user can go on with meanwhile. */
async function addBatch(bring: (batch: Batch) => Promise<void>): Promise<void> {
  const before = remember();
  const isWanted = (): boolean => state._hist.includes(before);
  const add = (source: ImportSource): void => {
    if (!isWanted()) return;
    state._zr.push(source);
    // Undoing what the user has done since then doesn't take it away.
    for (const later of state._hist.slice(state._hist.indexOf(before) + 1))
      later.push(structuredClone(source));
    view.rysuj();
  };
  state._reading++;
  view.rysuj();
  try {
    await bring({ isWanted, add });
  } catch (error) {
    console.warn('PWImport:', error);
  } finally {
    state._reading--;
    const isEmpty = state._zr.length === before.length && state._hist.at(-1) === before;
    if (isEmpty) state._hist.pop();
    view.rysuj();
  }
}

export const dodajPliki = (paths: readonly string[]): Promise<void> =>
  addBatch(async (batch) => {
    const pictures: Looked[] = [];
    for (const path of paths) {
      if (!batch.isWanted()) return;
      const item = S.mediaById(await importPicture(path));
      const looked = item && (await look(item));
      if (looked) pictures.push(looked);
      if (item && pictures.length > MOST_HELD) forgetAnalysis(item.id);
    }
    const singles = singlesAmong(pictures);
    for (const picture of pictures) {
      if (!batch.isWanted()) return;
      if (singles.includes(picture)) await clearGround(picture);
      else await _dodajArkusz(picture.item, batch);
    }
    _dodajKlatki(singles, batch);
  });

export async function zPlikow(): Promise<void> {
  const paths = await zx.openMedia();
  if (paths.length > 0) await dodajPliki(paths);
}

/** Adds a picture from the library. */
export const zBiblioteki = (id: string): Promise<void> =>
  addBatch(async (batch) => {
    const item = S.mediaById(id);
    if (item) await _dodajArkusz(item, batch);
  });
