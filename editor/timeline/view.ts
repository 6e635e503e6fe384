// Draws the timeline from the model.
import { byId, setSlider } from '../base/elements';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import { Playback } from '../playback/playback';
import { renderHeaders } from './headers';
import { updatePlayhead } from './playhead';
import { markSelected, moveTracks, renderTracks } from './rows';
import { renderRuler } from './ruler';
import { filmWidth } from './scale';
import { state } from './state';

export function updateSelInfo(): void {
  const n = S.selectedClips().length;
  const info = byId('tlSelInfo');
  info.classList.toggle('dim', n === 0);
  info.classList.toggle('many', n > 1);
  byId('tlSelInfoTxt').textContent = n ? I18N.t('timeline.selInfo', { n }) : I18N.t('timeline.selInfoNone');
}

export function refreshSelection(): void {
  markSelected(S.selection);
  updateSelInfo();
}

function showZoom(): void {
  const rounded = Math.round(state.pxPerSec);
  setSlider(byId<HTMLInputElement>('zoomSlider'), rounded);
  byId('zoomVal').textContent = String(rounded);
}

/** One view's width to either side of the view, so that scrolling never meets an empty timeline. */
function spanAround(scrollLeft: number): typeof state.drawn {
  const { clientWidth } = state.els.scroll;
  return { from: scrollLeft - clientWidth, to: scrollLeft + 2 * clientWidth };
}

/** Who is about to scroll says where to, so that the right part is drawn at once. */
export function render(scrollLeft = state.els.scroll.scrollLeft): void {
  state.drawn = spanAround(scrollLeft);
  // The page's layout makes a short film as wide as the view; asking for that width here would cost a layout.
  state.els.content.style.width = `${filmWidth()}px`;
  renderRuler();
  renderTracks();
  renderHeaders();
  updatePlayhead();
  updateSelInfo();
  showZoom();
  Playback.cleanupUnused();
}

/** Draws what a scroll has brought near, half a view before it is seen. */
export function renderScrolled(): void {
  const { scrollLeft, clientWidth } = state.els.scroll;
  const { from, to } = state.drawn;
  if (scrollLeft - clientWidth / 2 >= from && scrollLeft + clientWidth * 1.5 <= to) return;
  state.drawn = spanAround(scrollLeft);
  renderRuler();
  moveTracks();
}
