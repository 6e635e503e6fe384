// The keyboard commands of the editor window.
import { openModal } from '../base/dialogs';
import { Library } from '../library/library';
import { S } from '../model/s';
import { Compound } from '../timeline/compound';
import { Playback } from '../playback/playback';
import { Timeline } from '../timeline/timeline';
import { saveProject } from './save';

// not built yet: the other commands and the user's own combinations
/** A command that answers false leaves the key to the page. */
const COMMANDS: Record<string, () => unknown> = {
  ' ': Playback.toggle,
  ARROWLEFT: () => Playback.stepFrame(-1),
  ARROWRIGHT: () => Playback.stepFrame(1),
  'Shift+ARROWLEFT': () => Playback.stepFrame(-5),
  'Shift+ARROWRIGHT': () => Playback.stepFrame(5),
  HOME: () => Playback.seek(0),
  END: () => Playback.seek(S.totalDuration()),
  'Ctrl+Z': S.undo,
  'Ctrl+Y': S.redo,
  'Ctrl+Shift+Z': S.redo,
  'Ctrl+S': () => void saveProject(),
  B: Timeline.splitAtPlayhead,
  S: Timeline.splitAtPlayhead,
  'Shift+B': Timeline.glueSelected,
  Q: () => Timeline.trimToPlayhead('L'),
  W: () => Timeline.trimToPlayhead('R'),
  F: Timeline.freezeFrame,
  DELETE: Timeline.deleteSelected,
  BACKSPACE: Timeline.deleteSelected,
  G: Compound.createFromSelection,
  'Ctrl+D': Timeline.duplicateSelected,
  'Ctrl+G': Timeline.groupSelected,
  'Ctrl+Shift+G': Timeline.ungroupSelected,
  'Ctrl+C': Timeline.copySelected,
  'Ctrl+X': Timeline.cutSelected,
  'Ctrl+V': Timeline.pasteAtPlayhead,
  'Ctrl+ARROWUP': () => Timeline.moveLayer(-1),
  'Ctrl+ARROWDOWN': () => Timeline.moveLayer(1),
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
    if (COMMANDS[pressed]() !== false) event.preventDefault();
  });
}

export const Keys = { init, inField };
