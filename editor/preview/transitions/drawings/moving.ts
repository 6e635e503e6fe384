// Transitions in which whole pictures or pieces of them move as things with weight do: cards, doors, springs.
import { clamp } from '../../../base/values/numbers';
import { rnd } from '../../effects/random';
import type { LookFrame, Looks } from '../look';
import { drawBlurred } from '../tools/blurred';
import { aboutCentre, clippedTo, drawPiece, fillFrame, inWholePixels, shifted } from '../tools/drawing';
import { phase, TEASE } from '../tools/easing';
import { _rotY } from '../tools/rotate';
import { drawRushing } from '../tools/streaks';

const BEHIND = '#08080a';
const LARGE_TURN_SLICES = 64;
/** Pixels of a reduced picture that suffice to blur it as it rushes by. */
const RUSHING_RADIUS = 0.5;
/** Project pixels on a frame 1920 wide; less can't be seen. */
const LEAST_BLUR = 1.6;

/** Scaled about the frame's centre, which moves by `x`, `y`. */
function moved(
  { g, W, H }: LookFrame,
  x: number,
  y: number,
  scaleX: number,
  scaleY: number,
  draw: () => void,
): void {
  g.save();
  // The shift comes before the scaling, so `x` and `y` count in frame pixels whatever the scale
  // is.
  g.translate(W / 2 + x, H / 2 + y);
  g.scale(scaleX, scaleY);
  g.translate(-W / 2, -H / 2);
  draw();
  g.restore();
}

/** The shadow of an edge, darkest at (`x1`, `y1`), as a paint. */
function edgeShadow(
  { g }: LookFrame,
  alpha: number,
  x0: number,
  y0: number,
  x1: number,
  y1: number,
): CanvasGradient {
  const shadow = g.createLinearGradient(x0, y0, x1, y1);
  shadow.addColorStop(0, 'rgba(0,0,0,0)');
  shadow.addColorStop(1, `rgba(0,0,0,${alpha})`);
  return shadow;
}

function flip(frame: LookFrame): void {
  const { g, W, H, p, snapA, snapB, part } = frame;
  const angle = Math.PI * TEASE.inOutBack(p, 1.1);
  // At a quarter turn the picture stands edge on, and there the two can be swapped unseen. B is
  // drawn half a turn back, so 0.75 π becomes -0.25 π, and it ends flat at 0 instead of mirrored.
  const front = angle < Math.PI / 2;
  fillFrame(frame, BEHIND);
  aboutCentre(frame, 1 - 0.16 * Math.sin(Math.PI * p), 0, () => {
    _rotY(g, front ? snapA() : snapB(), part(0, 0, W, H), [0, 0, W, H], {
      angle: front ? angle : angle - Math.PI,
      pivot: 0.5,
      camera: 1.8 * W,
      dark: 0.7,
      slices: LARGE_TURN_SLICES,
    });
  });
}

function door(frame: LookFrame): void {
  const { g, W, H, p, drawB, snapA, part } = frame;
  const settled = TEASE.outCubic(p);
  aboutCentre(frame, 1.1 - 0.1 * settled, 0, drawB);
  fillFrame(frame, '#000', 0.6 * (1 - settled));
  // The turn ends at 1.62, a little more than the quarter turn of 1.571. So the door surely gets
  // past the edge-on position, where drawing it stops and B stands alone.
  const angle = 1.62 * TEASE.inOutBack(phase(p, 0, 0.95), 0.6);
  if (angle >= Math.PI / 2) return;
  _rotY(g, snapA(), part(0, 0, W, H), [0, 0, W, H], {
    angle,
    pivot: 0,
    camera: 1.4 * W,
    dark: 0.8,
    slices: LARGE_TURN_SLICES,
  });
}

function tiles(frame: LookFrame): void {
  const { g, W, H, p, snapA, snapB, part } = frame;
  const columns = 8;
  // Keeps the tiles roughly square: a frame of 1920 by 1080 gives 4.5, rounded to 5 rows. Very
  // wide frames still get 3.
  const rows = Math.max(3, Math.round((columns * H) / W));
  const [w, h] = [W / columns, H / rows];
  const [front, back] = [snapA(), snapB()];
  fillFrame(frame, BEHIND);
  for (let row = 0; row < rows; row++) {
    for (let column = 0; column < columns; column++) {
      const wave = ((column + row) / (columns + rows - 2)) * 0.5;
      // The wave runs diagonally from the top left, roughened by chance. The limit of 0.53 plus a
      // turn of 0.45 makes 0.98, so the last tile lies flat before the end.
      const delay = clamp(wave + 0.06 * (rnd(column, row) - 0.5), 0, 0.53);
      const progress = phase(p, delay, 0.45);
      const [x, y] = [column * w, row * h];
      // Tiles that wait or have finished lie flat and don't need the costly drawing in slices.
      if (progress === 0 || progress === 1) {
        drawPiece(frame, progress === 0 ? front : back, x, y, w, h);
        continue;
      }
      const angle = Math.PI * TEASE.inOutBack(progress, 0.9);
      const turned = angle >= Math.PI / 2;
      _rotY(g, turned ? back : front, part(x, y, w, h), [x, y, w, h], {
        angle: turned ? angle - Math.PI : angle,
        pivot: 0.5,
        camera: 1.2 * W,
        dark: 0.8,
        slices: 10,
      });
    }
  }
}

