/*
 * Draws the same sharpened text clip twice at 960 by 540, first with the registered text painter
 * and then with one that has no `pixels`, and demands identical images. Each row adds a look or
 * effect that reaches beyond the letters or moves them, where a part chosen too small would cut
 * something off.
 */
import { expect, test } from 'vitest';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Effects } from '../../preview/effects/effects';
import { painters } from '../../preview/kinds';
import { Preview } from '../../preview/preview';
import { TextClips } from '../text-clips';
import type { TextPreset } from '../types';

test.each<[string, Partial<TextPreset>, Partial<Clip['effects']>]>([
  ['a shadow', { shadowBlur: 0.6, shadowY: 0.4 }, {}],
  ['a glow', { light: { type: 'glow', color: '#ffff00' } }, {}],
  ['a brushed background', { bg: '#c00000', bgShape: 'brush', bgPad: 0.5 }, {}],
  ['falling letters', { reveal: { type: 'drop', duration: 4, out: false } }, {}],
  ['a blur', { shadow: false }, { blur: 20 }],
])('a sharpened title keeps %s, though only its part of the frame is filtered', (_, look, effects) => {
  Effects.init();
  TextClips.init();
  const text = TextClips.makeTextData({ text: 'Title', size: 100, ...look });
  const clip: Clip = { ...S.makeClip(null, 0, 9), type: 'text', text };
  Object.assign(clip.effects, { sharpen: true, ...effects });
  const shown = (): Uint8ClampedArray => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 960, height: 540 });
    const g = canvas.getContext('2d')!;
    Preview._drawClip(g, clip, S.makeTrack('text', ''), 1, { getFrame: () => null }, 960, 540);
    return g.getImageData(0, 0, 960, 540).data;
  };
  const part = shown();
  const painter = painters.get('text')!;
  // `painters` is shared, so `part` has to be drawn before this replacement. The spread makes a
  // new painter, and `pixels` must follow it to override the copied one.
  painters.set('text', { ...painter, pixels: undefined });
  const whole = shown();
  // Compares all 960 × 540 × 4 = 2,073,600 bytes without tolerance.
  expect(part.every((value, i) => value === whole[i])).toBe(true);
});
