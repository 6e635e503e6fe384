// Which media of the library lie on the timeline, and what may therefore be removed.
import { byId } from '../base/elements';
import { redraw } from '../base/redraw';
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import { auditionStop } from './audition';
import { state } from './state';

export const isUsed = (id: string): boolean => S.usedMedia().has(id);

/** Brings the marks of the tiles up to date without drawing the library again. */
export function refreshUsage(): void {
  const used = S.usedMedia();
  for (const tile of byId('pane-media').querySelectorAll<HTMLElement>('.media-tile'))
    tile.classList.toggle('used', used.has(tile.dataset.id!));
}

/** Out of the library; the file on the disk stays. */
export function remove(id: string): void {
  if (isUsed(id)) {
    U.toast(I18N.t('media.usedOnTimeline'), true);
    return;
  }
  if (state._audId === id) auditionStop();
  S.media = S.media.filter((item) => item.id !== id);
  redraw('library');
}
