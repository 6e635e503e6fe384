// Draws the buttons under a film, and the cursor that clicks them.
import { clamp } from '../../base/values/numbers';
import { disc } from '../../preview/particles/scene';
import type { Ctx } from '../../preview/types';
import { cased, drawCard } from '../core/card';
import { ease, outBack } from '../core/curves';
import { baseSize, _mix, _plainW, _rgba, _rr, _txt } from '../core/parts';
import type { PaintOptions, WidgetText } from '../core/types';
import { bell, check, cursor, thumb } from './icons';
import { clicks, type Clicked, readSubscribe, type Subscribe } from './settings';

type Part = 'avatar' | 'name' | Clicked;

interface Element {
  k: Part;
  /** From the row's left end. */
  x: number;
  w: number;
}

/**
 * Measures the row from left to right in units of the base size. With a base of 100 the buttons
 * are 190 high and 40 apart. Painting depends on these widths, and so does the cursor's way.
 */
export function layout(t: WidgetText, w: Subscribe) {
  const S = baseSize(t);
  const H = 1.9 * S;
  const pad = w.card ? 0.45 * S : 0;
  const gap = 0.4 * S;
  const elements: Element[] = [];
  let x = 0;
  const put = (k: Part, width: number, after = gap): void => {
    elements.push({ k, x, w: width });
    x += width + after;
  };
  if (w.channel) {
    put('avatar', H, 0.6 * gap);
    put('name', _plainW(t, w.channel, 0.95 * S), 1.3 * gap);
  }
  if (w.showLike) put('like', 1.3 * H);
  const [before, done] = [w.text, w.doneText].map((text) => _plainW(t, cased(t, text), S));
  // Wide enough for either text, the second with its tick, so the button keeps its size when
  // clicked. With a base of 100 and texts of 400 and 350 it is max(400, 455) + 170 = 625.
  put('sub', Math.max(before, done + 1.05 * S) + 1.7 * S);
  if (w.showBell) put('bell', H);
  // Each element leaves a gap behind it, so the last one is taken off. The last is 'sub' or
  // 'bell', and both use the plain gap.
  return { S, H, pad, elements, done, w: x - gap + 2 * pad, h: H + 2 * pad };
}

interface Scene {
  g: Ctx;
  t: WidgetText;
  w: Subscribe;
  options: PaintOptions;
  at: ReturnType<typeof layout>;
  /** Seconds of the widget. */
  time: number;
}

/** How far the change after a click got, and the seconds since it. */
interface Press {
  /**
   * Negative until the click, and -Infinity for parts that are never clicked.
   */
  s: number;
  isDone: boolean;
  /**
   * Runs from 0 to 1 within 0.3 seconds of the click, and stays at 1.
   */
  a: number;
}

/**
 * Only lays the path, centred on the row's middle line; the caller fills it or clips to it.
 */
const pill = ({ g, at: { H } }: Scene, x: number, width: number): void => _rr(g, x, -H / 2, width, H, H / 2);

/** A circle of light that grows from the middle. */
function ripple(scene: Scene, x: number, width: number, radius: number, s: number): void {
  if (s < 0 || s > 0.55) return;
  const { g } = scene;
  g.save();
  pill(scene, x, width);
  g.clip();
  // Over 0.55 seconds the light fades from 0.35 to nothing while its radius grows from 0.2 to 1.2
  // times the given one.
  g.fillStyle = _rgba('#ffffff', 0.35 * (1 - s / 0.55));
  disc(g, x + width / 2, 0, radius * (0.2 + s / 0.55));
  g.restore();
}

type Draw = (scene: Scene, x: number, width: number, press: Press) => void;

const drawAvatar: Draw = ({ g, t, w, options, at: { S, H } }, x, width) => {
  const middle = x + width / 2;
  g.fillStyle = w.avatarColor;
  disc(g, middle, 0, H / 2);
  // Takes a whole code point, so an emoji isn't cut in half. The name can't be empty here, as the
  // layout has an avatar only with a channel.
  const [letter] = w.channel;
  const look = { shadow: false, uppercase: false };
  _txt(g, t, letter.toUpperCase(), middle, 0, 1.05 * S, 'center', options, look);
};

