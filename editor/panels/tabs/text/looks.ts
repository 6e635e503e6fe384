// What makes a title more than letters: its shadow, depth, background, moving letters and lights.
import { I18N } from '../../../i18n/i18n';
import type { Clip, TextData } from '../../../model/types';
import { noLight, noReveal } from '../../../text/record';
import { TextClips } from '../../../text/text-clips';
import { _colorOpt } from '../../kit/colour';
import { _hint } from '../../kit/hint';
import { inEach } from '../../kit/run-set';
import { _section } from '../../kit/section';
import { _check, _select, iconOptions } from '../../kit/simple';
import { _slider } from '../../kit/slider';
import { degrees, percent, seconds } from '../formats';
import { needs, outlineWidth, text } from './fields';

export function shadow(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🌒 ${I18N.t('propSection.textShadow')}`, 'Cień tekstu');
  text.toggle(section, clip, 'prop.enableShadowText', 'shadow');
  text.colour(section, clip, 'prop.shadowColor', 'shadowColor', '#000000');
  text.number(section, clip, 'prop.blur', [0, 0.6, 0.01], 'shadowBlur', percent);
  text.number(section, clip, 'prop.offset', [0, 0.4, 0.01], 'shadowY', percent);
}

export function effects(box: HTMLElement, clip: Clip, hasLines: boolean): void {
  const section = _section(box, `🧱 ${I18N.t('propSection.textStyle3d')}`, 'Efekty napisu');
  text.number(section, clip, 'prop.textSkew', [-30, 30, 1], 'skew', degrees);
  const setMiddle = (colour: string): void => {
    if (colour) needs('gradient', ({ color }) => color);
    text.write(clip, 'gradMid')(colour);
  };
  _colorOpt(section, I18N.t('prop.gradMid'), () => text.valueOf(clip, 'gradMid'), setMiddle, '#ffffff');
  text.colour(section, clip, 'prop.stroke2', 'stroke2', '#ffffff');
  outlineWidth(section, clip, 'prop.stroke2W', 20, 'stroke2', '#ffffff');
  text.number(section, clip, 'prop.extrude', [0, 0.3, 0.005], 'extrude', percent);
  text.colour(section, clip, 'prop.extrudeColor', 'extrudeColor', '#000000');
  text.number(section, clip, 'prop.extrudeAngle', [0, 360, 5], 'extrudeAngle', degrees);
  if (!hasLines) return;
  text.colourOpt(section, clip, 'prop.textBg', 'bg', '#ffd400');
  _select(
    section,
    I18N.t('prop.textBgShape'),
    iconOptions(TextClips.BG_SHAPE_ICO, (id) => I18N.t(`propOpt.bgShape.${id}`)),
    () => text.valueOf(clip, 'bgShape'),
    text.write(clip, 'bgShape'),
  );
}

/** Writes one field of a record inside the title's, which older ones lack in part. */
const writeIn =
  <Part extends 'reveal' | 'light', Field extends keyof TextData[Part]>(
    clip: Clip,
    part: Part,
    field: Field,
  ) =>
  (value: TextData[Part][Field]): void => {
    const missing = part === 'reveal' ? noReveal() : noLight();
    inEach(({ text }) => {
      if (text) text[part] = { ...missing, ...text[part] } as TextData[Part];
    });
    clip.text![part][field] = value;
  };

function letters(section: HTMLElement, clip: Clip): void {
  const reveal = (): TextData['reveal'] => text.valueOf(clip, 'reveal');
  _select(
    section,
    I18N.t('prop.revealType'),
    iconOptions(TextClips.REVEAL_ICO, (id) => I18N.t(`propOpt.reveal.${id}`)),
    () => reveal().type,
    writeIn(clip, 'reveal', 'type'),
  );
  const duration = (): number => reveal().duration || 1;
  _slider(
    section,
    I18N.t('prop.duration'),
    0.2,
    4,
    0.05,
    duration,
    writeIn(clip, 'reveal', 'duration'),
    seconds,
  );
  _check(section, I18N.t('prop.revealOut'), () => reveal().out, writeIn(clip, 'reveal', 'out'));
}

function light(section: HTMLElement, clip: Clip): void {
  const record = (): TextData['light'] => text.valueOf(clip, 'light');
  _select(
    section,
    I18N.t('prop.light'),
    iconOptions(TextClips.LIGHT_ICO, (id) => I18N.t(`propOpt.light.${id}`)),
    () => record().type,
    writeIn(clip, 'light', 'type'),
  );
  const shadowColour = text.valueOf(clip, 'shadowColor') || '#28c8ff';
  _colorOpt(
    section,
    I18N.t('prop.lightColor'),
    () => record().color,
    writeIn(clip, 'light', 'color'),
    shadowColour,
  );
  const period = (): number => record().period || noLight().period;
  const tenths = (value: number): string => `${value.toFixed(1)} s`;
  _slider(section, I18N.t('prop.lightPeriod'), 0.8, 6, 0.1, period, writeIn(clip, 'light', 'period'), tenths);
}

export function animation(box: HTMLElement, clip: Clip, hasLines: boolean): void {
  const title = I18N.t(hasLines ? 'propSection.textReveal' : 'propSection.textLight');
  const section = _section(box, `🔡 ${title}`, 'Animacja liter');
  if (hasLines) letters(section, clip);
  light(section, clip);
  _hint(section, I18N.t(hasLines ? 'propHint.revealExplain' : 'widget.lightHint'));
}
