// Draws the timeline from the model.
import { byId, setSlider } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { Playback } from '../../playback/playback';
import { renderHeaders } from './headers';
import { updatePlayhead } from './playhead';
import { markSelected, renderTracks } from './rows';
import { renderRuler } from './ruler';
import { filmWidth, timeToX } from './scale';
import { state } from '../state';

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

/** What is drawn beyond the view on either side, as a share of its width: scrolling must meet no empty timeline. */
const AHEAD = 0.5;

function spanAround(scrollLeft: number, ahead: number): typeof state.drawn {
  const { clientWidth } = state.els.scroll;
  return { from: scrollLeft - ahead * clientWidth, to: scrollLeft + (1 + ahead) * clientWidth };
}

/** Who is about to scroll says where to, so that the right part is drawn at once. */
export function render(scrollLeft = state.els.scroll.scrollLeft): void {
  state.drawn = spanAround(scrollLeft, AHEAD);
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

/** Room between a clip and the edge of the view, in pixels, from which it can be seen. */
const SEEN = 40;

/** As `render`, but a clip that was just added elsewhere comes into the middle of the view. */
export function renderAndShowAdded(): void {
  const { scroll } = state.els;
  const x = state.added && timeToX(state.added.start);
  state.added = null;
  const isSeen = x === null || (x >= scroll.scrollLeft && x < scroll.scrollLeft + scroll.clientWidth - SEEN);
  if (isSeen) return render();
  const scrollLeft = Math.max(0, x - scroll.clientWidth / 2);
  render(scrollLeft);
  scroll.scrollLeft = scrollLeft;
}

/** Draws what a scroll has brought near, well before it is seen. */
export function renderScrolled(): void {
  const { scrollLeft } = state.els.scroll;
  const needed = spanAround(scrollLeft, AHEAD / 2);
  if (needed.from >= state.drawn.from && needed.to <= state.drawn.to) return;
  state.drawn = spanAround(scrollLeft, AHEAD);
  renderRuler();
  renderTracks();
}
