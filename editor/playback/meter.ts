// The level meter beside the picture: two bars, their peaks, and a lamp for sound that is too loud.
import { clamp } from '../base/values/numbers';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import { AudioEng } from '../sound/audio-eng';
import { CLIPPING, fallingLevel, levelDb, MIN_DB, SILENT_DB, takesHold } from '../sound/level';
import { state as playback } from './state';

/** Between looks at whether an export still runs. */
const REST_MS = 500;
/** Between looks in silence: each frame of the screen costs, even if nothing is drawn in it. */
const DOZE_MS = 100;
/** Milliseconds of silence after which this is enough. */
const AWAKE_MS = 1000;

interface Palette {
  trackBg: string;
  /** Only where the bar would melt into the panel without it. */
  trackLine?: string;
  lampOff: string;
  lampOn: string;
  hold: string;
  holdHot: string;
  tick: string;
  text: string;
  textWarn: string;
  textClip: string;
  /** From 0 dB down. */
  grad: [string, string, string, string, string];
}

const PALETTE: Record<'dark' | 'light', Palette> = {
  dark: {
    trackBg: '#1b1c21',
    lampOff: '#3a2020',
    lampOn: '#ff2d2d',
    hold: '#ffffff',
    holdHot: '#ff2d2d',
    tick: '#6a6c75',
    text: '#8b8d96',
    textWarn: '#ffd400',
    textClip: '#ff5470',
    grad: ['#ff2d2d', '#ff7a2d', '#ffd400', '#37d67a', '#1d7a4b'],
  },
  light: {
    trackBg: '#e3e7ee',
    trackLine: '#c3c9d4',
    lampOff: '#e6dada',
    lampOn: '#e02010',
    hold: '#16181d',
    holdHot: '#c01a0c',
    tick: '#8b93a1',
    text: '#626977',
    textWarn: '#8a6200',
    textClip: '#c81e3c',
    grad: ['#e02010', '#e2711d', '#d8a400', '#1fa35c', '#177a48'],
  },
};

/** Levels at which the bar takes the next colour, and those with a mark. */
const COLOUR_DB = [0, -3, -6, -12, MIN_DB];
const MARKED_DB = [0, -6, -12, -24, -48];

const WIDTH = 34;
const LEAST_HEIGHT = 60;
/** Room above and below the bars. */
const TOP = 12;
const MARGIN = 26;
const BAR_WIDTH = 11;
const BARS_X = [4, 19];

const LAMP_MS = 1500;
const HOT_DB = -3;
const WARN_DB = -6;

const state = {
  canvas: null as HTMLCanvasElement | null,
  ctx: null as CanvasRenderingContext2D | null,
  /** Left and right; 1 is full scale. */
  lvl: [0, 0],
  hold: [0, 0],
  /** Milliseconds of the clock, like `clipUntil`. */
  holdT: [0, 0],
  clipUntil: 0,
  /** Milliseconds of the clock when the meter last showed a sound. */
  _soundAt: 0,
  /** All that the drawing depends on, as it was drawn last. */
  _drawn: '',
  MIN_DB,
  PALETTE,
};

/** Distance from the top of a bar of height `h`. */
const _y = (db: number, h: number): number => clamp(db / MIN_DB, 0, 1) * h;

function measure(now: number): void {
  [AudioEng.anL, AudioEng.anR].forEach((analyser, c) => {
    const peak = AudioEng.peak(analyser);
    state.lvl[c] = fallingLevel(state.lvl[c], peak);
    if (takesHold(peak, state.hold[c], now - state.holdT[c])) {
      state.hold[c] = peak;
      state.holdT[c] = now;
    }
    if (peak >= CLIPPING) state.clipUntil = now + LAMP_MS;
  });
}

function fitCanvas(canvas: HTMLCanvasElement, g: CanvasRenderingContext2D, height: number): void {
  const k = window.devicePixelRatio || 1;
  const [w, h] = [Math.round(WIDTH * k), Math.round(height * k)];
  if (canvas.width !== w || canvas.height !== h) {
    Object.assign(canvas, { width: w, height: h });
    Object.assign(canvas.style, { width: `${WIDTH}px`, height: `${height}px` });
  }
  g.setTransform(k, 0, 0, k, 0, 0);
}

