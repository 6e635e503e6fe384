// Takes a compound clip apart.
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { endOf, inAfter, type Span } from '../../model/clips/clip-span';
import { toAbs, type Compound } from '../../model/clips/compound';
import { S } from '../../model/s';
import { clipsOf } from '../../model/texts';
import type { Clip, ClipEntry, TimelineTrack, TrackType } from '../../model/types';
import { isHeard } from '../../sound/mix/mix-jobs';
import { cutInTwo, divideGroup } from '../cutting/cut';
import { keepPlace } from '../placing/following';
import { freeLayer, type LeftOut } from '../placing/free-layer';
import { startsFrom, straddles, trimBounds } from '../placing/overlap';
import { addClip, pieceOf, passFollowers, removeClip } from '../placing/track-clips';

type Room = ReturnType<typeof trimBounds>;

/** Shorter remains of a clip, in seconds, are only rounding. */
const NOTHING_LEFT = 0.001;

/** The clips inside as text, without their ids, which a cut renews. */
function contentOf({ children }: Compound): string {
  const ids = new Map<unknown, number>(children.map(({ id }, i) => [id, i]));
  return JSON.stringify(children, (_field, value: unknown) => ids.get(value) ?? value);
}

/** The clips that go on where this one was cut, on any track. */
function otherParts(compound: Compound): Clip[] {
  const content = contentOf(compound);
  return clipsOf(S.project.tracks).filter((clip) => {
    const [first, next] = clip.start < compound.start ? [clip, compound] : [compound, clip];
    const goesOn = inAfter(first, first.duration) < next.in + NOTHING_LEFT;
    return goesOn && S.isCompound(clip) && contentOf(clip) === content;
  });
}

const layerOf = (child: Clip): number => child._layer ?? 0;
const trackTypeOf = (child: Clip): TrackType => child._trackType ?? 'video';
const ownVolume = (child: Clip): number => child._volume ?? child.volume;

/** What the compound clip shows of one inside it, of which `start` and `duration` are those of the timeline. */
function seenOf({ start, duration }: Span, compound: Compound): Span {
  const from = Math.max(start, compound.start);
  return { start: from, duration: Math.max(0, Math.min(start + duration, endOf(compound)) - from) };
}

/** Nothing else has come to lie where its clips belong: pushed away, they would leave what they were made for. */
const isFreeFor = (layer: number, home: TimelineTrack, compound: Compound): boolean =>
  compound.children.every((child) => {
    const { start, duration } = seenOf(toAbs(compound, child), compound);
    return layerOf(child) !== layer || duration <= NOTHING_LEFT || S.isFree(home, start, duration);
  });

/** The clips of a layer that have something to hear, muted or not. */
const soundsOf = (layer: number, { children }: Compound): Clip[] =>
  children.filter((child) => layerOf(child) === layer && isHeard({ ...child, volume: ownVolume(child) }));

/** What of a layer wasn't seen or heard in the compound clip on its track, and mustn't be afterwards. */
function leftOut(layer: number, compound: Compound, track: TimelineTrack): LeftOut {
  const first = compound.children.find((child) => layerOf(child) === layer)!;
  return {
    muted: soundsOf(layer, compound).some(({ _volume }) => track.muted || _volume !== undefined),
    hidden: track.hidden && trackTypeOf(first) !== 'audio',
  };
}

/**
 * A track for each layer of the compound clip: where it came from, and for layers whose track is gone, taken, or muted or
 * hidden otherwise by now one between their neighbours.
 */
function homesOf(compound: Compound, track: TimelineTrack): Map<number, TimelineTrack> {
  const { tracks } = S.project;
  const homes = new Map<number, TimelineTrack>();
  const layers = compound.children.toSorted((a, b) => layerOf(a) - layerOf(b));
  for (const child of layers) {
    const home = tracks.find(({ id }) => id === child._trackId);
    const layer = layerOf(child);
    if (!home || homes.has(layer) || [...homes.values()].includes(home)) continue;
    const { muted, hidden } = leftOut(layer, compound, track);
    const isLike = home.hidden === hidden && (home.muted === muted || soundsOf(layer, compound).length === 0);
    if (isLike && isFreeFor(layer, home, compound)) homes.set(layer, home);
  }
  let row = 0;
  layers.forEach((child, i) => {
    const layer = layerOf(child);
    const below = layers.slice(i).flatMap((other) => homes.get(layerOf(other)) ?? [])[0];
    const end = below ? tracks.indexOf(below) : tracks.length;
    const home =
      homes.get(layer) ?? freeLayer(trackTypeOf(child), compound, row, end, leftOut(layer, compound, track));
    homes.set(layer, home);
    row = tracks.indexOf(home) + 1;
  });
  return homes;
}

/**
 * What trimming had hidden comes back as far as nothing else has taken its place, be it a film beside the compound clip,
 * as when that was cut in two, or something beside the clip itself. Null when nothing is left.
 */
function fitted(clip: Clip, compound: Compound, room: Room, home: TimelineTrack): Clip | null {
  const { start, duration } = seenOf(clip, compound);
  const isSeen = duration > NOTHING_LEFT;
  if (endOf(clip) <= compound.start + NOTHING_LEFT || !(isSeen || S.isFree(home, start, 0))) return null;
  const own = trimBounds(home, { ...clip, start, duration });
  const from = Math.max(room.minStart, own.minStart);
  const to = Math.min(room.maxEnd, own.maxEnd);
  const rest = straddles(clip, from) ? cutInTwo(clip, from) : clip;
  if (straddles(rest, to)) cutInTwo(rest, to);
  rest.duration = Math.min(rest.duration, to - rest.start);
  return startsFrom(rest, from) && rest.duration > NOTHING_LEFT ? rest : null;
}

/** The child as it plays inside the compound clip, without a trace of having been there. */
function release(compound: Compound, child: Clip): Clip {
  const clip = pieceOf(toAbs(compound, child), { volume: compound.volume === 0 ? 0 : ownVolume(child) });
  delete clip._layer;
  delete clip._trackType;
  delete clip._trackId;
  delete clip._volume;
  return clip;
}

/** The compound clip's own settings go with it, but what was silent or hidden stays so, and nothing else becomes it. */
export function explode({ clip: compound, track }: ClipEntry): void {
  if (!S.isCompound(compound)) return U.toast(I18N.t('compound.notCompound'));
  const ids = S.edit(() => {
    removeClip({ clip: compound, track });
    const homes = homesOf(compound, track);
    const films = [track, ...homes.values()].filter(({ type }) => type === 'video');
    const room = trimBounds({ ...track, clips: [...clipsOf(films), ...otherParts(compound)] }, compound);
    const restored: [child: Clip, clip: Clip][] = [];
    for (const child of compound.children) {
      const home = homes.get(layerOf(child))!;
      const clip = fitted(release(compound, child), compound, room, home);
      if (!clip) continue;
      addClip(home, clip);
      restored.push([child, clip]);
    }
    for (const [child, clip] of restored) {
      passFollowers(child, clip);
      if (straddles(toAbs(compound, child), clip.start)) divideGroup(clip.groupId, clip.start);
    }
    for (const [child, clip] of restored) keepPlace(clip, toAbs(compound, child));
    return restored.map(([, clip]) => clip.id);
  });
  S.select(ids);
  U.toast(I18N.t('compound.exploded'));
}
