// The media players of each clip: opened on the file that it really plays, released when it changes or goes.
import { zx } from '../base/bridge';
import { DEFAULT_FPS } from '../base/values/numbers';
import { redraw } from '../base/redraw';
import { openFile } from '../base/players/open-file';
import { releasePlayer } from '../base/players/release-player';
import { U } from '../base/u';
import { BgRemove } from '../image/cut-out/bg-remove';
import { I18N } from '../i18n/i18n';
import { ImgBg } from '../image/keying/img-bg';
import { Media } from '../media/media';
import { reversedFile, stabilisedFile } from '../model/clips/clip-span';
import { S } from '../model/s';
import type { Clip, MediaItem } from '../model/types';
import { layered } from '../preview/kinds';
import { Preview } from '../preview/preview';
import { AudioEng } from '../sound/audio-eng';
import { partsOf } from './active';
import { shownFrame } from '../base/players/shown-frame';
import { state, type PlaybackEntry } from './state';

const KEYS = ['mediaId', 'denoiseKey', 'revKey', 'stabKey', 'proxyKey'] as const;
type Keys = Pick<PlaybackEntry, (typeof KEYS)[number]>;

/** Whether one clip could play with the players of the other. */
export const playSame = (a: Keys, b: Keys): boolean => KEYS.every((key) => a[key] === b[key]);

/** Clips that keep their players, at 10 to 20 MB for a film of 1080 lines. */
const MOST_OPEN = 30;
/** Those of one picture with more clips than that must not push each other out. */
const IDLE_MS = 5000;

/** The clip's players, made when it has none that fit. */
export function _entryFor(clip: Clip, media: MediaItem): PlaybackEntry {
  const { denoise, denoisePath } = clip.audio ?? {};
  const revKey = reversedFile(clip)?.path || '';
  const stabKey = stabilisedFile(clip)?.path || '';
  const copy = clip.reversed || clip.stabilized ? null : state.workingCopy(clip, media);
  const keys: Keys = {
    mediaId: media.id,
    denoiseKey: denoise ? denoisePath || 'dn' : '',
    revKey,
    stabKey,
    proxyKey: copy?.path ?? '',
  };
  const _usedAt = performance.now();
  const present = state._elements.get(clip.id);
  if (present && playSame(present, keys) && !isWorthATry(present, _usedAt))
    return Object.assign(present, { _usedAt });
  if (present) _disposeEntry(present);
  releaseIdle(_usedAt);

  // Working files begin at 0.
  const ownBegin = stabKey || revKey ? 0 : -(media.start ?? 0);
  const entry: PlaybackEntry = {
    ...keys,
    off: copy?.a ?? ownBegin,
    aOff: ownBegin,
    video: null,
    audioEl: null,
    _live: false,
    _onAt: 0,
    _openedAt: _usedAt,
    _usedAt,
    _seenIn: 0,
    _hasPicture: false,
    _putRight: -1,
  };
  const cleanSound = denoise && denoisePath ? U.toFileURL(denoisePath) : null;
  const workFile = (path: string) => path && U.toFileURL(path);
  if (media.type === 'image') entry.img = openPicture(media.url);
  else if (media.type === 'video') {
    const played = workFile(stabKey || revKey || keys.proxyKey) || media.url;
    const video = openPlayer(document.createElement('video'), played, media.audioLayout);
    video.muted = cleanSound !== null;
    for (const news of ['loadeddata', 'seeked'])
      video.addEventListener(news, () => {
        entry._hasPicture = true;
        drawStanding(video, media.fps);
      });
    video.addEventListener('pause', () => drawStanding(video));
    entry.video = video;
  }
  if (media.type !== 'image' && cleanSound) {
    entry.audioEl = openPlayer(new Audio(), cleanSound);
    entry.aOff = AudioEng.denoiseOff(clip);
  } else if (media.type === 'audio')
    entry.audioEl = openPlayer(new Audio(), workFile(revKey) || media.url, media.audioLayout);
  for (const player of [entry.video, entry.audioEl])
    player?.addEventListener('error', () => void brokeDown(media, player));
  state._elements.set(clip.id, entry);
  return entry;
}

/**
 * The file is gone, or its disk. Nobody may draw such a player: the browser takes its picture for a stranger's, and no
 * frame could ever be read again from a surface that has shown it.
 */
export const hasLostFile = ({ error }: HTMLMediaElement): boolean =>
  error !== null && error.code !== MediaError.MEDIA_ERR_DECODE;

/** Milliseconds after which a lost file is looked for again. */
const LOOK_AGAIN_MS = 3000;

/** The user may have put the disk in again. */
const isWorthATry = ({ video, audioEl, _openedAt }: PlaybackEntry, now: number): boolean =>
  now - _openedAt > LOOK_AGAIN_MS && [video, audioEl].some((player) => player && hasLostFile(player));

/** Films that fail when they are opened have been converted, or can't be. */
async function brokeDown(media: MediaItem, player: HTMLMediaElement): Promise<void> {
  redrawPaused();
  if (media.missing) for (const listener of Media.onBroken) listener();
  const isOwnFile = player.src === new URL(media.url, document.baseURI).href;
  if (!isOwnFile || media.missing || S.isExporting()) return;
  if (hasLostFile(player)) {
    // Some can't be played for other reasons.
    const isThere = await zx.fileExists(media.path).catch(() => true);
    if (!isThere) U.toast(I18N.t('media.fileMissing', { name: media.name }), true);
    return;
  }
  if (media.type !== 'video' || !(await Media.convertBroken(media))) return;
  forgetMedia(media.id);
  redraw('frame', 'timeline');
}

