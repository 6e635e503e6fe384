// The sliders for a clip's place in the frame, which keyframes can move.
import type { TextKey } from '../../i18n/i18n';
import { ROT_MAX, ROT_MIN, type TransformProperty } from '../../model/prop-access';
import type { Clip } from '../../model/types';
import { keyedField, type Format, type Steps } from './fields';
import { degrees, percent, whole } from './formats';

type Slider = readonly [label: TextKey, steps: Steps, fmt: Format];

const SLIDERS: Record<TransformProperty, Slider> = {
  scale: ['prop.scale', [0.05, 4, 0.01], percent],
  scaleX: ['prop.stretchH', [0.1, 4, 0.01], percent],
  scaleY: ['prop.stretchV', [0.1, 4, 0.01], percent],
  x: ['prop.posX', [-2000, 2000, 1], whole],
  y: ['prop.posY', [-2000, 2000, 1], whole],
  rotation: ['prop.rotation', [ROT_MIN, ROT_MAX, 1], degrees],
  opacity: ['prop.opacity', [0, 1, 0.01], percent],
};

/** In the order of `props`; `scale` may have a slider of its own. */
export function placeFields(
  section: HTMLElement,
  clip: Clip,
  props: readonly TransformProperty[],
  scale: Slider = SLIDERS.scale,
): void {
  for (const prop of props) {
    const [label, steps, fmt] = prop === 'scale' ? scale : SLIDERS[prop];
    keyedField(section, label, steps, clip, prop, fmt);
  }
}

export const WHOLE_PLACE = ['scale', 'scaleX', 'scaleY', 'x', 'y', 'rotation', 'opacity'] as const;
