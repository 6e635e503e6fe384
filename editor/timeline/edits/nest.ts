// Makes one compound clip of others.
import { U } from '../../base/u';
import { deepClone } from '../../base/values/deep-clone';
import { I18N } from '../../i18n/i18n';
import { endOf } from '../../model/clips/clip-span';
import { noTransition } from '../../model/clips/clips';
import type { Compound } from '../../model/clips/compound';
import { S } from '../../model/s';
import { isInFilm } from '../../model/tracks/tracks';
import type { Clip, ClipEntry, TimelineTrack } from '../../model/types';
import { videoLayerFor } from '../placing/free-layer';
import { unlockedSelection } from './groups';
import { isPicture } from './layers';
import { addClip, removeClip } from '../placing/track-clips';

declare module '../../model/types' {
  interface Clip {
    /** Every compound clip has it; nothing depends on it. */
    compType?: 'video';
  }
}

/** On no track yet; its children are copies that know where their clips lay. */
function compoundOf(entries: ClipEntry[]): Compound {
  const start = Math.min(...entries.map(({ clip }) => clip.start));
  const end = Math.max(...entries.map(({ clip }) => endOf(clip)));
  const children = entries.map(({ clip, track }) => ({
    ...deepClone(clip),
    ...(track.muted && { volume: 0, _volume: clip.volume }),
    start: clip.start - start,
    _layer: S.project.tracks.indexOf(track),
    _trackType: track.type,
    _trackId: track.id,
  }));
  // What lay on upper tracks is drawn later.
  children.sort((a, b) => b._layer - a._layer);
  return { ...S.makeClip(null, start, end - start), type: 'compound', compType: 'video', children };
}

/** The caller holds the edit. */
function replace(entries: ClipEntry[], compound: Compound, home: TimelineTrack): void {
  entries.forEach(removeClip);
  addClip(home, compound);
}

/** Whether the compound clip can take the place of its clips without pushing others away. */
const fits = (compound: Compound, track: TimelineTrack, entries: ClipEntry[]): boolean =>
  track.clips.every(
    (other) =>
      entries.some(({ clip }) => clip === other) || !S.overlaps(compound.start, endOf(compound), other),
  );

/** Where the topmost of the films was, or beside that when others lie between or it would be silent there. */
function homeFor(compound: Compound, entries: ClipEntry[]): TimelineTrack {
  const tracks = S.project.tracks.filter((track) => entries.some((entry) => entry.track === track));
  const film = tracks.find((track) => track.type === 'video' && S.takesClips(track));
  const isSilenced = film?.muted && tracks.some(({ type, muted }) => type !== 'text' && !muted);
  if (film && !isSilenced && fits(compound, film, entries)) return film;
  return videoLayerFor(film ?? tracks[0], compound);
}

export function createFromSelection(): void {
  // In there, what is hidden or muted would be seen and heard.
  const entries = unlockedSelection().filter(({ track }) => isInFilm(track));
  if (entries.length < 2) return U.toast(I18N.t('tl.selectAtLeast2'));
  if (entries.some(({ clip }) => S.isCompound(clip))) return U.toast(I18N.t('compound.cannotNest'), true);
  const tracks = new Set(entries.map(({ track }) => track)).size;
  const compound = compoundOf(entries);
  S.edit(() => replace(entries, compound, homeFor(compound, entries)));
  S.select([compound.id]);
  U.toast(I18N.t('compound.created', { n: entries.length, tracks }));
}

/** Gives a single text, shape or picture all that can be done to a video. */
export function wrapAsClip(entry: ClipEntry): void {
  if (S.isCompound(entry.clip)) return U.toast(I18N.t('compound.alreadyFullClip'));
  const compound = compoundOf([entry]);
  const [child] = compound.children;
  compound.transition = child.transition;
  child.transition = noTransition();
  S.edit(() => replace([entry], compound, videoLayerFor(entry.track, compound)));
  S.select([compound.id]);
  U.toast(I18N.t('compound.convertedToFullClip'));
}

/** Texts, shapes, censored areas and pictures lack what can be done to videos until they are compound clips. */
export function _wrappable(clip: Clip, track: TimelineTrack): boolean {
  if (S.isCompound(clip) || !isPicture({ clip, track })) return false;
  return ['text', 'shape', 'censor'].includes(clip.type) || S.mediaById(clip.mediaId)?.type === 'image';
}

/** A single element that gains by it is wrapped, several clips become one. */
export function convertSelected(): void {
  const [entry, ...others] = unlockedSelection();
  if (entry && others.length === 0 && _wrappable(entry.clip, entry.track)) wrapAsClip(entry);
  else createFromSelection();
}
