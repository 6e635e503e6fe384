// Transitions that hide the cut behind a drawn thing or a burst of motion graphics.
import { surfPx } from '../../../base/surface';
import { _rnd } from '../../effects/random';
import { splitColours } from '../../motion/split-colours';
import type { LookFrame, Looks } from '../look';
import { aboutCentre, clippedTo, fillFrame } from '../tools/drawing';
import { phase, TEASE } from '../tools/easing';
import { fillRaised, polygon, shadowReach } from '../tools/shapes';
import { _drawClapper, traceStripes } from './clapper';
import { _drawWheel } from './wheel';

/** Brightest at the progress `at`, and gone within `reach` on both sides. */
function flash(frame: LookFrame, at: number, reach: number, alpha: number): void {
  // Falls off in a straight line from `at`. The flash of `clapper` peaks at p = 0.47 with a reach
  // of 0.07, so at p = 0.505 half of its alpha is left: 0.85 * 0.5 = 0.425.
  const light = 1 - Math.abs(frame.p - at) / reach;
  if (light > 0) fillFrame(frame, '#fff', alpha * light);
}

const PUFFS = 26;
const SPEED_LINES = 9;

function wheel({ g, W, H, p, u, drawA, drawB }: LookFrame): void {
  const R = 0.36 * H;
  // The centre runs from 1.3 radii left of the frame to 1.3 radii right of it, so the wheel itself
  // is out of sight at both ends.
  const x = -1.3 * R + TEASE.inOutCubic(p) * (W + 2.6 * R);
  const y = 0.6 * H;
  drawA();
  // B is uncovered up to the wheel's centre. As long as that is left of the frame there is nothing
  // to uncover.
  if (x > 0) clippedTo(g, () => g.rect(0, 0, x, H), drawB);

  // The dust hides the edge between the clips.
  const [from, to] = [x - 3.2 * R, x + 0.9 * R];
  const trail = g.createLinearGradient(from, 0, to, 0);
  trail.addColorStop(0, 'rgba(70,60,50,0)');
  trail.addColorStop(0.62, 'rgba(70,60,50,0.55)');
  // This darkest stop has to lie on the edge between the clips: 0.78 of the trail's 4.1 R is 3.2
  // R, which is just the distance from `from` to `x`. Whoever changes the ends of the trail must
  // move the stop too.
  trail.addColorStop(0.78, 'rgba(40,34,28,0.97)');
  trail.addColorStop(1, 'rgba(40,34,28,0)');
  g.fillStyle = trail;
  g.fillRect(from, 0, to - from, H);
  for (let i = 0; i < PUFFS; i++) {
    // The seeds depend on the puff alone and not on the progress, so a puff keeps its place behind
    // the wheel. Steps of 7 keep the seeds of neighbouring puffs apart.
    const [r1, r2, r3] = [1, 2, 3].map((n) => _rnd(7 * i + n)) as [number, number, number];
    // `r1` acts as the puff's age. The larger it is, the farther the puff lies behind the wheel,
    // and the higher, wider and fainter it gets.
    const puffX = x - R * (0.4 + 2.8 * r1);
    const puffY = y + R * (0.2 + 0.9 * r2) - 0.6 * R * r1;
    const radius = R * (0.18 + 0.32 * r3) * (0.6 + r1);
    const puff = g.createRadialGradient(puffX, puffY, 0, puffX, puffY, radius);
    puff.addColorStop(0, `rgba(160,140,115,${0.42 * (1 - 0.6 * r1)})`);
    puff.addColorStop(1, 'rgba(160,140,115,0)');
    g.fillStyle = puff;
    g.fillRect(puffX - radius, puffY - radius, 2 * radius, 2 * radius);
  }

  g.strokeStyle = 'rgba(255,255,255,0.55)';
  g.lineCap = 'round';
  for (let i = 0; i < SPEED_LINES; i++) {
    const lineY = y - 0.9 * R + 1.8 * R * _rnd(i + 40);
    g.lineWidth = (2 + 5 * _rnd(i + 80)) * u;
    g.beginPath();
    // The lines end just behind the rim, at 1.05 R, and reach back from there by 1.2 R or more.
    g.moveTo(x - 1.05 * R - R * (1.2 + 2 * _rnd(i + 60)), lineY);
    g.lineTo(x - 1.05 * R, lineY);
    g.stroke();
  }
  // Faint copies trail behind the wheel, the farthest first so that nearer ones cover it. They are
  // turned back as well as moved back, which smears the spokes.
  for (const j of [3, 2, 1]) _drawWheel(g, x - 0.12 * j * R, y, R, x / R - 0.25 * j, 0.18);
  // A wheel of radius R that rolls the distance x without slipping turns by x / R radians, so turn
  // and travel can't drift apart.
  _drawWheel(g, x, y, R, x / R, 1);
}

