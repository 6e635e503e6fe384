// Binds the timeline to its place in the page and to the model.
import { byId } from '../base/window/elements';
import { onRedraw } from '../base/redraw';
import { followPointer } from '../base/window/pointer';
import { S } from '../model/s';
import { Playback } from '../playback/playback';
import { wireBand } from './gestures/band';
import { wireBlocks } from './gestures/block-events';
import { wireDrops } from './gestures/drop';
import { initMenu } from './menus/menu';
import { followPlayhead, updatePlayhead } from './view/playhead';
import { wireScrubbing } from './gestures/scrub';
import { state } from './state';
import { refreshSelection, renderAndShowAdded, renderScrolled } from './view/view';
import { wireZoom } from './view/zoom';

export function init(): void {
  const scroll = byId('tlScroll');
  const headers = byId('trackHeaders');
  state.els = {
    scroll,
    headers,
    playhead: byId('playhead'),
    content: byId('tlContent'),
    ruler: byId('tlRuler'),
    tracks: byId('tlTracks'),
  };
  let followed = 0;
  scroll.addEventListener('scroll', () => {
    headers.scrollTop = scroll.scrollTop;
    followed = headers.scrollTop;
    renderScrolled();
  });
  // The keyboard's focus scrolls the headers by itself.
  headers.addEventListener('scroll', () => {
    if (headers.scrollTop !== followed) scroll.scrollTop = headers.scrollTop;
  });
  headers.addEventListener('wheel', ({ deltaY }) => scroll.scrollBy(0, deltaY), { passive: true });
  initMenu();
  wireZoom();
  wireBlocks();
  wireScrubbing();
  wireBand();
  wireDrops();

  onRedraw('timeline', renderAndShowAdded);
  S.on('selection', refreshSelection);
  const press = (): void => {
    state.isPressed = true;
    followPointer(
      () => {},
      () => (state.isPressed = false),
    );
  };
  scroll.addEventListener('pointerdown', press, { capture: true });
  Playback.onMove.push(() => {
    updatePlayhead();
    if (Playback.playing && !state.isPressed) followPlayhead();
  });
}
