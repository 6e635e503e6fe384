// Runs a recipe: each step on all selected clips, then the next step. One undo step takes all of it back.
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { clamp } from '../../base/values/numbers';
import { closeDialog, openDialog } from '../../base/window/dialogs/dialogs';
import { byId } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { ColorGrade } from '../../image/grading/color-grade';
import { losesTransparency } from '../../jobs/transparency';
import { hasWorkFile } from '../../model/clips/clip-span';
import { KF } from '../../model/keyframes';
import { setPathIfExists } from '../../model/paths';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Playback } from '../../playback/playback';
import { Censored } from '../../preview/censored/censored';
import { AudioEng } from '../../sound/audio-eng';
import { unlockedSelection } from '../../timeline/edits/groups';
import { uncovers } from '../kit/run-set';
import { _clipKind } from '../kit/subject';
import { _hasSound } from './jobs';
import { keyedProperty } from './keyed';
import { opById, opName, valueFor } from './operations';
import { state } from './state';
import { active } from './store';
import type { PropertyOp, Recipe, RecipeJob, RecipeStep, StepValue } from './types';

/** What became of a step, by the names of clips. */
export interface StepReport {
  done: number;
  skipped: Clip[];
  failed: Clip[];
}

/** The clips that a recipe changes. */
export const targets = (): Clip[] => unlockedSelection().map(({ clip }) => clip);

/** The bar stays alive without costing more than the work. */
const CLIPS_BETWEEN_FRAMES = 8;
const LONGEST_BREATH_MS = 100;

/** A minimised window draws no frames. */
const _breathe = (): Promise<unknown> =>
  new Promise((resolve) => {
    requestAnimationFrame(resolve);
    setTimeout(resolve, LONGEST_BREATH_MS);
  });

function _progress(fraction: number, step: string, detail: string): void {
  const percent = `${Math.round(clamp(fraction, 0, 1) * 100)}%`;
  byId('rcProgStep').textContent = step;
  byId('rcProgDetail').textContent = detail;
  byId('rcProgPct').textContent = percent;
  byId('rcProgFill').style.width = percent;
}

function _openProgress({ name }: Recipe, n: number): void {
  state._cancel = false;
  byId('rcProgTitle').textContent = name;
  _progress(0, '', I18N.t('recipes.progressStart', { n }));
  openDialog('rcProgBack');
}

const clipsOf = (ids: string[]): Clip[] => ids.flatMap((id) => S.findClip(id)?.clip ?? []);

/** Sounds have these fields as well, and no picture to show them on. */
const OF_PICTURES = ['transform', 'image', 'color', 'effects', 'bg'];

/** What lies in a compound clip has filters and fades of its own. */
const hasSoundFor = (op: PropertyOp, clip: Clip): boolean =>
  S.isCompound(clip) ? op.path === 'volume' : _hasSound(clip);

/** A project may lack the LUT that another one had. */
const canTake = (op: PropertyOp, clip: Clip, v: StepValue): boolean =>
  !(OF_PICTURES.includes(op.g) && _clipKind(clip) === 'audio') &&
  (op.g !== 'audio' || hasSoundFor(op, clip)) &&
  !uncovers(clip, op.path) &&
  (op.id !== 'cg.lutId' || v === '' || Boolean(ColorGrade.lutById(v as string)));

/** A value that keys move isn't read from its field. */
function setField(op: PropertyOp, clip: Clip, v: StepValue): boolean {
  const keyed = keyedProperty(op.path);
  if ((keyed && KF.has(clip, keyed)) || !canTake(op, clip, v)) return false;
  if (!op.write) return setPathIfExists(clip, op.path, v);
  op.write(clip, v);
  return true;
}

async function runJob(job: RecipeJob, ids: string[], value: string): Promise<StepReport> {
  const clips = clipsOf(ids);
  const fit = clips.filter((clip) => job.takes(clip, value));
  const report: StepReport = { done: 0, skipped: clips.filter((clip) => !fit.includes(clip)), failed: [] };
  if (fit.length === 0) return report;
  try {
    await job.run(fit, value);
  } catch (error) {
    console.warn(`recipe, ${job.id}:`, error);
  }
  // The jobs tell their own failures; what counts is how the clips are now.
  report.failed = clipsOf(fit.map(({ id }) => id)).filter((clip) => !job.isDone(clip, value));
  report.done = fit.length - report.failed.length;
  return report;
}

