// Makes players ready before their clips begin, so that these start at once, with the right picture and loudness.
import { debounce } from '../base/debounce';
import { jumpTime, LONGEST_JUMP } from '../base/players/jump-time';
import { hasWorkFile } from '../model/clips/clip-span';
import { S } from '../model/s';
import type { Clip, ClipEntry } from '../model/types';
import { AudioEng } from '../sound/audio-eng';
import { _activeAV, beginningSoon, loudness, sourceTime } from './active';
import { putRight, standAt } from './frames';
import { _entryFor, playersOf } from './players';
import { shownTime } from './shown-time';
import { state, type PlaybackEntry } from './state';

/** Seconds before a clip's start in which its players are made ready. */
const PRE_ROLL = 0.8;
/** Where jumps take long, so many times the slowest one: beside the film that plays they take more time. */
const JUMP_RESERVE = 2;
export const LONGEST_PRE_ROLL = LONGEST_JUMP * JUMP_RESERVE;
const REST_MS = 150;

export const isOnItsWay = ({ seeking, readyState, error }: HTMLMediaElement): boolean =>
  !error && (seeking || readyState < HTMLMediaElement.HAVE_CURRENT_DATA);

/** The sound is heard from one player only. */
export function setGains({ video, audioEl }: PlaybackEntry, gain: number): void {
  if (video) AudioEng.setElementGain(video, audioEl ? 0 : gain);
  if (audioEl) AudioEng.setElementGain(audioEl, gain);
}

const hasArrived = ({ clip }: ClipEntry): boolean => {
  const entry = state._elements.get(clip.id);
  return !entry || !playersOf(entry).some(isOnItsWay);
};

/** Sends the clip's players to what they show `at` a time of the timeline. */
function makeReady({ clip, track }: ClipEntry, at: number): void {
  const media = S.mediaById(clip.mediaId);
  if (!media) return;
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

/** Seconds that a jump in the clip's film may take. Files that the program makes for a clip seek quickly. */
const jumpIn = (clip: Clip): number =>
  hasWorkFile(clip) ? 0 : jumpTime(S.mediaById(clip.mediaId)?.url ?? '');

/** For what follows the clips that are `active` at the playhead. */
export function makeNextReady(active: ClipEntry[]): void {
  // Sent together, heavy films would all come late.
  let isFree = active.every(hasArrived);
  for (const next of beginningSoon(S.playhead, LONGEST_PRE_ROLL).toSorted((a, b) => a.at - b.at)) {
    const left = next.at - S.playhead;
    if (left > PRE_ROLL && !(isFree && left <= jumpIn(next.clip) * JUMP_RESERVE)) continue;
    makeReady(next, next.at);
    isFree &&= hasArrived(next);
  }
}

/** Once the stopped playhead rests. Only pictures follow it at every step. */
export const readyToPlay = debounce(() => {
  if (state.playing || S.isExporting()) return;
  const active = _activeAV(S.playhead);
  for (const one of active) makeReady(one, S.playhead);
  makeNextReady(active);
}, REST_MS);
