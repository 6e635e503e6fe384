// Shows how loud the microphone is, and says in words what is wrong with that.
import { byId } from '../../base/window/elements';
import { I18N, type TextKey } from '../../i18n/i18n';
import { CLIPPING, fallingLevel, levelDb, levelPct, SILENT_DB, takesHold } from '../../sound/level';
import { state } from './mic-test-state';

/** Louder counts as a sound: about −34 dB. */
const SOUND = 0.02;
const SILENCE_MS = 2000;
const QUIET_DB = -30;

type Mood = '' | 'ok' | 'warn' | 'bad';

export function showStatus(mood: Mood, text: string): void {
  const status = byId('micTestStatus');
  status.className = `mic-status ${mood}`;
  status.textContent = text;
}

const isShown = (): boolean => byId('micTestModal').classList.contains('open');

function judge(now: number): [Mood, TextKey, TextKey?] {
  if (now - state._lastSoundT > SILENCE_MS) return ['bad', 'mic.silence'];
  if (state._peakHold >= CLIPPING) return ['warn', 'mic.clipping'];
  return ['ok', 'mic.ok', levelDb(state._peakHold) < QUIET_DB ? 'mic.tooQuiet' : 'mic.levelFine'];
}

function draw(): void {
  const level = levelDb(state._lvl);
  byId('micTestMask').style.width = `${100 - levelPct(state._lvl)}%`;
  byId('micTestDb').textContent = level <= SILENT_DB ? '— dB' : I18N.figures(`${level.toFixed(1)} dB`);
  const peak = byId('micTestPeak');
  peak.style.left = `${levelPct(state._peakHold)}%`;
  peak.hidden = levelDb(state._peakHold) <= SILENT_DB;
}

/** One look; the next comes with the next frame of the screen, as long as the window is open. */
export function _loop(): void {
  state._raf = isShown() ? requestAnimationFrame(_loop) : 0;
  if (!state._raf) return;
  const now = performance.now();
  const peak = state._ear?.peak() ?? 0;
  state._lvl = fallingLevel(state._lvl, peak);
  if (takesHold(peak, state._peakHold, now - state._peakHoldT)) {
    state._peakHold = peak;
    state._peakHoldT = now;
  }
  if (peak > SOUND) state._lastSoundT = now;
  draw();
  if (state._rec || !state._ear) return;
  const [mood, ...texts] = judge(now);
  showStatus(mood, texts.map((key) => I18N.t(key!)).join(''));
}
