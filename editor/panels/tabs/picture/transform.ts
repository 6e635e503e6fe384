// Where a clip stands in the frame, how large and how far turned.
import { redraw } from '../../../base/redraw';
import { I18N } from '../../../i18n/i18n';
import { KF } from '../../../model/keyframes';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { step } from '../../kit/gesture';
import { _hint } from '../../kit/hint';
import { _section } from '../../kit/section';
import { _btnRow } from '../../kit/simple';
import { isShownClipThere } from '../../kit/subject';
import { switchField } from '../fields';
import { placeFields, WHOLE_PLACE } from '../placement';
import { fillScreen, fitScreen } from './fit';

/**
 * Builds the section for a clip's place and mirroring, with buttons that change the whole
 * placement at once. The sliders come from placeFields and can be keyed, while the two flips are
 * plain switches on the same transform. A reset replaces the transform and clears the keyframes in
 * one step, then redraws the panel so that its controls read the new values.
 */
function reset(clip: Clip): void {
  if (!isShownClipThere()) return;
  step(() => {
    clip.transform = S.makeClip(null, 0, 1).transform;
    KF.clear(clip);
  });
  redraw('panel');
}

export function transform(box: HTMLElement, clip: Clip): void {
  const note = `<span class="dim">${I18N.t('prop.keyframeNote')}</span>`;
  const section = _section(box, `<span>🔄 ${I18N.t('propSection.transform')}</span>${note}`, 'Transformacja');
  placeFields(section, clip, WHOLE_PLACE);
  // The getter looks up clip.transform at each call, because reset puts another object there; a
  // reference kept from now would point to the old one.
  switchField(section, 'prop.flipH', () => clip.transform, 'flipH');
  switchField(section, 'prop.flipV', () => clip.transform, 'flipV');
  _hint(section, I18N.t('propHint.transformDragHint'));
  _btnRow(section, [
    [I18N.t('prop.btn.fillScreen'), () => fillScreen(clip)],
    [I18N.t('prop.btn.fitScreen'), () => fitScreen(clip)],
    [I18N.t('prop.btn.reset'), () => reset(clip)],
  ]);
}