function drawBar(g: CanvasRenderingContext2D, colors: Palette, c: number, h: number): void {
  const x = BARS_X[c];
  g.fillStyle = colors.trackBg;
  g.fillRect(x, TOP, BAR_WIDTH, h);
  if (colors.trackLine) {
    g.strokeStyle = colors.trackLine;
    g.strokeRect(x + 0.5, TOP + 0.5, BAR_WIDTH - 1, h - 1);
  }
  const level = g.createLinearGradient(0, TOP, 0, TOP + h);
  COLOUR_DB.forEach((db, i) => level.addColorStop(_y(db, 1), colors.grad[i]));
  const y = _y(levelDb(state.lvl[c]), h);
  g.fillStyle = level;
  g.fillRect(x, TOP + y, BAR_WIDTH, h - y);
  const hold = levelDb(state.hold[c]);
  if (hold <= SILENT_DB) return;
  g.fillStyle = hold > HOT_DB ? colors.holdHot : colors.hold;
  g.fillRect(x, TOP + _y(hold, h) - 1, BAR_WIDTH, 2);
}

type Theme = keyof typeof PALETTE;

function draw(g: CanvasRenderingContext2D, height: number, theme: Theme, isClipping: boolean): void {
  const colors = PALETTE[theme];
  const h = height - MARGIN;
  g.clearRect(0, 0, WIDTH, height);
  g.fillStyle = isClipping ? colors.lampOn : colors.lampOff;
  g.beginPath();
  g.roundRect(4, 0, 26, 8, 2);
  g.fill();
  for (const c of [0, 1]) drawBar(g, colors, c, h);
  g.fillStyle = colors.tick;
  for (const db of MARKED_DB) g.fillRect(15, TOP + _y(db, h), 4, 1);

  const loudest = levelDb(Math.max(...state.lvl));
  g.fillStyle = isClipping ? colors.textClip : loudest > WARN_DB ? colors.textWarn : colors.text;
  g.font = 'bold 9px Consolas, monospace';
  g.textAlign = 'center';
  g.fillText(loudest <= SILENT_DB ? '—' : I18N.figures(loudest.toFixed(1)), WIDTH / 2, height - 4);
}

/** One look, for as long as the window is open. */
function _loop(): void {
  if (S.isExporting()) {
    // Nothing is heard, and the window needn't be drawn.
    setTimeout(_loop, REST_MS);
    return;
  }
  const now = performance.now();
  if (!playback.playing && now - state._soundAt > AWAKE_MS) setTimeout(_loop, DOZE_MS);
  else requestAnimationFrame(_loop);
  const { canvas, ctx } = state;
  const height = (canvas?.parentElement?.clientHeight ?? 0) - MARGIN;
  if (!canvas || !ctx || height < LEAST_HEIGHT) return;
  measure(now);
  const theme = document.documentElement.dataset.theme === 'light' ? 'light' : 'dark';
  const isClipping = now < state.clipUntil;
  const levels = [...state.lvl, ...state.hold].map(levelDb);
  if (isClipping || Math.max(...levels) > MIN_DB) state._soundAt = now;
  const look = [height, window.devicePixelRatio, theme, isClipping, ...levels].join();
  // In silence the browser has nothing to put on the screen.
  if (look === state._drawn) return;
  state._drawn = look;
  fitCanvas(canvas, ctx, height);
  draw(ctx, height, theme, isClipping);
}

function applyLang(): void {
  if (state.canvas) state.canvas.title = I18N.t('meter.title');
}

function init(): void {
  state.canvas = document.querySelector<HTMLCanvasElement>('#audioMeter');
  state.ctx = state.canvas?.getContext('2d') ?? null;
  if (!state.ctx) return;
  state._drawn = '';
  applyLang();
  _loop();
}

export const Meter = Object.assign(state, { init, applyLang });
