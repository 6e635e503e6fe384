// Draws the whole timeline from the model, and follows its scrolling.
import { byId } from '../base/elements';
import { onRedraw } from '../base/redraw';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import { renderHeaders } from './headers';
import { renderTracks } from './rows';
import { renderRuler } from './ruler';
import { contentWidth, timeToX } from './scale';
import { state } from './state';
import { initZoom, showZoom } from './zoom';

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

export function render(): void {
  // First the rows: their scroll bar takes a part of the width.
  renderTracks();
  const width = contentWidth();
  state.els.content.style.width = `${width}px`;
  renderRuler(width);
  renderHeaders();
  updatePlayhead();
  updateSelInfo();
  showZoom();
}

export function init(): void {
  const scroll = byId('tlScroll');
  const headers = byId('trackHeaders');
  const playhead = byId('playhead');
  const head = playhead.querySelector<HTMLElement>('.playhead-head')!;
  state.els = {
    scroll,
    headers,
    playhead,
    content: byId('tlContent'),
    ruler: byId('tlRuler'),
    tracks: byId('tlTracks'),
  };
  scroll.addEventListener('scroll', () => {
    headers.scrollTop = scroll.scrollTop;
    head.style.top = `${scroll.scrollTop}px`;
  });
  initZoom(render);
  onRedraw('timeline', render);
  S.on('change', render);
  S.on('selection', updateSelInfo);
  I18N.onChange(updateSelInfo);
}
