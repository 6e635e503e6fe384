// The three looks of chapters: a bar in pieces, a card with the title, and a table of contents.
import { clamp } from '../../base/values/numbers';
import { I18N } from '../../i18n/i18n';
import type { Ctx } from '../../preview/types';
import { accented, cased, drawCard } from '../core/card';
import { ease } from '../core/curves';
import { baseSize, _cien, _mix, _plainW, _rgba, _rr, _txt, glow, noShadow } from '../core/parts';
import type { PaintOptions, Size, WidgetText } from '../core/types';
import { check } from '../subscribe/icons';
import { at, type Chapters, nameOf } from './list';

/**
 * What each look needs for one painting, laid out around the origin as its centre. The list must
 * hold at least one chapter: piecesOf reads the first and drawBar divides by their number. The
 * paint method of chapters puts in a nameless one when there are none.
 */
interface Scene {
  g: Ctx;
  t: WidgetText;
  w: Chapters;
  options: PaintOptions;
  /** Seconds, of the moment and of the clip. */
  tl: number;
  dur: number;
  isLive: boolean;
}

function barSize(t: WidgetText, w: Chapters): Size & { th: number } {
  const S = baseSize(t);
  const th = S * w.thick;
  // Room for the running name above, the bar, then the small names if shown. With S = 40, len 20
  // and thick 0.24 that is 800 wide and 54 + 9.6 = 63.6 high, or 95.6 with names.
  return { w: S * w.len, h: 1.35 * S + th + (w.showNames ? 0.8 * S : 0), th };
}

interface Piece {
  /** The chapter's number, or −1 for what lies before the first. */
  i: number;
  from: number;
  to: number;
}

/**
 * Each chapter lasts until the next one or the clip's end. Chapters at 5 and 20 in a clip of 30
 * seconds give 0–5 (number −1), 5–20 and 20–30.
 */
const piecesOf = ({ w: { items }, dur }: Scene): Piece[] => {
  // Those after the clip's end aren't seen.
  const all = items.map(({ t }, i) => ({
    i,
    from: Math.max(0, t),
    to: Math.min(dur, items[i + 1]?.t ?? dur),
  }));
  return items[0].t > 0.001 ? [{ i: -1, from: 0, to: items[0].t }, ...all] : all;
};

/** The name of what runs slides in over the bar. */
function barName({ g, t, w, options, tl }: Scene, size: Size, now: number): void {
  const S = baseSize(t);
  const a = ease((tl - w.items[now].t) / 0.35);
  const y = -size.h / 2 + 0.62 * S;
  let x = -size.w / 2 - (1 - a) * 0.6 * S;
  // Taken before the count moves x on, so the name gets just the room that the count leaves.
  const end = x + size.w;
  g.save();
  g.globalAlpha *= a;
  if (w.showCount) {
    const count = `${now + 1}/${w.items.length}  `;
    x += _txt(g, t, count, x, y, 0.75 * S, 'left', options, { ...accented(w.accent), _tabular: true });
  }
  _txt(g, t, fitted(t, nameOf(w.items[now], now), S, end - x), x, y, S, 'left', options);
  g.restore();
}

/**
 * Each pass drops the last two characters and adds an ellipsis; from the second pass on, one of
 * the two is the ellipsis before: "Winter", "Wint…", "Win…". Spreading the string keeps surrogate
 * pairs whole, and stopping at one character ends the loop even when there is no room at all.
 */
function fitted(t: WidgetText, name: string, size: number, room: number): string {
  let text = name;
  while ([...text].length > 1 && _plainW(t, cased(t, text), size) > room)
    text = `${[...text].slice(0, -2).join('')}…`;
  return text;
}

