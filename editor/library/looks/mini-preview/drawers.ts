// Draws what an effect or a transition does, with the compositor's own code, as one small frame.
import { clamp, radians } from '../../../base/values/numbers';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { GLIDE_SECONDS } from '../../../preview/motion/motion';
import { Preview } from '../../../preview/preview';
import { Transitions } from '../../../preview/transitions/transitions';
import type { Ctx, FrameProvider } from '../../../preview/types';
import { PH, PW, sampleA, sampleB } from './scenes';

/** Draws onto a surface of PW × PH. `phase` runs from 0 to 1; a still may gather several moments. */
export type Drawer = (g: Ctx, phase: number, isStill: boolean) => void;

/** Seconds of one round of a badge that moves. */
export const LOOP = 2.4;

/** The film's frame, in which effects count their lengths. */
const FILM_W = 1920;
const FILM_H = 1080;
const toFilm = (g: Ctx): void => g.scale(PW / FILM_W, PH / FILM_H);

const isOff = (id: string): boolean => !id || id === 'none';

const drawPlain: Drawer = (g) => g.drawImage(sampleA(), 0, 0);

export const filterDraw =
  (filter: string): Drawer =>
  (g) => {
    g.filter = filter || 'none';
    g.drawImage(sampleA(), 0, 0);
  };

/** These show on a single frame; the others only move the picture. */
const PIXEL_FX = new Set(['glitch', 'rgb', 'grain', 'vhslines', 'mirror', 'strobe']);

/** Seconds at which the still shows what comes and goes. */
const SEEN_AT = new Map([
  ['glitch', 0.9],
  ['strobe', 1.4],
  ['fireworks', 1.5],
]);

/** Movements of a few pixels of a film would be none on a badge. */
const AMP_MOVE = 3.4;
const AMP_ROT = 2.4;
const AMP_ZOOM = 1.8;
/** The same goes for shifted colours, grain and particles. */
const AMP_PIXELS = 3;
const AMP_PARTICLES = 4;
/** The sample is drawn larger than the frame, so that no border shows while it moves. */
const OVERSCAN = 1.4;

/** A badge shows their whole round, faster than the film. */
const CAMERA_MOVES = new Set(['glidex', 'glidey', 'driftdiag', 'dolly']);

const MOTION_INTENSITY = 0.8;

/** A trail of the movement: seconds and opacity. The last moment lies below, or it would hide the others. */
const TRAIL = [
  [1.2, 1],
  [0.72, 0.55],
  [0.24, 0.3],
] as const;

function drawMoved(g: Ctx, clip: Clip, time: number, opacity: number): void {
  const { dx, dy, rot, scale, alpha } = Preview._fxState(clip, time);
  const zoom = 1 + AMP_ZOOM * (scale - 1);
  g.save();
  toFilm(g);
  g.globalAlpha = alpha * opacity;
  g.translate(FILM_W / 2 + AMP_MOVE * dx, FILM_H / 2 + AMP_MOVE * dy);
  g.rotate(radians(AMP_ROT * rot));
  g.scale(zoom, zoom);
  const [dw, dh] = [FILM_W * OVERSCAN, FILM_H * OVERSCAN];
  Preview._drawWithFx(g, sampleA(), PW, PH, dw, dh, clip, clip.fx, time, 'none', opacity);
  g.restore();
}

export function motionDraw(id: string): Drawer {
  if (isOff(id)) return drawPlain;
  const isSeenAtOnce = PIXEL_FX.has(id);
  const intensity = MOTION_INTENSITY * (isSeenAtOnce ? AMP_PIXELS : 1);
  // As long as one round, in which a slow zoom over the whole clip shows too.
  const clip: Clip = { ...S.makeClip(null, 0, LOOP), fx: { type: id, intensity } };
  const pace = CAMERA_MOVES.has(id) ? GLIDE_SECONDS / LOOP : 1;
  return (g, phase, isStill) => {
    const time = (isStill && SEEN_AT.get(id)) || phase * LOOP;
    const moments = isStill && !isSeenAtOnce ? TRAIL : [[time, 1] as const];
    for (const [time, opacity] of moments) drawMoved(g, clip, time * pace, opacity);
  };
}

const OVERLAY_INTENSITY = 0.7;
/** Seconds of the overlay that one round shows. */
const OVERLAY_SECONDS = 4;

export const overlayDraw =
  (id: string): Drawer =>
  (g, phase, isStill) => {
    g.drawImage(sampleA(), 0, 0);
    if (isOff(id)) return;
    toFilm(g);
    g.translate(FILM_W / 2, FILM_H / 2);
    g.scale(AMP_PARTICLES, AMP_PARTICLES);
    const time = (isStill && SEEN_AT.get(id)) || phase * OVERLAY_SECONDS;
    const overlay = { type: id, intensity: OVERLAY_INTENSITY };
    Preview._drawParticles(g, overlay, time, FILM_W / AMP_PARTICLES, FILM_H / AMP_PARTICLES);
  };

/** Seconds of each of the two clips, and of the transition between them. */
const CLIP_SECONDS = 2;
const TRANSITION_SECONDS = 1.2;

const provider: FrameProvider = {
  mediaFor: ({ mediaId }) => ({ id: mediaId!, type: 'image', width: PW, height: PH }),
  getFrame: ({ mediaId }) => (mediaId === 'mpA' ? sampleA() : sampleB()),
};

export function transitionDraw(id: string): Drawer {
  if (isOff(id)) return drawPlain;
  const clip = (name: string, start: number): Clip => ({
    ...S.makeClip({ id: name, type: 'image' }, start, CLIP_SECONDS),
    id: name,
  });
  const [a, b] = [clip('mpA', 0), clip('mpB', CLIP_SECONDS)];
  const track = { ...S.makeTrack('video', 'mp'), id: 'mpTrack', clips: [a, b] };
  return (g, phase, isStill) => {
    const p = clamp(isStill ? (Transitions.byId(id)?.stillAt ?? 0.5) : phase, 0.02, 0.98);
    const time = CLIP_SECONDS + TRANSITION_SECONDS * p;
    // The next frame of the preview sets it again.
    Preview._fastActive = false;
    Preview._drawTransition(g, a, b, track, time, p, id, provider, PW, PH);
  };
}