/** Milliseconds that a picture may come after "seeked" or "pause". */
const MOST_LATE = 3000;

/**
 * Draws a player that has come to a stand, and again if its picture comes late. `requestVideoFrameCallback` would tell
 * too, but a second later the browser lets the film stand still for a quarter of a second, also while it plays. `fps`
 * is the film's, given after a jump: then the picture may be wrong.
 */
function drawStanding(video: HTMLVideoElement, fps?: number): void {
  const standsSince = performance.now();
  let shown: number | undefined;
  let isDoubtful = fps !== undefined;
  const look = (): void => {
    if (state.playing || video.seeking || performance.now() - standsSince > MOST_LATE) return;
    const frame = shownFrame(video);
    const begin = frame?.begin ?? -1;
    if (begin !== shown) redrawPaused();
    shown = begin;
    if (isDoubtful && frame && frame.length > (LONG_FRAME * 1e6) / (fps || DEFAULT_FPS)) {
      isDoubtful = false;
      void playForAMoment(video);
    }
    requestAnimationFrame(look);
  };
  requestAnimationFrame(look);
}

/** In usual frames. */
const LONG_FRAME = 1.5;

/** More would move the time out of a short frame. */
const MOST_TRIES = 3;
/** Milliseconds after which a picture that was found is shown. */
const SHOWN_MS = 100;

/**
 * In films that stand still at times, like screen recordings, the browser may give that length to a frame before, and
 * show it after a jump. Once it plays, it finds the right one, long before the time moves; on a busy machine not at once.
 */
async function playForAMoment(video: HTMLVideoElement): Promise<void> {
  const begin = shownFrame(video)?.begin;
  for (let i = 0; i < MOST_TRIES && shownFrame(video)?.begin === begin; i++) {
    if (S.isExporting() || !video.paused || video.ended || video.seeking) return;
    const { muted } = video;
    video.muted = true;
    // Refused when the player has gone.
    await video.play().catch(() => {});
    if (!state.playing) video.pause();
    video.muted = muted;
    await new Promise((later) => setTimeout(later, SHOWN_MS));
  }
}

const redrawPaused = (): void => {
  if (!state.playing) redraw('frame');
};

function openPicture(url: string): HTMLImageElement {
  const picture = new Image();
  for (const news of ['load', 'error']) picture.addEventListener(news, redrawPaused);
  picture.src = url;
  return picture;
}

function openPlayer<Player extends HTMLMediaElement>(player: Player, url: string, layout?: string): Player {
  player.preload = 'auto';
  // As in the film: its sound is resampled, so that the pitch follows the speed.
  player.preservesPitch = false;
  void openFile(player, url);
  AudioEng.attach(player, layout);
  return player;
}

/** The players that an entry has, the picture's first. */
export const playersOf = ({ video, audioEl }: PlaybackEntry): HTMLMediaElement[] =>
  [video, audioEl].filter((player) => player !== null);

/** Frees the players; who calls it takes the entry out of `_elements`. */
function _disposeEntry(entry: PlaybackEntry): void {
  for (const player of playersOf(entry)) {
    AudioEng.detach(player);
    releasePlayer(player);
  }
  entry.video = null;
  entry.audioEl = null;
  entry._live = false;
}

/** In a long film with many cuts, players that nobody asks for any more would fill the memory. */
function releaseIdle(now: number): void {
  if (S.isExporting()) return;
  const open = [...state._elements].filter(([, entry]) => playersOf(entry).length > 0);
  const idle = open.filter(([, { _usedAt }]) => now - _usedAt > IDLE_MS);
  idle.sort(([, a], [, b]) => a._usedAt - b._usedAt);
  for (const [id] of idle.slice(0, Math.max(0, open.length + 1 - MOST_OPEN))) drop(id);
}

/** Frees the clip's players; they are made anew when somebody asks for them. */
export function drop(clipId: string): void {
  const entry = state._elements.get(clipId);
  if (entry) _disposeEntry(entry);
  state._elements.delete(clipId);
}

/** Makes a clip's players anew, after what they play has changed. */
export function invalidateClip(clipId: string): void {
  drop(clipId);
  redraw('frame');
}

const playedClips = (): Clip[] => S.project.tracks.flatMap(({ clips }) => clips.flatMap(partsOf));

/** Makes the players and cut-out pictures of all clips of a file anew, after it has moved or changed. */
export function forgetMedia(mediaId: string): void {
  for (const { id } of playedClips().filter((clip) => clip.mediaId === mediaId)) {
    drop(id);
    ImgBg._cache.delete(id);
    BgRemove._cache.delete(id);
  }
}

/** Lets go of the players and composed pictures of clips that are gone. */
export function dropUnused(): void {
  const played = new Set(playedClips().map(({ id }) => id));
  for (const id of state._elements.keys()) if (!played.has(id)) drop(id);
  for (const id of ImgBg._cache.keys()) if (!played.has(id)) ImgBg._cache.delete(id);
  for (const id of BgRemove._cache.keys()) if (!played.has(id) && !S.findClip(id)) BgRemove._cache.delete(id);
  const live = new Set([...S.everyClip()].map(({ id }) => id));
  for (const kind of layered.values()) kind.forget((id) => live.has(id));
  const { _compCanvases: composed } = Preview;
  for (const id of composed.keys()) if (!S.findClip(id)) composed.delete(id);
}
