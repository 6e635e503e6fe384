// The medal: a disc with pictures on both sides that turns.
import { pictureKind } from '../core/pictures/kind';
import { angleAt } from '../core/space/turning';
import type { WidgetKind } from '../core/types';
import { drawMedal } from './draw';
import { medalPanel } from './panel';
import { medalDefaults, readMedal } from './settings';

/** Around the medal, in px. */
const MARGIN = 30;

/** Degrees at which a still sample stands. */
const SAMPLE = 32;

export const medal: WidgetKind = {
  ...pictureKind(['imgFront', 'imgBack']),
  ico: '🏅',
  dur: 6,
  defaults: medalDefaults,
  paint(g, t, { clip, tl }) {
    const w = readMedal(t.widget);
    drawMedal(g, w, angleAt(w, clip && tl, SAMPLE));
  },
  box({ widget }) {
    const { radius, thick, shadow } = readMedal(widget);
    return {
      w: 2 * radius + radius * thick + MARGIN,
      h: 2 * radius * (shadow ? 1.3 : 1) + MARGIN,
    };
  },
  props: medalPanel,
};
