// Making tracks, their default names, and telling the special ones apart.
import type { Lang } from '../../../common/bridge';
import { uid } from '../../base/values/numbers';
import { I18N, ZX_LOCALES } from '../../i18n/i18n';
import { state } from '../state';
import type { TimelineTrack, TrackType } from '../types';

const TRACK_NAME_KEYS = { text: 'state.text', video: 'state.video', audio: 'state.audio' } as const;

/** A track that isn't in the project yet. */
export function makeTrack(type: TrackType, name: string): TimelineTrack {
  return { id: uid(), type, name, muted: false, hidden: false, locked: false, clips: [] };
}

/** "Video 2" in the user's language. */
export const defaultTrackName = (type: TrackType, n: number | string): string =>
  `${I18N.t(TRACK_NAME_KEYS[type])} ${n}`;

/** A new track named by its kind and number, not in the project yet. */
export function nextTrack(type: TrackType): TimelineTrack {
  const { tracks } = state.project;
  const names = new Set(tracks.map((track) => track.name));
  let n = tracks.filter((track) => track.type === type).length + 1;
  // Where a track was removed, the next number may still be in use.
  while (names.has(defaultTrackName(type, n))) n++;
  return makeTrack(type, defaultTrackName(type, n));
}

export function sortTrack(track: TimelineTrack): void {
  track.clips.sort((a, b) => a.start - b.start);
}

/** By name too, for projects from before tracks had roles. */
export const isBgTrack = (track: TimelineTrack): boolean =>
  track.role === 'bg' || track.name === 'Tło' || track.name === 'Background';

export const isLogoTrack = (track: TimelineTrack): boolean => track.role === 'logo' || track.name === 'Logo';

/** Whether its clips are in the picture. */
export const isSeen = ({ type, hidden }: TimelineTrack): boolean => type !== 'audio' && !hidden;

/** Whether its clips are in the film: pictures are seen, sound is heard. */
export const isInFilm = ({ type, hidden, muted }: TimelineTrack): boolean =>
  !(type === 'audio' ? muted : hidden);

/** Whether the program may put clips there by itself: the background and the logo keep their tracks to themselves. */
export const takesClips = (track: TimelineTrack): boolean =>
  !track.locked && isInFilm(track) && !isBgTrack(track) && !isLogoTrack(track);

/** The default name of such a track in a language, with "{n}" for its number. */
function namePattern({ role, type }: TimelineTrack, lang: Lang): string {
  const texts = ZX_LOCALES[lang];
  if (role === 'overlay') return texts['tl.overlayTrackName'] ?? '';
  if (role === 'bg') return texts['bg.trackName'] ?? '';
  return `${texts[TRACK_NAME_KEYS[type]]?.trim()} {n}`;
}

/** Older projects have it in Spanish; the headers had no room for its number. */
const LONG_OVERLAY_NAME = 'Superposición {n}';

/**
 * Gives tracks that still have their default name in any language the name in the current one. True when
 * one changed; raises no event and makes no undo step.
 */
export function retranslateTrackNames(): boolean {
  let changed = false;
  for (const track of state.project.tracks) {
    const number = /\d+$/.exec(track.name)?.[0] ?? '';
    const written = track.name.replace(/\s*\d+$/, ' {n}');
    const known = I18N.SUPPORTED.map((lang) => namePattern(track, lang));
    if (track.role === 'overlay') known.push(LONG_OVERLAY_NAME);
    if (!known.includes(written)) continue;
    const name = namePattern(track, I18N.lang).replace('{n}', number);
    changed ||= name !== track.name;
    track.name = name;
  }
  return changed;
}