const ARM_OPEN = -0.55;

/**
 * The clapper pops up until p = 0.3, claps shut by 0.45, rests, and flies off upwards from 0.66.
 */
function clapper(frame: LookFrame): void {
  const { g, W, H, p, u, drawActive } = frame;
  const width = Math.min(0.5 * W, 0.95 * H);
  const height = 0.62 * width;
  // The easing first goes slightly below 0, so the clapper dips down and tilts the other way
  // before it shoots up.
  const leaving = p > 0.66 ? TEASE.inBack((p - 0.66) / 0.34, 1.8) : 0;
  // The pop starts from a size of 0, and a transform scaled to 0 can't be inverted; hence the
  // lower limit.
  const scale = p < 0.3 ? Math.max(0.001, TEASE.outBack(p / 0.3, 2.2)) : 1 + 0.2 * leaving;
  const arm = p < 0.45 ? ARM_OPEN * (1 - TEASE.inExpo((p - 0.3) / 0.15)) : 0;
  drawActive();
  fillFrame(frame, '#000', 0.6 * Math.sin(Math.PI * p));
  g.save();
  g.translate(W / 2, H / 2 + 0.1 * height - 1.3 * H * leaving);
  g.rotate(-0.5 * leaving);
  g.scale(scale, scale);
  _drawClapper(g, width, height, arm, u);
  g.restore();
  // Lit from p = 0.40 to 0.54 and brightest just after the arm has shut at 0.45, so it reads as
  // the clap and also brightens the middle of the transition.
  flash(frame, 0.47, 0.07, 0.85);
}

/**
 * `height` is the place of the tape's centre as a share of the frame's height, and `direction` is
 * 1 for a tape that moves to the right. The later tape lies on top.
 */
const TAPES = [
  { angle: -0.26, height: 0.42, direction: 1 },
  { angle: 0.22, height: 0.6, direction: -1 },
];

function tape({ g, W, H, p, u, D, drawA, drawB }: LookFrame): void {
  const mix = phase(p, 0.4, 0.2);
  drawA();
  if (mix > 0) drawB(mix);
  const thick = 0.24 * H;
  const length = 1.3 * D;
  const blur = 24 * u;
  // They start and end so far outside that their shadows are hidden too.
  const way = W + length + 2 * shadowReach(blur);
  const [left, top] = [-length / 2, -thick / 2];
  TAPES.forEach(({ angle, height, direction }, i) => {
    // The first tape moves from p = 0 to 0.8, the second from 0.1 to 0.9. The clips blend between
    // 0.4 and 0.6, while both tapes are on their way.
    const progress = TEASE.inOutCubic(phase(p, 0.1 * i, 0.8));
    g.save();
    g.translate(W / 2 + (progress - 0.5) * way * direction, height * H);
    g.rotate(angle);
    // The same outline serves the raised yellow fill and the clip of the stripes, so the stripes
    // end exactly at the tape's edge.
    const trace = () => g.rect(left, top, length, thick);
    g.beginPath();
    trace();
    fillRaised(g, '#ffd400', 0.5, blur);
    clippedTo(g, trace, () => {
      g.fillStyle = '#111';
      g.beginPath();
      traceStripes(g, left, -left, top, -top, 1.1 * thick);
      g.fill();
    });
    g.fillStyle = 'rgba(0,0,0,0.35)';
    g.fillRect(left, top, length, 0.08 * thick);
    g.fillRect(left, -top - 0.08 * thick, length, 0.08 * thick);
    g.restore();
  });
}

