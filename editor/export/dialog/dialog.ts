// The export dialog: how it opens, and what its controls do.
import { zx } from '../../base/bridge';
import { openDialog } from '../../base/window/dialogs/dialogs';
import { byId, field } from '../../base/window/elements';
import { debounce } from '../../base/debounce';
import { U } from '../../base/u';
import { fmtTime } from '../../base/values/time-texts';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { cancel } from '../cancel';
import { typedMbps } from './bitrate';
import { exportFolder, keepExportFolder } from './export-folder';
import { _suggestName } from './film-name';
import { followProject, loadPrefs } from './preferences';
import { nameCancel } from './progress';
import { state } from '../state';
import { lookAhead } from './space';
import { updateSummary } from './summary';

const TYPING_DELAY_MS = 300;

export function openModal(): void {
  if (S.totalDuration() <= 0) {
    U.toast(I18N.t('export.timelineEmpty'));
    return;
  }
  openDialog('exportModal');
  // What the last export came to is no news any more.
  byId('expProgressWrap').hidden = !state.running;
  nameCancel('modalExport.cancel');
  forgetOtherRange();
  suggestEnd();
  field('expDir').value = exportFolder();
  _suggestName();
  loadPrefs();
  followProject();
  showSize();
  if (!state.running) void lookAhead();
}

/** Also while the dialog is open: a recording that has ended may change the project's. */
function showSize(): void {
  field('expRes').value = String(S.projectRes());
  updateSummary();
}

/** A stretch that was chosen in one project says nothing about the next. */
function forgetOtherRange(): void {
  if (state._rangeKnown.has(S.project)) return;
  state._rangeKnown.add(S.project);
  field('expRange').value = 'auto';
  field('expStart').value = '0:00';
  field('expEnd').value = '';
  byId('expCustomRange').hidden = true;
}

/** The end of the timeline, unless the user has typed another. */
function suggestEnd(): void {
  const end = field('expEnd');
  if (end.value.trim() && end.value !== state._endSuggested) return;
  state._endSuggested = fmtTime(S.totalDuration());
  end.value = state._endSuggested;
}

async function pickDir(): Promise<void> {
  const folder = await zx.pickFolder();
  if (!folder) return;
  keepExportFolder(folder);
  updateSummary();
}

function showRange(): void {
  const isCustom = field('expRange').value === 'custom';
  byId('expCustomRange').hidden = !isCustom;
  if (isCustom) suggestEnd();
  updateSummary();
  // On a small screen they appear below the dialog's edge.
  byId('expCustomRange').scrollIntoView({ block: 'nearest' });
}

function showBitrate(): void {
  byId('expBrRow').hidden = field('expBrMode').value === 'auto';
  // What is typed may lie outside of what can be used.
  field('expBitrate').value = String(typedMbps());
  updateSummary();
}

function showFormat(): void {
  byId('expFormatHint').hidden = field('expFormat').value !== 'av1';
  updateSummary();
}

export function initDialog(): void {
  for (const id of ['expOrient', 'expRes', 'expFps', 'expQuality'])
    field(id).addEventListener('change', updateSummary);
  const soon = debounce(updateSummary, TYPING_DELAY_MS);
  for (const id of ['expStart', 'expEnd', 'expBitrate']) field(id).addEventListener('input', soon);
  field('expRange').addEventListener('change', showRange);
  for (const id of ['expBrMode', 'expBitrate']) field(id).addEventListener('change', showBitrate);
  S.on('project', showSize);
  field('expFormat').addEventListener('change', showFormat);
  // The bridge has told the user why when no dialog could come.
  byId('expDirPick').addEventListener('click', () => void pickDir().catch(() => {}));
  byId('btnExportCancel').addEventListener('click', cancel);
  document.querySelector('[data-close="exportModal"]')!.addEventListener('click', (click) => {
    // Behind the open dialog nothing can be edited, which the running export relies on.
    if (state.running) click.stopPropagation();
    // One that still asks its questions must not go on unseen.
    else cancel();
  });
}
