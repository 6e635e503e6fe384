// Cuts a clip's subject out of its background: flat ones, green screens, and any behind people.
import { redraw } from '../../../base/redraw';
import { textEl } from '../../../base/window/elements';
import { U } from '../../../base/u';
import { I18N } from '../../../i18n/i18n';
import type { Clip } from '../../../model/types';
import { _color } from '../../kit/colour';
import { step } from '../../kit/gesture';
import { _hint } from '../../kit/hint';
import { refreshControls } from '../../kit/refresh';
import { alone } from '../../kit/run-set';
import { _section } from '../../kit/section';
import { _btnRow, _check, type Button } from '../../kit/simple';
import { isShownClipThere } from '../../kit/subject';
import { colourField, numberField, switchField } from '../fields';
import { percent } from '../formats';
import type { Shown } from '../tab';
import { _chromaAuto } from './auto-tune';

/** The colour is that of this clip's picture. */
function flatColour(section: HTMLElement, clip: Clip): void {
  const field = _color(
    section,
    I18N.t('prop.bgColorLabel'),
    () => clip.imgBg.color,
    (colour) => alone(({ imgBg }) => (imgBg.color = colour)),
  );
  field.dataset.noAlpha = '';
  const auto = textEl('button', 'btn small', I18N.t('prop.btn.auto'));
  auto.addEventListener('click', () => {
    if (!isShownClipThere()) return;
    step(() => (clip.imgBg.color = ''));
    refreshControls();
    U.toast(I18N.t('prop.toast.bgColorAutoDetected'));
  });
  field.after(auto);
}

export function flatBackground(box: HTMLElement, { clip, media }: Shown): void {
  if (media?.type !== 'image' || media._gif) return;
  const section = _section(box, `🧹 ${I18N.t('propSection.imageBg')}`, 'Tło obrazka');
  switchField(section, 'prop.removeFlatBg', () => clip.imgBg, 'enabled');
  numberField(section, 'prop.tolerance', [0.02, 0.5, 0.01], () => clip.imgBg, 'tolerance', percent);
  flatColour(section, clip);
  _hint(section, I18N.t('propHint.imageBgExplain'));
}

export function greenScreen(box: HTMLElement, { clip, media }: Shown): void {
  const section = _section(box, `🟢 ${I18N.t('propSection.chroma')}`, 'Greenscreen (chroma key)');
  const record = (): Clip['chroma'] => clip.chroma;
  switchField(section, 'prop.enableChroma', record, 'enabled');
  const tune: Button = [I18N.t('prop.btn.autoTune'), () => _chromaAuto(clip), 'accent'];
  // not built yet: a change of these settings then ends the picking
  const pick: Button = [I18N.t('prop.btn.pickColorFromPreview'), null];
  _btnRow(section, media ? [tune, pick] : [pick]);
  colourField(section, 'prop.keyColor', record, 'color').dataset.noAlpha = '';
  numberField(section, 'prop.tolerance', [0.01, 0.8, 0.01], record, 'similarity');
  numberField(section, 'prop.softness', [0, 0.5, 0.01], record, 'smoothness');
  _hint(section, I18N.t('propHint.chromaExplain'));
}

export function cutOut(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🧍 ${I18N.t('propSection.bgRemoveAI')}`, 'Usuwanie tła (AI)');
  const turn = (on: boolean): void => {
    clip.bgRemove = on;
    redraw('panel');
  };
  _check(section, I18N.t('prop.removeBgPerson'), () => clip.bgRemove, turn);
  if (clip.bgRemove) {
    const record = (): Clip['bgAI'] => clip.bgAI;
    const orNone = (value: number): string => (value ? String(value) : I18N.t('propOpt.noneSimple'));
    numberField(section, 'prop.bgAIEdge', [0, 4, 1], record, 'edge', orNone);
    numberField(section, 'prop.bgAISoft', [0, 4, 0.5], record, 'soft', orNone);
    switchField(section, 'prop.bgAISmooth', record, 'smooth');
    switchField(section, 'prop.bgAIClean', record, 'clean');
  }
  section.append(textEl('p', 'hint', I18N.t('propHint.bgRemoveAIExplain')));
}
