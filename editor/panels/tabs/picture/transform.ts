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
import { keyedField, switchField } from '../fields';
import { degrees, percent, whole } from '../formats';

/** Degrees; more than one turn, for keyframes. */
const MOST_TURNED = 720;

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
  keyedField(section, 'prop.scale', [0.05, 4, 0.01], clip, 'scale', percent);
  keyedField(section, 'prop.stretchH', [0.1, 4, 0.01], clip, 'scaleX', percent);
  keyedField(section, 'prop.stretchV', [0.1, 4, 0.01], clip, 'scaleY', percent);
  keyedField(section, 'prop.posX', [-2000, 2000, 1], clip, 'x', whole);
  keyedField(section, 'prop.posY', [-2000, 2000, 1], clip, 'y', whole);
  keyedField(section, 'prop.rotation', [-MOST_TURNED, MOST_TURNED, 1], clip, 'rotation', degrees);
  keyedField(section, 'prop.opacity', [0, 1, 0.01], clip, 'opacity', percent);
  switchField(section, 'prop.flipH', () => clip.transform, 'flipH');
  switchField(section, 'prop.flipV', () => clip.transform, 'flipV');
  _hint(section, I18N.t('propHint.transformDragHint'));
  // not built yet: filling the screen and fitting into it
  _btnRow(section, [[I18N.t('prop.btn.reset'), () => reset(clip)]]);
}
