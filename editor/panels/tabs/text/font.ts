// The font of a title, its face and its outline.
import { el } from '../../../base/window/elements';
import { I18N, type TextKey } from '../../../i18n/i18n';
import type { Clip } from '../../../model/types';
import { drawnFamily } from '../../../text/fonts/drawn-family';
import { TextClips } from '../../../text/text-clips';
import { _colorOpt, _fmtColor } from '../../kit/colour';
import { refreshControls } from '../../kit/refresh';
import { alone } from '../../kit/run-set';
import { _section } from '../../kit/section';
import { _fmtBtn, _select } from '../../kit/simple';
import { outlineWidth, px, text } from './fields';

/** Each family is shown in its own letters. Those of emoji have none, and wide gaps between words. */
function dress(shown: HTMLOptionElement | HTMLSelectElement): void {
  shown.style.fontFamily = /emoji/i.test(shown.value) ? '' : drawnFamily(shown.value);
}

function family(section: HTMLElement, clip: Clip): void {
  const present = text.valueOf(clip, 'font');
  // It may come from another computer.
  const families = TextClips.fonts.includes(present) ? TextClips.fonts : [present, ...TextClips.fonts];
  const list = _select(
    section,
    I18N.t('prop.fontFamily'),
    families.map((name) => [name, name] as const),
    () => text.valueOf(clip, 'font'),
    text.write(clip, 'font'),
  );
  for (const shown of [...list.options, list]) dress(shown);
  list.addEventListener('change', () => dress(list));
  list.classList.add('font-list');
}

const ALIGNMENTS: [align: string, title: TextKey][] = [
  ['left', 'prop.alignLeft'],
  ['center', 'prop.alignCenter'],
  ['right', 'prop.alignRight'],
];

/** What isn't left or right is the middle. */
function alignment(clip: Clip): string {
  const align = text.valueOf(clip, 'align');
  return align === 'left' || align === 'right' ? align : 'center';
}

function formatBar(section: HTMLElement, clip: Clip, hasLines: boolean): HTMLInputElement {
  const bar = el('div', 'fmt-bar');
  const toggle = (markup: string, title: TextKey, field: 'bold' | 'italic' | 'uppercase'): void =>
    void _fmtBtn(bar, markup, I18N.t(title), () => text.valueOf(clip, field), text.write(clip, field));
  toggle('<b>B</b>', 'prop.bold', 'bold');
  toggle('<i>I</i>', 'prop.italic', 'italic');
  toggle('AA', 'prop.uppercase', 'uppercase');
  const colour = _fmtColor(
    bar,
    I18N.t('prop.fontColor'),
    () => text.valueOf(clip, 'color'),
    text.write(clip, 'color'),
  );
  for (const [align, title] of hasLines ? ALIGNMENTS : [])
    _fmtBtn(
      bar,
      `<span class="align-sign ${align}"><i></i><i></i><i></i></span>`,
      I18N.t(title),
      () => alignment(clip) === align,
      () => text.write(clip, 'align')(align),
    );
  section.append(bar);
  return colour;
}

/** `hasLines`: it's more than a figure on a dial. */
export function font(box: HTMLElement, clip: Clip, hasLines: boolean): void {
  const section = _section(box, `🔤 ${I18N.t('propSection.font')}`, 'Czcionka');
  family(section, clip);
  text.number(section, clip, 'prop.size', [12, 300, 1], 'size', (size) => px(Math.round(size)));
  const letter = formatBar(section, clip, hasLines);
  const colour = text.colour(section, clip, 'prop.fontColor', 'color', '#ffffff');
  // Two controls of one colour.
  for (const field of [letter, colour]) field.addEventListener('input', refreshControls);
  text.number(section, clip, 'prop.letterSpacing', [-5, 40, 0.5], 'letterSpacing', px);
  if (hasLines)
    text.number(section, clip, 'prop.lineHeight', [0.8, 2.5, 0.05], 'lineHeight', (lines) =>
      lines.toFixed(2),
    );
  const gradient = _colorOpt(
    section,
    I18N.t('prop.gradientLabel'),
    () => text.valueOf(clip, 'gradient'),
    (end) => alone(({ text }) => (text!.gradient = end)),
    '#00d5b0',
  );
  (gradient.nextElementSibling as HTMLElement).title = I18N.t('prop.disableGradientTitle');
  text.colour(section, clip, 'common.outline', 'stroke', '#000000');
  outlineWidth(section, clip, 'prop.strokeWidth', 24, 'stroke', '#000000');
}
