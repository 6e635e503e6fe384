// Brings files on the disk into the project's media library, one or many.
import { zx } from '../base/bridge';
import { reason, wasCancelled } from '../base/failure';
import { redraw, redrawSoon } from '../base/redraw';
import { U } from '../base/u';
import { uid } from '../base/values/numbers';
import { fileName } from '../base/values/paths';
import { longJob, type Bar } from '../base/window/long-job';
import { I18N } from '../i18n/i18n';
import { isProjectFile } from '../model/project-paths';
import { S } from '../model/s';
import type { MediaItem, Project } from '../model/types';
import { Censored } from '../preview/censored/censored';
import type { ImportWay, Tell } from './conversion';
import { exportEnded } from './exporting';
import { hasSound, isDvd, typeOf } from './kinds';
import { faultOf } from './no-access';
import { newItem, readFile } from './read-file';
import { state } from './state';
import { atOnce, type LongTurn, quickFirst } from './turns';
import { loadWaveform } from './waves';

/** Seconds. */
const LENGTH_TOLERANCE = 0.1;

/** The entry whose file was gone: the same file is there again, or lies elsewhere now. */
function lostEntry(item: MediaItem): MediaItem | undefined {
  const lost = S.media.filter(({ missing, sfxId }) => missing && !sfxId);
  const isMoved = (other: MediaItem): boolean =>
    fileName(other.path) === fileName(item.path) &&
    other.type === item.type &&
    other.width === item.width &&
    other.height === item.height &&
    Math.abs(other.duration - item.duration) < LENGTH_TOLERANCE;
  return lost.find(({ path }) => path === item.path) ?? lost.find(isMoved);
}

/** The clips of the lost entry play the file from now on. */
function takePlaceOf(lost: MediaItem, item: MediaItem): void {
  Object.assign(item, { id: lost.id, name: lost.name, dvd: item.dvd ?? lost.dvd });
  const replace = (): void => void (S.media = S.media.map((other) => (other === lost ? item : other)));
  // What the same file holds now is no change of the user's.
  if (item.path === lost.path) S.keepSaved(replace);
  else replace();
  // Censors of an older project lie over what it shows now, as far as anybody can know.
  S.keepSaved(Censored.noteOlder);
  for (const listener of state.onReturn) listener(item);
  redrawSoon('timeline', 'frame');
}

async function importFile(
  path: string,
  forcedId: string | undefined,
  way: ImportWay,
): Promise<MediaItem | null> {
  const { tell } = way;
  const type = typeOf(path);
  if (!type) {
    const why = isProjectFile(path) ? 'media.projectAmongOthers' : 'media.unsupportedFormat';
    tell(I18N.t(why, { name: fileName(path) }), true);
    return null;
  }
  const isNew = !forcedId;
  if (isNew && S.media.some((item) => item.path === path && !item.missing)) {
    tell(I18N.t('media.alreadyInLibrary'));
    return null;
  }
  const project = S.film();
  const item = newItem(path, type, forcedId || uid());
  const [key] = await zx.fileKeys([path]);
  if (!key) {
    const known = isNew && S.media.find((other) => other.path === path);
    if (known) return known;
    console.warn(`missing: ${path}`);
    item.missing = true;
  } else if (!(await readFile(item, isNew, way))) return null;
  // The film of a disc lies elsewhere.
  item._key = item.path === path ? key : (await zx.fileKeys([item.path]))[0];
  const isBack = (): MediaItem | undefined => (isNew && !item.missing ? lostEntry(item) : undefined);
  // The film that is being made must not show it from the middle on.
  if (isBack()) await exportEnded();
  // Another project was opened meanwhile.
  if (S.film() !== project) return null;

  const lost = isBack();
  if (lost) takePlaceOf(lost, item);
  else S.media.push(item);
  redrawSoon('library');
  if (item.missing) return item;
  if (isNew) for (const listener of state.onImport) listener(item);
  if (hasSound(item))
    void loadWaveform(item).then(
      () => redrawSoon('library', 'timeline'),
      () => {},
    );
  return item;
}

/** Running imports by path: whoever asks for the same file once more gets the same entry. */
const running = new Map<string, { project: Project; job: Promise<MediaItem | null> }>();

