// The keyboard commands of the editor window.
import { openModal } from '../base/dialogs';
import { Library } from '../library/library';
import { S } from '../model/s';
import { saveProject } from './save';

// not built yet: the other commands and the user's own combinations
const COMMANDS: Record<string, () => void> = {
  'Ctrl+Z': S.undo,
  'Ctrl+Y': S.redo,
  'Ctrl+Shift+Z': S.redo,
  'Ctrl+S': () => void saveProject(),
};

const inField = (): boolean => document.activeElement?.matches('input, textarea, select') ?? false;

/** "Ctrl+Shift+Z"; the system key counts as Ctrl. */
function combo({ ctrlKey, metaKey, altKey, shiftKey, key }: KeyboardEvent): string {
  const control = ctrlKey || metaKey ? 'Ctrl+' : '';
  return `${control}${altKey ? 'Alt+' : ''}${shiftKey ? 'Shift+' : ''}${key.toUpperCase()}`;
}

/** What was set with the mouse in a bar doesn't keep the keys to itself. */
function releaseKeys({ target }: Event): void {
  const control = target as HTMLElement;
  if (control.closest('#topbar, .preview-bar, .tl-toolbar') && !control.matches(':focus-visible'))
    control.blur();
}

function init(): void {
  document.addEventListener('change', releaseKeys);
  document.addEventListener('keydown', (event) => {
    if (Library.isPreviewOpen()) {
      if (event.key === 'Escape') Library.closePreview();
      else if (Library.previewKey(event)) event.preventDefault();
      return;
    }
    // `defaultPrevented` says nothing here: the browser's own shortcuts always arrive cancelled.
    if (openModal() || inField()) return;
    const pressed = combo(event);
    if (!Object.hasOwn(COMMANDS, pressed)) return;
    event.preventDefault();
    COMMANDS[pressed]();
  });
}

export const Keys = { init, inField };
