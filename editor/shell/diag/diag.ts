// The report that users send along when something goes wrong, and its window.
import { byId } from '../../base/window/elements';
import { Exporter } from '../../export/exporter';
import { I18N } from '../../i18n/i18n';
import { ScreenRec } from '../../recording/capture/screen-rec';
import { cleanTemp, wyczyscTemp } from './clean-temp';
import { nowoNagranie, zapiszEksport, zapiszNagranie } from './records';
import { state } from './state';
import { startWatches } from './watches';
import { kopiuj, open, suchaProba } from './window';

function init(): void {
  const commands = {
    btnDiag: open,
    diagCopy: kopiuj,
    diagRefresh: () => open(true),
    diagProbe: suchaProba,
    diagCleanTemp: wyczyscTemp,
  };
  for (const [id, run] of Object.entries(commands)) byId(id).addEventListener('click', () => void run());
  Exporter.onReport.push(zapiszEksport);
  Exporter.cleanTemp = cleanTemp;
  ScreenRec.onReport.push((facts, isNew) => (isNew ? nowoNagranie : zapiszNagranie)(facts));
  startWatches();
  // Its answer on recording is a text.
  I18N.onChange(() => (state._koder = null));
}

export const Diag = Object.assign(state, { init });
