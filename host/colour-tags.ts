// Says which colours the numbers of a film mean.
import type { MediaInfo } from '../common/bridge';
import { SDR_TAGI } from './tone-mapping';

const SD_TAGI = '-color_primaries smpte170m -color_trc smpte170m -colorspace smpte170m -color_range tv'.split(
  ' ',
);
const HD_HEIGHT = 720;

/**
 * For the video arguments of a film whose size differs from its source's, or that is made of JPEGs, also when it is
 * tone-mapped. Players judge films that don't say by their height: old footage would change its colours when enlarged.
 */
export function colourTags({ colorSpace, height }: Pick<MediaInfo, 'colorSpace' | 'height'>): string[] {
  const isSd = colorSpace ? ['smpte170m', 'bt470bg'].includes(colorSpace) : height < HD_HEIGHT;
  return isSd ? SD_TAGI : SDR_TAGI;
}