function drawBar(scene: Scene): void {
  const { g, t, w, options, tl, dur } = scene;
  const S = baseSize(t);
  const size = barSize(t, w);
  const { th } = size;
  const now = at(w.items, tl);
  const y = -size.h / 2 + 1.35 * S;
  const xOf = (time: number): number => -size.w / 2 + clamp(time / dur, 0, 1) * size.w;
  // At most a fifth of an average piece, so that many chapters on a short bar aren't eaten up by
  // gaps.
  const gap = Math.min(0.12 * S, (size.w / w.items.length) * 0.2);
  const pieces = piecesOf(scene)
    .map((piece) => {
      // Half a gap on either side of an inner border, none at the bar's two ends. A chapter wholly
      // outside the clip has both ends clamped to the same edge, gets no width and is filtered
      // out.
      const left = xOf(piece.from) + (piece.from > 0.001 ? gap / 2 : 0);
      return { ...piece, x: left, width: xOf(piece.to) - (piece.to < dur - 0.001 ? gap / 2 : 0) - left };
    })
    .filter(({ width }) => width >= 0.5);
  const corner = w.round ? th / 2 : Math.min(0.15 * th, 3);

  _cien(g, t, 0.6 * S);
  g.fillStyle = _rgba(w.track, w.trackAlpha);
  for (const { x, width } of pieces) {
    _rr(g, x, y, width, th, corner);
    g.fill();
  }
  // The tracks are all painted first and alone carry the shadow; the filled parts on top of them
  // must not cast another.
  noShadow(g);
  for (const { i, from, to, x, width } of pieces) {
    // The share of this piece that has passed: 0.5 for 10–20 at second 15. The 1 stands in for a
    // length of zero, which would divide by zero.
    const done = clamp((tl - from) / (to - from || 1), 0, 1);
    if (done <= 0) continue;
    g.fillStyle = i === now ? w.accent : _rgba(_mix(w.accent, '#ffffff', 0.15), 0.85);
    if (w.glow) glow(g, w.accent, 1.2 * th);
    // Never narrower than the bar is thick, unless the piece itself is, so that a part just begun
    // keeps its round ends.
    _rr(g, x, y, Math.max(Math.min(th, width), width * done), th, corner);
    g.fill();
  }
  noShadow(g);
  if (now >= 0) barName(scene, size, now);
  if (!w.showNames) return;
  const small = 0.5 * S;
  for (const { i, x, width } of pieces) {
    // What lies before the first chapter has no name, and in less than one text size hardly a
    // letter would fit.
    if (i < 0 || width < S) continue;
    g.save();
    g.globalAlpha *= i === now ? 1 : 0.7;
    const name = fitted(t, nameOf(w.items[i], i), small, width);
    _txt(g, t, name, x, y + th + 0.85 * small, small, 'left', options);
    g.restore();
  }
}

/**
 * Measured over all the names, not just the running one, so the card keeps its size from chapter
 * to chapter. The height adds up the steps of drawTitle: 1.4 × 0.55 S for the heading, 1.2 × 1.25
 * S for the name and two pads of 0.5 S.
 */
function cardSize(t: WidgetText, { items }: Chapters): Size {
  const S = baseSize(t);
  const names = items.map((item, i) => _plainW(t, cased(t, nameOf(item, i)), 1.25 * S));
  return { w: Math.max(6 * S, ...names) + 1.3 * S, h: 0.77 * S + 1.5 * S + S };
}

/** It comes with its chapter, and is gone before the next one. */
function cardAlpha({ w, tl, isLive }: Scene, now: number): number {
  if (!isLive) return 1;
  const s = tl - w.items[now].t;
  // After the last chapter nothing follows; Infinity keeps its factor at 1.
  const next = (w.items[now + 1]?.t ?? Infinity) - tl;
  // With a hold of 3 the card starts to go at second 3 of its chapter and takes 0.4 seconds; with
  // 0 only the next chapter ends it.
  const held = w.hold > 0 ? 1 - ease((s - w.hold) / 0.4) : 1;
  return ease(s / 0.45) * held * clamp(next / 0.2, 0, 1);
}

