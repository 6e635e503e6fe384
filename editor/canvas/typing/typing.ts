// The words of a title are typed where they stand in the picture, into a field that shows nothing but its caret.
import { Keys } from '../../base/keys/keys';
import { redraw } from '../../base/redraw';
import { openTab } from '../../base/window/open-tab';
import { isActive } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { shownTime } from '../../playback/shown-time';
import { hidden } from '../../preview/kinds';
import { Preview } from '../../preview/preview';
import { frames } from '../../timeline/kinds';
import { renewLabel } from '../../timeline/view/rows';
import { onDrag } from '../kinds';
import { state } from '../state';
import type { TextEdit } from '../types';
import { closeTextEdit } from './close';
import { layOver } from './lay-over';
import { watchPress } from './to-drag';

interface Options {
  /** Titles that belong together: Tab goes from one to the next. */
  pair?: Clip[];
}

/** Ends the typing when the title isn't seen any more. */
function _layoutTextEdit(): void {
  if (!state._textEdit) return;
  const { clip, ta } = state._textEdit;
  const time = shownTime();
  if (S.findClip(clip.id)?.clip !== clip || !isActive(clip, time)) closeTextEdit();
  else layOver(ta, clip, time);
}

function write(edit: TextEdit): void {
  // Not only with the first letter: another gesture may have ended this one.
  if (S._gesture === null) S.beginGesture();
  const { clip } = edit;
  const settle = frames.holdPlace(clip);
  clip.text.content = edit.ta.value;
  settle();
  cancelAnimationFrame(edit.raf);
  edit.raf = requestAnimationFrame(() => {
    redraw('frame');
    _layoutTextEdit();
    renewLabel(clip);
    for (const listener of onDrag) listener();
  });
}

/** Who saves takes what is typed out of its field, and gives the focus back at once. */
let isSaving = false;

function runAlways(press: KeyboardEvent): boolean {
  isSaving = true;
  const isTaken = Keys.runAlways(press);
  isSaving = false;
  return isTaken;
}

function onKey(press: KeyboardEvent, { clip: { id }, raf }: TextEdit, pair: Clip[]): void {
  press.stopPropagation();
  const { key, ctrlKey, metaKey, shiftKey } = press;
  // While letters are composed, these keys belong to that.
  if (press.isComposing || runAlways(press)) return;
  if (key === 'Escape' || (key === 'Enter' && (ctrlKey || metaKey))) {
    press.preventDefault();
    closeTextEdit();
  } else if (raf === 0 && Keys.combo(press) === 'Ctrl+Z') {
    // Nothing has been typed: what is regretted is the title that has just been put in.
    press.preventDefault();
    closeTextEdit();
    S.undo();
  } else if (key === 'Tab' && pair.length > 1) {
    press.preventDefault();
    closeTextEdit();
    const i = pair.findIndex((clip) => clip.id === id) + (shiftKey ? -1 : 1);
    const next = S.findClip(pair.at(i % pair.length)!.id);
    if (next) typeInto(next.clip, { pair });
  }
}

/** Only texts have words to type; widgets write their own. */
export function editTextInline(clip: Clip, { pair = [] }: Options = {}): void {
  const { type, text } = clip;
  if (type !== 'text' || !text || text.widget) return;
  closeTextEdit();
  const ta = Object.assign(document.createElement('textarea'), {
    id: 'typing',
    value: text.content ?? '',
    wrap: 'off',
    spellcheck: false,
  });
  const edit: TextEdit = { clip: clip as TextEdit['clip'], ta, raf: 0 };
  ta.addEventListener('input', () => write(edit));
  ta.addEventListener('keydown', (press) => onKey(press, edit, pair));
  ta.addEventListener('pointerdown', (press) => watchPress(press, clip));
  // It lies over the picture, which the wheel is meant for.
  ta.addEventListener('wheel', (event) => Preview.canvas.dispatchEvent(new WheelEvent('wheel', event)));
  ta.addEventListener('blur', ({ relatedTarget }) => {
    if (state._textEdit !== edit) return;
    // After a question, too, the user types on.
    if (isSaving || (relatedTarget as Element | null)?.closest('dialog')) S.endGesture();
    else closeTextEdit();
  });
  state._textEdit = edit;
  hidden.movesOf = clip.id;
  Preview.canvas.after(ta);
  _layoutTextEdit();
  ta.focus({ preventScroll: true });
  ta.select();
  redraw('frame');
}

/** The first click of a double one has put the title in; the second press would take the focus away again. */
export function keepTyping(press: MouseEvent): void {
  const { activeElement } = document;
  // Not while a question stands before the field.
  const isTyping = activeElement === state._textEdit?.ta;
  if (isTyping && press.detail > 1 && press.target !== activeElement) press.preventDefault();
}

/** Selects the title and shows its settings, too. */
export function typeInto(clip: Clip, options?: Options): void {
  S.select([clip.id]);
  openTab('text');
  editTextInline(clip, options);
}
