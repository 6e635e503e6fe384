// The clips that are the layers of the widget.
import type { WidgetLayer } from '../../../common/bridge';
import { I18N } from '../../i18n/i18n';
import { mediaSecond } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { mediaOf } from '../../playback/frames';
import { type EditRecord, editProject, markerOf } from './state';

/** Null for what no widget can show. */
export function typeOfLayer(clip: Clip): WidgetLayer['clip']['type'] | null {
  const { type, text, mediaId } = clip;
  if (S.isCompound(clip) || text?.widget) return null;
  if (type === 'text' || type === 'shape' || type === 'logic') return type;
  if (type !== 'image' && type !== 'video') return null;
  const media = mediaOf(clip);
  // Until the widget's user gives it one.
  if (!media) return mediaId ? null : type;
  if (media.type === 'audio') return null;
  // A film's place may hold a picture.
  return type === 'video' ? type : media.type;
}

/** The lowest first, as they are drawn. */
export const _warstwyEdycji = (): Clip[] =>
  editProject()
    .tracks.filter(({ type }) => type !== 'audio')
    .toReversed()
    .flatMap(({ clips }) => clips);

/** Gives every film a parameter, by which the widget's user puts another one in its place. */
export function adoptFilms({ def, slotMedia }: EditRecord): void {
  for (const clip of _warstwyEdycji()) {
    const marker = markerOf(clip);
    const isTaken = (key: string) => def.params.some((param) => param.key === key);
    if (typeOfLayer(clip) !== 'video') continue;
    if (def.params.some(({ key, type }) => type === 'media' && key === marker.slot)) continue;
    let n = 1;
    while (isTaken(`film${n}`)) n++;
    const key = `film${n}`;
    const label = { pl: `${I18N.t('pwe.slotVideo')}${n > 1 ? ` ${n}` : ''}` };
    def.params.push({ key, type: 'media', accept: 'video', label, default: null });
    marker.slot = key;
    if (clip.mediaId) slotMedia[key] = { mediaId: clip.mediaId, in: mediaSecond(clip, clip.in) };
  }
}
