// Draws the camera's flight over the bars.
import { mixColor, rgba } from '../../../base/values/colours';
import { clamp } from '../../../base/values/numbers';
import type { Clip } from '../../../model/types';
import type { Ctx } from '../../../preview/types';
import { drawFading } from '../../core/space/fading';
import type { Point, Point3 } from '../../core/space/solid';
import { titleOf } from '../kit/card';
import { G } from '../kit/g';
import { S0 } from '../kit/s0';
import type { ChartSettings } from '../settings';
import type { ChartArea, Ready } from '../types';
import { type Body, drawBody, thickness } from './body';
import { GREY, kolory } from './colours';
import { type CameraPose, shot, state } from './flight';
import { drawFloor, drawShadow } from './floor';
import { drawLabels, textsOf } from './labels';
import { plan, poz, type TourItem } from './plan';
import { FOCAL, type View, viewOf } from './view';

/** Units between the camera and bars that are still drawn. */
const NEAREST = 0.15;
/** Of the card's width: farther away neither the bar nor its texts reach the card. */
const FARTHEST_ASIDE = 1.6;

/** The part of the scene that lies around some points. */
function boxAround(points: Point[], CW: number, CH: number): { x: number; y: number; w: number; h: number } {
  // The scene has its origin in the middle of the card, hence the limits of half its size. In a
  // card 1280 wide, points from -900 to 100 give x -640 and w 740.
  const [xs, ys] = [points.map(([x]) => x), points.map(([, y]) => y)];
  const [x, y] = [Math.max(-CW / 2, Math.min(...xs)), Math.max(-CH / 2, Math.min(...ys))];
  return { x, y, w: Math.min(CW / 2, Math.max(...xs)) - x, h: Math.min(CH / 2, Math.max(...ys)) - y };
}

/**
 * The body has to come with the view from below. The box takes 0.6 of the thickness to each side,
 * where the bar itself takes 0.5. A bar 2 high with a reflLen of 0.6 fades over 1.2 units from its
 * foot.
 */
function drawMirrored(g: Ctx, body: Body, CH: number, strength: number): void {
  const { w, item, view, CW } = body;
  const { width, depth } = thickness(w);
  const reach = 0.6 * Math.max(width, depth);
  const length = item.h * clamp(w.reflLen, 0.1, 1.2);
  const corners = [-reach, reach].flatMap((dx) =>
    [-reach, reach].flatMap((z) => [0, length].map((y): Point3 => [item.x + dx, y, z])),
  );
  const box = boxAround(corners.map(view.at), CW, CH);
  const fade = [view.at([item.x, 0, 0]), view.at([item.x, length, 0])] as const;
  drawFading(g, box, fade, strength, (mirror) => drawBody(mirror, body));
}

/** Units beside a bar when the camera stands before it. */
const roomBeside = ({ h }: TourItem, { x, dist }: CameraPose, ratio: number): number =>
  (dist * ratio) / FOCAL / 2 - Math.abs(h - x);

/** The title has a row of its own above the scene. */
const rowHeight = (w: ChartSettings, d: Ready, { tpx, pad }: ChartArea): number =>
  titleOf(w, d) ? 1.35 * tpx + 0.5 * pad : 0;

/** Bars that come near reach into that row, behind the title. */
function drawRow(g: Ctx, { cardColor }: ChartSettings, { x0, y0, CW }: ChartArea, row: number): void {
  // It ends half a row below the title's row, so that no hard edge crosses the bars.
  const dark = g.createLinearGradient(0, y0, 0, y0 + 1.5 * row);
  dark.addColorStop(0, rgba(cardColor, 0.9));
  dark.addColorStop(0.6, rgba(cardColor, 0.6));
  dark.addColorStop(1, rgba(cardColor, 0));
  g.fillStyle = dark;
  g.fillRect(x0, y0, CW, 1.5 * row);
}

/**
 * Goes from the back to the front: card, floor, shadows, reflections, bars with their labels,
 * title. G.frame is therefore called twice, first without the title and at last without the card.
 */