function drawTitle(scene: Scene): void {
  const { g, t, w, options, tl } = scene;
  const now = at(w.items, tl);
  // Before the first chapter there is no entry for cardAlpha to read.
  const a = now < 0 ? 0 : cardAlpha(scene, now);
  if (a <= 0.002) return;
  const S = baseSize(t);
  const size = cardSize(t, w);
  const [left, top, pad] = [-size.w / 2, -size.h / 2, 0.5 * S];
  const [name, small] = [1.25 * S, 0.55 * S];
  g.save();
  g.globalAlpha *= a;
  // Tied to the opacity, so the card slides in from the left and leaves the same way.
  g.translate((a - 1) * 1.2 * S, 0);
  drawCard(g, t, w, [size.w, size.h], 0.3 * S, options);
  g.fillStyle = w.accent;
  _rr(g, left, top + 0.6 * pad, 0.12 * S, size.h - 1.2 * pad, 0.06 * S);
  g.fill();
  const x = left + pad + 0.3 * S;
  const head = I18N.t(w.showCount ? 'widget.chapTop' : 'widget.chapTopNoCount', {
    n: now + 1,
    all: w.items.length,
  });
  const look = { ...accented(w.accent), uppercase: true };
  _txt(g, t, head, x, top + pad + 0.6 * small, small, 'left', options, look);
  _txt(g, t, nameOf(w.items[now], now), x, top + pad + 1.4 * small + 0.6 * name, name, 'left', options);
  g.restore();
}

const labelOf = (w: Chapters, i: number): string =>
  `${w.numbered ? `${i + 1}. ` : ''}${nameOf(w.items[i], i)}`;

function listSize(t: WidgetText, w: Chapters): Size {
  const S = baseSize(t);
  const names = w.items.map((_, i) => _plainW(t, cased(t, labelOf(w, i)), S) + 1.3 * S);
  const title = w.title ? _plainW(t, w.title.toUpperCase(), 0.75 * S) : 0;
  // Has to agree with the steps of drawList: 1.45 S for each row and 1.7 × 0.75 S for a title.
  // Four rows at S = 40 make 276, a title adds 51.
  return {
    w: Math.max(title, ...names) + 1.1 * S,
    h: 1.1 * S + w.items.length * 1.45 * S + (w.title ? 1.275 * S : 0),
  };
}

function drawList({ g, t, w, options, tl }: Scene): void {
  const S = baseSize(t);
  const size = listSize(t, w);
  const [row, pad, head] = [1.45 * S, 0.55 * S, 0.75 * S];
  const left = -size.w / 2;
  const now = at(w.items, tl);
  let y = -size.h / 2 + pad;
  drawCard(g, t, w, [size.w, size.h], 0.35 * S, options);
  if (w.title) {
    const look = { ...accented(w.accent), uppercase: true };
    _txt(g, t, w.title, left + pad, y + 0.6 * head, head, 'left', options, look);
    y += 1.7 * head;
  }
  const mark = left + pad + 0.15 * S;
  for (const [i, { t: from }] of w.items.entries()) {
    const middle = y + row / 2;
    g.save();
    if (i === now) {
      g.fillStyle = _rgba(w.accent, 0.22 * ease((tl - from) / 0.35));
      _rr(g, left + 0.4 * pad, y + 0.06 * row, size.w - 0.8 * pad, 0.88 * row, 0.25 * S);
      g.fill();
      g.fillStyle = w.accent;
      g.beginPath();
      g.moveTo(mark - 0.15 * S, middle - 0.28 * S);
      g.lineTo(mark + 0.32 * S, middle);
      g.lineTo(mark - 0.15 * S, middle + 0.28 * S);
      g.fill();
    } else {
      // Before the first chapter now is −1, so every row counts as still to come.
      g.globalAlpha *= i > now ? 0.85 : w.dimPast ? 0.55 : 1;
      if (i < now) {
        // The tick is drawn at the origin; its own save keeps the shift and the stroke colour away
        // from the label below.
        g.save();
        g.translate(mark, middle);
        g.strokeStyle = w.accent;
        check(g, 0.62 * S);
        g.restore();
      }
    }
    _txt(g, t, labelOf(w, i), left + pad + 0.75 * S, middle, S, 'left', options);
    g.restore();
    y += row;
  }
}

/**
 * Size and drawing go in pairs, so that the box measured by sizeOf is the one painted. A style not
 * listed here, "bar" included, falls back to the bar.
 */
const LOOKS = new Map([
  ['title', { size: cardSize, draw: drawTitle }],
  ['list', { size: listSize, draw: drawList }],
]);
const lookOf = ({ style }: Chapters) => LOOKS.get(style) ?? { size: barSize, draw: drawBar };

export const sizeOf = (t: WidgetText, w: Chapters): Size => lookOf(w).size(t, w);

export const drawChapters = (scene: Scene): void => lookOf(scene.w).draw(scene);
