// Binds the timeline to its place in the page and to the model.
import { byId } from '../base/elements';
import { onRedraw, redraw } from '../base/redraw';
import { S } from '../model/s';
import { wireBlocks } from './block-events';
import { renderRuler } from './ruler';
import { state } from './state';
import { render, updateSelInfo } from './view';
import { wireZoom } from './zoom';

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
    renderRuler();
  });
  wireZoom();
  wireBlocks();
  // not built yet: seeking on the ruler, selecting on empty rows, following the playhead
  onRedraw('timeline', render);
  S.on('change', () => redraw('timeline'));
  S.on('selection', updateSelInfo);
}
