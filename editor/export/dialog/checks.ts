// What is asked and checked before an export starts.
import { zx } from '../../base/bridge';
import { unless } from '../../base/in-time';
import { field } from '../../base/window/elements';
import { U } from '../../base/u';
import { fileName, separatorOf } from '../../base/values/paths';
import { I18N, type TextKey } from '../../i18n/i18n';
import { lookForFiles } from '../../jobs/changed-files';
import { restoreWorkFiles } from '../../jobs/restore';
import { filmless } from '../../jobs/work-files';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { TextClips } from '../../text/text-clips';
import { Plugins } from '../../plugins/plugins';
import { PWidget } from '../../plugins/pwidget';
import { Widgets } from '../../widgets/widgets';
import { isCancelled } from '../cancel';
import { exportFolder, keepExportFolder } from './export-folder';
import { _outCollision, safeName } from './film-name';
import { planFilm, type FilmPlan } from '../film-plan';
import { _beyondEnd, mediaInRange, _missingInRange, withoutPlugin } from './missing';
import { _sprawdzMiejsce } from './space';
import { state } from '../state';
import { acceptsUncovered } from './uncovered';

/** An export that is tried again after the disk was full. */
export interface Retry {
  outPath: string;
}

const NAMES_SHOWN = 5;
/** Nothing without its separator. */
const ROOT = /^([a-z]:)?[/\\]$/i;

/** Null when there is to be no export. The user knows why. */
export async function checkedPlan(retry?: Retry): Promise<FilmPlan | null> {
  const folder = field('expDir').value.trim();
  const name = safeName(field('expName').value) || 'film';
  const outPath = folder ? inFolder(folder, name) : await askPlace(name);
  if (!outPath || state._cancel || isInProject(outPath)) return null;
  // Before the long preparations, not after them.
  await zx.checkPlace(outPath);

  const plan = planFilm(outPath);
  const unfinished = await filesAsTheyAre(plan);
  if (!unfinished) return null;
  await Promise.all([
    TextClips.loadBundledFonts(),
    Widgets.preloadImages(),
    Plugins.whenReady().then(PWidget.preloadMedia),
  ]);
  if (!(await acceptsMissing(plan, unfinished))) return null;
  if (!retry && !(await acceptsUncovered(plan))) return null;
  // Who chose the place in the system's dialog was asked there.
  const isKnown = !folder || outPath === retry?.outPath;
  if (!isKnown && !(await mayReplace(outPath))) return null;
  keepPlace(outPath);
  // The clips that need a working copy depend on it.
  state._expFps = plan.fps;
  const { t0, t1, w, h, fps } = plan;
  return (await _sprawdzMiejsce(outPath, t0, t1, w, h, fps)) ? plan : null;
}

const inFolder = (folder: string, name: string): string =>
  `${folder.replace(/[/\\]+$/, '')}${separatorOf(folder)}${name}.mp4`;

const askPlace = (name: string): Promise<string | null> =>
  zx.saveFile({
    title: I18N.t('export.saveDialogTitle'),
    defaultName: `${name}.mp4`,
    filters: [{ name: I18N.t('export.mp4Filter'), extensions: ['mp4'] }],
  });

function isInProject(outPath: string): boolean {
  const replaced = _outCollision(outPath);
  if (!replaced) return false;
  const key = replaced.rodzaj === 'projekt' ? 'export.outIsProject' : 'export.outIsSource';
  U.toast(I18N.t(key, { name: replaced.nazwa }), true);
  return true;
}

/**
 * Reads what has changed, and answers what another program is still writing. Null when the user cancels that; the host
 * may need a moment longer to stop.
 */
async function filesAsTheyAre({ t0, t1 }: FilmPlan): Promise<MediaItem[] | null> {
  const read = async (): Promise<MediaItem[] | null> => {
    const unfinished = await lookForFiles(mediaInRange(t0, t1));
    // The clips' own films are made from these files.
    return (await restoreWorkFiles()) ? unfinished : null;
  };
  const unfinished = await unless(isCancelled, read()).catch((error: unknown) => {
    if (!isCancelled()) throw error;
    return null;
  });
  state._unfinished = new Set(unfinished);
  state._filmless = new Set((await filmless(S.everyClip())).map(({ id }) => id));
  return unfinished;
}

async function acceptsMissing({ t0, t1 }: FilmPlan, unfinished: MediaItem[]): Promise<boolean> {
  const beingWritten = unfinished.filter(({ missing }) => !missing).map(({ name }) => name);
  const losses = [
    ...told('export.missingFiles', _missingInRange(t0, t1)),
    ...told('export.beingWritten', beingWritten),
    ...told('export.beyondEnd', _beyondEnd(t0, t1)),
    ...told('export.missingPlugins', withoutPlugin(t0, t1)),
  ];
  return !losses.length || U.confirm([...losses, I18N.t('export.anyway')].join('\n\n'));
}

function told(key: TextKey, names: string[]): string[] {
  if (!names.length) return [];
  const lines = names.slice(0, NAMES_SHOWN).map((name) => ` • ${name}`);
  if (names.length > NAMES_SHOWN) lines.push(' • …');
  return [I18N.t(key, { n: names.length, list: lines.join('\n') })];
}

async function mayReplace(outPath: string): Promise<boolean> {
  if (!(await zx.fileExists(outPath).catch(() => false))) return true;
  const question = I18N.t('export.overwriteConfirm', { name: fileName(outPath) });
  return zx.confirmLoss(question, I18N.t('export.overwrite'));
}

/** The next film goes to the same folder; one that is tried again to the same file. */
function keepPlace(outPath: string): void {
  const name = fileName(outPath);
  const folder = outPath.slice(0, -name.length);
  const kept = ROOT.test(folder) ? folder : folder.slice(0, -1);
  if (kept !== exportFolder()) keepExportFolder(kept);
  field('expName').value = name.replace(/\.mp4$/i, '');
}