/** A button of glass; what is drawn next stands in its middle. */
function glass(scene: Scene, x: number, width: number, light: number, { s, isDone }: Press): void {
  const { g, t } = scene;
  g.fillStyle = _rgba('#ffffff', isDone ? 0.24 : 0.12);
  pill(scene, x, width);
  g.fill();
  ripple(scene, x, width, light, s);
  // The moved origin and the colours outlast this call, so callers must save before it and restore
  // after.
  g.translate(x + width / 2, 0);
  g.fillStyle = g.strokeStyle = t.color || '#ffffff';
}

const drawLike: Draw = (scene, x, width, press) => {
  const { g, at } = scene;
  const { isDone, a } = press;
  g.save();
  glass(scene, x, width, width, press);
  // Swells to 1.32 halfway, 0.15 seconds after the click, and is back at 1 when the change ends.
  const scale = isDone ? 1 + 0.32 * Math.sin(Math.PI * a) : 1;
  g.scale(scale, scale);
  thumb(g, 0.52 * at.H, isDone);
  g.restore();
};

const drawSub: Draw = (scene, x, width, { s, isDone, a }) => {
  const { g, t, w, options, at } = scene;
  const { S, done } = at;
  const middle = x + width / 2;
  g.save();
  g.fillStyle = isDone ? _mix(w.color, w.doneColor, a) : w.color;
  pill(scene, x, width);
  g.fill();
  ripple(scene, x, width, 0.8 * width, s);
  // Both texts are faded relative to the transparency already set, so a widget that is itself half
  // transparent stays so.
  const { globalAlpha } = g;
  g.globalAlpha = globalAlpha * (1 - a);
  if (a < 1) _txt(g, t, w.text, middle, 0, S, 'center', options);
  g.globalAlpha = globalAlpha * a;
  if (isDone && a > 0) {
    // Tick and text are centred as one group. With a base of 100 and a text of 350 it reaches from
    // -227.5 to 227.5 around the middle: the tick stands at -187.5 and the text begins at -122.5.
    const tick = middle - (done + 1.05 * S) / 2 + 0.4 * S;
    _txt(g, t, w.doneText, tick + 0.65 * S, 0, S, 'left', options);
    g.translate(tick, 0);
    g.strokeStyle = t.color || '#ffffff';
    check(g, 0.8 * S, a);
  }
  g.restore();
};

/** It swings about its knob, and sends out waves. */
const drawBell: Draw = (scene, x, width, press) => {
  const { g, at } = scene;
  const { s, isDone } = press;
  const { S, H } = at;
  const rings = isDone && s < 1.3;
  g.save();
  glass(scene, x, width, H, press);
  // A second save keeps the swing to the bell alone; the waves below are drawn upright.
  g.save();
  g.translate(0, -0.24 * H);
  // The swing dies down to about a fiftieth by 1.3 seconds, so its end makes no visible jump.
  if (rings) g.rotate(0.5 * Math.sin(21 * s) * Math.exp(-3 * s));
  g.translate(0, 0.24 * H);
  bell(g, 0.56 * H, isDone);
  g.restore();
  if (rings) {
    g.globalAlpha *= 1 - s / 1.3;
    Object.assign(g, { lineWidth: Math.max(1.5, 0.08 * S), lineCap: 'round' });
    for (const k of [1, 2])
      for (const side of [0, Math.PI]) {
        g.beginPath();
        // Two arcs to the right and two to the left, starting at 0.43 and 0.56 of the height and
        // moving outwards.
        g.arc(0, 0, H * (0.3 + 0.13 * k) + 0.12 * H * s, side - 0.5, side + 0.5);
        g.stroke();
      }
  }
  g.restore();
};

