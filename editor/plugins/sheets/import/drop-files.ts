// Takes files that are dragged from other programs onto the import.
import { droppedPositions, expandDroppedPaths } from '../../../library/drops/dropped-paths';
import { dodajPliki } from './files';

async function takeFiles(data: DataTransfer): Promise<void> {
  // `droppedPositions` is called before the first wait, while the drop event is still running;
  // afterwards the browser empties its data.
  const paths = await expandDroppedPaths(await droppedPositions(data));
  if (paths.length > 0) await dodajPliki(paths);
}

export function wireFileDrop(box: HTMLElement): void {
  const hasFiles = ({ dataTransfer }: DragEvent): boolean => dataTransfer!.types.includes('Files');
  const invite = (isInviting: boolean): boolean => box.classList.toggle('inviting', isInviting);
  box.addEventListener('dragover', (event) => {
    if (!hasFiles(event)) return;
    // Without this the browser refuses the drop.
    event.preventDefault();
    event.dataTransfer!.dropEffect = 'copy';
    invite(true);
  });
  box.addEventListener('dragleave', ({ relatedTarget }) => {
    // The event also fires on the way to a child of the box, which must not end the invitation.
    if (!box.contains(relatedTarget as Node | null)) invite(false);
  });
  box.addEventListener('drop', (event) => {
    invite(false);
    if (!hasFiles(event)) return;
    event.preventDefault();
    void takeFiles(event.dataTransfer!);
  });
}
