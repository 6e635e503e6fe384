// The window of the import, in place of what the frame editor shows otherwise.
import { zx } from '../../../base/bridge';
import { withNextPicture } from '../../../base/debounce';
import { byId, el, textEl } from '../../../base/window/elements';
import { iconButton } from '../../../base/window/icons';
import { Keys } from '../../../base/keys/keys';
import { I18N } from '../../../i18n/i18n';
import type { Option } from '../../../panels/kit/simple';
import { _ctx } from '../../frames/context';
import { view as frameEditor } from '../../frames/state';
import { libraryPictures } from '../../panel/options';
import { forgetAnalyses } from '../analyses';
import { powiel, usunZaznaczone } from './arrange';
import { drawBar } from './bar';
import { _karta } from './card';
import { button, choice, redrawn } from './controls';
import { wireFileDrop } from './drop-files';
import { zBiblioteki, zPlikow } from './files';
import { cofnij } from './history';
import { drawOptions } from './options';
import { _rysujPodglad } from './preview';
import { selectOnly } from './select';
import { allFrames, state, view } from './state';

/**
 * The regions that `rysuj` fills anew. The canvas and its caption aren't among them, since
 * `_petla` holds those and draws them by itself.
 */
interface Parts {
  box: HTMLElement;
  head: HTMLElement;
  bar: HTMLElement;
  sources: HTMLElement;
  options: HTMLElement;
}

/**
 * Null while the window is closed. Opening, drawing and closing all go by this.
 */
let parts: Parts | null = null;

export const otwarte = (): boolean => parts !== null;

/**
 * Closes without asking. Removing the box also ends the preview's loop, which stops once its
 * canvas has left the document. The state is emptied even if no window was open, but the options
 * in `_opcje` stay.
 */
export function zamknij(): void {
  if (parts) {
    parts.box.remove();
    parts = null;
    // The frame editor offers the new pictures too.
    frameEditor._rysujObrazy();
  }
  Object.assign(state, { _zr: [], _zazn: new Set(), _pod: null, _hist: [], _height: null });
  forgetAnalyses();
}

/** Files are quickly brought in again; what was done with their frames since isn't. */
export const mayClose = async (): Promise<boolean> =>
  state._hist.length < 2 || zx.confirmLoss(I18N.t('pwi.closeUnsaved'), I18N.t('plugins.close'));

/**
 * For the close button, which asks first if work would be lost. `drawOptions` gets `zamknij`
 * itself, since the frames have just been written by then.
 */
const close = async (): Promise<void> => void ((await mayClose()) && zamknij());

function drawHead(head: HTMLElement): void {
  const { t } = I18N;
  const pictures = libraryPictures();
  head.replaceChildren(
    textEl('h3', '', `🧩 ${t('pwi.title')}`),
    button(`📁 ${t('pwi.files')}`, { title: t('pwi.filesTip'), run: () => void zPlikow(), look: 'primary' }),
  );
  if (pictures.length > 0) {
    const none: Option = ['', t('pwi.fromLibrary')];
    const options = [none, ...pictures.map(({ id, name }): Option => [id, name])];
    // The list is always drawn with its empty first option chosen, so it works as a menu: choosing
    // a picture brings it in, and the empty option does nothing.
    head.append(choice(t('pwi.fromLibrary'), options, '', (id) => void (id && zBiblioteki(id))));
  }
  const undo = iconButton('undo-2', t('pwi.undo'), cofnij);
  undo.disabled = state._hist.length === 0;
  head.append(
    textEl('span', 'dim pwf-space', state._reading > 0 ? t('pwi.analyzing') : ''),
    undo,
    iconButton('x', t('pwi.cancel'), close),
  );
}

function invitation(): HTMLElement {
  const { t } = I18N;
  const box = el('div', 'pwi-empty');
  box.append(
    textEl('span', '', '⬇'),
    textEl('b', '', t('pwi.dropTitle')),
    textEl('p', 'dim', t('pwi.dropHint')),
  );
  return box;
}

/**
 * Draws everything from `state`, so those who change the import only have to change the state and
 * call `view.rysuj`. A drawing that was put off may come after the window was closed; it ends at
 * the check for `parts`.
 */
function rysuj(): void {
  const ctx = _ctx();
  if (!parts || !ctx) return;
  const { box, head, bar, sources, options } = parts;
  redrawn(box, () => {
    drawHead(head);
    drawBar(bar);
    const cards = state._zr.map((source) => _karta(ctx, source));
    sources.replaceChildren(...(cards.length > 0 ? cards : [invitation()]));
    drawOptions(options, ctx, zamknij);
  });
}

/**
 * `otworz` puts this into `view.rysuj`; until then a call of that does nothing.
 */
const drawSoon = withNextPicture(rysuj);

function _petla(canvas: HTMLCanvasElement, caption: HTMLElement): void {
  // The only end of the loop, so nobody has to cancel it when the window closes.
  if (!canvas.isConnected) return;
  // An error in one drawing is logged and the next one is still asked for; uncaught, it would stop
  // the preview until the window is opened again.
  try {
    _rysujPodglad(canvas, caption);
  } catch (error) {
    console.warn('PWImport:', error);
  }
  requestAnimationFrame(() => _petla(canvas, caption));
}

/** Over the frame editor, which is open. */
export function otworz(): void {
  // A second call while the window is open changes nothing, so there is never a second box or
  // loop.
  if (parts || !_ctx()) return;
  const box = el('div', 'pwi');
  const [head, left, side] = [el('header', 'pwi-line'), el('div', 'pwi-left'), el('aside', 'pwi-side')];
  const [bar, sources, options] = [el('div', 'pwi-bar'), el('div', 'pwi-sources'), el('div', 'pwi-options')];
  const canvas = el('canvas', 'pwi-preview pwf-checkers');
  const caption = el('p', 'dim num');
  left.append(bar, sources);
  side.append(canvas, caption, options);
  box.append(head, left, side);
  wireFileDrop(box);
  // The order matters from here on. The box must be in the document before `_petla` starts, which
  // otherwise stops at its first check, and `parts` must be set before `rysuj`, which otherwise
  // returns without drawing.
  byId('pwFramesModal').querySelector('.modal-box')!.append(box);
  parts = { box, head, bar, sources, options };
  view.rysuj = drawSoon;
  // The first drawing is made at once, so the window doesn't appear empty.
  rysuj();
  _petla(canvas, caption);
}

const COMMANDS: Record<string, () => void> = {
  'Ctrl+Z': cofnij,
  'Ctrl+Shift+Z': cofnij,
  'Ctrl+D': powiel,
  'Ctrl+A': () => selectOnly(allFrames()),
  Delete: usunZaznaczone,
  Backspace: usunZaznaczone,
};

/**
 * Answers whether the press was one of the import's commands, so that the caller can tell if it's
 * still to be handled.
 */
export function handleKey(press: KeyboardEvent): boolean {
  const pressed = Keys.combo(press) ?? '';
  // Only the table's own keys count, not names that every object inherits, such as "constructor".
  // A press without a combination becomes an empty string, which isn't in the table.
  if (!Object.hasOwn(COMMANDS, pressed)) return false;
  COMMANDS[pressed]();
  return true;
}
