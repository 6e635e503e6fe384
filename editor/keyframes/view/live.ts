// What moves with the playhead: its line, the values there, and a small copy of the picture.
import { timecode } from '../../base/values/time-texts';
import { clamp } from '../../base/values/numbers';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { Playback } from '../../playback/playback';
import { Preview } from '../../preview/preview';
import { editedClip } from '../state';
import { frameOf } from '../time';
import { _win, part } from './parts';
import { showValues } from './rows';
import { _pct } from './scale';

/**
 * NaN differs from every number, so the loop draws in its first frame if nothing was drawn before.
 */
let lastPlayhead = Number.NaN;
/**
 * Numbers of frame requests count only in the window that gave them, so this one belongs with
 * `runsIn`.
 */
let request = 0;
let runsIn: Window | null = null;

/** The editor covers the preview. */
function _mirror(): void {
  const { canvas } = Preview;
  const copy = part<HTMLCanvasElement>('kfeMirror');
  // An empty canvas can't be drawn from: `drawImage` would throw, and the height would be divided
  // by zero.
  if (!canvas.width || !canvas.height) return;
  // Sized in device pixels of the window that holds the editor. A width of 270 at a ratio of 2
  // gives 540, and a picture of 1920 by 1080 then gets a height of 304.
  const width = Math.round((copy.clientWidth || 270) * _win().devicePixelRatio);
  const height = Math.round((width * canvas.height) / canvas.width);
  // Setting either size clears a canvas, even to the same number, so it is done only on a change.
  if (copy.width !== width || copy.height !== height) Object.assign(copy, { width, height });
  copy.getContext('2d')!.drawImage(canvas, 0, 0, width, height);
}

export function _renderLive(): void {
  const clip = editedClip();
  if (!clip) return;
  lastPlayhead = S.playhead;
  const since = S.playhead - clip.start;
  // Outside the clip the line and the values stay at its nearer end. For a clip of 4 s that starts
  // at 10 s, a playhead at 15 s gives `since` 5, `t` 4 and the outside look.
  const isOutside = since < -1e-6 || since > clip.duration + 1e-6;
  const t = clamp(since, 0, clip.duration);
  const line = part('kfePlayhead');
  const at = _pct(t);
  line.hidden = at < -0.2 || at > 100.2;
  line.style.left = `${at}%`;
  line.classList.toggle('outside', isOutside);
  part('kfeTimecode').textContent = timecode(S.playhead, S.project.fps);
  part('kfeFrameText').textContent = isOutside
    ? I18N.t('kfe.outside')
    : I18N.t('kfe.frameInClip', { n: frameOf(t), max: frameOf(clip.duration) });
  part('kfePlay').classList.toggle('playing', Playback.playing);
  showValues(clip, t);
  _mirror();
}

/** The decoder gives the picture of a new place a moment later. */
const PICTURE_EVERY = 12;

/**
 * Ends an earlier loop first, so only one runs. It stays with the window that holds the editor at
 * this moment and has to be started again after a move to another.
 */
export function startLoop(): void {
  stopLoop();
  const page = _win();
  runsIn = page;
  let frame = 0;
  const next = (): void => {
    // Asked for before drawing: an error in the drawing doesn't end the loop, and a `stopLoop`
    // called from within it still cancels the next frame.
    request = page.requestAnimationFrame(next);
    frame++;
    if (Playback.playing || S.playhead !== lastPlayhead) _renderLive();
    else if (frame % PICTURE_EVERY === 0) _mirror();
  };
  request = page.requestAnimationFrame(next);
}

export function stopLoop(): void {
  runsIn?.cancelAnimationFrame(request);
  runsIn = null;
}
