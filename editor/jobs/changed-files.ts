// Notices files of the library that went, came back or were replaced while the project is open.
import { zx } from '../base/bridge';
import { reason } from '../base/failure';
import { redraw } from '../base/redraw';
import { debounce } from '../base/debounce';
import { U } from '../base/u';
import { exportClosed } from '../media/exporting';
import { Media } from '../media/media';
import type { LongTurn } from '../media/turns';
import { S } from '../model/s';
import type { MediaItem } from '../model/types';
import { Playback } from '../playback/playback';
import { Censored } from '../preview/censored/censored';
import { SFX } from '../sound/sfx/sfx';

/** Milliseconds within which a file that is being written changes. */
const WRITING_MS = 1000;
/** Milliseconds after which it is looked at again. */
const LOOK_AGAIN_MS = 3000;

/** Of the files themselves, "" where one is gone. They differ too once the copy is gone that is played instead. */
async function keysOf(media: MediaItem[]): Promise<string[]> {
  const keys = await zx.fileKeys(media.flatMap(({ path, playPath = '' }) => [path, playPath]));
  return media.map(({ playPath }, i) => {
    const [own, copy] = [keys[2 * i], keys[2 * i + 1]];
    return own && playPath && !copy ? `${own} without its copy` : own;
  });
}

/** Whether the file with this key is the one that was last read. */
export function isAsKnown(item: MediaItem, key: string): boolean {
  // The program makes them itself, each time under another name.
  if (item.sfxId) return key !== '' || item.missing === true;
  // A missing one with a key is there, but can't be read.
  if (item.missing) return key === (item._key ?? '');
  return key !== '' && (item._key ??= key) === key;
}

/** Its clips play nothing until it is read anew. */
function lose(item: MediaItem): void {
  Object.assign(item, { missing: true, url: '', _key: '' });
  Playback.forgetMedia(item.id);
}

async function readAnew(item: MediaItem, key: string, turn: LongTurn): Promise<void> {
  const { path, type, id, name } = item;
  const twin = (): MediaItem | undefined => S.media.find((other) => other.path === path && !other.missing);
  if (!twin())
    await Media.importPath(path, undefined, turn).catch((error: unknown) => U.toast(reason(error), true));
  // A new entry has taken its place.
  if (!S.media.includes(item)) return;
  // Its drive may have fallen silent again.
  const [isThere] = await zx.fileKeys([path]);
  item._key = isThere && key;
  if (twin()) S.keepSaved(() => Object.assign(item, twin(), { id, name, missing: false }));
  else if (type === 'audio') {
    // The window may play what ffprobe can't read.
    const { url } = Media.newItem(path, type, id);
    Object.assign(item, { missing: false, url, playPath: undefined, waveform: null });
  }
  // Who writes it may have paused.
  else lookLater();
  Playback.forgetMedia(id);
  redraw('library', 'timeline', 'frame');
}

/** What isn't as it was read, with its keys. */
async function newsOf(media: MediaItem[]): Promise<Map<MediaItem, string>> {
  const keys = await keysOf(media);
  const news = media.map((item, i) => [item, keys[i]] as const);
  return new Map(news.filter(([item, key]) => !isAsKnown(item, key)));
}

/** Resolves when all that has changed is read. Answers what another program is still writing, which stays as it is. */
export async function lookForFiles(media: MediaItem[]): Promise<MediaItem[]> {
  await SFX.renewFiles().catch((error: unknown) => console.warn('sound effects:', error));
  const before = await newsOf(media);
  if (before.size === 0) return [];
  await new Promise((later) => setTimeout(later, WRITING_MS));
  // Somebody else may have read them meanwhile, or opened another project.
  const news = [...(await newsOf([...before.keys()]))].filter(([item]) => S.media.includes(item));
  // A film that is being exported must not change either.
  const mustWait = ([item, key]: (typeof news)[number]): boolean =>
    key !== before.get(item) || S.isExporting();
  const unfinished = news.filter(mustWait);
  if (unfinished.length > 0) lookLater();
  const changed = news.filter((one) => !unfinished.includes(one));
  for (const [item] of changed) lose(item);
  const there = changed.filter(([, key]) => key !== '');
  if (there.length < changed.length) redraw('library', 'timeline', 'frame');
  await Media.quickFirst(there, ([item, key], _, turn) => readAnew(item, key, turn));
  return unfinished.map(([item]) => item);
}

/** Tells whose censors the user should look at, unless they are `known`. */
export function tellReplaced(known?: Set<string>): void {
  const warning = Censored.warning(known);
  if (warning) U.toast(warning, true);
}

async function look(): Promise<void> {
  await exportClosed();
  const known = Censored.knownOthers();
  await lookForFiles(S.media).catch((error: unknown) => console.warn('looking for files:', error));
  tellReplaced(known);
}

let last = Promise.resolve();
let isNextWaiting = false;

/** For when the user comes back from other programs. One look at a time: a drive that doesn't answer holds up one only. */
export function lookAgain(): void {
  if (isNextWaiting) return;
  isNextWaiting = true;
  last = last.then(() => {
    isNextWaiting = false;
    return look();
  });
}

export const lookLater = debounce(lookAgain, LOOK_AGAIN_MS);