const BOLT_POINTS = 10;
/**
 * Drawn from wide to narrow, so that the white core ends up on top. The stroke without glow must
 * stay last: it turns the shadow colour off and nothing turns it on again.
 */
const BOLT_STROKES = [
  { width: 26, color: 'rgba(120,190,255,0.55)', glow: 50 },
  { width: 9, color: 'rgba(220,240,255,0.95)', glow: 24 },
  { width: 3, color: '#fff', glow: 0 },
];

function lightning(frame: LookFrame): void {
  const { g, W, H, p, u, drawA, drawB, snapA } = frame;
  // A zigzag from the top to the bottom, with odd points right of the middle and even ones left.
  // The ends swing only a fifth as far. The seeds don't depend on the progress, so the bolt keeps
  // its shape and the picture tears along the very line that was drawn.
  const bolt = Array.from({ length: BOLT_POINTS }, (_, i) => {
    const end = i === 0 || i === BOLT_POINTS - 1;
    const side = (i % 2 === 1 ? 1 : -1) * (end ? 0.2 : 1);
    return [W * (0.5 + side * (0.03 + 0.05 * _rnd(i + 3))), (H * i) / (BOLT_POINTS - 1)] as const;
  });
  // The picture starts to open at p = 0.24, after the bolt has reached the bottom at 0.22.
  const open = TEASE.inCubic(phase(p, 0.24, 0.7));
  if (open === 0) drawA();
  else {
    drawB();
    const source = snapA();
    for (const side of [-1, 1]) {
      const border = side < 0 ? 0 : W;
      g.save();
      g.translate(side * 0.62 * W * open, 0);
      // Both halves are cut along the same points, so they fit together without a gap as long as
      // `open` is near 0. The shift is applied outside the rotation and therefore stays
      // horizontal.
      aboutCentre(frame, 1, side * 0.12 * open, () =>
        clippedTo(
          g,
          () => polygon(g, [[border, 0], ...bolt, [border, H]]),
          () => {
            g.drawImage(source, 0, 0, W, H);
            // Inside the clip, so that only the half of A darkens and not B behind it.
            fillFrame(frame, '#000', 0.4 * open);
          },
        ),
      );
      g.restore();
    }
  }

  const strike = phase(p, 0, 0.22);
  const glow = strike * (1 - phase(p, 0.3, 0.3));
  if (glow <= 0.01) return;
  g.save();
  g.globalAlpha = glow;
  g.lineCap = 'round';
  g.lineJoin = 'miter';
  g.shadowColor = '#7fc4ff';
  g.beginPath();
  // The bolt grows point by point: at a strike of 0.35 it has ceil(3.5) + 1 = 5 points. Beyond 0.8
  // the count exceeds the ten points, which `slice` tolerates. On an empty path the first `lineTo`
  // acts as a `moveTo`.
  for (const [x, y] of bolt.slice(0, Math.ceil(10 * strike) + 1)) g.lineTo(x, y);
  for (const { width, color, glow: reach } of BOLT_STROKES) {
    g.strokeStyle = color;
    g.lineWidth = width * u;
    // A canvas doesn't apply its transform to the shadow's blur, so the reach has to be converted.
    g.shadowBlur = surfPx(g, reach * u);
    if (reach === 0) g.shadowColor = 'transparent';
    g.stroke();
  }
  g.restore();
  fillFrame(frame, '#dbeeff', 0.5 * glow * (1 - 0.5 * strike));
}

