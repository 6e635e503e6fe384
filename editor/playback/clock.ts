// The clock of the film: it moves the playhead, and players and picture follow.
import { clamp, frameIndex } from '../base/values/numbers';
import { byId, rewrite } from '../base/window/elements';
import { U } from '../base/u';
import { timecode } from '../base/values/time-texts';
import { I18N } from '../i18n/i18n';
import { BgRemove } from '../image/cut-out/bg-remove';
import { LAST_MOMENT } from '../model/clips/clip-span';
import { S } from '../model/s';
import { Preview } from '../preview/preview';
import { AudioEng } from '../sound/audio-eng';
import { getFrame } from './frames';
import { playersOf } from './players';
import { readyToPlay } from './ready';
import { editTime, pictureTime, projectFps, shownTime } from './shown-time';
import { drawWhole } from './whole-frame';
import { state } from './state';
import { _syncElements, forgetCourse, halt } from './sync';

/** The playhead can stand at the very end, and in an empty project a moment past 0. */
const SHORTEST = 0.001;
/** Seconds before the end from which playing begins anew. */
const AT_END = 0.02;
/** A part of a frame by which a time on the project's grid may be off. */
const GRID_ROUNDING = 0.001;

export function updateTimeLabel(): void {
  const { fps } = S.project;
  const total = S.totalDuration();
  rewrite(byId('timeCurrent'), timecode(S.playhead, fps));
  rewrite(byId('timeTotal'), timecode(total, fps));
  // A film that ends within a frame has that frame too.
  const max = frameIndex(total - LAST_MOMENT, fps);
  rewrite(byId('timeFrame'), I18N.t('preview.frameNo', { n: frameIndex(shownTime(), fps), max }));
}

export function renderNow(): void {
  drawWhole(() => Preview.renderFrame(pictureTime(), { getFrame, mediaFor: state.mediaFor }));
  updateTimeLabel();
  if (!state.playing) readyToPlay();
}

function moved(): void {
  for (const follow of state.onMove) follow();
}

function anchor(): void {
  state._clockStart = performance.now();
  state._clockPos = S.playhead;
  forgetCourse();
}

/** One frame of the film. The next is asked for at its end, so a slow one costs frames and no time. */
export function _tick(): void {
  if (!state.playing) return;
  S.playhead = state._clockPos + (performance.now() - state._clockStart) / 1000;
  const end = S.totalDuration();
  if (S.playhead >= end) {
    S.playhead = end;
    stop();
    return;
  }
  _syncElements();
  renderNow();
  moved();
  state._request = requestAnimationFrame(_tick);
}

function showPlaying(playing: boolean): void {
  state.playing = playing;
  BgRemove.isPlaying = playing;
  byId('btnPlay').classList.toggle('playing', playing);
}

/** Playing would begin anew from here. */
export const isAtEnd = (): boolean => S.playhead >= S.totalDuration() - AT_END;

export function play(): void {
  if (state.playing) return;
  AudioEng.ensureCtx();
  if (S.totalDuration() <= 0) return U.toast(I18N.t('playback.timelineEmpty'));
  if (isAtEnd()) seek(0);
  AudioEng.letFilmSound(true);
  showPlaying(true);
  anchor();
  _tick();
}

/** Leaves the playhead where it is. */
export function stop(): void {
  AudioEng.letFilmSound(false);
  showPlaying(false);
  cancelAnimationFrame(state._request);
  for (const player of [...state._elements.values()].flatMap(playersOf)) halt(player);
  renderNow();
  moved();
}

export function pause(): void {
  S.playhead = editTime();
  stop();
}

export const toggle = (): void => (state.playing ? pause() : play());

/** The only way to move the playhead: while playing, what is written there is lost. */
export function seek(time: number): void {
  S.playhead = clamp(time, 0, Math.max(S.totalDuration(), SHORTEST));
  if (state.playing) anchor();
  renderNow();
  moved();
}

/** The nearest time on the project's grid of frames. */
export const toFrame = (time: number): number => Math.round(time * projectFps()) / projectFps();

/** Stops, and moves by whole frames of the project; from between two frames the first step ends on the next. */
export function stepFrame(frames: number): void {
  if (state.playing) pause();
  const fps = projectFps();
  // At the end the last frame is shown: the first step back must show another.
  const isEnd = S.playhead >= S.totalDuration();
  const at = isEnd ? frameIndex(S.totalDuration() - LAST_MOMENT, fps) : S.playhead * fps;
  const nearest = Math.round(at);
  const isOnGrid = Math.abs(at - nearest) < GRID_ROUNDING;
  const from = isOnGrid ? nearest : frames > 0 ? Math.floor(at) : Math.ceil(at);
  seek(Math.max(0, from + frames) / fps);
}
