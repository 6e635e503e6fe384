// The 3D bars: blocks on a floor that mirrors them, before a camera that may turn.
import { U } from '../../base/u';
import type { Ctx } from '../../preview/types';
import { _rgba, noShadow } from '../core/parts';
import {
  polygon,
  project,
  seenSides,
  shadeOf,
  sidesOf,
  turned,
  type Point,
  type Point3,
} from '../core/solid';
import { clarity, rowOf, valueLook } from './bar';
import { hasPeriod, textScale, titleOf } from './kit/card';
import { G } from './kit/g';
import { S0 } from './kit/s0';
import type { ChartSettings } from './settings';
import type { ChartArea, ChartState, ChartTiming, Ready } from './types';

/**
 * Paints a chart as a row of solid blocks seen by a camera. `drawBars3d` measures the texts first,
 * since the scene gets only the box they leave free, then paints floor, mirror images, blocks and
 * texts in that order, so that later ones cover earlier ones. `sceneOf` settles the sizes as
 * shares of the row and hands out `turn`, `show` and `at`, which lead from the row to the card.
 * Nothing is kept between frames: `steps` asks for the ranks shortly before and after the present
 * time.
 */
const MOST_BLOCKS = 30;

/** Share of the row that the room of a single block may fill. */
const WIDEST = 0.3;

/** Lengths are shares of the row's; the floor lies at 0. */
interface Scene {
  /** The room of a block, its width and depth, and the height of the largest. */
  slot: number;
  width: number;
  depth: number;
  height: number;
  distance: number;
  /** To the side of the row that the camera sees: 1 is the front. */
  side: number;
  /** How far the row is seen from its side, 0 to 1, and not from its end. */
  breadth: number;
  /** Before the camera. */
  turn(point: Point3): Point3;
  /** On the card, of a point that is turned already. */
  show(point: Point3): Point;
  /**
   * Both steps in one: `turn`, then `show`. A point that is turned already must go to `show`, or
   * it would turn twice.
   */
  at(point: Point3): Point;
}

/** The height is that of the largest block at any time: nothing zooms while the blocks grow. */
function sceneOf(
  w: ChartSettings,
  places: number,
  box: { x: number; y: number; w: number; h: number },
): Scene {
  const yaw = ((w.yaw + (w._orbit ?? 0)) * Math.PI) / 180;
  const tilt = (U.clamp(w.tiltX, -10, 70) * Math.PI) / 180;
  const distance = U.clamp(w.persp, 1.2, 20);
  const slot = 1 / places;
  // With 2 places the room of a block is 0.5, but only 0.3 of it counts; with 4 places the room
  // itself, 0.25, decides.
  const widest = Math.min(slot, WIDEST);
  const depth = widest * U.clamp(w.depth, 0.1, 2);
  // Upright cards have room for high blocks.
  const height = U.clamp((0.8 * box.h) / box.w, 0.55, 1.2) * U.clamp(w.height3d, 0.2, 3);
  const turn = (point: Point3): Point3 => turned(point, yaw, tilt);
  const seen = (point: Point3): Point => project(turn(point), distance);
  // The box is fitted at full `height` and twice as deep as a block at rest, which leaves some
  // room for one that steps out. The floor's overhang isn't part of it.
  const corners = Object.values(sidesOf([-0.5, 0.5], [0, height], [-depth, depth]))
    .flat()
    .map(seen);
  const [xs, ys] = [corners.map(([x]) => x), corners.map(([, y]) => y)];
  const [left, right, top, bottom] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)];
  // The smaller ratio decides, so the projected box fits both ways, with 4% to spare. The origin
  // then centres its bounds in `box`, since perspective and tilt move them off the row's own
  // middle.
  const scale = 0.96 * Math.min(box.w / (right - left), box.h / (bottom - top));
  const originX = box.x + box.w / 2 - ((left + right) / 2) * scale;
  const originY = box.y + box.h / 2 - ((top + bottom) / 2) * scale;
  function show(point: Point3): Point {
    const [x, y] = project(point, distance);
    return [originX + x * scale, originY + y * scale];
  }
  return {
    slot,
    width: widest * U.clamp(w.barThick, 0.2, 0.95),
    depth,
    height,
    distance,
    side: Math.sign(Math.cos(yaw)) || 1,
    breadth: Math.abs(Math.cos(yaw)),
    turn,
    show,
    at: (point) => show(turn(point)),
  };
}

