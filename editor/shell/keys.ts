// The keyboard commands of the editor window.
import { S } from '../model/s';
import { openModal } from './dialogs';

// not built yet: the other commands and the user's own combinations
const COMMANDS: Record<string, () => void> = {
  'Ctrl+Z': S.undo,
  'Ctrl+Y': S.redo,
  'Ctrl+Shift+Z': S.redo,
};

const inField = (): boolean => document.activeElement?.matches('input, textarea, select') ?? false;

/** What was set with the mouse in a bar doesn't keep the keys to itself. */
function releaseKeys({ target }: Event): void {
  const control = target as HTMLElement;
  if (control.closest('#topbar, .preview-bar, .tl-toolbar') && !control.matches(':focus-visible'))
    control.blur();
}

function init(): void {
  document.addEventListener('change', releaseKeys);
  document.addEventListener('keydown', (event) => {
    const combo = `${event.ctrlKey || event.metaKey ? 'Ctrl+' : ''}${event.shiftKey ? 'Shift+' : ''}${event.key.toUpperCase()}`;
    const run = Object.hasOwn(COMMANDS, combo) && COMMANDS[combo];
    if (!run || openModal() || inField()) return;
    event.preventDefault();
    run();
  });
}

export const Keys = { init, inField };
