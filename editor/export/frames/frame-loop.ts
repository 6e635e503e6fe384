// The third stage of an export: frame after frame is drawn and given to the encoder.
import { unless } from '../../base/in-time';
import { durShort } from '../../base/values/time-texts';
import { I18N } from '../../i18n/i18n';
import type { Ctx } from '../../preview/types';
import { awakeTime } from '../awake-time';
import { cancelled, isCancelled } from '../cancel';
import { torLabel } from '../dialog/labels';
import { showShare, showStage } from '../dialog/progress';
import type { FilmEncoder } from '../encoding/film-encoder';
import { timeOf, type FilmPlan } from '../film-plan';
import type { StageTimes } from '../report';
import { state } from '../state';
import { replaceBroken } from './broken-film';
import { fastDrawer, normalDrawer } from './frame-drawer';
import { _touchDecoders, _trimDecoders } from './live-decoders';
import { type DrawnFrame, FRAMES_AT_ONCE } from './send-frames';
import { keepIfSlow } from './slow-frames';
import { watchSources } from './source-watch';

/** A longer frame means that something has stopped working. */
const KLATKA_MAX_MS = 30_000;
const TRIM_EVERY = 15;
/** Each time the window is drawn anew. */
const NEWS_MS = 500;
/** Before that many frames, or seconds, the time left would be a wild guess. */
const ESTIMATE_AFTER = { frames: 30, seconds: 3 };

export async function drawFilm(plan: FilmPlan, encoder: FilmEncoder, times: StageTimes): Promise<void> {
  // Drawing on one that is still being read means copying it first.
  const surfaces = Array.from({ length: FRAMES_AT_ONCE + 1 }, () => newSurface(plan));
  const newDrawer = state._fast ? fastDrawer : normalDrawer;
  let draw = newDrawer(plan, times, 0);
  const sources = watchSources(plan);
  const isStopped = () => isCancelled() || sources.lost();
  // What was done before says nothing about how fast frames are drawn.
  const firstAt = awakeTime();
  let told = -Infinity;
  let turn: Promise<unknown> | undefined;
  try {
    let frame = 0;
    while (frame < plan.frames) {
      if (state._cancel) throw cancelled();
      const time = timeOf(plan, frame);
      const before = { ...times };
      const began = performance.now();
      const awakeAt = awakeTime();
      _touchDecoders(time, frame);
      if (frame % TRIM_EVERY === 0) _trimDecoders(frame);
      const g = surfaces[frame % surfaces.length];
      let drawn: DrawnFrame | undefined;
      try {
        const made = await unless(isStopped, draw(g, frame));
        if (!(await unless(isStopped, sources.wasSilent()))) drawn = made;
      } catch (error) {
        await unless(isCancelled, replaceBroken(error as Error, sources));
      }
      if (!drawn) {
        draw = newDrawer(plan, times, frame);
        continue;
      }
      const awake = awakeTime() - awakeAt;
      if (awake > KLATKA_MAX_MS) throw tooSlow(frame, awake);
      // What is in its way there are earlier frames, or the film's drive. It has a limit of its own.
      await unless(isStopped, encoder.add(frame, drawn));
      keepIfSlow(frame, time, performance.now() - began, before, times);
      if (performance.now() - told > NEWS_MS || frame === plan.frames - 1) {
        told = performance.now();
        showShare('frames', frame / plan.frames);
        showStage(`${news(plan, frame, (awakeTime() - firstAt) / 1000)} • ${torLabel(state._tor!)}`);
        // Lets the dialog be drawn and its Cancel button be heard. Mostly other waiting has done so since the last news.
        await turn;
        turn = new Promise((done) => setTimeout(done));
      }
      frame++;
    }
    await unless(isCancelled, sources.check());
  } finally {
    sources.stop();
    // Nine of them hold 300 MB of a 4K film.
    for (const { canvas } of surfaces) canvas.width = 0;
  }
}

const newSurface = ({ w, h }: FilmPlan): Ctx =>
  Object.assign(document.createElement('canvas'), { width: w, height: h }).getContext('2d')!;

const tooSlow = (frame: number, ms: number): Error =>
  new Error(I18N.t('export.frameTooSlow', { f: frame + 1, s: I18N.figures((ms / 1000).toFixed(1)) }));

/** `seconds` since the first frame was begun. */
function news({ fps, frames }: FilmPlan, frame: number, seconds: number): string {
  const done = frame + 1;
  const isKnown = frame >= ESTIMATE_AFTER.frames || seconds > ESTIMATE_AFTER.seconds;
  const left = Math.max(1, Math.round(((frames - done) * seconds) / done));
  return I18N.t('export.frameProgress', {
    f: done,
    total: frames,
    pct: Math.round((frame / frames) * 100),
    eta: isKnown ? I18N.t('export.etaRemaining', { t: durShort(left) }) : I18N.t('export.etaCalculating'),
    speed: I18N.figures((done / fps / Math.max(0.1, seconds)).toFixed(2)),
  });
}
