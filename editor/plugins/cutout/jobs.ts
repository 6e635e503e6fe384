// Gives a widget pictures without their background, one job at a time.
import { zx } from '../../base/bridge';
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { fileName } from '../../base/values/paths';
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { refreshControls } from '../../panels/kit/refresh';
import { type Pieces, watchCuts } from '../../timeline/placing/pieces';
import { importPicture } from '../panel/list/from-files';
import { type Param, write } from '../panel/subject';
import { saveClear } from '../sheets/clear-copy';
import { przypisz } from './names';
import { przetworz } from './process';

export const state = {
  /** A job is running ("zajęty"). */
  _zajety: false,
};

/** One job at a time: another one is refused. */
async function _praca(widget: Clip, work: (pieces: Pieces) => Promise<void>): Promise<void> {
  if (state._zajety) return;
  state._zajety = true;
  refreshControls();
  try {
    await work(watchCuts([widget]));
  } catch (error) {
    console.warn('PWCut:', error);
  } finally {
    state._zajety = false;
    refreshControls();
  }
}

/** The library's new picture; null when it can't be kept. */
const zapisz = (canvas: HTMLCanvasElement, name: string): Promise<MediaItem | null> =>
  saveClear(canvas, name, 'obraz').catch((error: unknown) => {
    console.warn('PWCut:', error);
    return null;
  });

interface Cut {
  /** The picture itself when it needs no new one, or there can't be one. */
  item: MediaItem;
  isClear: boolean;
}

async function wytnij(item: MediaItem): Promise<Cut> {
  U.toast(I18N.t('pwidget.cutting', { name: item.name }));
  const made = await przetworz(item);
  if (!made || made.sposob === 'bez') return { item, isClear: false };
  if (made.bezZmian) return { item, isClear: true };
  const copy = await zapisz(made.canvas, item.name);
  return { item: copy ?? item, isClear: copy !== null };
}

/** Of several pictures: each one's notice would hide that of the one before. */
function tell(cuts: Iterable<Cut>, ...more: string[]): void {
  const failed = [...cuts]
    .filter(({ isClear }) => !isClear)
    .map(({ item: { name } }) => I18N.t('pwidget.cutFailed', { name }));
  const text = [...failed, ...more].join(' · ');
  if (text) U.toast(text, failed.length > 0);
}

/** One undo step for all fields. */
function _ustaw(pieces: Pieces, cuts: ReadonlyMap<string, Cut>): void {
  if (cuts.size === 0) return;
  S.edit(() => {
    for (const piece of pieces().keys())
      for (const [key, { item }] of cuts) write(piece, key, { mediaId: item.id });
  });
  redraw('panel');
}

async function cutAll(files: ReadonlyMap<string, string>): Promise<Map<string, Cut>> {
  const cuts = new Map<string, Cut>();
  for (const [key, path] of files) {
    const item = S.mediaById(await importPicture(path));
    if (item) cuts.set(key, await wytnij(item));
  }
  return cuts;
}

/** The fields' keys with the pictures that they get. */
async function fill(pieces: Pieces, files: ReadonlyMap<string, string>, ...more: string[]): Promise<void> {
  const cuts = await Media.beforeEdit(cutAll(files));
  if (!cuts || pieces().size === 0) return;
  _ustaw(pieces, cuts);
  const n = [...cuts.values()].filter(({ isClear }) => isClear).length;
  tell(cuts.values(), ...(n > 0 ? [I18N.t('pwidget.cutDone', { n })] : []), ...more);
}

export const zPliku = (clip: Clip, { key }: Param<'image'>): Promise<void> =>
  _praca(clip, async (pieces) => {
    const [path] = await zx.openMedia();
    if (path) await fill(pieces, new Map([[key, path]]));
  });

/** The picture that the field shows ("ponownie": once more). */
export const ponownie = (clip: Clip, { key }: Param<'image'>, mediaId: string): Promise<void> =>
  _praca(clip, async (pieces) => {
    const item = S.mediaById(mediaId);
    if (!item) return;
    const cut = await Media.beforeEdit(wytnij(item));
    if (!cut) return;
    if (cut.item !== item) _ustaw(pieces, new Map([[key, cut]]));
    tell([cut]);
  });

export const zestaw = (clip: Clip, fields: readonly Param<'image'>[]): Promise<void> =>
  _praca(clip, async (pieces) => {
    const n = fields.length;
    const picked = await zx.openMedia();
    const given = przypisz(picked.slice(0, n).map(fileName), fields);
    const files = fields.flatMap(({ key }) =>
      given.has(key) ? [[key, picked[given.get(key)!]] as const] : [],
    );
    await fill(pieces, new Map(files), ...(picked.length > n ? [I18N.t('pwidget.cutTooMany', { n })] : []));
  });
