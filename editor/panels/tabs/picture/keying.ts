// Cuts a clip's subject out of its background: flat ones, green screens, and any behind people.
import { redraw } from '../../../base/redraw';
import { textEl } from '../../../base/window/elements';
import { U } from '../../../base/u';
import { _cancelPick, startColorPick } from '../../../canvas/picking/colour-pick';
import { I18N } from '../../../i18n/i18n';
import type { Clip, ClipChroma } from '../../../model/types';
import { _color } from '../../kit/colour';
import { step } from '../../kit/gesture';
import { _hint } from '../../kit/hint';
import { refreshControls } from '../../kit/refresh';
import { alone } from '../../kit/run-set';
import { _section } from '../../kit/section';
import { _btnRow, _check, type Button } from '../../kit/simple';
import { _slider } from '../../kit/slider';
import { isShownClipThere } from '../../kit/subject';
import { numberField, switchField } from '../fields';
import { percent } from '../formats';
import type { Shown } from '../tab';
import { _chromaAuto } from './auto-tune';

/** The colour is that of this clip's picture. */
function flatColour(section: HTMLElement, clip: Clip): void {
  // Written through `alone`, so a colour taken for this picture isn't spread to the other selected
  // clips.
  const field = _color(
    section,
    I18N.t('prop.bgColorLabel'),
    () => clip.imgBg.color,
    (colour) => alone(({ imgBg }) => (imgBg.color = colour)),
  );
  field.dataset.noAlpha = '';
  const auto = textEl('button', 'btn small', I18N.t('prop.btn.auto'));
  auto.addEventListener('click', () => {
    // The press is dropped if the shown clip isn't there any more, before a step is begun or a
    // message shown.
    if (!isShownClipThere()) return;
    step(() => (clip.imgBg.color = ''));
    // The colour was changed past its own control, which has to be told to show the new state.
    refreshControls();
    U.toast(I18N.t('prop.toast.bgColorAutoDetected'));
  });
  field.after(auto);
}

export function flatBackground(box: HTMLElement, { clip, media }: Shown): void {
  // Only still pictures go on from here. Videos, animated GIFs and clips without media get no
  // section at all.
  if (media?.type !== 'image' || media._gif) return;
  const section = _section(box, `🧹 ${I18N.t('propSection.imageBg')}`, 'Tło obrazka');
  switchField(section, 'prop.removeFlatBg', () => clip.imgBg, 'enabled');
  numberField(section, 'prop.tolerance', [0.02, 0.5, 0.01], () => clip.imgBg, 'tolerance', percent);
  flatColour(section, clip);
  _hint(section, I18N.t('propHint.imageBgExplain'));
}

export function greenScreen(box: HTMLElement, { clip, media }: Shown): void {
  const section = _section(box, `🟢 ${I18N.t('propSection.chroma')}`, 'Greenscreen (chroma key)');
  // `get` and `set` are bound to one field each, and the type parameter ties the value to it:
  // `set('similarity')` takes a number, `set('enabled')` a boolean.
  const get =
    <Field extends keyof ClipChroma>(field: Field) =>
    (): ClipChroma[Field] =>
      clip.chroma[field];
  const set =
    <Field extends keyof ClipChroma>(field: Field) =>
    (value: ClipChroma[Field]): void => {
      // The colour under the mouse is what the user sees, and goes on from.
      const color = _cancelPick(clip);
      // The picked colour goes to this clip alone and is written before the field itself. In that
      // order the user's own change wins: whoever switches the key off in the middle of a pick
      // ends with `enabled` false, not with the true set here. The other selected clips get the
      // changed field without the colour.
      if (color) alone(({ chroma }) => Object.assign(chroma, { enabled: true, color }));
      clip.chroma[field] = value;
    };
  _check(section, I18N.t('prop.enableChroma'), get('enabled'), set('enabled'));
  const tune = (): void => {
    // A pick under way is ended first and its colour is not used here, because the tuning works on
    // the key next.
    _cancelPick(clip);
    _chromaAuto(clip);
  };
  const pick: Button = [I18N.t('prop.btn.pickColorFromPreview'), () => startColorPick(clip)];
  // The tuning is offered only for a clip with media; the others have just the button to pick a
  // colour.
  _btnRow(section, media ? [[I18N.t('prop.btn.autoTune'), tune, 'accent'], pick] : [pick]);
  _color(section, I18N.t('prop.keyColor'), get('color'), set('color')).dataset.noAlpha = '';
  const [similarity, smoothness] = [I18N.t('prop.tolerance'), I18N.t('prop.softness')];
  _slider(section, similarity, 0.01, 0.8, 0.01, get('similarity'), set('similarity'));
  _slider(section, smoothness, 0, 0.5, 0.01, get('smoothness'), set('smoothness'));
  _hint(section, I18N.t('propHint.chromaExplain'));
}

export function cutOut(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🧍 ${I18N.t('propSection.bgRemoveAI')}`, 'Usuwanie tła (AI)');
  const turn = (on: boolean): void => {
    clip.bgRemove = on;
    // The finer settings below exist only while the removal is on, so the panel is built again
    // when it is switched.
    redraw('panel');
  };
  _check(section, I18N.t('prop.removeBgPerson'), () => clip.bgRemove, turn);
  if (clip.bgRemove) {
    const record = (): Clip['bgAI'] => clip.bgAI;
    // Zero is shown as the word for none, any other value as the bare number, such as "0.5".
    const orNone = (value: number): string => (value ? String(value) : I18N.t('propOpt.noneSimple'));
    numberField(section, 'prop.bgAIEdge', [0, 4, 1], record, 'edge', orNone);
    numberField(section, 'prop.bgAISoft', [0, 4, 0.5], record, 'soft', orNone);
    switchField(section, 'prop.bgAISmooth', record, 'smooth');
    switchField(section, 'prop.bgAIClean', record, 'clean');
  }
  section.append(textEl('p', 'hint', I18N.t('propHint.bgRemoveAIExplain')));
}
