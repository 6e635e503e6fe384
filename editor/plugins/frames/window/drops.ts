// Frames and pictures are dragged to a place in the strip.
import { dodaj, przenies } from '../edits';
import { drag, dropPlace } from './drag';

const FRAME = 'text/pwf-k';
const PICTURE = 'text/pwf-img';

export const dragFrame = (tile: HTMLElement, j: number): void => drag(tile, FRAME, String(j), 'move');

export const dragPicture = (tile: HTMLElement, value: unknown): void =>
  drag(tile, PICTURE, JSON.stringify(value), 'copy');

/** Frames and pictures can be dropped here. `placeAt` tells the place in the strip that the pointer means. */
export const _upuszczanie = (tile: HTMLElement, placeAt: (event: DragEvent) => number): void =>
  dropPlace(tile, [FRAME, PICTURE], (event) => {
    const place = placeAt(event);
    const data = event.dataTransfer!;
    const moved = data.getData(FRAME);
    if (moved) {
      const from = Number(moved);
      przenies(from, place > from ? place - 1 : place);
      return;
    }
    try {
      dodaj(JSON.parse(data.getData(PICTURE)), place);
    } catch {
      // Something else was dropped.
    }
  });
