// Gives the thumbnail its other shape.
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { changed } from '../changed';
import { state } from '../state';
import { applyTemplate } from '../templates/apply';
import { _recropBg } from './crop';
import { fitElement, _takeFormat } from './format';
import type { FormatId } from './types';

/** A template has a composition of its own for each format; what was added by hand goes then. */
export function setFormat(format: FormatId, isSilent = false): void {
  if (!isSilent) state._userPickedFormat = true;
  const { W, H, tpl } = state;
  if (format === state.format) return;
  _takeFormat(format);
  for (const element of state.elements) fitElement(element, { W, H });
  _recropBg();
  if (tpl) applyTemplate(tpl, true);
  changed('crop', 'selection', 'settings');
  if (!isSilent) U.toast(I18N.t('thumb.formatChanged', { w: state.W, h: state.H }));
}
