// Widgets of one plugin that know of each other, like a character and the vehicle that it rides.
import type { WidgetParam } from '../../../common/bridge';
import { own } from '../../../common/records';
import { toMilliseconds } from '../../model/clips/clip-times';
import { S } from '../../model/s';
import type { Clip, ClipEntry } from '../../model/types';
import { wholeOf } from '../engine/instance';
import type { Values } from '../engine/types';
import type { Resolved } from '../plugins';
import { resolve } from './resolve';

type LinkParam = Extract<WidgetParam, { type: 'link' }>;

/** By the link's parameter: seconds count from the start of the whole widget. */
export type Links = Record<string, { widget: string; params: Values; time: number; dur: number }>;

function linked(clip: Clip, { plugin }: Resolved, { accept }: LinkParam): Resolved | null {
  const resolved = resolve(clip);
  return resolved?.plugin.klucz === plugin.klucz && accept.includes(resolved.def.id) ? resolved : null;
}

export function _linki(clip: Clip, resolved: Resolved, T: number): Links {
  const links: Links = {};
  for (const p of resolved.def.params) {
    const id = p.type === 'link' ? own(clip.pw?.params, p.key) : null;
    const other = typeof id === 'string' && id !== clip.id ? S.findClip(id)?.clip : null;
    const found = other && linked(other, resolved, p as LinkParam);
    if (!found) continue;
    const { before, d, P } = wholeOf(found.def, other);
    const time = toMilliseconds(T - other.start + before);
    links[p.key] = { widget: found.def.id, params: P, time, dur: d };
  }
  return links;
}

/** What the parameter may point to. */
export const _kandydaciLinku = (
  clip: Clip,
  resolved: Resolved,
  param: LinkParam,
): (ClipEntry & { resolved: Resolved })[] =>
  S.project.tracks.flatMap((track) =>
    track.clips.flatMap((other) => {
      const found = other === clip ? null : linked(other, resolved, param);
      return found ? [{ clip: other, track, resolved: found }] : [];
    }),
  );

/** Another clip has taken the place of the one that a link points to. */
export function repoint({ pw }: Clip, from: string, to: string): void {
  for (const [key, value] of Object.entries(pw?.params ?? {})) if (value === from) pw!.params[key] = to;
}
