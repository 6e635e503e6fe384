// Paths of files on the user's disk, of any system, and the address at which the page can open them.
import { mediaAddress } from '../../../desktop/page/files';

/** Between folders. In paths that begin with a slash a backslash is a character like others. */
export const separatorOf = (path: string): '/' | '\\' =>
  !path.startsWith('/') && path.includes('\\') ? '\\' : '/';

const lastSeparator = (path: string): number =>
  Math.max(path.lastIndexOf('/'), path.lastIndexOf(separatorOf(path)));

export const fileName = (path: string): string => path.slice(lastSeparator(path) + 1);

export const withoutEnding = (name: string): string => name.replace(/\.[^.]*$/, '');

/** Empty for a bare file name and for a file in the root folder. */
export const dirName = (path: string): string => path.slice(0, Math.max(0, lastSeparator(path)));

/** The address for players and pictures. */
export const toFileURL = mediaAddress;

/** Another one each time: players and pictures show what they know of an address, also when its file was replaced. */
export const freshAddress = (path: string): string => `${toFileURL(path)}&at=${performance.now()}`;
