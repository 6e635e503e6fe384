// Gives the thumbnail its other shape.
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { changed } from '../changed';
import { state } from '../state';
import { applyTemplate } from '../templates/apply';
import { _recropBg } from './crop';
import { _takeFormat, unit } from './format';
import type { FormatId, ThumbElement } from './types';

const LENGTHS = ['size', 'r', 'len', 'width', 'lineW', 'strokeW', 'radius', 'w', 'h', 'room'];

function enlarge(fields: object, factor: number): void {
  for (const [key, length] of Object.entries(fields))
    if (length && LENGTHS.includes(key)) Object.assign(fields, { [key]: length * factor });
}

function fitElement(element: ThumbElement, from: { W: number; H: number }): void {
  const [across, down] = [state.W / from.W, state.H / from.H];
  element.x *= across;
  element.y *= down;
  if (element.type === 'scrim') {
    element.w *= across;
    element.h *= down;
    return;
  }
  const factor = unit(state.W, state.H) / unit(from.W, from.H);
  enlarge(element, factor);
  if (!element.fit) return;
  // Not the rule that the steps to undo hold too.
  element.fit = { ...element.fit, first: undefined };
  enlarge(element.fit, factor);
}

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
