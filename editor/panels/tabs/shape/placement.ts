// Where a shape stands in the frame.
import { I18N } from '../../../i18n/i18n';
import type { Clip } from '../../../model/types';
import { _hint } from '../../kit/hint';
import { _section } from '../../kit/section';
import { placeFields, WHOLE_PLACE } from '../placement';

/**
 * Adds the position section that closes the settings of figures and frames alike, with the sliders
 * of WHOLE_PLACE in that order and a hint below.
 */
export function _shapePlacement(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `📍 ${I18N.t('propSection.position')}`, 'Położenie');
  placeFields(section, clip, WHOLE_PLACE);
  _hint(section, I18N.t('propHint.shapeDragHint'));
}
