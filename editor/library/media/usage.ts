// Which media of the library lie on the timeline, and what may therefore be removed.
import { byId } from '../../base/window/elements';
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { MediaItem, Project } from '../../model/types';
import { auditionStop } from './audition';
import { state } from '../state';

const isUsed = (id: string): boolean => S.usedMedia().has(id);

/** Brings the marks of the tiles up to date without drawing the library again. */
export function refreshUsage(): void {
  const used = S.usedMedia();
  for (const tile of byId('pane-media').querySelectorAll<HTMLElement>('.media-tile'))
    tile.classList.toggle('used', used.has(tile.dataset.id!));
}

/** What was taken out of each project's library. */
const removed = new WeakMap<Project, MediaItem[]>();

/** What an undo may bring back to the open project's library. */
export const removedMedia = (): MediaItem[] => removed.get(S.film()) ?? [];

/** An undo or a paste may bring back clips whose media were removed meanwhile. */
export function restoreUsed(): void {
  const gone = removedMedia();
  if (gone.length === 0) return;
  const used = S.usedMedia();
  const back = gone.filter(({ id }) => used.has(id));
  if (back.length === 0) return;
  removed.set(
    S.film(),
    gone.filter((item) => !back.includes(item)),
  );
  S.media.push(...back);
  redraw('library');
}

/** Out of the library; the file on the disk stays. */
export function remove(id: string): void {
  if (isUsed(id)) {
    U.toast(I18N.t('media.usedOnTimeline'), true);
    return;
  }
  if (state._audId === id) auditionStop();
  const item = S.mediaById(id);
  if (!item) return;
  removed.set(S.film(), [...removedMedia(), item]);
  S.media = S.media.filter((other) => other !== item);
  redraw('library');
}
