// The box: a package with pictures on its sides that turns on a shining floor.
import { pictureKind } from '../core/pictures/kind';
import { angleAt } from '../core/space/turning';
import type { WidgetKind } from '../core/types';
import { drawBox } from './draw';
import { boxPanel } from './panel';
import { boxDefaults, diagonal, FACE_KEY, readBox, reflection } from './settings';

/** Around the box, in px. */
const MARGIN = 30;

/** Degrees at which a still sample stands. */
const SAMPLE = -32;

/** The room of the shadow below the floor, as a share of the height. */
const SHADOW = 0.1;

export const box3d: WidgetKind = {
  ...pictureKind(Object.values(FACE_KEY)),
  ico: '📦',
  dur: 6,
  defaults: boxDefaults,
  paint(g, t, { clip, tl }) {
    const w = readBox(t.widget);
    drawBox(g, w, angleAt(w, clip && tl, SAMPLE));
  },
  box({ widget }) {
    const w = readBox(widget);
    const reach = 0.6 * diagonal(w);
    const below = (0.5 + (reflection(w) ? w.reflLen : SHADOW)) * w.bh;
    return { w: 2 * reach + MARGIN, h: 2 * Math.max(reach, below) + MARGIN };
  },
  props: boxPanel,
};
