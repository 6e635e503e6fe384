// Shows the film at the playhead.
import { byId } from '../base/elements';
import { onRedraw, redraw } from '../base/redraw';
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import { Preview } from '../preview/preview';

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

function renderNow(): void {
  Preview.renderFrame(S.playhead);
  updateTimeLabel();
}

function init(): void {
  onRedraw('frame', renderNow);
  S.on('change', () => redraw('frame'));
}

// not built yet: the clips' media players, and the clock, which draws by itself: while it runs, requests rest
export const Playback = { init, renderNow, updateTimeLabel };
