// The working copies of an export: what they must hold, and which piece each clip plays.
import type { ProxyPiece, SourceRange, WorkCopy } from '../../../common/export-records';
import { endOf, hasWorkFile } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { Playback } from '../../playback/playback';
import { Transitions } from '../../preview/transitions/transitions';
import { seenInRange } from '../frames/in-range';
import { state, type VideoSource } from '../state';

/**
 * Seconds by which a clip may reach out of its piece: the first piece of a film begins with its first picture, which may
 * come after the sound, and the last ends with the last. All others reach further than what the clips show.
 */
const REACH = { before: 1, after: 0.1 };

/** The films that this stretch of the timeline shows. Reversed and stabilised clips have files of their own. */
export function _videoMediaInRange(t0: number, t1: number): VideoSource[] {
  const sources = new Map<string, VideoSource>();
  for (const clip of seenInRange(t0, t1)) {
    const media = S.mediaById(clip.mediaId);
    const src = media?.playPath || media?.path;
    if (hasWorkFile(clip) || media?.type !== 'video' || media.missing || !src) continue;
    const range = _zakresKlipu(clip, t0, t1);
    if (!range) continue;
    const { id, name, fps } = media;
    const source = sources.get(id) ?? { id, name, src, fps: fps || 0, zakresy: [] };
    source.zakresy.push(range);
    sources.set(id, source);
  }
  return [...sources.values()];
}

/** What the clip shows of its film in this stretch of the timeline. */
function _zakresKlipu(clip: Clip, t0: number, t1: number): SourceRange | null {
  const from = Math.max(clip.start, t0);
  const to = Math.min(shownUntil(clip), t1);
  if (to <= from) return null;
  const [a, b] = [from, to].map((time) => Playback.sourceTime(clip, time)).sort((x, y) => x - y);
  return { a, b };
}

/** A clip that leads into the next one by a transition plays on during it. */
function shownUntil(clip: Clip): number {
  // Only clips that lie on a track themselves take part in transitions.
  if ((clip.transition?.type ?? 'none') === 'none' || !S.findClip(clip.id)) return endOf(clip);
  return Transitions.tailTime(clip, Transitions.tailUntil(clip));
}

/** Null when the source itself must be played. */
export function _kawalkiKopii(copy: WorkCopy): ProxyPiece[] | null {
  if (typeof copy === 'string') return [{ a: 0, b: Infinity, path: copy }];
  const pieces = Array.isArray(copy) ? copy.filter(({ a, b, path }) => path && b > a) : [];
  return pieces.length ? pieces : null;
}

/** The piece that holds all that the export shows of the clip. */
export function _kopiaKlipu(clip: Clip, media: MediaItem): ProxyPiece | null {
  const pieces = state._proxies.get(media.id);
  if (!pieces || hasWorkFile(clip)) return null;
  if (pieces[0]?.b === Infinity) return pieces[0];
  const range = _zakresKlipu(clip, state._zakres.t0, state._zakres.t1);
  if (!range) return null;
  return pieces.find(({ a, b }) => a <= range.a + REACH.before && b >= range.b - REACH.after) ?? null;
}
