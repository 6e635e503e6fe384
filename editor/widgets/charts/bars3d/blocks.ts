// Draws the blocks, the floor they stand on, and their mirror images in it.
import type { Ctx } from '../../../preview/types';
import { _mix, _rgba } from '../../core/parts';
import { between, polygon, seenSides, shadeOf, sidesOf, type Point } from '../../core/space/solid';
import { G } from '../kit/g';
import type { Scene } from './scene';

/**
 * Paints floor, blocks and mirror images in a scene that is ready, and keeps nothing between
 * calls. Blocks and images take the same path: `sidesOf` builds a box, `seenSides` picks the sides
 * to paint, and `show` puts their turned corners on the card. Floor points go through `at`, which
 * turns them as well. The caller sets alpha and clip, and must pass far blocks before near ones.
 */
export function drawFloor(g: Ctx, { slot, depth, at }: Scene, places: number, cardWidth: number): void {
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
  g.lineWidth = Math.max(1, 0.001 * cardWidth);
  g.stroke();
}

export interface Block {
  k: number;
  x: number;
  /**
   * 0 in the row; a block that steps out towards the front has more, one towards the back less.
   */
  z: number;
  /**
   * Must be above 0, since `drawMirrored` divides by it when the block is low.
   */
  height: number;
  /** As it's written. */
  value: number;
  /** How much of it is seen, 0 to 1. */
  alpha: number;
}

/** How far down a mirrored block is seen, as a share of the highest. */
const MIRRORED = 0.45;

const gradient = (g: Ctx, from: Point, to: Point, start: string, end: string): CanvasGradient => {
  const shade = g.createLinearGradient(...from, ...to);
  shade.addColorStop(0, start);
  shade.addColorStop(1, end);
  return shade;
};

export function drawBlock(g: Ctx, scene: Scene, { x, z, height }: Block, colour: string, edge: number): void {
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
    const [light, dark] = seen.side === 'top' ? [shade, shade] : [shade + 0.1, shade - 0.22];
    g.fillStyle = gradient(g, between(a, b), between(c, d), G.light(colour, light), G.light(colour, dark));
    polygon(g, corners);
    g.fill();
    g.stroke();
  }
}

/** It vanishes into the floor. */
export function drawMirrored(
  g: Ctx,
  scene: Scene,
  { x, z, height }: Block,
  colour: string,
  strength: number,
): void {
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
    // A share above 1 puts the end beyond the side. At a scene height of 1, a block of 0.09 gives
    // 5, so its image fades by only a fifth.
    const end = between(floor, between(a, b), (MIRRORED * scene.height) / reach);
    // Only shades below 0 darken the image: -0.3 mixes in 0.15 of black, while 0.2 mixes in none.
    const shade = _mix(colour, '#000000', -0.5 * Math.min(0, shadeOf(seen)));
    g.fillStyle = gradient(g, floor, end, _rgba(shade, strength), _rgba(shade, 0));
    polygon(g, corners);
    g.fill();
  }
}
