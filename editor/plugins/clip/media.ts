// The pictures and films of the library that a widget clip shows.
import type { WidgetParam } from '../../../common/bridge';
import { isRecord } from '../../../common/records';
import { loadPictures } from '../../media/library-pictures';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { comesAt } from '../engine/build';
import { wholeOf } from '../engine/instance';
import { filmId, type Film, playing } from '../engine/layer-copy';
import { resolve } from './resolve';

type Reference = { mediaId: string };

const isReference = (value: unknown): value is Reference =>
  isRecord(value) && typeof value.mediaId === 'string';

/** Those in the settings, and in the items of their lists. */
function references(settings: unknown[]): Reference[] {
  const items = settings.filter(Array.isArray).flat().filter(isRecord);
  return [...settings, ...items.flatMap((item) => Object.values(item))].filter(isReference);
}

const WITH_MEDIA: WidgetParam['type'][] = ['image', 'media', 'list'];

/** While its plugin is missing, all that the settings name: it is needed again when the plugin comes. */
export function mediaIds(clip: Clip): string[] {
  if (clip.type !== 'pwidget') return [];
  const def = resolve(clip)?.def;
  const isShown = (key: string): boolean =>
    !def || def.params.some((p) => p.key === key && WITH_MEDIA.includes(p.type));
  const settings = Object.entries(clip.pw?.params ?? {}).filter(([key]) => isShown(key));
  return [...new Set(references(settings.map(([, value]) => value)).map(({ mediaId }) => mediaId))];
}

/** Answers how many places changed; the caller holds the edit. */
export function replaceMedia({ pw }: Clip, oldId: string, newId: string): number {
  const found = references(Object.values(pw?.params ?? {})).filter(({ mediaId }) => mediaId === oldId);
  for (const reference of found) reference.mediaId = newId;
  return found.length;
}

/** The sizes of its pictures, by their ids. */
export function _mediaInfo(clip: Clip): Record<string, { w: number; h: number }> {
  const pictures = mediaIds(clip).flatMap((id) => {
    const media = S.mediaById(id);
    return media?.type === 'image' && media.width > 0 && media.height > 0 ? [media] : [];
  });
  return Object.fromEntries(pictures.map(({ id, width: w, height: h }) => [id, { w, h }]));
}

export const preloadMedia = (): Promise<void> => loadPictures([...S.everyClip()].flatMap(mediaIds));

/** The films that play inside the widget, as clips of their own. */
export function slotChildren(clip: Clip): Clip[] {
  const resolved = resolve(clip);
  if (!resolved) return [];
  const { def } = resolved;
  const { before, d, P } = wholeOf(def, clip);
  return def.layers.flatMap((layer) => {
    const film = layer.clip.type === 'video' && layer.slot ? (P[layer.slot] as Film | null) : null;
    if (!film) return [];
    // They begin with their layer.
    const came = comesAt(layer, def, d);
    const late = Math.max(0, came - before);
    const span = { start: clip.start + late, duration: clip.duration - late };
    if (span.duration <= 0) return [];
    const child = { ...(layer.clip as unknown as Clip), ...playing(film), ...span };
    return [{ ...child, id: filmId(clip.id, layer), in: film.in - Math.min(before, came) }];
  });
}
