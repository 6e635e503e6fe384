// The keyboard commands of the editor window.
import { openModal } from '../base/dialogs';
import { S } from '../model/s';

// not built yet: the other commands and the user's own combinations
const COMMANDS: Record<string, () => void> = {
  'Ctrl+Z': S.undo,
  'Ctrl+Y': S.redo,
  'Ctrl+Shift+Z': S.redo,
};

const inField = (): boolean => document.activeElement?.matches('input, textarea, select') ?? false;

function init(): void {
  document.addEventListener('keydown', (event) => {
    const combo = `${event.ctrlKey || event.metaKey ? 'Ctrl+' : ''}${event.shiftKey ? 'Shift+' : ''}${event.key.toUpperCase()}`;
    const run = Object.hasOwn(COMMANDS, combo) && COMMANDS[combo];
    if (!run || openModal() || inField()) return;
    event.preventDefault();
    run();
  });
}

export const Keys = { init, inField };
