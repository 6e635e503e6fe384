// The plain transitions: dissolves, slides, shaped reveals, zooms, turns and blurs.
import { surfScale, workBuffer } from '../../../base/surface';
import type { Look, LookFrame, Looks } from '../look';
import { drawBlurred } from '../tools/blurred';
import { aboutCentre, clippedTo, fillFrame, inWholePixels, shifted } from '../tools/drawing';
import { phase } from '../tools/easing';

const BLIND_SLATS = 8;
const LEAST_STRETCH = 0.001;

/** Pushes the first clip out towards one side, -1 or 1 along an axis, while the second follows. */
const slide =
  (x: number, y: number): Look =>
  ({ g, W, H, ease, drawA, drawB }) => {
    shifted(g, x * ease * W, y * ease * H, drawA);
    shifted(g, x * (ease - 1) * W, y * (ease - 1) * H, drawB);
  };

/** The second clip appears inside an outline that grows over the first. */
const reveal =
  (trace: (frame: LookFrame) => void): Look =>
  (frame) => {
    frame.drawA();
    clippedTo(
      frame.g,
      () => trace(frame),
      () => frame.drawB(),
    );
  };

const through =
  (color: string): Look =>
  (frame) => {
    frame.drawActive();
    fillFrame(frame, color, frame.k);
  };

const blocks = workBuffer();

function pixelate({ g, W, H, k, drawActive, snapActive }: LookFrame): void {
  const count = (length: number) => Math.max(8, Math.round(length / (1 + 45 * k)));
  const [w, h] = [count(W), count(H)];
  if (w >= W && h >= H) {
    drawActive();
    return;
  }
  const small = blocks(w, h);
  // Less would skip most pixels, and the blocks would flicker.
  small.imageSmoothingQuality = 'high';
  small.drawImage(snapActive(), 0, 0, w, h);
  // Blocks smaller than the surface's own pixels would only make it rough.
  g.imageSmoothingEnabled = w > W * surfScale(g);
  g.drawImage(small.canvas, 0, 0, W, H);
}

const mix = workBuffer();

/** Each clip's picture at a scale and turned by an angle; one dissolves into the other without getting darker. */
function dissolve(frame: LookFrame, a: Pose, b: Pose): void {
  const { g, W, H, ease, snapA, snapB } = frame;
  const pictureA = snapA();
  const { width, height } = pictureA;
  const layer = mix(width, height);
  layer.scale(width / W, height / H);
  layer.globalCompositeOperation = 'lighter';
  const draw = (picture: HTMLCanvasElement, { scale, angle = 0 }: Pose, alpha: number) => {
    layer.globalAlpha = alpha;
    aboutCentre({ g: layer, W, H }, scale, angle, () => layer.drawImage(picture, 0, 0, W, H));
  };
  draw(pictureA, a, 1 - ease);
  draw(snapB(), b, ease);
  g.drawImage(layer.canvas, 0, 0, W, H);
}

interface Pose {
  scale: number;
  /** Radians, clockwise. */
  angle?: number;
}

/** The least scale at which a frame turned by up to this angle, 0..π, leaves no corner empty. */
function coveringScale({ W, H }: LookFrame, angle: number): number {
  const [short, long] = [Math.min(W, H), Math.max(W, H)];
  // From here on the diagonal is enough for every angle; following each one would pump.
  const turned = Math.min(angle, Math.PI - angle, Math.atan(long / short));
  return Math.cos(turned) + (long / short) * Math.sin(turned);
}

/** Width of the gap between the two clips of a whip pan, in frame widths. */
const WHIP_GAP = 0.2;

const pan = workBuffer();

