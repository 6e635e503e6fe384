// The films, pictures and sounds in the user's own folders: from there into the library and onto the timeline.
import type { ListedFile } from '../../../common/bridge';
import { icon } from '../../base/window/icons';
import { U } from '../../base/u';
import { el } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import type { Spot } from '../../sound/sfx/sfx';
import { dragOntoTrack, insertMediaOn } from '../../timeline/gestures/drop';
import { Timeline } from '../../timeline/timeline';
import { bringIn, fileRow, fileRows, knownPaths } from './folder-files';
import { keeper } from '../media/kept-elements';

/** Onto the timeline at the playhead, or where it was dropped. */
async function _importMedia(file: ListedFile, ontoTimeline: boolean, spot?: Spot): Promise<void> {
  const { name, path } = file;
  const wasKnown = knownPaths().has(path);
  try {
    const item = await (ontoTimeline ? Media.beforeEdit(bringIn(file)) : bringIn(file));
    if (!item) return;
    if (spot) insertMediaOn(item, spot);
    else if (ontoTimeline) Timeline.dblclickMedia(item);
    else if (wasKnown) U.toast(I18N.t('folders.alreadyInLibrary'));
    else U.toast(I18N.t('folders.addedToLibrary', { name }));
  } catch (error) {
    console.warn(`import ${path}:`, error);
    U.toast(I18N.t('media.importError', { name }), true);
  }
}

const rowOf = keeper((file: ListedFile) => {
  const row = fileRow(file, I18N.t('folders.mediaRowTooltip'));
  const mark = el('span', 'known-mark');
  mark.append(icon('check'), I18N.t('folders.inLibrary'));
  row.append(mark);
  row.addEventListener('click', () => void _importMedia(file, false));
  row.addEventListener('dblclick', () => void _importMedia(file, true));
  dragOntoTrack(row, (spot) => void _importMedia(file, true, spot));
  return row;
});

export function mediaRows(files: ListedFile[]): HTMLElement[] {
  const known = knownPaths();
  return fileRows(
    files,
    (file) => {
      const row = rowOf(file, I18N.lang);
      // On the same row: the second click of a double click may still be to come.
      row.classList.toggle('known', known.has(file.path));
      return row;
    },
    I18N.t('folders.noMatchingFiles'),
  );
}