function drawFloor(g: Ctx, { slot, depth, at }: Scene, places: number, area: ChartArea): void {
  // A block that is fully out has its middle at 1.05 depths and its outer edge at 1.55, so it
  // still stands on the floor.
  const [back, front] = [-1.9 * depth, 1.9 * depth];
  const [left, right] = [-0.5 - 0.3 * slot, 0.5 + 0.3 * slot];
  polygon(g, [at([left, 0, back]), at([right, 0, back]), at([right, 0, front]), at([left, 0, front])]);
  g.fillStyle = 'rgba(255,255,255,0.06)';
  g.fill();
  g.beginPath();
  for (let i = 0; i <= places; i++) {
    g.moveTo(...at([-0.5 + i * slot, 0, back]));
    g.lineTo(...at([-0.5 + i * slot, 0, front]));
  }
  g.strokeStyle = 'rgba(255,255,255,0.12)';
  g.lineWidth = Math.max(1, 0.001 * area.w);
  g.stroke();
}

interface Block {
  k: number;
  x: number;
  z: number;
  height: number;
  grown: number;
  /** How much of it is seen, 0 to 1. */
  alpha: number;
}

/** How far down a mirrored block is seen, as a share of the highest. */
const MIRRORED = 0.45;

const between = ([ax, ay]: Point, [bx, by]: Point, share = 0.5): Point => [
  ax + (bx - ax) * share,
  ay + (by - ay) * share,
];

const gradient = (g: Ctx, from: Point, to: Point, start: string, end: string): CanvasGradient => {
  const shade = g.createLinearGradient(...from, ...to);
  shade.addColorStop(0, start);
  shade.addColorStop(1, end);
  return shade;
};

function drawBlock(g: Ctx, scene: Scene, { x, z, height }: Block, colour: string, edge: number): void {
  const { width, depth } = scene;
  const sides = sidesOf([x - width / 2, x + width / 2], [0, height], [z - depth / 2, z + depth / 2]);
  const { bottom: _, ...above } = sides;
  g.strokeStyle = 'rgba(255,255,255,0.18)';
  g.lineWidth = edge;
  g.lineJoin = 'round';
  for (const seen of seenSides(above, scene.turn, scene.distance)) {
    const corners = seen.corners.map(scene.show);
    const [a, b, c, d] = corners;
    const shade = shadeOf(seen);
    // The top has one even tone. Other sides run from a lighter edge a-b to a darker edge c-d.
    const [light, dark] = seen.side === 'top' ? [shade, shade] : [shade + 0.1, shade - 0.22];
    g.fillStyle = gradient(g, between(a, b), between(c, d), G.light(colour, light), G.light(colour, dark));
    polygon(g, corners);
    g.fill();
    g.stroke();
  }
}

/** It vanishes into the floor. */
function drawMirrored(g: Ctx, scene: Scene, { x, z, height }: Block, colour: string, strength: number): void {
  const { width, depth } = scene;
  const reach = Math.min(height, MIRRORED * scene.height);
  const {
    top: _,
    bottom: __,
    ...around
  } = sidesOf([x - width / 2, x + width / 2], [0, -reach], [z - depth / 2, z + depth / 2]);
  for (const seen of seenSides(around, scene.turn, scene.distance)) {
    const corners = seen.corners.map(scene.show);
    const [a, b, c, d] = corners;
    const floor = between(c, d);
    // The fade ends equally far down for low and high blocks. With a scene height of 1 and a reach
    // of 0.15 the share is 3: the gradient runs on past the side, which keeps two thirds of its
    // strength at its far edge. `reach` can't be 0 here, because blocks are at least 0.0005 high.
    const end = between(floor, between(a, b), (MIRRORED * scene.height) / reach);
    const shade = G.light(colour, shadeOf(seen) - 0.22);
    g.fillStyle = gradient(g, floor, end, _rgba(shade, strength), _rgba(shade, 0));
    polygon(g, corners);
    g.fill();
  }
}

/** Blocks that pass one another step out of the row, the rising ones towards its front. */
function steps(w: ChartSettings, d: Ready, { later, pace }: ChartTiming): number[] {
  // A pace of 1 looks 0.25 back and ahead, and a pace of 2 or more 0.125. The inner limit of 0.1
  // prevents a division by zero.
  const away = Math.max(0.125, 0.25 / Math.max(0.1, pace));
  const [before, after] = [-away, away].map((s) => S0.frame(d, later(s), w, pace).rank);
  // Rank 0 is the first place, so rising lowers the rank: from 2 to 1.5 gives 0.5, which becomes a
  // positive `z`. A block that keeps its place gets 0.
  return before.map((place, k) => U.clamp(place - after[k], -1, 1));
}

