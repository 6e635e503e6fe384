// Names what the film needs and is gone: files, clips without their own film, and widgets whose plugins are missing.
import { zx } from '../../base/bridge';
import { redraw } from '../../base/redraw';
import { fileName } from '../../base/values/paths';
import { Media } from '../../media/media';
import { mediaIn } from '../../model/clips/media-use';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { Playback } from '../../playback/playback';
import { SFX } from '../../sound/sfx/sfx';
import { blockKindOf } from '../../timeline/kinds';
import { blockLabel } from '../../timeline/view/label';
import { partsInRange } from '../frames/in-range';
import { state } from '../state';

/** Hidden and audio tracks count too: their sound may be heard. */
const mediaInRange = (t0: number, t1: number): MediaItem[] =>
  [...new Set(partsInRange(t0, t1).flatMap(mediaIn))].flatMap((id) => S.mediaById(id) ?? []);

/** The picture comes from a converted film, the sound from the file itself. */
async function isThere({ path, playPath }: MediaItem): Promise<boolean> {
  for (const file of new Set([path, playPath || path]))
    if (!file || !(await zx.fileExists(file))) return false;
  return true;
}

/** Files may have gone, or come back, since the project was opened. */
export async function lookForFiles(t0: number, t1: number): Promise<void> {
  const note = (error: unknown): void => console.warn('looking for files:', error);
  await SFX.renewFiles().catch(note);
  const media = mediaInRange(t0, t1);
  const areThere = await Promise.all(media.map(isThere));
  for (const [i, item] of media.entries()) {
    if (areThere[i] === !item.missing) continue;
    item.missing = true;
    Playback.forgetMedia(item.id);
    redraw('library', 'timeline', 'frame');
    // Also when only the converted film is gone.
    if (!item.sfxId && (await zx.fileExists(item.path))) await Media.entryOf(item.path).catch(note);
  }
}

export function _missingInRange(t0: number, t1: number): string[] {
  const files = mediaInRange(t0, t1).flatMap((media) =>
    media.missing ? [media.name || fileName(media.path)] : [],
  );
  const filmless = partsInRange(t0, t1)
    .filter(({ id }) => state._filmless.has(id))
    .map((clip) => blockLabel(clip, S.mediaById(clip.mediaId)));
  return [...new Set([...files, ...filmless])];
}

export function withoutPlugin(t0: number, t1: number): string[] {
  const widgets = partsInRange(t0, t1).flatMap((clip) => {
    const kind = blockKindOf(clip);
    return kind?.fault(clip) === 'missing' ? [kind.label(clip)] : [];
  });
  return [...new Set(widgets)];
}
