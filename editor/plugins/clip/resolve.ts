// The plugin widget that a clip shows.
import type { Clip } from '../../model/types';
import { Plugins, type Resolved } from '../plugins';

/** Null when its plugin is missing, and for other clips. */
export const resolve = (clip: Clip): Resolved | null =>
  clip.type === 'pwidget' ? Plugins.resolve(clip.pw) : null;

export function name(clip: Clip): string {
  const resolved = resolve(clip);
  if (!resolved) return clip.pw?.widget || '?';
  return Plugins.t(resolved.plugin, resolved.def.name, resolved.def.id);
}

export const icon = (clip: Clip): string => resolve(clip)?.def.icon ?? '⚠️';
