// The three looks of a scoreboard: the bar of a broadcast, two large boxes, and a line of text.
import type { TextData } from '../../model/types';
import { disc } from '../../preview/particles/scene';
import type { Ctx } from '../../preview/types';
import { accented, cased, drawCard } from '../core/card';
import { ease, outBack } from '../core/curves';
import { baseSize, _cien, _mix, _plainW, _rgba, _rr, _textW, _txt, fitSize, noShadow } from '../core/parts';
import type { PaintOptions, Size, WidgetText } from '../core/types';
import { nameOf, type Score, type Standing, stepOf, type Tally, type Team, teamOf, TEAMS } from './events';

/**
 * What all three looks and the banner draw from: the settings, the score at this moment and the
 * finished text of the clock.
 */
interface Scene {
  g: Ctx;
  t: WidgetText;
  w: Score;
  options: PaintOptions;
  at: Standing;
  /** Of the match; empty: none is shown. */
  clock: string;
}

const DIGITS = { _tabular: true };

/**
 * The boxes and the line of text reserve a row below for these. The bar has its own cell and tab
 * for them.
 */
const hasInfo = (w: Score): boolean => w.showClock || w.period !== '';

/** A cell lights up after a change. */
const flash = ({ s }: Tally): number => (s >= 0 && s < 0.9 ? 1 - s / 0.9 : 0);

/**
 * Switches off the effects of the widget's text for what stands on the coloured cells of the bar.
 * Spread it before the colour of the ink.
 */
const plain: Partial<TextData> = {
  gradient: '',
  gradMid: '',
  stroke: '',
  strokeW: 0,
  stroke2: '',
  stroke2W: 0,
  extrude: 0,
  shadow: false,
  light: undefined,
};

/**
 * `x` and `y` are the centre, not a corner.
 */
