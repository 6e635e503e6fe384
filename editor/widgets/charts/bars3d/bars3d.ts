// The 3D bars: the column chart as blocks on a floor that mirrors them, before a camera that may turn.
import { clamp } from '../../../base/values/numbers';
import type { Ctx } from '../../../preview/types';
import { noShadow } from '../../core/parts';
import { clarity, rowOf, valueLook, type Row, type ValueLook } from '../bar';
import { periodRoom, textScale, textSide } from '../kit/card';
import { G } from '../kit/g';
import { S0 } from '../kit/s0';
import type { ChartSettings } from '../settings';
import type { ChartArea, ChartState, ChartTiming, Ready } from '../types';
import { drawBlock, drawFloor, drawMirrored, type Block } from './blocks';
import { sceneOf, type Scene } from './scene';

/**
 * Paints the chart in three stages: `layOut` sizes the texts and the scene, `blocksOf` places the
 * blocks in that scene, and `drawBars3d` paints them. The layout must come first, since the blocks
 * are measured in the scene's lengths and the scene gets only the box that the texts leave. Floor
 * and mirror images are painted before the blocks, and the texts after all of them.
 */
const MOST_BLOCKS = 30;

/** Blocks that pass one another step out of the row, the rising ones towards its front. */
function steps(w: ChartSettings, d: Ready, { later, pace }: ChartTiming): number[] {
  const away = Math.max(0.125, 0.25 / Math.max(0.1, pace));
  // The ranks are taken from the data at both times, not remembered, so a frame looks the same
  // when someone jumps to it.
  const [before, after] = [-away, away].map((s) => S0.frame(d, later(s), w, pace).rank);
  return before.map((place, k) => clamp(place - after[k], -1, 1));
}

interface Layout extends ValueLook {
  /** Size of the letters, and of the names. */
  fpx: number;
  npx: number;
  nameWidth: number;
  /** Of the icons, and with the space below them; nothing if there are none. */
  icon: number;
  /**
   * It's 0 without icons, so values then sit right above their blocks.
   */
  iconRoom: number;
  /** Share of a block's room that its texts take. */
  crowded: number;
  scene: Scene;
}

function layOut(g: Ctx, w: ChartSettings, d: Ready, area: ChartArea, { places, among }: Row): Layout {
  // Texts keep their size while the camera turns.
  const { pitch } = sceneOf({ ...w, _orbit: 0 }, places, { ...area, h: 0.85 * area.h });
  const large = 0.05 * textSide(area) * textScale(w);
  const fpx = Math.min(0.32 * pitch * textScale(w), large);
  const nameWidth = pitch;
  const names = among.map((k) => d.cats[k].name);
  const npx = G.sizeOfNames(g, w, names, nameWidth, fpx);
  const nameHeight = Math.max(...names.map((name) => G.nameHeight(g, w, name, nameWidth, npx)));
  const values = valueLook(g, w, d, 0.9 * pitch, Math.min(0.9 * large, 1.5 * fpx));
  const widest = Math.max(values.width, ...names.map((name) => G.measure(g, w, name, npx)));

  const hasIcons = G.imgMode(w) !== 'off' && Object.keys(w.images).length > 0;
  const icon = hasIcons ? Math.min(0.75 * pitch, 3 * fpx) : 0;
  const iconRoom = hasIcons ? icon + 0.2 * fpx : 0;
  const above = 1.5 * values.vpx + iconRoom + periodRoom(w, d, area);
  const below = nameHeight + 0.8 * fpx;
  const box = { ...area, y: area.y + above, h: area.h - above - below };
  // A widest text of 40 px at a pitch of 50 makes `crowded` 0.88. Wider texts count as
  // `nameWidth`, which is the pitch itself, so it ends at 1.1.
  return {
    ...values,
    fpx,
    npx,
    nameWidth,
    icon,
    iconRoom,
    crowded: (1.1 * Math.min(nameWidth, widest)) / pitch,
    scene: sceneOf(w, places, box),
  };
}

