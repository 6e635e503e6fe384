// Makes the clips' players follow the playhead while the film plays.
import { debounce } from '../base/debounce';
import { clamp } from '../base/values/numbers';
import { S } from '../model/s';
import type { Clip, ClipEntry } from '../model/types';
import { AudioEng } from '../sound/audio-eng';
import { _activeAV, _transitionTails, beginningSoon, loudness, sourceTime } from './active';
import { inFile, putRight, standAt } from './frames';
import { playOn } from './play-on';
import { shownTime } from './shown-time';
import { _entryFor, playersOf } from './players';
import { state, type PlaybackEntry } from './state';
import { playableSpeed, steer } from './steer';

declare global {
  interface HTMLMediaElement {
    /** Milliseconds of the clock at which the player last jumped to catch up. */
    _zxSeekAt?: number;
    /** It hasn't played since. */
    _zxLanding?: boolean;
    /** It arrived too early, and stands until the clock is there. */
    _zxWaits?: boolean;
    /** Seconds by which the next jump goes ahead of the clock, because the last one took that long. */
    _zxLead?: number;
  }
}

/** Seconds before a clip's start in which its players are made ready. */
const PRE_ROLL = 0.8;
const REST_MS = 150;
/** Seconds that the picture of a transition may be off; it has no sound. */
const TAIL_TOLERANCE = 0.15;
const ROUNDING = 0.002;
/** Milliseconds for which a clip that has just come in is brought to its time by jumps. */
const FRESH_MS = 400;
/** A smaller change of speed isn't worth a command to the player. */
const RATE_STEP = 0.003;
/** Seconds that a jump may take at most to be made up for. */
const MOST_LEAD = 1;
/** Who comes too early waits a moment, who comes too late must jump again. */
const RESERVE = 1.15;
/** Seconds that a standing player needs to start: for less it isn't worth waiting. */
const START = 0.03;
/** Seconds of a jump after which a film that comes early would be heard for a moment before it waits. */
const LONG_JUMP = 0.15;

/** Every clip is brought to its time by jumps again, after the playhead has moved by itself. */
export function forgetCourse(): void {
  for (const entry of state._elements.values()) entry._live = false;
}

function setRate(player: HTMLMediaElement, wanted: number): void {
  // Also a corrected speed may be too much for the browser.
  const rate = playableSpeed(wanted);
  if (Math.abs(player.playbackRate - rate) > RATE_STEP) player.playbackRate = rate;
}

function start(player: HTMLMediaElement): void {
  // From its end a player would begin again. It refuses when a file can't be played or a pause comes first.
  if (player.paused && !player.ended) player.play().catch(() => {});
}

export function halt(player: HTMLMediaElement | null): void {
  if (!player || player.paused) return;
  AudioEng.letSound(player, false);
  player.pause();
}

/** The sound is heard from one player only. */
function setGains({ video, audioEl }: PlaybackEntry, gain: number): void {
  if (video) AudioEng.setElementGain(video, audioEl ? 0 : gain);
  if (audioEl) AudioEng.setElementGain(audioEl, gain);
}

function follow(entry: PlaybackEntry, player: HTMLMediaElement, clip: Clip, now: number): void {
  const speed = playableSpeed(clip.speed || 1);
  const target = inFile(entry, player, sourceTime(clip, S.playhead));
  const drift = player.currentTime - target;
  const jumpedAt = player._zxSeekAt ?? -Infinity;
  const isEarly = drift / speed > START;
  const hasLanded = !!player._zxLanding && !player.seeking;
  if (hasLanded) {
    player._zxLanding = false;
    player._zxWaits = true;
    player._zxLead = clamp(((player._zxLead ?? 0) - drift / speed) * RESERVE, 0, MOST_LEAD);
  }
  player._zxWaits &&= isEarly;
  if (player._zxWaits) {
    halt(player);
    return;
  }
  const { jump, factor } = steer({
    drift,
    // A heavy film lands late, and jumps once more from there.
    isFresh: (hasLanded ? jumpedAt : now) - entry._onAt < FRESH_MS,
    isSilent: player === entry.video && entry.audioEl !== null,
    isSeeking: player.seeking,
    sinceJump: now - jumpedAt,
  });
  if (jump) {
    const lead = player._zxLead ?? 0;
    player._zxSeekAt = now;
    player._zxLanding = true;
    AudioEng.letSound(player, false);
    player.currentTime = target + lead * speed;
    player.playbackRate = speed;
    if (lead > LONG_JUMP) halt(player);
    else start(player);
  } else if (!player._zxLanding) {
    setRate(player, speed * factor);
    AudioEng.letSound(player, true);
    start(player);
  }
}

