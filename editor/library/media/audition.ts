// Listening to a sound of the library from its tile, one at a time.
import { byId } from '../../base/window/elements';
import { icon } from '../../base/window/icons';
import { listen } from '../../base/players/listen';
import { releasePlayer } from '../../base/players/release-player';
import { I18N } from '../../i18n/i18n';
import type { MediaItem } from '../../model/types';
import { state } from '../state';

export function showPlaying(button: HTMLElement, isPlaying: boolean): void {
  button.classList.toggle('playing', isPlaying);
  button.replaceChildren(icon(isPlaying ? 'square' : 'play'));
}

function _auditionReset(): void {
  for (const button of byId('pane-media').querySelectorAll<HTMLElement>('.tile-btn.play'))
    showPlaying(button, false);
}

export function auditionStop(): void {
  if (state._audEl) releasePlayer(state._audEl);
  state._audEl = null;
  state._audId = null;
  _auditionReset();
}

/** A second call for the same sound stops it. */
export function audition(item: MediaItem, button: HTMLElement): void {
  const isSame = state._audId === item.id;
  auditionStop();
  if (isSame) return;
  const failure = I18N.t('media.cannotPlay', { name: item.name });
  state._audEl = listen(item.url, () => state._audEl, auditionStop, failure);
  state._audId = item.id;
  showPlaying(button, true);
}
