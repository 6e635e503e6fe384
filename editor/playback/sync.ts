// Makes the clips' players follow the playhead while the film plays.
import { clamp } from '../base/values/numbers';
import { S } from '../model/s';
import type { Clip } from '../model/types';
import { AudioEng } from '../sound/audio-eng';
import { _activeAV, _transitionTails, loudness, sourceTime } from './active';
import { inFile, standAt } from './frames';
import { playOn } from './play-on';
import { _entryFor, playersOf } from './players';
import { isOnItsWay, LONGEST_PRE_ROLL, makeNextReady, setGains } from './ready';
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
    /** It was still on its way when its clip began, and plays fast and unheard until it is with the clock. */
    _zxHurries?: boolean;
    /** Seconds by which the next jump goes ahead of the clock, because the last one took that long. */
    _zxLead?: number;
  }
}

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
/** Seconds that a slow frame may take the playhead past the beginning of a clip. */
const SLOW_FRAME = 0.3;
/** The speed of a player that hurries, at most, and how much of its own is added for each second that it is late. */
const HURRY = { most: 3, factor: 8 };
/** A faster clip would hardly catch up. */
const FASTEST_TO_HURRY = HURRY.most / 2;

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

const placeOf = (entry: PlaybackEntry, player: HTMLMediaElement, clip: Clip): number =>
  inFile(entry, player, sourceTime(clip, S.playhead));

/** Where keyframes are rare, a late player would come late from another jump too. False once it is with the clock. */
function hurry(player: HTMLMediaElement, speed: number, late: number): boolean {
  player._zxHurries = late < LONGEST_PRE_ROLL && (late > START || isOnItsWay(player));
  if (!player._zxHurries) return false;
  AudioEng.letSound(player, false);
  setRate(player, Math.min(HURRY.most, speed * (1 + late * HURRY.factor)));
  start(player);
  return true;
}

function follow(entry: PlaybackEntry, player: HTMLMediaElement, clip: Clip, now: number): void {
  const speed = playableSpeed(clip.speed || 1);
  const target = placeOf(entry, player, clip);
  const drift = (player.currentTime - target) / speed;
  if (player._zxHurries && hurry(player, speed, -drift)) return;
  const jumpedAt = player._zxSeekAt ?? -Infinity;
  const isEarly = drift > START;
  const hasLanded = !!player._zxLanding && !player.seeking;
  if (hasLanded) {
    player._zxLanding = false;
    player._zxWaits = true;
    player._zxLead = clamp(((player._zxLead ?? 0) - drift) * RESERVE, 0, MOST_LEAD);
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
  // A jump could cost a heavy film seconds of sound.
  const isNearby = drift < 0 && -drift < SLOW_FRAME && speed < FASTEST_TO_HURRY;
  if (jump && isNearby && hurry(player, speed, -drift)) return;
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

/** The clock has run into it, and wasn't sent there. */
const hasBegun = ({ id }: Clip): boolean => !_activeAV(state._clockPos).some(({ clip }) => clip.id === id);

function comeIn(entry: PlaybackEntry, clip: Clip, now: number): void {
  entry._live = true;
  entry._onAt = now;
  for (const player of playersOf(entry)) {
    const isSent =
      isOnItsWay(player) && Math.abs(player.currentTime - placeOf(entry, player, clip)) < SLOW_FRAME;
    player._zxHurries = isSent && (clip.speed || 1) < FASTEST_TO_HURRY && hasBegun(clip);
    // Where it last jumped says nothing any more, even if it is still on its way.
    Object.assign(player, { _zxSeekAt: undefined, _zxLanding: false, _zxWaits: false });
  }
}

function playActive(now: number): void {
  for (const { clip, track } of _activeAV(S.playhead)) {
    const media = S.mediaById(clip.mediaId);
    if (!media) continue;
    const entry = _entryFor(clip, media);
    if (!entry._live) comeIn(entry, clip, now);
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
  makeNextReady(clips);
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