/** What the camera passes: the first clip, a gap that mirrors the clips' edges, and the second clip. */
function panned({ W, H, ease, snapA, snapB, part }: LookFrame): HTMLCanvasElement {
  const pictureA = snapA();
  const { width, height } = pictureA;
  const layer = pan(width, height);
  layer.scale(width / W, height / H);
  layer.translate(inWholePixels(layer, -(1 + WHIP_GAP) * ease * W), 0);
  const edge = (WHIP_GAP / 2) * W;
  const mirrored = (picture: HTMLCanvasElement, from: number, x: number) => {
    layer.save();
    layer.translate(x + edge, 0);
    layer.scale(-1, 1);
    layer.drawImage(picture, ...part(from, 0, edge, H), 0, 0, edge, H);
    layer.restore();
  };
  layer.drawImage(pictureA, 0, 0, W, H);
  mirrored(pictureA, W - edge, W);
  const pictureB = snapB();
  mirrored(pictureB, 0, W + edge);
  layer.drawImage(pictureB, W + 2 * edge, 0, W, H);
  return layer.canvas;
}

/**
 * The crossfade also stands in for transitions that nobody knows. The export mixes plain films by `crossfadeAt` of
 * `../frame.ts`, which must say the same.
 */
export const BASIC = {
  fade({ ease, drawA, drawB }) {
    drawA(1 - ease);
    drawB(ease);
  },
  black: through('#000'),
  white: through('#fff'),
  'slide-left': slide(-1, 0),
  'slide-right': slide(1, 0),
  'slide-up': slide(0, -1),
  'slide-down': slide(0, 1),
  wipe: reveal(({ g, W, H, ease }) => g.rect(0, 0, ease * W, H)),
  barn: reveal(({ g, W, H, ease }) => g.rect((W - ease * W) / 2, 0, ease * W, H)),
  blinds: reveal(({ g, W, H, ease }) => {
    const slat = H / BLIND_SLATS;
    for (let i = 0; i < BLIND_SLATS; i++) g.rect(0, i * slat, W, ease * slat);
  }),
  iris: reveal(({ g, W, H, ease, D }) => g.arc(W / 2, H / 2, (ease * D) / 2, 0, 2 * Math.PI)),
  diamond: reveal(({ g, W, H, ease }) => {
    const r = (ease * (W + H)) / 1.4;
    g.moveTo(W / 2, H / 2 - r);
    g.lineTo(W / 2 + r, H / 2);
    g.lineTo(W / 2, H / 2 + r);
    g.lineTo(W / 2 - r, H / 2);
  }),
  clock: reveal(({ g, W, H, ease, D }) => {
    g.moveTo(W / 2, H / 2);
    g.arc(W / 2, H / 2, D, -Math.PI / 2, (2 * ease - 0.5) * Math.PI);
  }),
  zoom(frame) {
    dissolve(frame, { scale: 1 + frame.ease }, { scale: 1 });
  },
  spin(frame) {
    const { ease } = frame;
    const pose = (turned: number, angle: number): Pose => ({
      scale: Math.max(1 + 0.6 * turned, coveringScale(frame, Math.abs(angle))),
      angle,
    });
    dissolve(frame, pose(ease, ease * Math.PI), pose(1 - ease, (ease - 1) * Math.PI));
  },
  stretch({ g, W, ease, drawA, drawB }) {
    const squeezed = (x: number, width: number, draw: () => void) => {
      g.save();
      g.translate(x, 0);
      g.scale(Math.max(LEAST_STRETCH, width), 1);
      draw();
      g.restore();
    };
    // Between whole pixels the seam would let the tracks below through.
    const seam = inWholePixels(g, (1 - ease) * W);
    squeezed(0, seam / W, drawA);
    squeezed(seam, 1 - seam / W, drawB);
  },
  whip(frame) {
    drawBlurred(frame, panned(frame), 18 * frame.k);
  },
  blur(frame) {
    const { g, p, k, snapA, snapB } = frame;
    const mixed = phase(p, 0.42, 0.16);
    if (mixed < 1) drawBlurred(frame, snapA(), 26 * k);
    if (mixed === 0) return;
    g.globalAlpha = mixed;
    drawBlurred(frame, snapB(), 26 * k);
  },
  flash(frame) {
    const { k, drawActive } = frame;
    aboutCentre(frame, 1 + 0.12 * k, 0, drawActive);
    fillFrame(frame, '#fff', k ** 1.4);
  },
  pixel: pixelate,
} satisfies Looks;
