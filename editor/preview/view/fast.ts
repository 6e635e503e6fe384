// Fast preview: the editor leaves out what is costly to draw; the film has it all.
import { byId } from '../../base/window/elements';
import { redraw } from '../../base/redraw';
import { settings } from '../../base/settings/settings';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { state } from '../state';

const KEY = 'zx-fast-preview';

function show(): void {
  byId('btnFastPreview').classList.toggle('on', state.fast);
  byId('previewWrap').classList.toggle('fast', state.fast);
}

export function loadFast(): void {
  state.fast = settings.getItem(KEY) === '1';
  show();
}

export function setFast(on: boolean): void {
  state.fast = on;
  settings.setItem(KEY, on ? '1' : '0');
  show();
  redraw('frame');
  U.toast(I18N.t(on ? 'preview.fastOn' : 'preview.fastOff'));
}
