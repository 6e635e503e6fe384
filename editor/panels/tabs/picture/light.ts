// How a clip's picture appears and vanishes, its shadow and its vignette.
import { I18N } from '../../../i18n/i18n';
import type { Clip } from '../../../model/types';
import { _hint } from '../../kit/hint';
import { _section } from '../../kit/section';
import { _select } from '../../kit/simple';
import { colourField, numberField, switchField } from '../fields';
import { percent, seconds, tightPx, whole } from '../formats';

/**
 * Kept apart from the section in `fades`, so the two sliders can be put under another heading
 * without its hint. Both times are in seconds, from 0 to 8 in steps of 0.05.
 */
export function fadeFields(section: HTMLElement, clip: Clip): void {
  numberField(section, 'prop.fadeIn', [0, 8, 0.05], () => clip.videoFade, 'in', seconds);
  numberField(section, 'prop.fadeOut', [0, 8, 0.05], () => clip.videoFade, 'out', seconds);
}

export function fades(box: HTMLElement, clip: Clip): void {
  const section = _section(
    box,
    `🌗 ${I18N.t('propSection.fadeInOutImage')}`,
    'Pojawianie / zanikanie obrazu',
  );
  fadeFields(section, clip);
  _hint(section, I18N.t('propHint.fadeImageExplain'));
}

export function shadow(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🌒 ${I18N.t('propSection.shadow')}`, 'Cień');
  // Shared by all five fields. They are there whether the shadow is on or off, so it can be shaped
  // before it is switched on. The blur starts at 0, while the offsets run both ways, from -60 to
  // 60.
  const record = (): Clip['shadow'] => clip.shadow;
  switchField(section, 'prop.enableShadowObj', record, 'enabled');
  numberField(section, 'prop.blur', [0, 80, 1], record, 'blur', tightPx);
  numberField(section, 'prop.offsetX', [-60, 60, 1], record, 'x', whole);
  numberField(section, 'prop.offsetY', [-60, 60, 1], record, 'y', whole);
  colourField(section, 'prop.shadowColor', record, 'color');
}

/**
 * The keys are what `clip.vignette.type` stores, so a renamed key would leave the clips that hold
 * it without a matching choice.
 */
export const VIGNETTES = {
  none: 'propOpt.noneSimple',
  dark: 'propOpt.vignetteDark',
  strong: 'propOpt.vignetteStrong',
  light: 'propOpt.vignetteLight',
  frame: 'propOpt.frame',
} as const;

export function vignette(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🔦 ${I18N.t('propSection.vignette')}`, 'Winieta');
  // The list follows the order of the object. `as const` keeps each entry a pair instead of a
  // plain array of strings.
  const types = Object.entries(VIGNETTES).map(([id, text]) => [id, I18N.t(text)] as const);
  _select(
    section,
    I18N.t('prop.type'),
    types,
    () => clip.vignette.type,
    (type) => (clip.vignette.type = type),
  );
  numberField(section, 'prop.strength', [0, 1, 0.01], () => clip.vignette, 'strength', percent);
}