function importOnce(path: string, way: ImportWay): Promise<MediaItem | null> {
  const project = S.film();
  const known = running.get(path);
  if (known?.project === project) return known.job;
  const job = importFile(path, undefined, way).finally(() => {
    if (running.get(path)?.job === job) running.delete(path);
  });
  running.set(path, { project, job });
  return job;
}

/**
 * Null when the file was refused; the user has been told why. Rejects with the reason for a picture that can't be read.
 * With an id the file comes under it even when the library has it already: for the entries of a project being opened.
 */
export function importPath(path: string, forcedId?: string, turn = atOnce): Promise<MediaItem | null> {
  const way = { tell: U.toast, turn };
  return forcedId ? importFile(path, forcedId, way) : importOnce(path, way);
}

/** Puts the entries that come in together behind the others, in the order of their places. The keys are their ids. */
export function arrange(places: Map<string, number>): void {
  const place = ({ id }: MediaItem): number => places.get(id) ?? -1;
  S.media.sort((a, b) => place(a) - place(b));
  redrawSoon('library');
}

interface ImportResult {
  /** Files that are in the library now, with what they hold. */
  imported: number;
  skipped: number;
  /** What went wrong, each text naming its file. */
  errors: string[];
}

/** Fewer files are in before the user has read how far they are. */
export const FEW_FILES = 3;

/** Films that must be converted come last, so that nobody waits for them. A bad file doesn't stop the others. */
export async function importFiles(paths: string[]): Promise<ImportResult> {
  const project = S.film();
  const n = paths.length;
  const errors: string[][] = paths.map(() => []);
  const places = new Map<string, number>();
  const known = new Set(S.media.map(({ id }) => id));
  const changed = Censored.knownOthers();
  let imported = 0;
  const importOne = async ({ signal, set }: Bar, path: string, i: number, turn: LongTurn): Promise<void> => {
    // The others were meant for a project that is closed by now.
    const isOver = (): boolean => signal.aborted || S.film() !== project;
    if (isOver()) return;
    const name = fileName(path);
    set((100 * i) / n, I18N.t('progress.loadProjectFile', { i: i + 1, n, name }));
    const tell: Tell = (text, isError) => {
      if (isError) errors[i].push(text);
      U.toast(text, isError);
    };
    const later: LongTurn = (work) =>
      turn(() => (isOver() ? Promise.reject(new Error('cancelled')) : work()));
    try {
      // The next file of a disc must find the film in the library.
      const item = await (isDvd(path)
        ? later(() => importOnce(path, { tell, turn: atOnce }))
        : importOnce(path, { tell, turn: later }));
      if (!item) return;
      if (!known.has(item.id)) places.set(item.id, i);
      arrange(places);
      if (item.missing) tell(await faultOf(path, I18N.t('media.fileEmpty', { name })), true);
      else imported++;
    } catch (error) {
      if (wasCancelled(error)) return;
      console.warn(`import ${path}:`, error);
      const text = typeOf(path) === 'image' ? reason(error) : I18N.t('media.importError', { name });
      tell(await faultOf(path, text), true);
    }
  };
  const title = n > FEW_FILES ? I18N.t('progress.import') : null;
  await longJob({ title }, (bar) => quickFirst(paths, (path, i, turn) => importOne(bar, path, i, turn)));
  // A missing film may have come back as another cut.
  const warning = Censored.warning(changed);
  if (warning) errors.unshift([warning]);
  // What is told next must be seen.
  redraw('library');
  return { imported, skipped: n - imported, errors: errors.flat() };
}

const ERRORS_SHOWN = 5;

/**
 * The one notice after `n` files: the errors stay readable, which would else have replaced each other. What went wrong
 * with a single file needs no summary.
 */
export function tellResult(
  n: number,
  summary: string,
  { imported, errors }: Pick<ImportResult, 'imported' | 'errors'>,
): void {
  const more = errors.length > ERRORS_SHOWN ? ['…'] : [];
  const lines = [...errors.slice(0, ERRORS_SHOWN), ...more];
  if (n > 1 || errors.length === 0) lines.unshift(summary);
  U.toast(lines.join('\n'), imported === 0 || errors.length > 0);
}

export async function importDialog(): Promise<void> {
  const paths = await zx.openMedia();
  const { imported, errors } = await importFiles(paths);
  // Nothing new and nothing wrong: the notice that the library has it already stays.
  if (imported || errors.length)
    tellResult(paths.length, I18N.t('media.importedCount', { n: imported }), { imported, errors });
}
