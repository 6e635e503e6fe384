// The morph: the shape of a picture becomes that of another one.
import type { Clip } from '../../model/types';
import { withRoom } from '../core/painting';
import { glow } from '../core/parts';
import { pictureKind } from '../core/pictures/kind';
import { _span01 } from '../core/times';
import type { WidgetKind } from '../core/types';
import { frame } from './frame';
import { morphPanel } from './panel';
import { type Morph, morphDefaults, readMorph } from './settings';

/** How far it got from the first picture to the second; a still sample shows the middle. */
function progress(clip: Pick<Clip, 'duration'> | undefined, tl: number | undefined, w: Morph): number {
  if (!clip || tl === undefined) return 0.5;
  const run = _span01(clip, w, tl, w.ease);
  const p = w.pingpong ? 1 - Math.abs(2 * run - 1) : run;
  return w.reverse ? 1 - p : p;
}

export const morph: WidgetKind = {
  ...pictureKind(['imgA', 'imgB']),
  ico: '🔀',
  dur: 4,
  defaults: morphDefaults,
  paint(g, t, { clip, tl }) {
    const w = readMorph(t.widget);
    const picture = frame(w, progress(clip, tl, w), clip?.id ?? 'tile');
    g.imageSmoothingQuality = 'high';
    if (w.glow) glow(g, w.glowColor, 0.06 * w.size);
    g.drawImage(picture, -w.size / 2, -w.size / 2, w.size, w.size);
  },
  box({ widget }) {
    const { size } = readMorph(widget);
    return withRoom({ w: size, h: size });
  },
  props: morphPanel,
};
