// Correction of a clip's picture: how bright, how colourful, how sharp.
import { I18N } from '../../../i18n/i18n';
import { UNCORRECTED } from '../../../model/clips/clips';
import type { Clip } from '../../../model/types';
import { step } from '../../kit/gesture';
import { _section } from '../../kit/section';
import { _btnRow } from '../../kit/simple';
import { targets } from '../../kit/subject';
import { numberField } from '../fields';
import { degrees } from '../formats';

/** `changed` answers the clips that the reset reaches. */
export function correctionFields(section: HTMLElement, clip: Clip, changed: () => Clip[]): void {
  // Handed on as a function, so a field can ask for the clip's current `effects` instead of
  // holding one object.
  const record = (): Clip['effects'] => clip.effects;
  numberField(section, 'prop.brightness', [0.2, 2.5, 0.01], record, 'brightness');
  numberField(section, 'prop.contrast', [0.2, 2.5, 0.01], record, 'contrast');
  numberField(section, 'prop.saturation', [0, 3, 0.01], record, 'saturate');
  numberField(section, 'prop.hue', [-180, 180, 1], record, 'hue', degrees);
  numberField(section, 'prop.blur', [0, 20, 0.1], record, 'blur', (px) => `${px.toFixed(1)}px`);
  const reset = (): void =>
    step(() => {
      // `changed` is asked only when the button is pressed, inside the undo step. The neutral
      // values are copied into each existing record, so what `UNCORRECTED` doesn't name, such as
      // the chosen `preset`, stays as it was.
      for (const { effects } of changed()) Object.assign(effects, UNCORRECTED);
    });
  _btnRow(section, [[I18N.t('prop.btn.resetCorrection'), reset]]);
}

export function correction(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🎛️ ${I18N.t('propSection.colorCorrectionImage')}`, 'Korekcja obrazu');
  // `targets` is passed uncalled, so the reset works on the clips of that later moment, not on
  // those present when the panel was built.
  correctionFields(section, clip, targets);
}
