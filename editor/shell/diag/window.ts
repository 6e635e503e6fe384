// The diagnostics window: gathers the report, draws it and copies it.
import { zx } from '../../base/bridge';
import { openDialog } from '../../base/window/dialogs/dialogs';
import { byId, el, textEl } from '../../base/window/elements';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { suchaProba as probeCapture } from './probe-capture';
import { _sekcje, tekst } from './report';
import { isFault } from './rows';
import { state, type DiagSection } from './state';

async function askHost(): Promise<typeof state._info> {
  const [info, tempInfo] = await Promise.all([
    zx.diagInfo().catch(() => ({})),
    zx.tempInfo().catch(() => undefined),
  ]);
  return { ...info, tempInfo };
}

/** Without `refresh` what the host and the hardware have said before is shown again. */
export async function open(refresh = false): Promise<void> {
  openDialog('diagModal');
  if (!refresh) byId('diagBody').scrollTop = 0;
  byId('diagBody').textContent = I18N.t('diag.loading');
  if (refresh) Object.assign(state, { _info: null, _koder: null });
  state._info ??= await askHost();
  await show();
}

async function show(): Promise<void> {
  const report = await _sekcje();
  state._ostatnie = report;
  _rysuj(report);
}

function _rysuj(report: DiagSection[]): void {
  const parts = report.flatMap(({ tytul, wiersze }) => {
    const grid = el('dl');
    for (const [label, value] of wiersze)
      grid.append(textEl('dt', '', label), textEl('dd', isFault(value) ? 'bad' : '', value));
    return [textEl('h3', '', tytul), grid];
  });
  byId('diagBody').replaceChildren(...parts);
  // It holds the text of the report before.
  byId('diagFallback').hidden = true;
}

export const suchaProba = (): Promise<void> => probeCapture(show);

/** Copies the report; where the clipboard refuses, its text is selected in a field. */
export async function kopiuj(): Promise<void> {
  const text = tekst();
  if (await U.copyText(text)) return U.toast(I18N.t('diag.copied'));
  const field = byId<HTMLTextAreaElement>('diagFallback');
  field.value = text;
  field.hidden = false;
  field.select();
  field.scrollIntoView({ block: 'nearest' });
  U.toast(I18N.t('diag.copyManual'), true);
}
