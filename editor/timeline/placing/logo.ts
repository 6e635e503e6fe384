// Puts a logo into a corner of the film, where the user had the last one.
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';
import { U } from '../../base/u';
import { clamp } from '../../base/values/numbers';
import { I18N } from '../../i18n/i18n';
import { isRecord } from '../../model/coerce';
import { endOf, type Span } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip, MediaItem, TimelineTrack } from '../../model/types';
import { placeChosen } from './chosen-file';
import { addClip } from './track-clips';

const KEY = 'zx-logo';

/** Of the frame's width. */
const WIDTH = 0.16;
const MARGIN = 0.035;
const [LEAST_SCALE, MOST_SCALE] = [0.02, 8];
/** Seconds; a logo of less isn't worth a clip. */
const LEAST_TIME = 0.05;

interface Place {
  /** Of the frame's width and height, from its middle. */
  nx: number;
  ny: number;
  scale: number;
  path: string | null;
}

function _load(): Place | null {
  const stored = storedJson(KEY);
  if (!isRecord(stored)) return null;
  const { nx, ny, scale } = stored;
  return [nx, ny, scale].every(Number.isFinite) ? (stored as unknown as Place) : null;
}

function store({ x, y, scale }: Clip['transform'], path: string | null): void {
  const { w, h } = S.canvasSize();
  settings.setItem(KEY, JSON.stringify({ nx: x / w, ny: y / h, scale, path } satisfies Place));
}

/** The next logo comes to the place of this one. */
const remember = ({ transform }: Clip): void => store(transform, _load()?.path ?? null);

/** In project pixels from the middle of the frame, as in `ClipTransform`. */
function placeOf({ width, height }: MediaItem): Pick<Clip['transform'], 'x' | 'y' | 'scale'> {
  const { w, h } = S.canvasSize();
  const [imageW, imageH] = [width || w, height || h];
  const fit = Math.min(w / imageW, h / imageH);
  const last = _load();
  const scale = clamp(last?.scale ?? (WIDTH * w) / (imageW * fit), LEAST_SCALE, MOST_SCALE);
  /** How far the logo can go before an edge of the frame cuts it, or before it leaves one free. */
  const [reachX, reachY] = [w - imageW * fit * scale, h - imageH * fit * scale].map(
    (room) => Math.abs(room) / 2,
  );
  if (!last) return { x: reachX - MARGIN * w, y: MARGIN * w - reachY, scale };
  // The last film may have had another shape, and so may the last logo.
  return { x: clamp(last.nx * w, -reachX, reachX), y: clamp(last.ny * h, -reachY, reachY), scale };
}

/** The end of the clip with which the film begins. */
function firstEnd(): number {
  const clips = S.project.tracks.filter(({ type }) => type !== 'audio').flatMap((track) => track.clips);
  const [first] = clips
    .filter(({ type, _logo }) => type !== 'bg' && !_logo)
    .sort((a, b) => a.start - b.start);
  return first ? endOf(first) : 0;
}

/** A second logo lies above the first one. */
function trackFor({ start, duration }: Span): TimelineTrack {
  const { tracks } = S.project;
  const isFree = (track: TimelineTrack) =>
    track.type === 'video' &&
    S.isLogoTrack(track) &&
    !track.hidden &&
    !track.locked &&
    S.isFree(track, start, duration);
  const free = tracks.find(isFree);
  if (free) return free;
  const track = S.makeTrack('video', I18N.t('bg.logoTrackName'));
  track.role = 'logo';
  tracks.unshift(track);
  return track;
}

/** Tells the user what is missing when there is none. */
function hasRoom(): boolean {
  const total = S.totalDuration();
  const isRoom = total > 0 && firstEnd() < total - LEAST_TIME;
  if (!isRoom) U.toast(I18N.t(total > 0 ? 'bg.notEnoughMaterial' : 'bg.addClipsFirst'), true);
  return isRoom;
}

/** Shows the picture from the end of the first clip to the end of the film. */
export function apply(item: MediaItem): void {
  if (!hasRoom()) return;
  const start = firstEnd();
  const text = _load() ? 'bg.logoAddedRemembered' : 'bg.logoAddedDefault';

  const clip = S.makeClip(item, start, S.totalDuration() - start);
  Object.assign(clip.transform, placeOf(item));
  clip._logo = true;
  S.edit(() => addClip(trackFor(clip), clip));
  store(clip.transform, item.path || null);
  S.select([clip.id]);
  U.toast(`🏷️ ${I18N.t(text)}`);
}

/** Nobody looks for a file in vain. */
async function pick(): Promise<void> {
  if (!hasRoom()) return;
  await placeChosen((item) => {
    if (item.type === 'image') apply(item);
    else U.toast(I18N.t('bg.logoMustBeImage'), true);
  });
}

function init(): void {
  S.on('change', () => {
    const clip = S.selectedClips()[0]?.clip;
    if (clip?._logo) remember(clip);
  });
}

export const Logo = { init, pick };