interface Cell {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** The old number slides out below while the new one comes from above. */
function rolling(
  scene: Scene,
  { now, before, s }: Tally,
  { x, y, w, h }: Cell,
  size: number,
  look = {},
): void {
  const { g, t, options, at } = scene;
  // Runs from 0 to 1 in 0.45 seconds after a change, and is 1 at any other time, when only the
  // current number is drawn.
  const a = s >= 0 && s < 0.45 ? ease(s / 0.45) : 1;
  // Both are as large.
  const fitting = fitSize(t, String(Math.max(at.A.now, at.B.now)), size, 0.86 * w);
  const write = (score: number, shift: number): void => {
    _txt(g, t, score, x, y + shift, fitting, 'center', options, { ...DIGITS, ...look });
  };
  g.save();
  g.beginPath();
  g.rect(x - w / 2, y - h / 2, w, h);
  g.clip();
  // The two stay exactly one cell apart: at 0.25 the old number is a quarter below the centre and
  // the new one three quarters above. The clip hides what leaves the cell.
  if (a < 1) write(before, a * h);
  write(now, (a - 1) * h);
  g.restore();
}

/** The clock and the period below the score. */
function info({ g, t, w, options, clock }: Scene, y: number): void {
  // Empty parts are dropped, so the dot stands only between two words.
  const words = [clock, w.period].filter(Boolean).join('  ·  ');
  _txt(g, t, words, 0, y, 0.55 * baseSize(t), 'center', options, DIGITS);
}

/**
 * Measured as it will be written, after `cased`.
 */
const nameWidth = (t: WidgetText, w: Score, team: Team, size: number): number =>
  _plainW(t, cased(t, nameOf(w, team)), size);

const widestName = (t: WidgetText, w: Score, size: number): number =>
  Math.max(...TEAMS.map((team) => nameWidth(t, w, team, size)));

const boxesSize = (t: WidgetText, w: Score): Size => {
  const S = baseSize(t);
  const column = Math.max(2.6 * S, widestName(t, w, 0.55 * S));
  // The height is the row of names, 0.88 S, the box of 2.6 S and perhaps the row of clock and
  // period. `drawBoxes` reckons with the same shares, its 1.6 names of 0.55 S being the 0.88 S.
  return { w: 2 * column + 0.7 * S, h: 0.88 * S + 2.6 * S + (hasInfo(w) ? 0.9 * S : 0) };
};

function drawBoxes(scene: Scene): void {
  const { g, t, w, options, at } = scene;
  const S = baseSize(t);
  const [box, name] = [2.6 * S, 0.55 * S];
  const size = boxesSize(t, w);
  const top = -size.h / 2;
  const y = top + 1.6 * name + box / 2;
  const column = (size.w - 0.7 * S) / 2;
  for (const [i, team] of TEAMS.entries()) {
    // The factor is −0.5 or 0.5, which puts the columns on both sides of the centre. At S = 70
    // with narrow names they stand at −115.5 and 115.5.
    const x = (i - 0.5) * (column + 0.7 * S);
    const shape = (): void => _rr(g, x - box / 2, y - box / 2, box, box, 0.35 * S);
    _txt(g, t, nameOf(w, team), x, top + 0.7 * name, name, 'center', options);
    _cien(g, t, S);
    g.fillStyle = w[`color${team}`];
    shape();
    g.fill();
    noShadow(g);
    // The same path is filled again in white to light up the box. The shadow is off by then, or it
    // would be cast twice.
    g.fillStyle = _rgba('#ffffff', 0.55 * flash(at[team]));
    g.fill();
    rolling(scene, at[team], { x, y, w: box, h: box }, 1.7 * S);
  }
  _txt(g, t, ':', 0, y, 1.2 * S, 'center', options);
  info(scene, y + box / 2 + 0.5 * S);
}

const minimalSize = (t: WidgetText, w: Score): Size => {
  const S = baseSize(t);
  const names = TEAMS.reduce((sum, team) => sum + nameWidth(t, w, team, S), 0);
  // Two digits on each side are assumed, so that the size doesn't change with the score. The 1.4 S
  // leave 0.7 S at each end for the dots.
  return { w: names + _plainW(t, '  88 : 88  ', S) + 1.4 * S, h: 1.4 * S + (hasInfo(w) ? 0.8 * S : 0) };
};

function drawMinimal(scene: Scene): void {
  const { g, t, w, options, at } = scene;
  const S = baseSize(t);
  const score = `  ${at.A.now} : ${at.B.now}  `;
  const widths = [nameWidth(t, w, 'A', S), _textW(t, score, S), nameWidth(t, w, 'B', S)];
  const total = widths[0] + widths[1] + widths[2];
  const left = -total / 2;
  // The middle of the first row, which is 1.4 S high.
  const y = -minimalSize(t, w).h / 2 + 0.7 * S;
  const dot = (x: number, colour: string): void => {
    g.fillStyle = colour;
    disc(g, x, y, 0.18 * S);
  };
  dot(left - 0.35 * S, w.colorA);
  dot(left + total + 0.35 * S, w.colorB);
  _txt(g, t, w.teamA, left, y, S, 'left', options);
  _txt(g, t, w.teamB, left + widths[0] + widths[1], y, S, 'left', options);
  const since = Math.min(at.A.s, at.B.s);
  // Swells to 1.25 at 0.2 seconds and is back at 1 after 0.4.
  const pulse = since >= 0 && since < 0.4 ? 1 + 0.25 * Math.sin((Math.PI * since) / 0.4) : 1;
  g.save();
  // The origin moves to the middle of the score, so that it swells in place and the names stay
  // still.
  g.translate(left + widths[0] + widths[1] / 2, y);
  g.scale(pulse, pulse);
  _txt(g, t, score, 0, 0, S, 'center', options, DIGITS);
  g.restore();
  info(scene, y + S);
}

const barSize = (t: WidgetText, w: Score) => {
  const S = baseSize(t);
  const name = widestName(t, w, S) + 0.9 * S;
  const clock = w.showClock ? _textW(t, '88:88', 0.9 * S) + 0.9 * S : 0;
  const tab = w.period ? 0.85 * S : 0;
  const widths = { stripe: 0.2 * S, name, score: 1.45 * S, clock };
  // 3.3 S are two stripes of 0.2 S and two scores of 1.45 S; a change to either must be carried
  // over here. The clock is measured as "88:88", so the bar keeps its width while it runs.
  return { ...widths, tab, H: 1.55 * S, w: 3.3 * S + 2 * name + clock, h: 1.55 * S + tab };
};

function drawBar(scene: Scene): void {
  const { g, t, w, options, at, clock } = scene;
  const S = baseSize(t);
  const size = barSize(t, w);
  const { H } = size;
  const [left, top] = [-size.w / 2, -size.h / 2];
  const y = top + H / 2;
  g.save();
  // The card is centred on the origin, but with a tab below, the middle of the bar lies above the
  // middle of the widget.
  g.translate(0, y);
  drawCard(g, t, { panel: true, panelColor: w.bg, panelAlpha: 1 }, [size.w, H], 0.18 * S, options);
  g.restore();

  // `cell` fills at this place and moves it on, so the order of the calls is the order on the
  // board: stripe, name, two scores, name, stripe, clock.
  let x = left;
  const cell = (width: number, colour: string): Cell => {
    g.fillStyle = colour;
    g.fillRect(x, top, width, H);
    x += width;
    return { x: x - width / 2, y, w: width, h: H };
  };
  const name = (team: Team): Cell => cell(size.name, _rgba('#ffffff', 0.3 * flash(at[team])));
  g.save();
  // Cuts the square cells to the round corners of the card.
  _rr(g, left, top, size.w, H, 0.18 * S);
  g.clip();
  cell(size.stripe, w.colorA);
  const nameA = name('A');
  const scores = { A: cell(size.score, w.scoreBg), B: cell(size.score, _mix(w.scoreBg, '#000000', 0.08)) };
  const names = { A: nameA, B: name('B') };
  cell(size.stripe, w.colorB);
  const time = clock ? cell(size.clock, w.accent) : null;
  // Texts come after all cells, so that no later cell paints over them.
  for (const team of TEAMS) {
    _txt(g, t, nameOf(w, team), names[team].x, y, S, 'center', options);
    rolling(scene, at[team], scores[team], 1.05 * S, { ...plain, color: w.scoreInk });
  }
  if (time)
    _txt(g, t, clock, time.x, y, 0.9 * S, 'center', options, { ...plain, ...DIGITS, color: w.clockInk });
  g.restore();
  if (!w.period) return;
  // The tab is as wide as its words and hangs below the bar, so it is drawn after the clip is
  // restored.
  const width = _plainW(t, cased(t, w.period), 0.5 * S) + 0.8 * S;
  g.fillStyle = _rgba(w.bg, 0.85);
  _rr(g, -width / 2, top + H, width, size.tab, 0.12 * S);
  g.fill();
  _txt(g, t, w.period, 0, top + H + size.tab / 2, 0.5 * S, 'center', options);
}

/** Springs up after a point: below the board, or above one that stands at the bottom. */
function drawBanner({ g, t, w, options, at }: Scene, { h }: Size): void {
  const { last, sLast: s } = at;
  // Nothing appears for a step below 0, as when a point is taken back, nor after 1.8 seconds.
  if (!w.flashText || !last || stepOf(last) < 0 || s >= 1.8) return;
  const S = baseSize(t);
  const words = w.flashText.toUpperCase();
  // With a frame 1080 high, a board whose centre is below about 713 has its banner above.
  const isLow = options.frame !== undefined && options.frame.cy > 0.66 * options.frame.H;
  // At the very start the curve could give 0, and a scale of 0 can't be inverted.
  const scale = Math.max(0.001, outBack(s / 0.35));
  const width = _plainW(t, words, 1.1 * S) + 1.2 * S;
  g.save();
  // Full until 1.4 seconds, then fading: at 1.6 it is half as strong.
  g.globalAlpha *= Math.min(1, (1.8 - s) / 0.4);
  // Half the banner is 0.75 S high, which leaves 0.35 S between it and the board.
  g.translate(0, (isLow ? -1 : 1) * (h / 2 + 1.1 * S));
  g.scale(scale, scale);
  _cien(g, t, S);
  g.fillStyle = w[`color${teamOf(last)}`];
  _rr(g, -width / 2, -0.75 * S, width, 1.5 * S, 0.3 * S);
  g.fill();
  noShadow(g);
  _txt(g, t, words, 0, 0, 1.1 * S, 'center', options, accented(t.color));
  g.restore();
}

/**
 * Size and drawing belong together, as each drawing places its parts from its own size.
 */
const LOOKS = new Map([
  ['boxes', { size: boxesSize, draw: drawBoxes }],
  ['minimal', { size: minimalSize, draw: drawMinimal }],
]);
/**
 * An unknown look gets the bar.
 */
const lookOf = ({ look }: Score) => LOOKS.get(look) ?? { size: barSize, draw: drawBar };

/**
 * The board alone, without the banner that springs up outside it.
 */
export const sizeOf = (t: WidgetText, w: Score): Size => lookOf(w).size(t, w);

export function drawScore(scene: Scene): void {
  lookOf(scene.w).draw(scene);
  // Drawn last, to lie on top, and placed by the height of the board.
  drawBanner(scene, sizeOf(scene.t, scene.w));
}
