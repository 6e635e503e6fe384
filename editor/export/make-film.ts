// The stages of an export, one after another, from the first working copy to the finished file.
import { unless } from '../base/in-time';
import { AudioEng } from '../sound/audio-eng';
import { durShort } from '../base/values/time-texts';
import { I18N } from '../i18n/i18n';
import { isCancelled } from './cancel';
import { mediaInRange } from './dialog/missing';
import { startFilm } from './encoding/film-path';
import { type FilmPlan, timeOf } from './film-plan';
import { isSilent, mixSound } from './encoding/film-sound';
import { finishFilm } from './finish';
import { loadCutOuts } from './frames/cut-outs';
import { drawFilm } from './frames/frame-loop';
import { _prepareFrame } from './frames/frames';
import { checkMedia } from './frames/source-watch';
import { formatLabel, torLabel } from './dialog/labels';
import { showResult, showWhole, type Stopwatch } from './dialog/progress';
import type { SoundRecord, StageTimes } from './report';
import { PWidget } from '../plugins/pwidget';
import { reportFinished } from './run-report';
import { copySources } from './encoding/source-copies';
import { state } from './state';

/** Rejects with what the user is to read. */
export async function makeFilm(plan: FilmPlan, watch: Stopwatch): Promise<void> {
  // Sound needs none of what is made ready for the pictures.
  const soundMixed = mixSound(plan);
  await copySources(plan);
  await loadCutOuts();
  // A film takes a while to give its first frame. A failure is met when that is drawn.
  _prepareFrame(timeOf(plan, 0), true, false).catch(() => {});
  const times: StageTimes = {
    przygotowanie: 0,
    render: 0,
    transport: 0,
    wysylka: 0,
    koder: 0,
    klatkaVf: 0,
  };
  const { encoder, sound } = await startFilm(plan, times, soundMixed);
  const at = { frames: watch.seconds(), finish: 0, end: 0 };
  try {
    // The sound and the working copies were made of them.
    await unless(isCancelled, checkMedia(mediaInRange(plan.t0, plan.t1)));
    await drawFilm(plan, encoder, times);
    at.finish = watch.seconds();
    await finishFilm(plan, encoder);
  } finally {
    encoder.stop();
  }
  watch.stop();
  at.end = watch.seconds();
  showWhole();
  showResult(doneText(plan, sound.record, at.end));
  reportFinished(plan, sound.record, times, at);
  logTimes(plan, times, at.end);
}

function doneText({ outPath, format }: FilmPlan, sound: SoundRecord, seconds: number): string {
  const parts = [
    I18N.t('export.done', { t: durShort(Math.round(seconds)), path: outPath }),
    formatLabel(format),
    torLabel(state._tor!),
  ];
  const skipped = AudioEng.pominieteWMiksie.length;
  if (skipped) parts.push(`⚠ ${I18N.t('export.audioSkipped', { n: skipped })}`);
  if (isSilent(sound)) parts.push(`⚠ ${I18N.t('export.audioNone')}`);
  if (state._uncut) parts.push(`⚠ ${I18N.t('export.backgroundsLeft', { n: state._uncut })}`);
  if (PWidget.lacking.size) parts.push(`⚠ ${I18N.t('export.logicFailed', { n: PWidget.lacking.size })}`);
  return parts.join(' • ');
}

function logTimes({ frames }: FilmPlan, times: StageTimes, seconds: number): void {
  const perFrame = (ms: number) => (ms / frames).toFixed(1);
  const { przygotowanie, render, transport, wysylka, koder } = times;
  const stages = Object.entries({ przygotowanie, render, transport, wysylka, koder });
  const parts = stages.map(([stage, ms]) => `${stage} ${perFrame(ms)}`).join(', ');
  console.log(`[eksport] klatek: ${frames}, ${perFrame(seconds * 1000)} ms na klatkę (${parts})`);
}
