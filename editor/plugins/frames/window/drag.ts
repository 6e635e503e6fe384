// Dragging within the frame editor: what is dragged names its type, and places take only their own types.

export function drag(tile: HTMLElement, type: string, data: string, effect: 'move' | 'copy'): void {
  tile.draggable = true;
  tile.addEventListener('dragstart', ({ dataTransfer }) => {
    dataTransfer!.setData(type, data);
    dataTransfer!.effectAllowed = effect;
    tile.classList.add('dragged');
  });
  tile.addEventListener('dragend', () => tile.classList.remove('dragged'));
}

/** `show` hears of the pointer over the place, and gets null when it has left. */
export function dropPlace(
  place: HTMLElement,
  types: readonly string[],
  take: (event: DragEvent) => void,
  show = (event: DragEvent | null): void => void place.classList.toggle('over', event !== null),
): void {
  const isOurs = ({ dataTransfer }: DragEvent): boolean =>
    types.some((type) => dataTransfer!.types.includes(type));
  place.addEventListener('dragover', (event) => {
    if (!isOurs(event)) return;
    event.preventDefault();
    show(event);
  });
  place.addEventListener('dragleave', () => show(null));
  place.addEventListener('drop', (event) => {
    show(null);
    if (!isOurs(event)) return;
    event.preventDefault();
    event.stopPropagation();
    take(event);
  });
}

/** The pointer means the gap after the tile, not the one before it. */
export function isAfter(tile: HTMLElement, { clientX }: MouseEvent): boolean {
  const { left, width } = tile.getBoundingClientRect();
  return clientX > left + width / 2;
}
