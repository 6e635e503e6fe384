// Keeps recordings, and pictures that came without a file, for good.
import { rm } from 'node:fs/promises';
import type { RecordingToSave } from '../../common/bridge';
import { FORBIDDEN, shortened } from '../../common/file-names';
import { freePath, writeFileSafely } from '../../desktop/safe-write';
import { linkWhole } from './keep-media';
import { existingProject, recordingsDir } from './media-folder';
import { isUnfinished } from '../recording/unfinished';
import { bezpieczneRozszerzenie, wTemp } from '../files/temp-files';

const NAME_LENGTH = 60;
const DEFAULT_NAME = 'nagranie';

/** 20260919-143005, in local time. */
function stamp(now = new Date()): string {
  const parts = [now.getMonth() + 1, now.getDate(), now.getHours(), now.getMinutes(), now.getSeconds()];
  const [month, day, ...time] = parts.map((part) => String(part).padStart(2, '0'));
  return `${now.getFullYear()}${month}${day}-${time.join('')}`;
}

const safeName = (base: unknown): string =>
  shortened(String(base ?? DEFAULT_NAME).replaceAll(FORBIDDEN, '_'), NAME_LENGTH) || DEFAULT_NAME;

/** Answers the new file's path: in the project's media folder, before the first save in the user's recordings. */
export async function saveRecording(o: RecordingToSave): Promise<string> {
  const folder = await recordingsDir(await existingProject(o.projectPath));
  const path = await freePath(
    folder,
    `${safeName(o.base)}-${stamp()}`,
    bezpieczneRozszerzenie(o.ext, '.webm'),
  );
  if ('data' in o) await writeFileSafely(path, o.data);
  else if (wTemp(o.srcPath)) await linkWhole(o.srcPath, path);
  else if (isUnfinished(o.srcPath)) {
    await linkWhole(o.srcPath, path);
    await rm(o.srcPath).catch(() => {});
  } else throw new Error('zapis nagrania: źródło spoza folderu tymczasowego');
  return path;
}
