// The report that users send along when something goes wrong, and its window.
import { byId } from '../../base/window/elements';
import { Exporter } from '../../export/exporter';
import { I18N } from '../../i18n/i18n';
import { ScreenRec } from '../../recording/capture/screen-rec';
import { cleanTemp, wyczyscTemp } from './clean-temp';
import { _opisDzwiek, _opisJakosci, _opisSeq, _opisWolne, _opisZrodla } from './export-values';
import { _opisElementu } from './focus-section';
import { _badajKoder } from './probe';
import { _alternatywyNagrywania, _ustawieniaNagrywania } from './probe-recording';
import { nowoNagranie, zapiszEksport, zapiszNagranie } from './records';
import { _sekcje, tekst } from './report';
import { state } from './state';
import { startWatches } from './watches';
import { _rysuj, kopiuj, open, suchaProba } from './window';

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

export const Diag = Object.assign(state, {
  init,
  open,
  zapiszEksport,
  nowoNagranie,
  zapiszNagranie,
  _sekcje,
  _rysuj,
  tekst,
  kopiuj,
  wyczyscTemp,

  _opisElementu,
  _opisWolne,
  _opisDzwiek,
  _opisZrodla,
  _opisJakosci,
  _opisSeq,

  _badajKoder,
  _ustawieniaNagrywania,
  _alternatywyNagrywania,
  suchaProba,
});
