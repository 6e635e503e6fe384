// The picture that each clip shows, taken from its players.
import { clamp, DEFAULT_FPS, frameIndex } from '../base/values/numbers';
import { END_MARGIN } from '../base/players/seek';
import { S } from '../model/s';
import type { Clip, MediaItem } from '../model/types';
import { pictureAt } from '../media/gif';
import { sources } from '../preview/kinds';
import { Preview } from '../preview/preview';
import type { Drawable } from '../preview/types';
import { sourceTime } from './active';
import { _entryFor, hasLostFile } from './players';
import { isOfTime, shownFrame } from '../base/players/shown-frame';
import { shownTime } from './shown-time';
import { state, type PlaybackEntry } from './state';

/** A seek to the very edge of a frame can fall just before it by rounding. */
const INTO_FRAME = 0.001;
const MOST_TOLERANCE = 0.04;
/** Just under half a frame, so that a step by one always moves the picture. */
const FRAME_PART = 0.45;

const rateOf = ({ fps }: MediaItem): number => (fps > 0 ? fps : S.project.fps || DEFAULT_FPS);

/** Whether a player that stands at one time shows the picture of the other. */
function isSamePicture(a: number, b: number, media: MediaItem): boolean {
  const off = Math.abs(a - b);
  // The browser rounds times. Where two frames meet, that alone must not cause another seek.
  if (off < INTO_FRAME / 2) return true;
  const rate = rateOf(media);
  const isNear = off <= Math.min(MOST_TOLERANCE, FRAME_PART / rate);
  return isNear && frameIndex(a, rate) === frameIndex(b, rate);
}

/** Where a source second lies in the file that the player has open; beyond its ends the first or last picture. */
export function inFile(entry: PlaybackEntry, player: HTMLMediaElement, second: number): number {
  const begin = player === entry.video ? entry.off : entry.aOff;
  return clamp(second - begin, 0, Math.max(0, (player.duration || Infinity) - END_MARGIN));
}

/** Where a player must stand in its file to show, or to begin with, a source second. */
function standingPlace(
  entry: PlaybackEntry,
  player: HTMLMediaElement,
  media: MediaItem,
  second: number,
): number {
  // A sound must begin with its first wave.
  const inside = second + (player === entry.video ? INTO_FRAME : 0);
  const isSameFrame = frameIndex(inside, rateOf(media)) === frameIndex(second, rateOf(media));
  return inFile(entry, player, isSameFrame ? inside : second);
}

/** Brings a player that stands to the frame of a source second; one that is on its way is left to arrive. */
export function standAt(
  entry: PlaybackEntry,
  player: HTMLMediaElement,
  media: MediaItem,
  second: number,
): void {
  const target = standingPlace(entry, player, media, second);
  if (!player.seeking && !isSamePicture(player.currentTime, target, media)) player.currentTime = target;
}

/** A film that was stopped while it played often shows a neighbour of the picture at which it stands. */
export function putRight(entry: PlaybackEntry, media: MediaItem, second: number): void {
  const { video } = entry;
  if (video) standAt(entry, video, media, second);
  const frame = video && !video.seeking ? shownFrame(video, rateOf(media)) : null;
  if (!video || !frame) return;
  const place = standingPlace(entry, video, media, second);
  if (isOfTime(frame, place) || entry._putRight === place) return;
  entry._putRight = place;
  const begin = frame.begin / 1e6;
  // Sent to the very time at which it stands, it would keep its picture.
  video.currentTime = begin > place ? Math.max(0, begin - 0.3 / rateOf(media)) : place + INTO_FRAME;
}

/** Seconds by which the picture of a playing clip that comes into view may be off; further away the player jumps. */
const NEARBY = 0.2;

/**
 * A player on its way to another time shows its last picture until it is there, unless that is left from when the
 * clip was seen before.
 */
function hasPicture(entry: PlaybackEntry, video: HTMLVideoElement, second: number): boolean {
  if (entry._seenIn < state._frame - 1) entry._hasPicture = false;
  entry._seenIn = state._frame;
  const isReady = !video.seeking && video.readyState >= HTMLMediaElement.HAVE_CURRENT_DATA;
  entry._hasPicture ||= isReady && Math.abs(video.currentTime - inFile(entry, video, second)) < NEARBY;
  return entry._hasPicture;
}

/** Widgets that are being made show pictures of their own. */
export const mediaOf = (clip: Clip): MediaItem | undefined =>
  S.mediaById(clip.mediaId) ?? state.mediaFor?.(clip) ?? undefined;

/** What the clip shows at the playhead before anything changes its pixels; null until that is loaded. */
export function ownPicture(clip: Clip): Drawable | null {
  if (S.isCompound(clip)) return Preview._compCanvases.get(clip.id) ?? null;
  const make = sources.get(clip.type);
  if (make) return make(clip, shownTime())?.picture ?? null;
  const media = mediaOf(clip);
  return media ? getFrame(clip, media, shownTime()) : null;
}

/** Null while there is nothing to show yet. A stopped player is sent to the time and asks for a redraw when there. */
export function getFrame(clip: Clip, media: MediaItem, time: number): Drawable | null {
  const entry = _entryFor(clip, media);
  const second = sourceTime(clip, time);
  const { img, video } = entry;
  if (img) {
    if (!img.complete) state._awaited.add(clip.id);
    return pictureAt(img, media, second);
  }
  if (!video || hasLostFile(video)) return null;
  if (!state.playing) standAt(entry, video, media, second);
  if (hasPicture(entry, video, second)) return video;
  if (!video.error) state._awaited.add(clip.id);
  return null;
}
