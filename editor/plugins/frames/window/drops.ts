// Frames and pictures are dragged to a place in the strip.
import { dodaj, przenies } from '../edits';

const FRAME = 'text/pwf-k';
const PICTURE = 'text/pwf-img';

function drag(tile: HTMLElement, type: string, data: string, effect: 'move' | 'copy'): void {
  tile.draggable = true;
  tile.addEventListener('dragstart', ({ dataTransfer }) => {
    dataTransfer!.setData(type, data);
    dataTransfer!.effectAllowed = effect;
    tile.classList.add('dragged');
  });
  tile.addEventListener('dragend', () => tile.classList.remove('dragged'));
}

export const dragFrame = (tile: HTMLElement, j: number): void => drag(tile, FRAME, String(j), 'move');

export const dragPicture = (tile: HTMLElement, value: unknown): void =>
  drag(tile, PICTURE, JSON.stringify(value), 'copy');

/** `placeAt` tells the place in the strip that the pointer means. */
export function _upuszczanie(tile: HTMLElement, placeAt: (event: DragEvent) => number): void {
  const isOurs = ({ dataTransfer }: DragEvent): boolean =>
    [FRAME, PICTURE].some((type) => dataTransfer!.types.includes(type));
  const mark = (isOver: boolean): void => void tile.classList.toggle('over', isOver);
  tile.addEventListener('dragover', (event) => {
    if (!isOurs(event)) return;
    event.preventDefault();
    mark(true);
  });
  tile.addEventListener('dragleave', () => mark(false));
  tile.addEventListener('drop', (event) => {
    mark(false);
    if (!isOurs(event)) return;
    event.preventDefault();
    event.stopPropagation();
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
}
