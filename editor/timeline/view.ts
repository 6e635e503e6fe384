// Draws the whole timeline from the model.
import { byId, setSlider } from '../base/elements';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import { renderHeaders } from './headers';
import { renderTracks } from './rows';
import { renderRuler } from './ruler';
import { contentWidth, timeToX } from './scale';
import { state } from './state';

export function updatePlayhead(): void {
  state.els.playhead.style.left = `${timeToX(S.playhead)}px`;
}

export function updateSelInfo(): void {
  const n = S.selectedClips().length;
  const info = byId('tlSelInfo');
  info.classList.toggle('dim', n === 0);
  info.classList.toggle('many', n > 1);
  byId('tlSelInfoTxt').textContent = n ? I18N.t('timeline.selInfo', { n }) : I18N.t('timeline.selInfoNone');
}

function showZoom(): void {
  const rounded = Math.round(state.pxPerSec);
  setSlider(byId<HTMLInputElement>('zoomSlider'), rounded);
  byId('zoomVal').textContent = String(rounded);
}

export function render(): void {
  // First the rows: their scroll bar takes a part of the width.
  renderTracks();
  state.els.content.style.width = `${contentWidth()}px`;
  renderRuler();
  renderHeaders();
  updatePlayhead();
  updateSelInfo();
  showZoom();
}
