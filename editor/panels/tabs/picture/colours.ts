// The colours of a clip's picture: correction, balance, and film looks from LUTs.
import { redraw } from '../../../base/redraw';
import { I18N } from '../../../i18n/i18n';
import { ColorGrade } from '../../../image/grading/color-grade';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { step } from '../../kit/gesture';
import { _hint } from '../../kit/hint';
import { _section } from '../../kit/section';
import { _btnRow, _check, _select, type Option } from '../../kit/simple';
import { targets } from '../../kit/subject';
import { numberField } from '../fields';
import { degrees, percent } from '../formats';

/**
 * Factors rest at 1, hue and blur at 0. Just these five fields are reset; the filter and the
 * quality switch in the same record stay.
 */
const UNCHANGED = { brightness: 1, contrast: 1, saturate: 1, hue: 0, blur: 0 };

/** `changed` answers the clips that the reset reaches. */
export function correctionFields(section: HTMLElement, clip: Clip, changed: () => Clip[]): void {
  // A function, so that the fields follow when the clip gets a new `effects` record.
  const record = (): Clip['effects'] => clip.effects;
  numberField(section, 'prop.brightness', [0.2, 2.5, 0.01], record, 'brightness');
  numberField(section, 'prop.contrast', [0.2, 2.5, 0.01], record, 'contrast');
  numberField(section, 'prop.saturation', [0, 3, 0.01], record, 'saturate');
  numberField(section, 'prop.hue', [-180, 180, 1], record, 'hue', degrees);
  numberField(section, 'prop.blur', [0, 20, 0.1], record, 'blur', (px) => `${px.toFixed(1)}px`);
  const reset = (): void =>
    step(() => {
      // `changed` is asked when the button is pressed, so the reset reaches the clips selected
      // then and not those at the time of building. All of them change in one step.
      for (const { effects } of changed()) Object.assign(effects, UNCHANGED);
    });
  _btnRow(section, [[I18N.t('prop.btn.resetCorrection'), reset]]);
}

export function correction(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🎛️ ${I18N.t('propSection.colorCorrectionImage')}`, 'Korekcja obrazu');
  correctionFields(section, clip, targets);
}

/**
 * Turns the range from -1 to 1 into -100 to 100, so 0.25 shows as 25.
 */
const hundredths = (value: number): string => String(Math.round(value * 100));

/**
 * The empty id stands for no LUT. The pool is read anew for each build, which is how a loaded file
 * gets into the list after a redraw.
 */
const lutOptions = (): Option[] => [
  ['', I18N.t('propOpt.noneSimple')],
  ...ColorGrade.lutPool().map(({ id, name, size }): Option => [id, `🎞️ ${name} (${size}³)`]),
];

/** For the clips that were selected when the user went to look for the file. */
function loadLut(): void {
  // Ids are kept instead of clips, as records may be replaced or deleted while the file is being
  // chosen.
  const ids = targets().map(({ id }) => id);
  ColorGrade.pickLutFile((lutId) => {
    // A clip that is gone by now adds nothing to the list, and the others still get the LUT.
    const clips = ids.flatMap((id) => S.findClip(id)?.clip ?? []);
    step(() => clips.forEach(({ grade }) => Object.assign(grade, { lutId })));
    redraw('panel');
  });
}

export function advancedColours(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🌈 ${I18N.t('propSection.advancedColors')}`, 'Kolory zaawansowane');
  const grade = (): Clip['grade'] => clip.grade;
  const enable = (on: boolean): void => {
    clip.grade.enabled = on;
    redraw('panel');
  };
  _check(section, I18N.t('prop.enableCurves'), () => clip.grade.enabled, enable);
  numberField(section, 'prop.temperature', [-1, 1, 0.01], grade, 'temp', hundredths);
  numberField(section, 'prop.tint', [-1, 1, 0.01], grade, 'tint', hundredths);
  // not built yet: the curves
  const chooseLut = (id: string): void => {
    // The redraw makes the strength slider below appear or vanish with the choice.
    clip.grade.lutId = id;
    redraw('panel');
  };
  _select(section, I18N.t('prop.lut3d'), lutOptions(), () => clip.grade.lutId, chooseLut);
  // The strength is offered for a LUT that can be found. An id left from one that isn't loaded
  // hides the slider, though `lutMix` keeps its value.
  if (ColorGrade.lutById(clip.grade.lutId))
    numberField(section, 'prop.lutStrength', [0, 1, 0.01], grade, 'lutMix', percent);
  _btnRow(section, [[I18N.t('prop.btn.loadLut'), loadLut, 'accent']]);
  _hint(section, I18N.t('propHint.lutExplain'));
  // not built yet: matching the colours of another clip
}
