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
/** Where jumps take longer, so many times the slowest one: beside the film that plays they take more time. */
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

/** Sends the clip's players to what they show `at` a time of the timeline. True once they are there. */
function makeReady({ clip, track }: ClipEntry, at: number): boolean {
  const media = S.mediaById(clip.mediaId);
  if (!media) return true;
  const entry = _entryFor(clip, media);
  setGains(entry, loudness(clip, track, at));
  for (const player of playersOf(entry)) {
    // A large room takes longer to build than a frame lasts.
    AudioEng.applyElementFilters(player, clip.audio.filters);
    if (!player.paused) continue;
    if (at !== S.playhead || player !== entry.video) standAt(entry, player, media, sourceTime(clip, at));
    else putRight(entry, media, sourceTime(clip, shownTime()));
  }
  return !playersOf(entry).some(isOnItsWay);
}

/** Seconds that a jump in the clip's film may take. Files that the program makes for a clip seek quickly. */
const jumpIn = (clip: Clip): number =>
  hasWorkFile(clip) ? 0 : jumpTime(S.mediaById(clip.mediaId)?.url ?? '');

export function makeNextReady(): void {
  let isFree = true;
  for (const next of beginningSoon(S.playhead, LONGEST_PRE_ROLL).toSorted((a, b) => a.at - b.at)) {
    const left = next.at - S.playhead;
    // Sent together, heavy films would all come late.
    const isTime = left <= PRE_ROLL || (isFree && left <= jumpIn(next.clip) * JUMP_RESERVE);
    if (isTime) isFree = makeReady(next, next.at) && isFree;
  }
}

/** Once the stopped playhead rests. Only pictures follow it at every step. */
export const readyToPlay = debounce(() => {
  if (state.playing || S.isExporting()) return;
  for (const active of _activeAV(S.playhead)) makeReady(active, S.playhead);
  makeNextReady();
}, REST_MS);
