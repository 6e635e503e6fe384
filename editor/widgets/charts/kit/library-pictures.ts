// The one door between charts and the pictures of the media library.
import type { Drawable } from '../../../preview/types';

/** The picture once it's decoded; the frame is drawn again then. */
// not built yet
export const libraryPicture = (_id: string): Drawable | null => null;

/** A row of the panel in which a picture is chosen, taken from disk, or cleared. */
export function pictureRow(
  _parent: HTMLElement,
  _label: string,
  _get: () => string | null,
  _set: (id: string | null) => void,
): void {
  // not built yet
}
