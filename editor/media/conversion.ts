// Makes films that the window can't play into ones that it can, under the progress bar.
import type { MediaInfo } from '../../common/bridge';
import { zx } from '../base/bridge';
import { reason, wasCancelled } from '../base/failure';
import { GIGABYTE } from '../base/values/numbers';
import { U } from '../base/u';
import { durShort } from '../base/values/time-texts';
import { longJob } from '../base/window/long-job';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import type { MediaItem } from '../model/types';
import { faultOf } from './no-access';
import { codecName, _isHdr, isTransparent } from './playable';
import type { LongTurn } from './turns';

/** Shows a notice, or collects it for later. */
export type Tell = (text: string, isError?: boolean) => void;

export interface ImportWay {
  tell: Tell;
  turn: LongTurn;
  /** Why a film is converted whose format the window plays. */
  why?: string;
}

/** "refused": the file doesn't come into the library; "asIs": it does, though the window may not play it. */
export type Outcome = 'done' | 'asIs' | 'refused';

function playInstead(item: MediaItem, path: string): void {
  item.playPath = path;
  item.url = U.toFileURL(path);
  item.start = 0;
}

/** Seconds, and the part of a film, by which its copy may be shorter: some films count their subtitles too. */
const LEAST_LOSS = 1;
const LOST_PART = 0.02;

const isEarly = (end: number, duration: number): boolean =>
  duration - end > Math.max(LEAST_LOSS, LOST_PART * duration);

/** The second at which the copy of a film ends that is damaged or was half downloaded; null for a whole one. */
async function earlyEnd({ duration, playPath }: MediaItem): Promise<number | null> {
  const copy = await zx.probe(playPath!);
  return copy && isEarly(copy.duration, duration) ? copy.duration : null;
}

/** A new file that is played itself lasts as long as there is something of it. */
export function endEarly(item: MediaItem, { end, duration }: MediaInfo, tell: Tell): void {
  if (end === undefined || !isEarly(end, duration)) return;
  item.duration = end;
  tell(I18N.t('media.endsEarly', { name: item.name, t: durShort(end) }), true);
}

/** Without success the item still points to its source file. */
export async function convertFile(
  item: MediaItem,
  info: MediaInfo,
  isNew: boolean,
  { tell, turn, why }: ImportWay,
): Promise<Outcome> {
  const { name, path } = item;
  const make = (): Promise<string> => {
    tell(why ?? I18N.t('media.transcodeStart', { name, codec: codecName(info) }));
    const title = `${I18N.t('progress.transcode')} — ${name}`;
    return longJob({ title, host: 'conversion', path }, () => zx.convert(path));
  };
  try {
    const made = await zx.convert(path, { onlyMade: true });
    playInstead(item, made || (await turn(make)));
    /** The user doesn't know yet what the copy lacks. */
    const isNews = isNew || !made;
    const end = isNews ? await earlyEnd(item) : null;
    const isSpoilt = item.type === 'video' && isTransparent(info);
    if (isSpoilt && isNews) tell(I18N.t('media.transcodeDoneOpaque', { name }), true);
    // The clips that show more of it stay as they are.
    if (end !== null && isNew) item.duration = end;
    if (end !== null) tell(I18N.t('media.endsEarly', { name, t: durShort(end) }), true);
    else if (!made && !isSpoilt)
      tell(I18N.t(_isHdr(info) ? 'media.transcodeDoneHdr' : 'media.transcodeDone', { name }));
    return 'done';
  } catch (error) {
    // The clips of a project being opened keep their file.
    if (wasCancelled(error)) return isNew ? 'refused' : 'asIs';
    console.warn(`convert ${path}:`, error);
    tell(I18N.t('media.transcodeFailed', { name, msg: reason(error) }), true);
    return 'asIs';
  }
}

/** A player would else play another place of a cut song than the film does. */
export async function playIndexed(item: MediaItem): Promise<void> {
  try {
    playInstead(item, await zx.indexFile(item.path));
  } catch (error) {
    console.warn(`index of ${item.path}:`, error);
  }
}

const inLibrary = (files: string[]): boolean =>
  S.media.some(({ dvd, missing }) => !missing && dvd?.files.some((file) => files.includes(file)));

/**
 * A DVD's film lies in several files; any of them brings in the whole, as one film that can be edited. Single files of
 * this kind are made into such a film too. False when it is refused.
 */
export async function ripDvd(item: MediaItem, isNew: boolean, tell: Tell): Promise<boolean> {
  const found = await zx.dvdTitle(item.path);
  if (!found) {
    tell(I18N.t('media.importError', { name: item.name }), true);
    return false;
  }
  const { files, title, name, bytes } = found;
  // A single file comes from a camera or a television as often as from a disc.
  const isDisc = title !== null;
  if (isNew && inLibrary(files)) {
    tell(I18N.t('media.alreadyInLibrary'));
    return false;
  }
  Object.assign(item, { name, dvd: { files, title } });
  const gb = I18N.figures((bytes / GIGABYTE).toFixed(1));
  tell(
    isDisc
      ? I18N.t('media.dvdStart', { name, n: files.length, gb })
      : I18N.t('media.transcodeStart', { name, codec: 'MPEG' }),
  );
  try {
    const panel = `${I18N.t(isDisc ? 'progress.dvd' : 'progress.transcode')} — ${name}`;
    item.path = await longJob({ title: panel, host: 'conversion', path: files[0] }, () =>
      zx.dvdConvert({ files, name, projectPath: S.projectPath }),
    );
    playInstead(item, item.path);
    tell(I18N.t(isDisc ? 'media.dvdDone' : 'media.transcodeDone', { name, file: item.path }));
    return true;
  } catch (error) {
    if (wasCancelled(error)) return false;
    console.warn(`DVD ${name}:`, error);
    const text = I18N.t(isDisc ? 'media.dvdFailed' : 'media.transcodeFailed', { name, msg: reason(error) });
    tell(await faultOf(item.path, text), true);
    return false;
  }
}
