// Names what the film needs and is gone: files, clips without their own film, and widgets whose plugins are missing.
import { fileName } from '../../base/values/paths';
import { mediaIn } from '../../model/clips/media-use';
import { S } from '../../model/s';
import { blockKindOf } from '../../timeline/kinds';
import { blockLabel } from '../../timeline/view/label';
import { partsInRange } from '../frames/in-range';
import { state } from '../state';

/** Hidden and audio tracks count too: their sound may be heard. */
export function _missingInRange(t0: number, t1: number): string[] {
  const parts = partsInRange(t0, t1);
  const used = new Set(parts.flatMap(mediaIn).map(S.mediaById));
  const files = [...used].flatMap((media) => (media?.missing ? [media.name || fileName(media.path)] : []));
  const filmless = parts
    .filter(({ id }) => state._filmless.has(id))
    .map((clip) => blockLabel(clip, S.mediaById(clip.mediaId)));
  const widgets = parts.flatMap((clip) => {
    const kind = blockKindOf(clip);
    return kind?.fault(clip) === 'missing' ? [kind.label(clip)] : [];
  });
  return [...new Set([...files, ...filmless, ...widgets])];
}