function spring(frame: LookFrame): void {
  const { g, W, H, p, u, drawA, drawB, snapB } = frame;
  const way = TEASE.spring(p);
  // The slope of the spring, measured over a short span around p. It drives both the stretch and
  // the blur, so they fade as the spring comes to rest.
  const speed = Math.abs(TEASE.spring(p + 0.01) - TEASE.spring(p - 0.01)) / 0.02;
  // The spring swings past 1. B follows it, but A must not sink further or brighten again.
  const sunk = clamp(way, 0, 1);
  fillFrame(frame, BEHIND);
  moved(frame, -0.03 * sunk * W, 0, 1 - 0.08 * sunk, 1 - 0.08 * sunk, () => {
    drawA();
    fillFrame(frame, '#000', 0.5 * sunk);
  });
  const left = (1 - way) * W;
  // While B has swung past its place `left` is negative, and there is no free edge to cast a
  // shadow.
  if (left > 1) {
    const reach = 70 * u;
    g.fillStyle = edgeShadow(frame, 0.5, left - reach, 0, left, 0);
    g.fillRect(left - reach, 0, reach, H);
  }
  const stretch = clamp(0.018 * speed, 0, 0.12);
  const blur = 0.9 * speed;
  moved(frame, left, 0, 1 + stretch, 1 - 0.5 * stretch, () => {
    // The limit is compared before scaling by `u`, so the choice is the same at each preview size.
    // A speed of 2 gives 1.8 and is blurred; at 1.7 it is 1.53 and B is drawn sharp.
    if (blur > LEAST_BLUR) drawBlurred(frame, snapB(), blur * u, { softSides: true, finest: RUSHING_RADIUS });
    else drawB();
  });
}

function cards(frame: LookFrame): void {
  const { g, W, H, p, u, drawA, drawB } = frame;
  const roundness = 34 * u;
  const away = TEASE.outCubic(phase(p, 0, 0.8));
  const scale = 1 - 0.14 * away;
  fillFrame(frame, '#0d0d10');
  moved(frame, 0, -0.04 * H * away, scale, scale, () =>
    clippedTo(
      g,
      () => g.roundRect(0, 0, W, H, (roundness * away) / scale),
      () => {
        drawA();
        fillFrame(frame, '#000', 0.5 * away);
      },
    ),
  );
  const progress = phase(p, 0.12, 0.88);
  if (progress === 0) return;
  // Runs from 1 to 0 and drives both the position and the corners, so the new card is square
  // exactly when it fills the frame.
  const left = 1 - TEASE.outQuint(progress);
  const top = 1.02 * H * left;
  const reach = 90 * u;
  g.fillStyle = edgeShadow(frame, 0.55, 0, top - reach, 0, top);
  g.fillRect(0, top - reach, W, reach);
  shifted(g, 0, top, () => clippedTo(g, () => g.roundRect(0, 0, W, H, roundness * left), drawB));
}

const STRIPES = 9;

function stripes(frame: LookFrame): void {
  const { g, W, H, p, drawB, snapA, part } = frame;
  aboutCentre(frame, 1.08 - 0.08 * TEASE.outCubic(p), 0, drawB);
  const source = snapA();
  for (let i = 0; i < STRIPES; i++) {
    // The last stripe starts at 0.35 and takes 0.6, so it is gone at p = 0.95.
    const progress = phase(p, (0.35 * i) / (STRIPES - 1), 0.6);
    const x = inWholePixels(g, (i * W) / STRIPES);
    // Measured from one rounded edge to the next. Rounding the width by itself could leave gaps or
    // overlaps between stripes.
    const width = inWholePixels(g, ((i + 1) * W) / STRIPES) - x;
    // Each stripe pulls back a little before it leaves, the even ones downwards and the odd ones
    // upwards.
    const y = TEASE.inBack(progress, 1.6) * 1.05 * H * (i % 2 === 0 ? 1 : -1);
    if (Math.abs(y) >= H) continue;
    shifted(g, x, y, () => {
      g.drawImage(source, ...part(x, 0, width, H), 0, 0, width, H);
      g.fillStyle = `rgba(0,0,0,${0.3 * progress})`;
      g.fillRect(0, 0, width, H);
    });
  }
}

function punch(frame: LookFrame): void {
  const { p, snapActive } = frame;
  const force = TEASE.inExpo(p < 0.5 ? 2 * p : 2 * (1 - p));
  // The angle changes its sign at the middle, where the force peaks: the first half turns away
  // from level, the second comes back to it from the other side.
  const angle = p < 0.5 ? 0.12 * force : -0.12 * force;
  const source = snapActive();
  const growth = force > 0.02 ? 0.045 * force : 0;
  aboutCentre(frame, 1 + 1.6 * force, angle, () => drawRushing(frame, source, 7, growth, 0.16 * force));
  // The fourth power keeps the white to the very peak: at a force of 0.5 its alpha is only about
  // 0.02.
  if (force > 0.3) fillFrame(frame, '#fff', 0.35 * force ** 4);
}

export const MOVING = { flip, door, tiles, spring, cards, stripes, punch } satisfies Looks;
