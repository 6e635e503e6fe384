// Draws a clip's overlay: snow, fire, a viewfinder and the like. Every frame depends on its time alone.
import type { Clip } from '../../model/types';
import { intensityOf } from '../effects/intensity';
import type { Ctx } from '../types';
import { bokeh, dust, fireflies, fog, stars } from './drifting';
import { confetti, petals, rain, snow } from './falling';
import { fireworks, lensflare, lightleak } from './lights';
import { bubbles, fire, hearts, smoke, sparks } from './rising';
import type { Overlay } from './scene';
import { comicdots, matrixrain, rec } from './screens';

const overlays = new Map<string, Overlay>(
  Object.entries({
    snow,
    rain,
    bokeh,
    sparks,
    confetti,
    bubbles,
    lightleak,
    hearts,
    stars,
    fireflies,
    petals,
    fog,
    rec,
    fire,
    fireworks,
    lensflare,
    comicdots,
    dust,
    smoke,
    matrixrain,
  }),
);

/** `time` in seconds of the timeline; the overlay lies around the origin, `dw` × `dh` project pixels large. */
export function _drawParticles(g: Ctx, ov: Clip['overlayFx'], time: number, dw: number, dh: number): void {
  const overlay = overlays.get(ov.type);
  if (!overlay) return;
  g.save();
  g.filter = 'none';
  overlay({ g, t: time, amount: intensityOf(ov), dw, dh });
  g.restore();
}
