// The fields of a title's record.
import { I18N, type TextKey } from '../../../i18n/i18n';
import type { Clip, TextData } from '../../../model/types';
import { missingText } from '../../../text/read';
import { inEach } from '../../kit/run-set';
import { _slider } from '../../kit/slider';
import { recordFields } from '../record-fields';

export const text = recordFields('text', () => missingText);

export const px = (value: number): string => `${value}px`;

/** A colour that another setting needs, where the title has none of its own. */
export const needs = (field: 'gradient' | 'stroke' | 'stroke2', colour: (text: TextData) => string): void =>
  inEach(({ text }) => {
    if (text && !text[field]) text[field] = colour(text);
  });

/** An outline gets the `colour` that its field shows meanwhile, or it couldn't be seen. */
export function outlineWidth(
  section: HTMLElement,
  clip: Clip,
  label: TextKey,
  max: number,
  outline: 'stroke' | 'stroke2',
  colour: string,
): void {
  const set = (width: number): void => {
    if (width > 0) needs(outline, () => colour);
    text.write(clip, `${outline}W`)(width);
  };
  _slider(section, I18N.t(label), 0, max, 0.5, () => text.valueOf(clip, `${outline}W`), set, px);
}