const DRAW: Record<Part, Draw> = {
  avatar: drawAvatar,
  name: ({ g, t, w, options, at: { S } }, x) =>
    void _txt(g, t, w.channel, x, 0, 0.95 * S, 'left', options, { uppercase: false }),
  like: drawLike,
  sub: drawSub,
  bell: drawBell,
};

/** It comes from the right, clicks each button in turn, and leaves. */
function drawCursor({ g, w, at, time }: Scene): void {
  const { S, H, pad, elements } = at;
  const all = clicks(w);
  // Relies on there being at least one click.
  const last = all.at(-1)!.t;
  const [begin, end] = [0.25, last + 1.1];
  if (time <= begin || time >= end) return;
  const way: { t: number; x: number; y: number }[] = [{ t: begin, x: at.w / 2 + 2.2 * S, y: 1.4 * H }];
  for (const { k, t } of all) {
    // Each clicked part must also be in the layout, or there is no spot to go to.
    const button = elements.find((element) => element.k === k)!;
    const spot = { x: -at.w / 2 + pad + button.x + 0.62 * button.w, y: 0.08 * H };
    // The same spot twice makes the cursor rest: for a click at 1.0 it stands there from 0.86 to
    // 1.16.
    way.push({ t: t - 0.14, ...spot }, { t: t + 0.16, ...spot });
  }
  way.push({ t: end, x: at.w / 2 + 3.2 * S, y: 2.2 * H });
  // The time lies strictly between the first and the last point, so a point is found and it has
  // one before it.
  const i = way.findIndex(({ t }) => t >= time);
  const [from, to] = [way[i - 1], way[i]];
  const share = ease((time - from.t) / (to.t - from.t || 1));
  const alpha = clamp((time - begin) / 0.2, 0, 1) * clamp((end - time) / 0.35, 0, 1);
  const isPressed = all.some(({ t }) => Math.abs(time - t) <= 0.09);
  g.save();
  g.translate(from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share);
  cursor(g, 1.05 * S, alpha, isPressed ? 0.82 : 1);
  g.restore();
}

/** It comes and goes with a spring. */
function scaleAt({ popIn, popOut, speed }: Subscribe, time: number, left: number): number {
  // Pop-out counts in the widget's seconds, like `time`: at double speed it begins 0.15 timeline
  // seconds before the clip's end.
  const rest = left * speed;
  const come = popIn && time < 0.45 ? outBack(time / 0.45) : 1;
  const go = popOut && rest < 0.3 ? ease(rest / 0.3) : 1;
  // Never quite 0, as a canvas scaled to 0 has no inverse transform.
  return Math.max(0.001, come * go);
}

export function drawSubscribe(g: Ctx, t: WidgetText, options: PaintOptions): void {
  const w = readSubscribe(t.widget);
  const { clip, tl } = options;
  const isLive = clip !== undefined && tl !== undefined;
  const at = layout(t, w);
  const all = clicks(w);
  // Parts without a click get Infinity, so they never count as done.
  const clickOf = (k: Part): number => all.find((click) => click.k === k)?.t ?? Infinity;
  // A still sample stands just before the main click.
  const time = isLive ? tl * w.speed : clickOf('sub') - 0.1;
  const scene: Scene = { g, t, w, options, at, time };
  const scale = isLive ? scaleAt(w, time, clip.duration - tl) : 1;
  g.scale(scale, scale);
  const card = { panel: w.card, panelColor: w.cardColor, panelAlpha: w.cardAlpha };
  drawCard(g, t, card, [at.w, at.h], 0.7 * at.S, options);
  for (const { k, x, w: width } of at.elements) {
    const s = time - clickOf(k);
    // Positions of the layout count from the row's left end, while the canvas has its origin in
    // the widget's middle.
    DRAW[k](scene, -at.w / 2 + at.pad + x, width, { s, isDone: s >= 0, a: clamp(s / 0.3, 0, 1) });
  }
  // Comes last, so that the cursor lies over the buttons.
  if (w.showCursor) drawCursor(scene);
}
