// Runs one export at a time: from the Export button to the question whether to show the film in its folder.
import { zx } from '../base/bridge';
import { stayAwake } from '../base/window/awake';
import { byId } from '../base/window/elements';
import { linesOf, reason } from '../base/failure';
import { redraw } from '../base/redraw';
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { BgRemove } from '../image/cut-out/bg-remove';
import { Media } from '../media/media';
import { S } from '../model/s';
import { SeqDec } from '../media/seqdec/seqdec';
import { Playback } from '../playback/playback';
import { PWidget } from '../plugins/pwidget';
import { hidden } from '../preview/kinds';
import { AudioEng } from '../sound/audio-eng';
import { countAwakeTime } from './awake-time';
import { cancelled } from './cancel';
import { checkedPlan, type Retry } from './dialog/checks';
import { _kopiaKlipu } from './encoding/copies';
import { fastModeFor } from './encoding/encoders';
import type { FilmPlan } from './film-plan';
import { wireLog } from './finish';
import { makeFilm } from './make-film';
import { nameCancel, showResult, showShare, startStopwatch } from './dialog/progress';
import { reportFailed } from './run-report';
import { _closeSeq } from './frames/seq-path';
import { _clearSnapshots } from './frames/snapshots';
import { _brakMiejsca, madeRoom } from './dialog/space';
import { state } from './state';

/** From the first check to the last question. */
let isBusy = false;

function setBusy(busy: boolean): void {
  isBusy = busy;
  // In a window of its own the keyframe editor isn't behind the dialog.
  redraw('keyframes');
}

/** Resolves when the export is over, well or not; the user has been told. */
export async function start(retry?: Retry): Promise<void> {
  if (isBusy) return;
  setBusy(true);
  state._cancel = false;
  showPreparing(true);
  let again: Retry | undefined;
  try {
    const plan = await checkedPlan(retry);
    if (!plan || state._cancel) showPreparing(false);
    else {
      const full = await run(plan);
      if (full && (await madeRoom(full, plan.outPath))) again = plan;
    }
  } catch (error) {
    showPreparing(false);
    U.toast(reason(error), true);
  }
  setBusy(false);
  if (again) await start(again);
}

/** Fonts and pictures may take a while before the first question. */
function showPreparing(isPreparing: boolean): void {
  byId('expProgressWrap').hidden = !isPreparing;
  byId<HTMLButtonElement>('btnExportStart').disabled = isPreparing;
  byId('expElapsed').textContent = '';
  showShare('copies', 0);
  showResult(I18N.t('modalExport.preparing'));
}

/** Resolves with the failure when a disk was full: then there is more to be asked. */
async function run(plan: FilmPlan): Promise<Error | null> {
  begin(plan);
  const watch = startStopwatch();
  const stopCounting = countAwakeTime(plan.outPath);
  try {
    await makeFilm(plan, watch).finally(stayAwake());
    await tellDone(plan);
    return null;
  } catch (caught) {
    // After Cancel anything may fail.
    const isCancelled = state._cancel;
    const error = isCancelled ? cancelled() : (caught as Error);
    reportFailed(plan, error, watch.seconds());
    const lines = linesOf(error);
    showResult(`✖ ${lines.join('\n')}`);
    await zx.exportCancel().catch(() => {});
    if (_brakMiejsca(error)) return error;
    U.toast(I18N.t('export.aborted', { msg: lines[0] ?? '' }), !isCancelled);
    return null;
  } finally {
    watch.stop();
    stopCounting();
    end();
  }
}

function begin({ t0, t1, w, h }: FilmPlan): void {
  const frame = S.canvasSize();
  hidden.overlays = true;
  Playback.pause();
  // Even silence is computed.
  AudioEng.ctx?.suspend().catch(console.warn);
  Object.assign(state, {
    running: true,
    _fast: fastModeFor(),
    _frame: 0,
    _hwEnc: false,
    _tor: null,
    _zakres: { t0, t1 },
    _unit: Math.min(w / frame.w, h / frame.h),
    _zrodla: [],
    _wolne: [],
    _uncut: 0,
  });
  BgRemove.uncut = new Map();
  PWidget.beginFilm();
  SeqDec.zeruj();
  nameCancel('modalExport.cancel');
}

function end(): void {
  Object.assign(state, { running: false, _fast: false });
  _clearSnapshots();
  _closeSeq();
  state._lru.clear();
  // The preview plays the sources themselves again.
  state._proxies.clear();
  hidden.overlays = false;
  BgRemove.uncut = null;
  if (AudioEng.ctx) AudioEng.ensureCtx();
  nameCancel('modalMicTest.close');
  byId<HTMLButtonElement>('btnExportStart').disabled = false;
  redraw('frame');
}

async function tellDone({ outPath }: FilmPlan): Promise<void> {
  U.toast(I18N.t('export.exportComplete'));
  if (await U.confirm(I18N.t('export.openFolderConfirm')))
    await zx.showInFolder(outPath).catch((error: unknown) => U.toast(reason(error), true));
}

/** Lets the rest of the editor know of the export, and the button start it. */
export function initRun(): void {
  S.isExporting = () => state.running;
  Media.isExportOpen = () => isBusy;
  Playback.workingCopy = _kopiaKlipu;
  wireLog();
  byId('btnExportStart').addEventListener('click', () => void start());
}
