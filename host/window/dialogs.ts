// The system's dialogs with the host's titles and filters.
import type { SaveDialogOptions, ThumbToSave } from '../../common/bridge';
import { samePath } from '../../common/file-names';
import { AUDIO_EXT, DVD_EXT, IMAGE_EXT, VIDEO_EXT } from '../../common/media-endings';
import type { FileFilter } from '../../desktop/types';
import { state } from '../state';
import { M } from '../texts';
import { writeUserFile } from '../files/user-file';

const allFiles = (): FileFilter => ({ name: M('filterAll'), extensions: ['*'] });

function mediaFilters(): FileFilter[] {
  const films = [...VIDEO_EXT, ...DVD_EXT];
  return [
    { name: M('filterMedia'), extensions: [...films, ...AUDIO_EXT, ...IMAGE_EXT] },
    { name: M('filterVideo'), extensions: films },
    { name: M('filterDvd'), extensions: DVD_EXT },
    { name: M('filterAudio'), extensions: AUDIO_EXT },
    { name: M('filterImages'), extensions: IMAGE_EXT },
    allFiles(),
  ];
}

export const openMedia = async (): Promise<string[]> =>
  state.dialogs!.open({ title: M('importMedia'), filters: mediaFilters(), multiple: true });

export const saveFile = async (o: SaveDialogOptions = {}): Promise<string | null> =>
  state.dialogs!.save({
    title: o.title || M('saveFile'),
    defaultName: o.defaultName ?? '',
    filters: o.filters ?? [allFiles()],
  });

export const pickFolder = async (): Promise<string | null> =>
  state.dialogs!.folder({ title: M('pickFolder') });

export async function saveText({
  defaultName,
  text,
}: {
  defaultName: string;
  text: string;
}): Promise<string | null> {
  const filters = [{ name: 'JSON', extensions: ['json'] }];
  const path = await state.dialogs!.save({ title: M('saveFile'), defaultName, filters });
  if (path) await writeUserFile(path, String(text));
  return path;
}

/** The picture's bytes are written as they are, whatever ending the user chose. */
export async function saveThumb(o: ThumbToSave): Promise<string | null> {
  const picture = Buffer.from(String(o.dataURL).split(',')[1] ?? '', 'base64');
  // A canvas that is too large gives none, and would empty the file chosen.
  if (!picture.length) throw new Error('zapis miniaturki: brak obrazu');
  const defaultName = o.defaultName || 'miniaturka.png';
  const png = { name: M('filterPng'), extensions: ['png'] };
  const jpg = { name: M('filterJpg'), extensions: ['jpg', 'jpeg'] };
  const path = await state.dialogs!.save({
    title: M('saveThumb'),
    defaultName,
    // A name typed without an ending gets that of the first filter.
    filters: /\.jpe?g$/i.test(defaultName) ? [jpg, png] : [png, jpg],
  });
  if (!path) return null;
  if (o.used.some((file) => samePath(file, path))) throw new Error(M('errInProject'));
  await writeUserFile(path, picture);
  return path;
}