const CONFETTI = ['#ff2d55', '#ffd400', '#00d5b0', '#3d8bff', '#ffffff', '#ff8a00'];
const PIECES = 320;

function confetti({ g, W, H, p, u, drawA, drawB }: LookFrame): void {
  const mix = phase(p, 0.38, 0.24);
  drawA();
  if (mix > 0) drawB(mix);
  for (let i = 0; i < PIECES; i++) {
    const random = (n: number) => _rnd(11 * i + n);
    // Each piece has its own delay, taken from its seed. Before its shot `t` isn't positive, and
    // it is skipped.
    const t = 1.2 * (p - 0.2 * random(1));
    if (t <= 0) continue;
    const cannon = [
      { x: 0.05, direction: 1 },
      { x: 0.95, direction: -1 },
      { x: 0.5, direction: 1.6 * (random(8) - 0.5) },
    ][i % 3];
    const x = (cannon.x + cannon.direction * (0.2 + 0.75 * random(2)) * t) * W;
    // A throw: up at a fixed speed, down with the square of the time. With random(3) = 0.5 the
    // speed is 2.15, and the piece turns at t = 2.15 / 5.8 = 0.37, about 0.65 H below the top
    // edge.
    const y = (1.05 - (1.5 + 1.3 * random(3)) * t + 2.9 * t * t) * H;
    const size = (22 + 40 * random(4)) * u;
    // A margin of a whole `size` is enough at any angle, because the corners lie only about 0.6
    // `size` from the centre.
    if (x < -size || x > W + size || y < -size || y > H + size) continue;
    g.save();
    g.translate(x, y);
    g.rotate(6 * random(5) + 22 * t * (random(6) - 0.5));
    // It flutters: it flips over and over.
    g.scale(1, Math.cos(t * (6 + 10 * random(7))));
    g.fillStyle = CONFETTI[i % CONFETTI.length]!;
    g.fillRect(-size / 2, -0.32 * size, size, 0.64 * size);
    g.restore();
  }
}

function filmstrip(frame: LookFrame): void {
  const { g, W, H, p, snapA, snapB } = frame;
  // Rises to 1 by p = 0.22 and returns to 0 from 0.78 on, so both ends show a picture that fills
  // the frame.
  const small = TEASE.inOutCubic(phase(p, 0, 0.22)) * (1 - TEASE.inOutCubic(phase(p, 0.78, 0.22)));
  const scale = 1 - 0.26 * small;
  const [w, h] = [scale * W, scale * H];
  const pitch = w + 0.05 * W * small;
  // At p = 1 `small` is 0, so `pitch` is W and x is -W: A has just left and B stands exactly at 0.
  const x = (W - w) / 2 - TEASE.inOutCubic(phase(p, 0.2, 0.6)) * pitch;
  const margin = (H - h) / 2;
  fillFrame(frame, '#0c0c0e');
  if (margin > 4) {
    const holeWidth = 0.42 * margin;
    const step = 2.1 * holeWidth;
    g.fillStyle = '#e9e4da';
    g.beginPath();
    // The holes move with the strip.
    for (let hole = (x % step) - step; hole < W + step; hole += step) {
      for (const y of [0.25 * margin, H - 0.75 * margin]) {
        g.roundRect(hole, y, holeWidth, 0.5 * margin, 0.25 * holeWidth);
      }
    }
    g.fill();
  }
  // A picture is only fetched while part of it is inside the frame.
  if (x + w > 0) g.drawImage(snapA(), x, margin, w, h);
  if (x + pitch < W) g.drawImage(snapB(), x + pitch, margin, w, h);
}

/** A push that builds up slowly to the middle and calms down fast. */
const impact = (p: number): number =>
  p < 0.5 ? TEASE.inCubic(2 * p) : 1 - TEASE.outCubic(phase(p, 0.5, 0.5));