function comeIn(entry: PlaybackEntry, now: number): void {
  entry._live = true;
  entry._onAt = now;
  // Where it last jumped says nothing any more, even if it is still on its way.
  for (const player of playersOf(entry))
    Object.assign(player, { _zxSeekAt: undefined, _zxLanding: false, _zxWaits: false });
}

function playActive(now: number): void {
  for (const { clip, track } of _activeAV(S.playhead)) {
    const media = S.mediaById(clip.mediaId);
    if (!media) continue;
    const entry = _entryFor(clip, media);
    if (!entry._live) comeIn(entry, now);
    setGains(entry, loudness(clip, track, S.playhead));
    for (const player of playersOf(entry)) {
      AudioEng.applyElementFilters(player, clip.audio.filters);
      if (clip.freeze) {
        halt(player);
        standAt(entry, player, media, clip.in);
      } else follow(entry, player, clip, now);
    }
  }
}

/** Players that stand ready start at once, with the right picture and loudness. */
function makeReady(clips: (ClipEntry & { at: number })[]): void {
  for (const { clip, track, at } of clips) {
    const media = S.mediaById(clip.mediaId);
    if (!media) continue;
    const entry = _entryFor(clip, media);
    setGains(entry, loudness(clip, track, at));
    for (const player of playersOf(entry)) {
      // A large room takes longer to build than a frame lasts.
      AudioEng.applyElementFilters(player, clip.audio.filters);
      if (!player.paused) continue;
      if (at !== S.playhead || player !== entry.video) standAt(entry, player, media, sourceTime(clip, at));
      else putRight(entry, media, sourceTime(clip, shownTime()));
    }
  }
}

const makeNextReady = (): void => makeReady(beginningSoon(S.playhead, PRE_ROLL));

/** Once the stopped playhead rests. Only pictures follow it at every step. */
export const readyToPlay = debounce(() => {
  if (state.playing || S.isExporting()) return;
  makeReady(_activeAV(S.playhead).map((entry) => ({ ...entry, at: S.playhead })));
  makeNextReady();
}, REST_MS);

function playTails(): void {
  for (const { clip, t } of _transitionTails(S.playhead)) {
    const media = S.mediaById(clip.mediaId)!;
    const entry = _entryFor(clip, media);
    const player = entry.video!;
    AudioEng.setElementGain(player, 0);
    const second = sourceTime(clip, t);
    if (t < S.playhead - ROUNDING) {
      // The file has no material left, so its last picture stands.
      halt(player);
      standAt(entry, player, media, second);
      continue;
    }
    const target = inFile(entry, player, second);
    if (!player.seeking && Math.abs(player.currentTime - target) > TAIL_TOLERANCE)
      player.currentTime = target;
    setRate(player, clip.speed || 1);
    start(player);
  }
}

/** One pass at the playhead, for each frame that is played. */
export function _syncElements(): void {
  const clips = _activeAV(S.playhead);
  playOn(clips);
  const active = new Set(clips.map(({ clip }) => clip.id));
  const tails = new Set(_transitionTails(S.playhead).map(({ clip }) => clip.id));
  for (const [id, entry] of state._elements) {
    if (active.has(id)) continue;
    if (!tails.has(id)) halt(entry.video);
    halt(entry.audioEl);
    entry._live = false;
  }
  playActive(performance.now());
  makeNextReady();
  playTails();
}

/** Makes a changed volume, filter or speed heard at once. */
export function refreshGains(): void {
  if (state.playing) {
    _syncElements();
    return;
  }
  for (const { clip } of _activeAV(S.playhead)) {
    const entry = state._elements.get(clip.id);
    for (const player of entry ? playersOf(entry) : [])
      AudioEng.applyElementFilters(player, clip.audio.filters);
  }
}
