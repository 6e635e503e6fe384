// Takes media that is dragged from the library onto a track.
import { S } from '../model/s';
import { insertMedia } from './place';
import { xToTime } from './scale';
import { state } from './state';

/** The id of a media item travels under this type. */
export const MEDIA_DRAG = 'zx/media';

const rowUnder = ({ target }: DragEvent): HTMLElement | null =>
  (target as Element).closest<HTMLElement>('.track-row');

export function wireDrops(): void {
  const { tracks } = state.els;
  let marked: HTMLElement | null = null;
  const mark = (row: HTMLElement | null): void => {
    marked?.classList.remove('drop');
    row?.classList.add('drop');
    marked = row;
  };

  const accept = (event: DragEvent): void => {
    const row = rowUnder(event);
    if (!row || !event.dataTransfer?.types.includes(MEDIA_DRAG)) return;
    event.preventDefault();
    event.dataTransfer.dropEffect = 'copy';
    mark(row);
  };
  // A quick hand lets go before the browser has heard the answer to a later event.
  tracks.addEventListener('dragenter', accept);
  tracks.addEventListener('dragover', accept);
  tracks.addEventListener('dragleave', ({ relatedTarget }) => {
    if (!marked?.contains(relatedTarget as Node | null)) mark(null);
  });
  tracks.addEventListener('drop', (event) => {
    const id = marked?.dataset.track;
    mark(null);
    const track = S.project.tracks.find((track) => track.id === id);
    const item = S.mediaById(event.dataTransfer?.getData(MEDIA_DRAG) ?? null);
    if (!track || !item) return;
    event.preventDefault();
    // With Alt it goes into free space and nothing is moved.
    insertMedia(item, track, xToTime(event), event.altKey ? { ripple: false } : undefined);
  });
}