export function drawTour(
  g: Ctx,
  settings: ChartSettings,
  d: Ready,
  clip: Pick<Clip, 'duration'> | undefined,
  tl: number | undefined,
): void {
  // It flies through a single period, whose label would cover the tallest bar.
  const w = { ...settings, showPeriod: false };
  const last = S0.frame(d, d.periods.length - 1, w);
  const area = G.frame(g, { ...w, showTitle: false }, d, last);
  const { x0, y0, CW } = area;
  const row = rowHeight(w, d, area);
  // The camera and the view reckon with the height that the title leaves: of 720 px with a row of
  // 80, 640 remain, and the scene is moved down by 40 to be in their middle.
  const CH = area.CH - row;
  const tour = plan(w, d);
  const { cam, reveal, count, focus } = state(w, tour, clip, tl, CW, CH);
  const view = viewOf(w, tour, cam, CH);
  const middleOf = ({ x, h }: TourItem): Point3 => [x, h / 2, 0];
  // Depth is checked first, as a place on the card means nothing for bars behind the camera. The
  // farthest come first, so that nearer ones cover them.
  const shown = tour.items
    .filter((item) => view.depth(middleOf(item)) >= NEAREST)
    .filter((item) => Math.abs(view.at(middleOf(item))[0]) <= FARTHEST_ASIDE * CW)
    .sort((a, b) => view.depth(middleOf(b)) - view.depth(middleOf(a)));

  const bodyOf = (item: TourItem, seenFrom: View): Body => {
    // x is also the bar's index in the tour, and so in the lists from state. At 0 the bar is plain
    // GREY; without mystery each has its full colour from the start.
    const revealed = w.mystery ? reveal[item.x] : 1;
    const [first, end] = kolory(w, d, item.k).map((colour) => mixColor(GREY, colour, revealed));
    const picture = G.imgMode(w) === 'fill' ? G.img(w, d, item.k) : null;
    return { w, item, view: seenFrom, CW, colours: [first, end], picture, reveal: revealed };
  };

  g.save();
  G.rr(g, x0, y0, CW, area.CH, w.card ? 0.035 * Math.min(CW, area.CH) : 0);
  g.clip();
  g.translate(0, row / 2);
  if (w.floor) drawFloor(g, w, tour, view, CW);
  // Bars were chosen by their middle, but the foot can be nearer to the camera, or behind it.
  if (w.shadow)
    for (const item of shown) if (view.depth([item.x, 0, 0]) >= NEAREST) drawShadow(g, w, item, view);
  const mirrored = w.tourForm === 'flat' ? 0 : clamp(w.refl, 0, 1);
  if (mirrored > 0.005) {
    const below = viewOf(w, tour, cam, CH, true);
    // All reflections come before the first bar, or they would cover bars already drawn.
    for (const item of shown) drawMirrored(g, bodyOf(item, below), CH, mirrored);
  }
  const texts = textsOf(g, w, d, tour.items, CH);
  for (const item of shown) {
    const i = item.x;
    const body = bodyOf(item, view);
    if (w.glow && body.reveal > 0.5)
      G.glow(g, w.glowColor || body.colours[0], 0.25 * view.scale(middleOf(item)));
    drawBody(g, body);
    // The restore in drawBody brings the glow back, and the labels would get it too.
    g.shadowColor = 'transparent';
    // Taken from where the camera stops at this bar, not from where it is now, so the room doesn't
    // change during the flight.
    const beside = poz(w) ? roomBeside(item, shot(w, tour, i, CW, CH), CW / CH) : 0;
    const picture = G.img(w, d, item.k);
    const seen = { reveal: body.reveal, count: count[i] };
    drawLabels(g, { w, d, item, view, CH, picture, texts, beside, ...seen }, focus[i]);
  }
  // The row is placed from the card's upper edge, not from the moved scene.
  g.translate(0, -row / 2);
  if (w.card && row > 0) drawRow(g, w, area, row);
  g.restore();
  G.frame(g, { ...w, card: false }, d, last);
}
