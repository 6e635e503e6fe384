// Names the files that the film needs and that are gone.
import { fileName } from '../../base/values/paths';
import { S } from '../../model/s';
import { partsInRange } from '../frames/in-range';

/** Hidden and audio tracks count too: their sound may be heard. */
export function _missingInRange(t0: number, t1: number): string[] {
  const used = new Set(partsInRange(t0, t1).map(({ mediaId }) => S.mediaById(mediaId)));
  return [...used].flatMap((media) => (media?.missing ? [media.name || fileName(media.path)] : []));
}
