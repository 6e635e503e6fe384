// The system's dialogs with the host's titles and filters.
import type { SaveDialogOptions } from '../common/bridge';
import { AUDIO_EXT, DVD_EXT, IMAGE_EXT, VIDEO_EXT } from '../common/media-endings';
import type { FileFilter } from '../desktop/types';
import { state } from './state';
import { M } from './texts';

/**
 * A function, not a constant, so that the name is looked up in the language in use when a dialog
 * opens.
 */
const allFiles = (): FileFilter => ({ name: M('filterAll'), extensions: ['*'] });

function mediaFilters(): FileFilter[] {
  const films = [...VIDEO_EXT, ...DVD_EXT];
  // Leaves "svg" out of both the media and the image filter; such a file can be chosen only under
  // all files.
  const pictures = IMAGE_EXT.filter((ending) => ending !== 'svg');
  return [
    { name: M('filterMedia'), extensions: [...films, ...AUDIO_EXT, ...pictures] },
    { name: M('filterVideo'), extensions: films },
    { name: M('filterDvd'), extensions: DVD_EXT },
    { name: M('filterAudio'), extensions: AUDIO_EXT },
    { name: M('filterImages'), extensions: pictures },
    allFiles(),
  ];
}

export const openMedia = async (): Promise<string[]> =>
  state.dialogs!.open({ title: M('importMedia'), filters: mediaFilters(), multiple: true });

/**
 * An empty title is replaced as a missing one is, but an empty list of filters is passed on: only
 * a missing list becomes the one for all files.
 */
export const saveFile = async (o: SaveDialogOptions = {}): Promise<string | null> =>
  state.dialogs!.save({
    title: o.title || M('saveFile'),
    defaultName: o.defaultName ?? '',
    filters: o.filters ?? [allFiles()],
  });

export const pickFolder = async (): Promise<string | null> =>
  state.dialogs!.folder({ title: M('pickFolder') });
