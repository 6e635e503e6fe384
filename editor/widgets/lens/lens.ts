// The magnifier: enlarges a part of the frame, or rings it, with a few words and an arrow.
import { withRoom } from '../core/painting';
import type { WidgetKind } from '../core/types';
import { callout } from './callout';
import { drawLens } from './draw';
import { lensPanel } from './panel';
import { dims, edgeAt, lensDefaults, readLens, unit } from './settings';

export const lens: WidgetKind = {
  group: 'point',
  ico: '🔍',
  place: 'c',
  dur: 5,
  perClip: ['source', 'tx', 'ty'],
  spot: ['tx', 'ty'],
  defaults: lensDefaults,
  text: {
    size: 54,
    font: 'Bahnschrift',
    stroke: '#000000',
    strokeW: 5,
    bold: true,
    shadowBlur: 0.16,
    shadowY: 0.05,
  },
  graphic: () => true,
  seesBelow: true,
  /** The words beside it would make it tiny. */
  sample: () => ({ label: '' }),
  paint: (g, t, options) => drawLens(g, t, readLens(t.widget), options),
  /** The lens stands in the middle, whatever lies beside it. */
  box(t) {
    const w = readLens(t.widget);
    const shape = dims(w);
    const ring = w.radius * w.ringW;
    const reach = [[shape.hx + ring, shape.hy + ring]];
    if (w.handle) {
      const u = unit(w.handleAng);
      const end = edgeAt(shape, u) + 1.25 * w.radius;
      reach.push(u.map((part) => Math.abs(part * end) + 0.12 * w.radius));
    }
    const words = callout(t, w);
    if (words) {
      const { u, tail, lx, ly, lw, lh } = words;
      reach.push([Math.abs(u[0] * tail), Math.abs(u[1] * tail)]);
      reach.push([Math.abs(lx) + lw / 2, Math.abs(ly) + lh / 2]);
    }
    const [x, y] = [0, 1].map((axis) => Math.max(...reach.map((one) => one[axis])));
    return withRoom({ w: 2 * x, h: 2 * y });
  },
  props: lensPanel,
};
