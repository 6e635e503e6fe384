// Gives texts another look.
import { noAnimation } from '../../model/clips/clips';
import { S } from '../../model/s';
import type { Clip, TextData } from '../../model/types';
import { makeTextData } from '../record';
import { state } from '../state';
import type { CustomTextStyle, TextPreset } from '../types';
import { _customText } from './custom';
import { _styleJSON, _styleOf, canRestyle } from './look';

/** One undo step for all; the answer is how many clips can have a look. Words and places stay. */
export function applyStyle(clips: Clip[], style: TextPreset | CustomTextStyle | null): number {
  const texts = clips.filter(canRestyle);
  if (texts.length === 0 || !style || 'parts' in style) return 0;
  const isOwn = 'style' in style;
  const pattern = isOwn ? _customText(style) : makeTextData(style);
  S.edit(() => {
    for (const clip of texts) {
      restyle(clip.text, pattern);
      if (!isOwn) animate(clip, style);
      // Not a change by hand.
      state._wzorce.set(clip.id, _styleJSON(clip.text));
    }
    state._seria = null;
  });
  return texts.length;
}

function restyle(text: TextData, pattern: TextData): void {
  Object.assign(text, _styleOf(pattern), { _preset: pattern._preset, _styleId: pattern._styleId });
}

/** Only what the preset names; it may name "none". */
function animate(clip: Clip, { animIn, animOut }: TextPreset): void {
  if (animIn) clip.animIn = { ...noAnimation(), ...animIn };
  if (animOut) clip.animOut = { ...noAnimation(), ...animOut };
}
