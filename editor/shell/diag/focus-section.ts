// The report's section on what gets the keys, and on what held the window up.
import { I18N } from '../../i18n/i18n';
import { decimals, FAULT, row, section, yesOrFault } from './rows';
import { state, type DiagSection, type Row } from './state';

const SHOWN_TASKS = 6;
/** Above this many ms the user has felt it. */
const FELT_MS = 500;
/** How long before the start of a task a dialog may have been opened that it belongs to. */
const CAUSE_MS = { min: -50, max: 10_000 };

export function _opisElementu(element: Element | null): string {
  if (!element) return '—';
  if (element === document.body) return 'BODY (żaden element nie ma fokusu)';
  const [firstClass] = element.classList;
  const name = element.id ? `#${element.id}` : firstClass ? `.${firstClass}` : '';
  return element.tagName.toUpperCase() + name;
}

function keyText(): string {
  if (!state._klawisz) return I18N.t('diag.keyNone');
  const { klawisz, kod, modyfikatory, zaufane, aktywny, przejety } = state._klawisz;
  const keys = modyfikatory ? `${modyfikatory}+${klawisz}` : klawisz;
  const parts = [`${keys}  (${kod})  →  ${aktywny}`];
  if (przejety) parts.push('przejęty');
  if (!zaufane) parts.push('nie od użytkownika');
  return parts.join('  •  ');
}

const seconds = (ms: number): string => decimals(ms / 1000);

function dialogRow(now: number): Row | false {
  const last = state._okna.at(-1);
  return (
    !!last &&
    row('diag.lastModal', `#${last.id}  •  ${I18N.t('diag.agoFmt', { s: seconds(now - last.start) })}`)
  );
}

/** Which dialog the task probably belongs to. */
function causeText(start: number): string {
  const dialog = state._okna.findLast((opened) => {
    const after = start - opened.start;
    return after >= CAUSE_MS.min && after < CAUSE_MS.max;
  });
  if (!dialog) return '';
  const after = Math.max(0, start - dialog.start);
  return `  ${I18N.t('diag.afterModalFmt', { s: seconds(after), id: dialog.id })}`;
}

function tasksText(now: number): string {
  const newest = state._dlugie.toReversed().slice(0, SHOWN_TASKS);
  if (newest.length === 0) return I18N.t('diag.longTasksNone');
  const lines = newest.map(({ ms, start }) => {
    const ago = I18N.t('diag.agoFmt', { s: Math.round((now - start) / 1000) });
    return `${Math.round(ms)} ms${causeText(start)}  (${ago})`;
  });
  return (newest[0].ms > FELT_MS ? FAULT : '') + lines.join('\n');
}

export function focusSection(): DiagSection {
  const now = performance.now();
  return section('diag.secFocus', [
    row('diag.focusWindow', yesOrFault(document.hasFocus())),
    row('diag.focusElement', _opisElementu(document.activeElement)),
    row('diag.lastKey', keyText()),
    dialogRow(now),
    row('diag.longTasks', tasksText(now)),
  ]);
}