const RAYS = 110;

function speedLines(frame: LookFrame): void {
  const { g, W, H, p, D, drawActive } = frame;
  const force = impact(p);
  aboutCentre(frame, 1 + 0.28 * force, 0, drawActive);
  if (force > 0.01) {
    const far = 0.6 * D;
    // The rays are thrown anew at 30 steps of the progress and hold still in between, which makes
    // them flicker.
    const seed = Math.floor(30 * p);
    g.save();
    g.translate(W / 2, H / 2);
    // The rays share one path and one fill, so the white doesn't get denser where they overlap.
    g.beginPath();
    for (let i = 0; i < RAYS; i++) {
      const random = (n: number) => _rnd(7 * i + 131 * seed + n);
      const angle = (2 * Math.PI * (i + 0.8 * random(1))) / RAYS;
      const width = 2 * Math.PI * (0.004 + 0.012 * random(3));
      const at = (radius: number, turn: number) =>
        [radius * Math.cos(angle + turn), radius * Math.sin(angle + turn)] as const;
      // The tips move inwards as the force grows: at full force they lie at 0.65 of their resting
      // radius.
      const tip = far * (0.42 + 0.4 * random(2)) * (1 - 0.35 * force);
      polygon(g, [at(tip, 0), at(far, -width), at(far, width)]);
    }
    g.fillStyle = `rgba(255,255,255,${0.92 * Math.min(1, 1.3 * force)})`;
    g.fill();
    const rim = g.createRadialGradient(0, 0, 0.35 * far, 0, 0, far);
    rim.addColorStop(0, 'rgba(0,0,0,0)');
    rim.addColorStop(1, `rgba(0,0,0,${0.45 * force})`);
    g.fillStyle = rim;
    g.fillRect(-W / 2, -H / 2, W, H);
    g.restore();
  }
  flash(frame, 0.5, 0.07, 0.95);
}

const TORN_BANDS = 6;

function rgbSplit(frame: LookFrame): void {
  const { g, W, H, p, drawActive, snapActive, part } = frame;
  const force = impact(p);
  // Too weak to be seen, up to about p = 0.136, so the cost of splitting the colours is saved.
  if (force < 0.02) {
    drawActive();
    return;
  }
  const source = snapActive();
  const moment = Math.floor(40 * p);
  const jitter = (n: number) => 2 * force * (_rnd(3 * moment + n) - 0.5);
  const scale = 1 + 0.12 * force;
  // Measured in the pixels of the picture. Dividing by the scale cancels the enlargement, so at
  // full force the distance on the frame is 0.034 of its width. The enlargement leaves 0.06 W on
  // each side, more than this and the jitter of 0.012 W together.
  const apart = (0.034 * source.width * force) / scale;
  const split = splitColours(source, apart, 0.25 * apart);
  g.save();
  g.translate(0.012 * W * jitter(1), 0.012 * H * jitter(2));
  // Enlarged so far that no edge shows.
  aboutCentre(frame, scale, 0, () => g.drawImage(split, 0, 0, W, H));
  g.restore();
  // Only near the peak, between about p = 0.41 and 0.59.
  if (force > 0.55) {
    for (let i = 0; i < TORN_BANDS; i++) {
      const random = (n: number) => _rnd(13 * i + 7 * moment + n);
      const y = random(1) * H;
      const band = H * (0.015 + 0.05 * random(2));
      g.drawImage(source, ...part(0, y, W, band), 0.12 * W * force * (random(3) - 0.5), y, W, band);
    }
  }
  flash(frame, 0.5, 0.05, 0.85);
}

export const ILLUSTRATED = {
  wheel,
  clapper,
  tape,
  lightning,
  confetti,
  filmstrip,
  speedLines,
  rgbSplit,
} satisfies Looks;
