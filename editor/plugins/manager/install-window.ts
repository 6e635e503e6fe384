// Shows what a package is before anything of it is installed.
import type { PluginInspection, PluginReport, PluginSignature } from '../../../common/bridge';
import { closeDialog, openDialog } from '../../base/window/dialogs/dialogs';
import { byId, el, textEl } from '../../base/window/elements';
import { megabytes } from '../../base/values/numbers';
import { I18N } from '../../i18n/i18n';
import { Plugins } from '../plugins';
import { opisBledow } from './errors';
import { heading, note, SIGNER, widgetName } from './parts';

const MOST_ERRORS = 12;

/** Of a file that isn't even a package. */
const NOTHING: PluginReport = {
  token: '',
  ok: false,
  bledy: [],
  ostrzezenia: [],
  manifest: {},
  podpis: { stan: 'brak' },
  widgets: [],
  tlumaczenia: {},
  rozmiar: 0,
  plikow: 0,
  obecnaWersja: null,
  starsza: false,
};

function head(report: PluginReport): HTMLElement {
  const box = el('div', 'plugin-head');
  box.append(textEl('span', 'plugin-icon', '🧩'), heading(Plugins.name(report) || '?', report.manifest));
  return box;
}

const signature: Record<PluginSignature['stan'], () => HTMLElement> = {
  ok: () => note('good', `✔ ${I18N.t('plugins.signedBy', { who: SIGNER })}`),
  zly: () => note('bad', `✖ ${I18N.t('plugins.badSignature')}`),
  brak: () => note('warning', `⚠ ${I18N.t('plugins.unsigned')}`),
};

function versions({ manifest, obecnaWersja: from, starsza }: PluginReport): HTMLElement[] {
  if (from === null) return [];
  const values = { from, to: manifest.version! };
  return [
    starsza
      ? note('warning', I18N.t('plugins.downgrade', values))
      : note('', I18N.t('plugins.update', values)),
  ];
}

function widgets(report: PluginReport): HTMLElement {
  const box = el('div', 'plugin-widgets');
  box.append(...report.widgets.map((one) => widgetName(report, one)));
  return box;
}

function errors({ ok, bledy }: PluginReport): HTMLElement[] {
  if (ok) return [];
  const box = el('div', 'plugin-note bad');
  const list = el('ul');
  list.append(...opisBledow(bledy.slice(0, MOST_ERRORS)).map((error) => textEl('li', '', error)));
  box.append(textEl('strong', '', I18N.t('plugins.cannotInstall')), list);
  return [box];
}

function show(report: PluginReport): void {
  const { t, figures } = I18N;
  const { manifest, podpis, rozmiar, plikow, ostrzezenia } = report;
  const description = Plugins.t(report, manifest.description);
  const mb = figures(megabytes(rozmiar));
  byId('pluginInstallBody').replaceChildren(
    head(report),
    ...(description ? [textEl('p', '', description)] : []),
    signature[podpis.stan](),
    ...(manifest.logic ? [note('', `⚙ ${t('plugins.logicNote')}`)] : []),
    ...versions(report),
    widgets(report),
    textEl('p', 'dim', t('plugins.sizeInfo', { mb, n: plikow })),
    ...(ostrzezenia.includes('przyszle') ? [note('warning', t('plugins.futureContent'))] : []),
    ...errors(report),
  );
  const ok = byId<HTMLButtonElement>('pluginInstallOk');
  ok.disabled = !report.ok;
  ok.textContent = t(report.obecnaWersja === null ? 'plugins.btnInstall' : 'plugins.btnUpdate');
}

/** True when the user wants it installed. One report at a time. */
export function _oknoInstalacji(inspection: PluginInspection): Promise<boolean> {
  show({ ...NOTHING, ...inspection });
  openDialog('pluginInstallModal');
  const answered = new AbortController();
  return new Promise((resolve) => {
    const answer = (isWanted: boolean) => () => {
      answered.abort();
      closeDialog('pluginInstallModal');
      resolve(isWanted);
    };
    byId('pluginInstallOk').addEventListener('click', answer(true), answered);
    for (const id of ['pluginInstallCancel', 'pluginInstallClose'])
      byId(id).addEventListener('click', answer(false), answered);
  });
}
