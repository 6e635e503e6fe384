// Names a track in its header.
import { redraw } from '../../base/redraw';
import { el } from '../../base/window/elements';
import { S } from '../../model/s';
import type { TimelineTrack } from '../../model/types';

const MAX_LENGTH = 30;

/** Puts a text field in the place of the shown name. */
export function renameTrack(track: TimelineTrack, shown: HTMLElement): void {
  const field = el('input');
  field.maxLength = MAX_LENGTH;
  field.value = field.ariaLabel = track.name;
  field.addEventListener('keydown', (event) => {
    // Saving works from here too.
    if (!event.ctrlKey && !event.metaKey) event.stopPropagation();
    if (event.key === 'Escape') field.value = track.name;
    if (event.key === 'Escape' || event.key === 'Enter') field.blur();
  });
  field.addEventListener('blur', () => {
    const name = field.value.trim();
    field.replaceWith(shown);
    redraw('timeline');
    if (!name || name === track.name || !S.project.tracks.includes(track)) return;
    S.edit(() => (track.name = name));
  });
  shown.replaceWith(field);
  field.focus();
  field.select();
}