type Show = (clip: number, detail: string) => void;

async function runProperty(op: PropertyOp, ids: string[], v: StepValue, show: Show): Promise<StepReport> {
  const report: StepReport = { done: 0, skipped: [], failed: [] };
  for (const [i, clip] of clipsOf(ids).entries()) {
    if (state._cancel) break;
    if (setField(op, clip, v)) report.done++;
    else report.skipped.push(clip);
    if (i % CLIPS_BETWEEN_FRAMES !== 0) continue;
    show(i, `${opName(op)} — ${I18N.t('recipes.clipOf', { i: i + 1, n: ids.length })}`);
    await _breathe();
  }
  return report;
}

/** Null for an operation that this version doesn't know, or that can't take the value. */
async function runStep({ op: id, v }: RecipeStep, ids: string[], show: Show): Promise<StepReport | null> {
  const op = opById(id);
  const value = op && valueFor(op, v);
  if (!op || value === undefined) return null;
  show(0, opName(op));
  if (op.path !== undefined) return runProperty(op, ids, value, show);
  const report = await runJob(op, ids, String(value));
  show(ids.length, opName(op));
  await _breathe();
  return report;
}

async function runSteps({ steps }: Recipe, ids: string[]): Promise<(StepReport | null)[]> {
  const reports: (StepReport | null)[] = [];
  const n = steps.length;
  for (const [i, step] of steps.entries()) {
    if (state._cancel) break;
    const show: Show = (clip, detail) =>
      _progress((i + clip / ids.length) / n, I18N.t('recipes.stepOf', { i: i + 1, n }), detail);
    reports.push(await runStep(step, ids, show));
  }
  return reports;
}

function tellResult(
  { name }: Recipe,
  reports: (StepReport | null)[],
  clips: number,
  warnings: string[],
): void {
  const sum = (count: (report: StepReport) => number): number =>
    reports.reduce((total, report) => total + (report ? count(report) : 0), 0);
  const n = sum(({ done }) => done);
  const [skipped, failed] = [sum((report) => report.skipped.length), sum((report) => report.failed.length)];
  const result = state._cancel
    ? I18N.t('recipes.cancelled', { n })
    : I18N.t('recipes.finished', { name, n, clips });
  const more = [
    skipped > 0 && I18N.t('recipes.skippedInfo', { n: skipped }),
    failed > 0 && I18N.t('recipes.failedInfo', { n: failed }),
    ...warnings,
  ];
  U.toast([result, ...more.filter(Boolean)].join(' · '), failed > 0 || warnings.length > 0);
}

/** Answers what became of each step; null when nothing was run. */
export async function run(): Promise<(StepReport | null)[] | null> {
  if (state._running) return null;
  const recipe = active();
  const refuse = (key: 'recipes.emptyRecipe' | 'recipes.noSelection'): null => {
    U.toast(I18N.t(key), true);
    return null;
  };
  if (!recipe?.steps.length) return refuse('recipes.emptyRecipe');
  const ids = targets().map(({ id }) => id);
  if (ids.length === 0) return refuse('recipes.noSelection');

  const { selection } = S;
  const known = Censored.knownOthers();
  const seenThrough = clipsOf(ids).filter((clip) => losesTransparency([clip]));
  state._running = true;
  if (Playback.playing) Playback.pause();
  _openProgress(recipe, ids.length);
  let reports: (StepReport | null)[] = [];
  // What the jobs store meanwhile becomes part of this step.
  S.beginGesture();
  try {
    // Jobs work on the selection, which may hold clips on locked tracks.
    S.select(ids);
    for (const clip of clipsOf(ids)) AudioEng.ensureFilters(clip);
    reports = await runSteps(recipe, ids);
  } finally {
    S.endGesture();
    S.select(selection);
    state._running = false;
    closeDialog('rcProgBack');
    redraw('panel', 'timeline', 'frame');
  }
  Playback.refreshGains();
  // The jobs' own notices are gone by now.
  const isSpoilt = clipsOf(seenThrough.map(({ id }) => id)).some(hasWorkFile);
  const warnings = [isSpoilt ? I18N.t('jobs.madeOpaque') : '', Censored.warning(known)].filter(Boolean);
  tellResult(recipe, reports, ids.length, warnings);
  return reports;
}

/** What was changed until then stays. */
export function cancel(): void {
  if (!state._running || state._cancel) return;
  state._cancel = true;
  U.toast(I18N.t('recipes.cancelling'));
}
