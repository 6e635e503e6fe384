// Names what the film needs and is gone: files, and widgets whose plugins are missing.
import { fileName } from '../../base/values/paths';
import { mediaIn } from '../../model/clips/media-use';
import { S } from '../../model/s';
import { blockKindOf } from '../../timeline/kinds';
import { partsInRange } from '../frames/in-range';

/** Hidden and audio tracks count too: their sound may be heard. */
export function _missingInRange(t0: number, t1: number): string[] {
  const parts = partsInRange(t0, t1);
  const used = new Set(parts.flatMap(mediaIn).map(S.mediaById));
  const files = [...used].flatMap((media) => (media?.missing ? [media.name || fileName(media.path)] : []));
  const widgets = parts.flatMap((clip) => {
    const kind = blockKindOf(clip);
    return kind?.fault(clip) === 'missing' ? [kind.label(clip)] : [];
  });
  return [...files, ...new Set(widgets)];
}
