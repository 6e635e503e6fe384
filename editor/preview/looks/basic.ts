// The plain transitions: dissolves, slides, shaped reveals, zooms, turns and blurs.
import { surfScale, workBuffer } from '../../base/surface';
import { drawBlurred } from './blurred';
import { aboutCentre, clippedTo, fillFrame, shifted } from './drawing';
import type { Look, LookFrame } from './look';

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

/** The crossfade also stands in for transitions that nobody knows. */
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
    const { p, ease, drawA, drawB } = frame;
    if (p < 0.5) aboutCentre(frame, 1 + ease, 0, () => drawA(1 - ease));
    drawB(ease);
  },
  spin(frame) {
    const { ease, drawA, drawB } = frame;
    const left = 1 - ease;
    aboutCentre(frame, 1 + 0.6 * ease, ease * Math.PI, () => drawA(left));
    aboutCentre(frame, 1 + 0.6 * left, -left * Math.PI, () => drawB(ease));
  },
  stretch({ g, W, ease, drawA, drawB }) {
    const squeezed = (x: number, width: number, draw: () => void) => {
      g.save();
      g.translate(x, 0);
      g.scale(Math.max(LEAST_STRETCH, width), 1);
      draw();
      g.restore();
    };
    squeezed(0, 1 - ease, drawA);
    squeezed((1 - ease) * W, ease, drawB);
  },
  whip(frame) {
    const { W, ease, k, snapA, snapB } = frame;
    drawBlurred(frame, snapA(), 18 * k, -1.2 * ease * W, true);
    drawBlurred(frame, snapB(), 18 * k, 1.2 * (1 - ease) * W, true);
  },
  blur(frame) {
    const { g, p, k, snapActive, snapB } = frame;
    const active = snapActive();
    drawBlurred(frame, active, 26 * k);
    if (p < 0.42 || p > 0.58) return;
    g.globalAlpha = (p - 0.42) / 0.16;
    drawBlurred(frame, p < 0.5 ? snapB() : active, 26);
  },
  flash(frame) {
    const { k, drawActive } = frame;
    aboutCentre(frame, 1 + 0.12 * k, 0, drawActive);
    fillFrame(frame, '#fff', k ** 1.4);
  },
  pixel: pixelate,
} satisfies Record<string, Look>;
