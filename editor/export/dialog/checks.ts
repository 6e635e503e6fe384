// What is asked and checked before an export starts.
import { zx } from '../../base/bridge';
import { field } from '../../base/window/elements';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { TextClips } from '../../text/text-clips';
import { Plugins } from '../../plugins/plugins';
import { PWidget } from '../../plugins/pwidget';
import { Widgets } from '../../widgets/widgets';
import { exportFolder, keepExportFolder } from './export-folder';
import { _outCollision, safeName } from './film-name';
import { planFilm, type FilmPlan } from '../film-plan';
import { _missingInRange } from './missing';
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
  await Promise.all([
    TextClips.loadBundledFonts(),
    Widgets.preloadImages(),
    Plugins.whenReady().then(PWidget.preloadMedia),
  ]);
  const folder = field('expDir').value.trim();
  const name = safeName(field('expName').value) || 'film';
  const outPath = folder ? inFolder(folder, name) : await askPlace(name);
  if (!outPath || state._cancel || isInProject(outPath)) return null;
  // Before the long preparations, not after them.
  await zx.checkPlace(outPath);

  const plan = planFilm(outPath);
  if (!(await acceptsMissing(plan))) return null;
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
  `${folder.replace(/[/\\]+$/, '')}${U.separatorOf(folder)}${name}.mp4`;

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

async function acceptsMissing({ t0, t1 }: FilmPlan): Promise<boolean> {
  const names = _missingInRange(t0, t1);
  if (!names.length) return true;
  const lines = names.slice(0, NAMES_SHOWN).map((name) => ` • ${name}`);
  if (names.length > NAMES_SHOWN) lines.push(' • …');
  return U.confirm(I18N.t('export.missingConfirm', { n: names.length, list: lines.join('\n') }));
}

async function mayReplace(outPath: string): Promise<boolean> {
  if (!(await zx.fileExists(outPath).catch(() => false))) return true;
  const question = I18N.t('export.overwriteConfirm', { name: U.fileName(outPath) });
  return zx.confirmLoss(question, I18N.t('export.overwrite'));
}

/** The next film goes to the same folder; one that is tried again to the same file. */
function keepPlace(outPath: string): void {
  const name = U.fileName(outPath);
  const folder = outPath.slice(0, -name.length);
  const kept = ROOT.test(folder) ? folder : folder.slice(0, -1);
  if (kept !== exportFolder()) keepExportFolder(kept);
  field('expName').value = name.replace(/\.mp4$/i, '');
}
