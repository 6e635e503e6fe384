// Names for the layers and files of a widget.
import { fold } from '../../../common/fold';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Shapes } from '../../text/shapes/shapes';
import { typeOfLayer } from './layers';
import { markerOf, state } from './state';

const LONGEST = 30;
const LONGEST_TEXT = 24;

/** For ids and files: "Logo Główne" becomes "logo-glowne". */
export const _slug = (text: string, fallback = 'w'): string =>
  fold(text)
    .match(/[a-z\d]+/g)
    ?.join('-')
    .slice(0, LONGEST) || fallback;

/** The name itself, or with "-2" and so on. */
export function freeName(name: string, isTaken: (name: string) => boolean): string {
  let free = name;
  for (let n = 2; isTaken(free); n++) free = `${name}-${n}`;
  return free;
}

const wordsOf = ({ text }: Clip): string => (text?.content ?? '').replace(/\s+/g, ' ').trim();

/** What a layer is called, with its sign. */
export function _etykieta(clip: Clip): string {
  const type = typeOfLayer(clip);
  if (type === 'text') return `🅃 ${wordsOf(clip).slice(0, LONGEST_TEXT)}`;
  if (type === 'shape') return `🔷 ${Shapes.title(clip.shape)}`;
  if (type === 'image') return `🖼️ ${markerOf(clip).name}`;
  if (type === 'video') return `🎬 ${I18N.t('pwe.slotVideo')}`;
  if (type === 'logic') return `⚙ ${I18N.t('pwe.logicLayer')}`;
  return clip.type;
}

/** For a layer that nobody has named. */
export const nameOfLayer = (clip: Clip): string => _etykieta(clip).replace(/^\S+\s*/, '') || clip.id;

/** With the name that it was given, as on the timeline. */
export function layerTitle(clip: Clip): string {
  const label = _etykieta(clip);
  const { name } = markerOf(clip);
  return label.endsWith(name) ? label : `${label} · ${name}`;
}

/** A new layer's id, which its clip carries; never that of a deleted one, whose bindings it would get. */
export const newLayerId = (name: string, fallback?: string): string =>
  freeName(_slug(name, fallback), (id) => state._ed!.layers.has(id) || S.findClip(id) !== null);

const MOST_NAMED = 3;

/** Tells the user which clips no widget can have. */
export const skippedText = (names: readonly string[]): string =>
  I18N.t('pwe.skipped', { n: names.length, list: names.slice(0, MOST_NAMED).join(', ') });
