// What the timeline shows of a widget clip: its name, its moments, and why it isn't drawn as it should be.
import { redraw } from '../../base/redraw';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import type { BlockKind } from '../../timeline/kinds';
import { PWEngine } from '../engine/pw-engine';
import type { Marker, Values } from '../engine/types';
import { params } from '../engine/values';
import { Plugins } from '../plugins';
import { faultOf } from './memory';
import { icon, name, resolve } from './resolve';

/** Seconds; a moment at the clip's very edge is marked. Others belong to a piece that was cut off. */
const EDGE = 1e-6;

export function markers(clip: Clip): (Marker & { title: string })[] {
  const resolved = resolve(clip);
  if (!resolved) return [];
  const { plugin, def } = resolved;
  return PWEngine.markers(def, clip).map((marker) => ({
    ...marker,
    title: marker.tytul || Plugins.t(plugin, marker.param.label, marker.key),
  }));
}

/** Takes the moment out of the settings. */
export function removeMarker(clip: Clip, { key, rodzaj, idx, pole }: Marker): void {
  const resolved = resolve(clip);
  if (!resolved || !clip.pw) return;
  // As the marks were made from them: sorted and whole.
  const value = params(resolved.def, clip.pw)[key];
  S.beginChange();
  if (rodzaj === 'item') {
    const item = (value as Values[])[idx!];
    if (item) item[pole!] = null;
    clip.pw.params[key] = value;
  } else clip.pw.params[key] = rodzaj === 'event' ? (value as number[]).toSpliced(idx!, 1) : null;
  S.commitAfter();
  redraw('timeline', 'panel', 'frame');
}

export const block: BlockKind = {
  label: (clip) => `${icon(clip)} ${name(clip)}`,
  fault(clip) {
    if (!resolve(clip)) return Plugins.isComing() ? null : 'missing';
    return faultOf(clip.id) ? 'logic' : null;
  },
  moments: (clip) =>
    markers(clip)
      .filter(({ t }) => t >= -EDGE && t <= clip.duration + EDGE)
      .map((marker) => ({
        t: marker.t,
        title: marker.title,
        remove: () => removeMarker(clip, marker),
      })),
  tab: 'pwidget',
};
