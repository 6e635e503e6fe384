// Makes the clips of one copy of a layer: its template, changed by keyframes, bindings, states and behaviours.
import type { WidgetDefinition, WidgetLayer } from '../../../common/bridge';
import { isRecord } from '../../../common/records';
import { deepClone } from '../../base/values/deep-clone';
import { NEUTRAL } from '../../model/clips/clips';
import { KF } from '../../model/keyframes';
import { getPath } from '../../model/paths';
import type { Clip } from '../../model/types';
import { behave, type Work } from './behaviours';
import { _dopasuj, isTrue, setPath } from './fields';
import { mix } from './mix';
import { source } from './sources';
import { shareOf } from './states';
import type { LayerEntry, LibraryPicture, Scope } from './types';
import { mapValue } from './value-map';

/** One layer at one moment, for all its copies. */
interface Moment {
  def: WidgetDefinition;
  layer: WidgetLayer;
  /** The widget clip's. */
  id: string;
  /** How much of the whole widget lies before the clip. */
  before: number;
  T: number;
  /** Seconds since the layer came. */
  lt: number;
  /** Seconds that it stays. */
  ld: number;
}

/** A film that the user chose for a layer, from its second `in` on. */
export interface Film {
  mediaId: string;
  in: number;
}

/** Its player, which all copies of the layer share. */
export const filmId = (widgetId: string, layer: WidgetLayer): string => `${widgetId}~${layer.id}`;

/** However long the widget's template is, the film plays at its own speed, and silently. */
export const playing = ({ mediaId, in: second }: Film) =>
  ({ type: 'video', mediaId, in: second, speed: 1, volume: 0, freeze: false }) as const;

export function copyOf(moment: Moment, sc: Scope): LayerEntry[] {
  const { layer, id, lt } = moment;
  const { item } = sc;
  const chosen = layer.slot === undefined ? undefined : sc.P[layer.slot];
  if (layer.slot !== undefined && !chosen) return [];
  const film = layer.clip.type === 'video' ? (chosen as Film) : null;

  const clip = deepClone(layer.clip) as unknown as Clip;
  clip.transform = { ...NEUTRAL, ...clip.transform };
  _bakeKf(clip, lt);
  const picture = film ? undefined : (chosen as Work['picture']);
  const work: Work = { picture: layer.asset ?? picture, isVisible: true, isReplaced: false };
  bind(moment, clip, work, sc);
  enterStates(moment, clip, work, sc);
  if (!work.isVisible) return [];
  if (layer.repeat && item) {
    const { dx, dy, cols } = layer.repeat;
    clip.transform.x += (item.index % cols) * dx;
    clip.transform.y += Math.floor(item.index / cols) * dy;
  }
  const particles = behave(clip, layer.behaviors ?? [], lt, work);

  const shown = film ?? work.picture;
  const [asset, mediaId] = typeof shown === 'string' ? [shown] : [undefined, shown?.mediaId];
  const finished = (made: Clip, klucz: string): LayerEntry => {
    const timed = timing(moment, film);
    const layerClip = { ...made, mediaId: mediaId ?? null, id: film ? filmId(id, layer) : klucz, ...timed };
    return { id: layer.id, klucz, typ: layer.clip.type, clip: layerClip, asset, mediaId, lt, item };
  };
  const klucz = `${id}~${layer.id}${item ? `#${item.index}` : ''}`;
  const own = work.isReplaced ? [] : [finished(clip, klucz)];
  return [...own, ...particles.map((particle, i) => finished(particle, `${klucz}*${i}`))];
}

/** Makes the layer's own second that of the clip, for the compositor. */
function timing({ layer, before, T, lt, ld }: Moment, film: Film | null): Partial<Clip> {
  const { type } = layer.clip;
  if (film) return { ...playing(film), in: film.in - before, start: T - lt, duration: ld };
  return { type: type === 'logic' ? 'image' : type, start: T - lt, duration: ld };
}

/** Keys of the template move what bindings and behaviours change further. */
function _bakeKf(clip: Clip, lt: number): void {
  for (const field of KF.props) {
    if (!KF.has(clip, field)) continue;
    clip.transform[field] = KF.value(clip, field, lt, clip.transform[field]);
    delete clip.kf[field];
  }
}

function bind({ def, layer }: Moment, clip: Clip, work: Work, sc: Scope): void {
  for (const { layer: id, to, from, value, map } of def.bindings) {
    if (id !== layer.id) continue;
    const bound = mapValue(from === 'const' ? value : source(from, sc), map, sc);
    if (bound === undefined || bound === null) continue;
    if (to === 'visible') work.isVisible = isTrue(bound);
    else if (to !== 'asset') setPath(clip, to, _dopasuj(getPath(clip, to), bound));
    else if (isPicture(bound)) work.picture = bound;
  }
}

const isPicture = (value: unknown): value is string | LibraryPicture =>
  typeof value === 'string' ? value.startsWith('assets/') : isRecord(value) && 'mediaId' in value;

function enterStates({ def, layer }: Moment, clip: Clip, work: Work, sc: Scope): void {
  for (const state of def.states) {
    const share = state.layer === layer.id ? shareOf(state, sc) : null;
    if (share === null) continue;
    for (const [to, value] of Object.entries(state.set)) {
      if (to !== 'visible' && to !== 'asset') {
        const now = getPath(clip, to);
        setPath(clip, to, now === undefined ? value : mix(now, value, share));
      } else if (share < 0.5) continue;
      else if (to === 'visible') work.isVisible = Boolean(value);
      else if (typeof value === 'string') work.picture = value;
    }
  }
}
