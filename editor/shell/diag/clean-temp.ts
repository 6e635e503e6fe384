// Empties the temporary folder but for what the open project plays.
import { zx } from '../../base/bridge';
import { reason } from '../../base/failure';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { Library } from '../../library/library';
import { S } from '../../model/s';
import { Timeline } from '../../timeline/timeline';
import { projectIsBusy } from '../project/held-files';
import { megabytes } from './rows';
import { open } from './window';

/** Up to the closing quotation mark in JSON. */
const REST_OF_STRING = /^(?:[^"\\]+|\\.)*"/;

/** Converted films, turned and steadied clips, sounds without noise: of the project as it is, was, or may become. */
function playedFiles(folder: string): string[] {
  const media = [...S.media, ...Library.removedMedia()].map(({ path, playPath }) => [path, playPath]);
  const histories = [S, ...S._aside];
  const texts = [
    JSON.stringify([S.openProjects(), media, Timeline._clipboard]),
    // Most steps share most of their texts.
    ...new Set(histories.flatMap(({ _undo, _redo }) => [..._undo, ..._redo].flat())),
  ];
  // Parsing all steps of the history would take seconds.
  const start = JSON.stringify(folder).slice(0, -1);
  return texts.flatMap((text) =>
    text
      .split(start)
      .slice(1)
      .map((rest): string => JSON.parse(start + REST_OF_STRING.exec(rest)![0])),
  );
}

/** The user is told what came of it. False when nothing was deleted. */
export async function cleanTemp(): Promise<boolean> {
  // The files of a job's first clips are ready, but the project plays them only when the last one is.
  if (projectIsBusy()) return false;
  try {
    const { dir } = await zx.tempInfo();
    const { files, bytes } = await zx.tempClean([...new Set(playedFiles(dir))]);
    U.toast(`🧹 ${I18N.t('diag.cleanTempDone', { n: files, mb: megabytes(bytes) })}`);
    return true;
  } catch (error) {
    U.toast(reason(error), true);
    return false;
  }
}

/** The button that cleans up the temporary files. */
export async function wyczyscTemp(): Promise<void> {
  if (await cleanTemp()) await open(true);
}
