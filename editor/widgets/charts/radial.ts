// The radial bars: a ranking of arcs around one centre, the leader outermost.
import { clamp, TURN } from '../../base/values/numbers';
import type { Ctx } from '../../preview/types';
import { noShadow } from '../core/parts';
import { clarity, valueLook } from './bar';
import { textScale, textSide } from './kit/card';
import { G } from './kit/g';
import { everAmong, largestAt, placesIn } from './kit/moment';
import { S0 } from './kit/s0';
import type { ChartSettings } from './settings';
import type { ChartArea, ChartState, ChartTiming, Ready } from './types';

const MOST_RINGS = 12;
const START = -TURN / 4;
/** The longest arc; the names stand in the quarter that is left. */
const LONGEST = 0.75 * TURN;

interface Layout {
  x: number;
  y: number;
  /** Of the outermost ring's edge. */
  outer: number;
  /** The room of a ring, and its thickness. */
  slot: number;
  thickness: number;
}

function layOut(w: ChartSettings, area: ChartArea, places: number): Layout {
  const outer = Math.min(0.5 * area.w, 0.5 * area.h);
  const slot = (outer * (1 - clamp(w.hole, 0.05, 0.8))) / places;
  return {
    x: area.x + Math.min(0.6 * area.w, area.w - outer),
    y: area.y + area.h / 2,
    outer,
    slot,
    thickness: slot * clamp(w.barThick, 0.2, 1),
  };
}

export function drawRadial(g: Ctx, w: ChartSettings, d: Ready, state: ChartState, timing: ChartTiming): void {
  const area = G.frame(g, w, d, state, 'bl');
  const places = Math.min(G.topN(w, d.cats.length), MOST_RINGS);
  const { rank } = state;
  const goals = placesIn(d, state.j);
  const among = everAmong(d, places);
  const shown = rank.flatMap((place, k) => (place < places ? k : []));
  const most = largestAt(d, timing.fi, among);
  const { x, y, outer, slot, thickness } = layOut(w, area, places);
  const radiusAt = (place: number): number => outer - (place + 0.5) * slot;

  const fpx = Math.min(0.85 * slot, 0.045 * textSide(area)) * textScale(w);
  const textX = x - thickness / 2 - 0.5 * fpx;
  const room = textX - area.x;
  const { written, vpx, width } = valueLook(g, w, d, 0.4 * room, fpx);
  const nameWidth = room - width - 0.7 * fpx;
  const names = among.map((k) => d.cats[k].name);
  const longest = Math.max(...names.map((name) => G.measure(g, w, name, fpx)));
  const npx = fpx * clamp(nameWidth / longest, 0.65, 1);

  const free = x - 0.8 * outer - area.x;
  area.drawPeriod(y + outer > area.y + area.h - area.period.h ? Math.min(1, free / area.period.w) : 1);

  const alpha = g.globalAlpha;
  g.lineCap = w.round === 0 ? 'butt' : 'round';
  g.lineWidth = thickness;
  g.strokeStyle = 'rgba(255,255,255,0.08)';
  for (let place = 0; place < places; place++) {
    g.beginPath();
    g.arc(x, y, radiusAt(place), START, START + LONGEST);
    g.stroke();
  }

  function drawRing(k: number): void {
    const radius = radiusAt(rank[k]);
    const grown = timing.gi(Math.round(rank[k]));
    const angle = Math.max(0, (state.vals[k] / most) * LONGEST * grown);
    const colour = S0.color(d, k, w);
    if (angle > 0.001) {
      // From where arcs begin to where the longest ends. One that turns with them takes twice the time.
      const body = g.createLinearGradient(x + 0.5 * radius, y - radius, x - radius, y + 0.5 * radius);
      body.addColorStop(0, G.light(colour, -0.18));
      body.addColorStop(1, G.light(colour, 0.18));
      g.strokeStyle = body;
      g.lineWidth = thickness;
      if (w.glow) G.glow(g, colour, 0.8 * thickness);
      g.beginPath();
      g.arc(x, y, radius, START, START + angle);
      g.stroke();
      noShadow(g);
    }
    const picture = G.imgMode(w) === 'off' ? null : G.img(w, d, k);
    const [endX, endY] = [x + radius * Math.cos(START + angle), y + radius * Math.sin(START + angle)];
    G.icon(g, w, picture, endX, endY, 1.15 * thickness, G.light(colour, 0.3));

    g.globalAlpha *= clarity(k, shown, rank, goals, fpx / slot);
    const look = { align: 'right' } as const;
    G.number(g, w, S0.fmt(state.vals[k] * grown, written, d), textX, y - radius, vpx, look);
    const name = G.cut(g, w, d.cats[k].name, nameWidth, npx);
    G.text(g, w, name, textX - width - 0.7 * fpx, y - radius, npx, look);
  }

  // A ring that rises passes over the others.
  for (const k of shown.sort((a, b) => goals[b] - goals[a])) {
    g.globalAlpha = alpha * Math.min(1, places - rank[k]);
    drawRing(k);
  }
  g.globalAlpha = alpha;
}
