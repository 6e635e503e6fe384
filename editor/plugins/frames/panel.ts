// The frames of an animated character in the properties panel: a row of small pictures for each of its states.
import { redraw } from '../../base/redraw';
import { el, textEl } from '../../base/window/elements';
import { I18N, type TextKey } from '../../i18n/i18n';
import type { Clip } from '../../model/types';
import type { Param, Subject } from '../panel/subject';
import { _stany, contextOf } from './context';
import { overlay } from './overlay';
import { stateRow } from './state-row';
import { open } from './window/window';

/** Those shown as a plain list of fields. */
const _listowo = new Set<string>();

/**
 * Clip and parameter together, so that two lists of one clip can be shown in different ways.
 */
const keyOf = ({ id }: Clip, { key }: Pick<Param<'list'>, 'key'>): string => `${id}|${key}`;

export const listowo = (clip: Clip, p: Param<'list'>): boolean => _listowo.has(keyOf(clip, p));

function button(sign: string, label: TextKey, tip: TextKey, look: string, action: () => void): HTMLElement {
  const made = textEl('button', `btn small ${look}`, `${sign} ${I18N.t(label)}`);
  made.title = I18N.t(tip);
  made.addEventListener('click', action);
  return made;
}

/**
 * Pictures in one row; `stateRow` gives the rest as a number, so 13 frames become ten pictures and
 * "+3".
 */
const SHOWN = 10;

/**
 * Adds nothing when there is no context for this parameter. In list mode only the head is drawn
 * here, without the rows of states.
 */
export function panel(section: HTMLElement, { clip }: Subject, p: Param<'list'>, label: string): void {
  const ctx = contextOf(clip.id, p.key);
  if (!ctx) return;
  const isList = listowo(clip, p);
  const box = el('div', 'pwf-panel');
  const head = el('div', 'pw-list-head');
  head.append(
    textEl('span', 'prop-label', label),
    button('🎞️', 'pwf.open', 'pwf.openTip', 'primary', () => open(clip.id, p.key)),
    button('🧩', 'pwi.open', 'pwi.openTip', 'ghost', () => {
      // The import lies over the frame editor, so the editor has to be open first.
      open(clip.id, p.key);
      overlay.otworz();
    }),
    button(isList ? '🖼' : '☰', isList ? 'pwf.asThumbs' : 'pwf.asList', 'pwf.modeTip', 'ghost', () => {
      // `delete` returns false when the key wasn't there, and only then is it added: one click
      // switches to the list, the next one back. The panel is drawn anew because `isList` was read
      // before.
      if (!_listowo.delete(keyOf(clip, p))) _listowo.add(keyOf(clip, p));
      redraw('panel');
    }),
  );
  box.append(head);
  for (const state of isList ? [] : _stany(ctx)) {
    const row = stateRow(ctx, state, SHOWN);
    row.title = I18N.t('pwf.rowTip');
    // Opens the editor at this state, whereas the button in the head names none.
    row.addEventListener('click', () => open(clip.id, p.key, state.value));
    box.append(row);
  }
  section.append(box);
}
