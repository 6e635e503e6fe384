// Shows the film at the playhead.
import { byId } from '../base/elements';
import { onRedraw, redraw } from '../base/redraw';
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import { Preview } from '../preview/preview';

const DEFAULT_FPS = 30;
/** The playhead can stand at the very end, and in an empty project a moment past 0. */
const SHORTEST = 0.001;

const state = {
  playing: false,
  /** Called after every move of the playhead, while playing and by seeking. */
  onMove: [] as (() => void)[],
};

function updateTimeLabel(): void {
  const { fps } = S.project;
  const total = S.totalDuration();
  byId('timeCurrent').textContent = U.timecode(S.playhead, fps);
  byId('timeTotal').textContent = U.timecode(total, fps);
  byId('timeFrame').textContent = I18N.t('preview.frameNo', {
    n: U.frameIndex(S.playhead, fps),
    max: Math.max(0, U.frameIndex(total, fps) - 1),
  });
}

/** The picture that a clip shows at a time of the timeline. */
function getFrame(): null {
  // not built yet: the clips' media players
  return null;
}

function renderNow(): void {
  Preview.renderFrame(S.playhead, { getFrame });
  updateTimeLabel();
}

function seek(time: number): void {
  S.playhead = U.clamp(time, 0, Math.max(S.totalDuration(), SHORTEST));
  renderNow();
  for (const follow of state.onMove) follow();
}

/** The nearest time on the project's grid of frames. */
function toFrame(time: number): number {
  const fps = S.project.fps || DEFAULT_FPS;
  return Math.round(time * fps) / fps;
}

/** Makes a clip's players anew, after what they play has changed. */
function invalidateClip(_clipId: string): void {
  // not built yet: the clips' media players
  redraw('frame');
}

/** Lets go of the players of clips that are gone. */
function cleanupUnused(): void {
  // not built yet: the clips' media players
}

/** Makes a changed volume or filter heard at once. */
function refreshGains(): void {
  // not built yet: the clips' media players
}

function init(): void {
  onRedraw('frame', renderNow);
  S.on('change', () => redraw('frame'));
}

// not built yet: the clock, which draws by itself: while it runs, requests rest
export const Playback = Object.assign(state, {
  init,
  seek,
  toFrame,
  renderNow,
  updateTimeLabel,
  invalidateClip,
  cleanupUnused,
  refreshGains,
});