export function drawBars3d(g: Ctx, w: ChartSettings, d: Ready, state: ChartState, timing: ChartTiming): void {
  const area = G.frame(g, w, d, state, 'tr');
  const { places, rank, goals, shown, among, most } = rowOf(w, d, state, timing.fi, MOST_BLOCKS);
  // Estimated in px without the camera, so the texts don't change their size while it turns.
  const pitch = (0.82 * area.w) / places;
  const fpx = Math.min(0.3 * pitch, 0.04 * Math.min(area.h, 1.25 * area.w)) * textScale(w);
  const nameWidth = 0.95 * pitch;
  const names = among.map((k) => d.cats[k].name);
  const npx = G.sizeOfNames(g, w, names, nameWidth, fpx);
  const nameHeight = Math.max(...names.map((name) => G.nameHeight(g, w, name, nameWidth, npx)));
  const { written, vpx, width } = valueLook(g, w, d, nameWidth, 0.9 * fpx);
  const widest = Math.max(width, ...names.map((name) => Math.min(nameWidth, G.measure(g, w, name, npx))));

  const hasIcons = G.imgMode(w) !== 'off' && Object.keys(w.images).length > 0;
  const icon = Math.min(0.75 * pitch, 3 * fpx);
  const iconRoom = hasIcons ? icon + 0.2 * fpx : 0;
  const periodRoom = hasPeriod(w, d) && !titleOf(w, d) ? area.period.h : 0;
  const above = 1.5 * fpx + iconRoom + periodRoom;
  const below = nameHeight + 0.8 * fpx;
  const scene = sceneOf(w, places, { ...area, y: area.y + above, h: area.h - above - below });
  area.drawPeriod();
  if (w.floor) drawFloor(g, scene, places, area);

  const moved = w.sort ? steps(w, d, timing) : [];
  const blocks = shown.map((k): Block => {
    const grown = timing.gi(Math.round(rank[k]));
    // With 4 places, rank 0 has its middle at -0.375. Rank 3.4 lies partly beyond the last place
    // and gets an alpha of 0.6, so blocks fade as they leave the row.
    return {
      k,
      x: -0.5 + (rank[k] + 0.5) * scene.slot,
      z: (moved[k] ?? 0) * 1.05 * scene.depth,
      height: Math.max(0.0005, (state.vals[k] / most) * scene.height * grown),
      grown,
      alpha: Math.min(1, places - rank[k]),
    };
  });
  const depthOf = ({ x, z, height }: Block): number => scene.turn([x, height / 2, z])[2];
  // Painting has no depth test, so the farthest blocks must come first. The turned z grows towards
  // the camera.
  blocks.sort((a, b) => depthOf(a) - depthOf(b));

  const alpha = g.globalAlpha;
  const mirror = w.floor ? U.clamp(w.refl, 0, 1) : 0;
  if (mirror > 0.005) {
    // All images are painted before the first block, so none lies over a block. `restore` lifts
    // the clip again for what follows.
    g.save();
    g.beginPath();
    g.rect(area.x0, area.y0, area.CW, area.CH);
    g.clip();
    for (const block of blocks) {
      g.globalAlpha = alpha * block.alpha;
      drawMirrored(g, scene, block, S0.color(d, block.k, w), mirror);
    }
    g.restore();
  }
  for (const block of blocks) {
    const colour = S0.color(d, block.k, w);
    const edge = Math.max(0.5, 0.0008 * area.w);
    g.globalAlpha = alpha * block.alpha;
    // A glowing block is painted twice: first with the glow, then plainly on top, which covers the
    // glow that one side throws on another.
    if (w.glow) {
      G.glow(g, colour, 0.5 * scene.width * area.w);
      drawBlock(g, scene, block, colour, edge);
      noShadow(g);
    }
    drawBlock(g, scene, block, colour, edge);
  }

  // Seen from its end, the row has no room for texts.
  const clear = U.clamp((scene.breadth - 0.3) / 0.25, 0, 1);
  for (const { k, x, z, height, grown, alpha: seen } of blocks) {
    // Texts are gone at a breadth of 0.3 and full from 0.55 on. A yaw of 60 degrees has a breadth
    // of 0.5, which gives a factor of 0.8.
    g.globalAlpha = alpha * seen * clear * clarity(k, shown, rank, goals, widest / pitch);
    if (g.globalAlpha === 0) continue;
    const half = scene.depth / 2;
    const [valueX] = scene.at([x, height, z]);
    // Whichever of the back and front edges is higher on the card counts, so the texts clear the
    // top side at any tilt.
    const top = Math.min(...[-half, half].map((dz) => scene.at([x, height, z + dz])[1])) - 0.35 * fpx;
    const picture = hasIcons ? G.img(w, d, k) : null;
    G.icon(g, w, picture, valueX, top - icon / 2, icon, G.light(S0.color(d, k, w), 0.3));
    const value = S0.fmt(state.vals[k] * grown, written, d);
    const valueY = top - (picture ? iconRoom : 0);
    G.number(g, w, value, valueX, valueY, vpx, { align: 'center', baseline: 'bottom', bold: false });
    // The block's own `z` is left out, so names stay in line while blocks step out. `side` moves
    // them to the edge that faces the camera, 0.4 depths clear of a resting block.
    const [nameX, nameY] = scene.at([x, 0, 0.9 * scene.depth * scene.side]);
    const look = { align: 'center', baseline: 'top' } as const;
    G.name(g, w, d.cats[k].name, nameX, nameY + 0.3 * fpx, nameWidth, npx, look);
  }
  g.globalAlpha = alpha;
}
