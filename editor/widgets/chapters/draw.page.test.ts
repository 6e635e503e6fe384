/*
 * Paints a bar of chapters with a long name on a canvas and looks at the pixels, to see that the
 * name is cut where the bar ends.
 */
import { expect, test } from 'vitest';
import { S } from '../../model/s';
import { TextClips } from '../../text/text-clips';
import type { WidgetClip } from '../core/types';
import { chapters } from './chapters';

test('the name over a short bar ends with it', () => {
  const widget = {
    kind: 'chapters',
    len: 10,
    items: [{ t: 0, name: 'How we packed everything for the winter' }],
  };
  const text = TextClips.makeTextData({ size: 40, strokeW: 0, shadow: false });
  const clip = Object.assign(S.makeClip(null, 0, 60), { text: { ...text, widget } }) as WidgetClip;
  const g = Object.assign(document.createElement('canvas'), { width: 1200, height: 200 }).getContext('2d')!;
  // Painting is centred on the origin, so 400 px of bar (10 × 40) now span x from 0 to 400.
  g.translate(200, 100);
  chapters.paint(g, clip.text, { clip, tl: 30 });
  const inked = (x: number, w: number): boolean =>
    g.getImageData(x, 0, w, 200).data.some((value, i) => i % 4 === 3 && value > 0);
  expect([inked(300, 100), inked(404, 796)]).toEqual([true, false]);
});