/** The farthest first. */
function blocksOf(
  w: ChartSettings,
  d: Ready,
  { vals }: ChartState,
  timing: ChartTiming,
  { places, rank, shown, most }: Row,
  { slot, depth, height, turn }: Scene,
): Block[] {
  // Without sorting the list is empty, and `z` falls back to 0 for all blocks.
  const moved = w.sort ? steps(w, d, timing) : [];
  const blocks = shown.map((k): Block => {
    // A block between two places grows with the nearer one.
    const grown = timing.gi(Math.round(rank[k]));
    return {
      k,
      x: -0.5 + (rank[k] + 0.5) * slot,
      z: (moved[k] ?? 0) * 1.05 * depth,
      // Even nothing is a thin slab.
      height: Math.max(0.0005, (vals[k] / most) * height * grown),
      value: vals[k] * grown,
      alpha: Math.min(1, places - rank[k]),
    };
  });
  // Measured at the middle of the block, after turning, because the order along the row reverses
  // when the camera goes round to the back.
  const nearness = ({ x, z, height }: Block): number => turn([x, height / 2, z])[2];
  return blocks.sort((a, b) => nearness(a) - nearness(b));
}

function drawTexts(
  g: Ctx,
  w: ChartSettings,
  d: Ready,
  { k, x, z, height, value }: Block,
  layout: Layout,
): void {
  const { fpx, npx, vpx, written, nameWidth, icon, iconRoom, scene } = layout;
  const half = scene.depth / 2;
  const [valueX] = scene.at([x, height, z]);
  const top = Math.min(...[-half, half].map((dz) => scene.at([x, height, z + dz])[1])) - 0.35 * fpx;
  // An `icon` of 0 means that the chart has none, so no picture is looked up.
  const picture = icon > 0 ? G.img(w, d, k) : null;
  G.icon(g, w, picture, valueX, top - icon / 2, icon, G.light(S0.color(d, k, w), 0.3));
  const valueY = top - (picture ? iconRoom : 0);
  const look = { align: 'center', baseline: 'bottom', bold: false } as const;
  G.number(g, w, S0.fmt(value, written, d), valueX, valueY, vpx, look);
  // With `z` added, the name steps out together with its block and stays 0.9 depths from its
  // middle.
  const [nameX, nameY] = scene.at([x, 0, z + 0.9 * scene.depth * scene.side]);
  const below = { align: 'center', baseline: 'top' } as const;
  G.name(g, w, d.cats[k].name, nameX, nameY + 0.3 * fpx, nameWidth, npx, below);
}

export function drawBars3d(g: Ctx, w: ChartSettings, d: Ready, state: ChartState, timing: ChartTiming): void {
  const area = G.frame(g, w, d, state, 'tr');
  const row = rowOf(w, d, state, timing.fi, MOST_BLOCKS);
  const layout = layOut(g, w, d, area, row);
  const { scene } = layout;
  const blocks = blocksOf(w, d, state, timing, row, scene);
  area.drawPeriod();

  const alpha = g.globalAlpha;
  const mirror = w.floor ? clamp(w.refl, 0, 1) : 0;
  // The clip holds for floor and mirror images only. `restore` must come before the blocks, which
  // are painted without it.
  g.save();
  g.beginPath();
  g.rect(area.x0, area.y0, area.CW, area.CH);
  g.clip();
  if (w.floor) drawFloor(g, scene, row.places, area.w);
  for (const block of mirror > 0.005 ? blocks : []) {
    g.globalAlpha = alpha * block.alpha;
    drawMirrored(g, scene, block, S0.color(d, block.k, w), mirror);
  }
  g.restore();

  const edge = Math.max(0.5, 0.0008 * area.w);
  for (const block of blocks) {
    const colour = S0.color(d, block.k, w);
    g.globalAlpha = alpha * block.alpha;
    if (w.glow) {
      G.glow(g, colour, 0.5 * scene.width * area.w);
      drawBlock(g, scene, block, colour, edge);
      noShadow(g);
    }
    drawBlock(g, scene, block, colour, edge);
  }

  // Seen from its end, the row has no room for texts.
  const room = clamp((scene.breadth - 0.5) / 0.25, 0, 1);
  // A loop of its own, so that no block is painted over the text of another.
  for (const block of blocks) {
    const clear = clarity(block.k, row.shown, row.rank, row.goals, layout.crowded);
    // `room` is 0 up to a breadth of 0.5 and 1 from 0.75 on: a yaw of 45 degrees, with 0.707,
    // gives about 0.83.
    g.globalAlpha = alpha * block.alpha * room * clear;
    if (g.globalAlpha > 0) drawTexts(g, w, d, block, layout);
  }
  g.globalAlpha = alpha;
}
