// Says which colours the numbers of a film mean.
import type { MediaInfo } from '../../common/bridge';
import { SDR_TAGI } from './tone-mapping';

/** Tags for the colours of old footage. */
const SD_TAGI = '-color_primaries smpte170m -color_trc smpte170m -colorspace smpte170m -color_range tv'.split(
  ' ',
);
const HD_HEIGHT = 720;

/** The browser shows films that don't say their colours like old footage: small ones, and these of any size. */
const TAKEN_FOR_SD = ['vp9', 'av1'];

/** ffmpeg turns it into the colours of old footage, whatever the film's size. */
const RGB = 'gbr';

export type ColourInfo = Pick<MediaInfo, 'codec' | 'colorRange' | 'colorSpace' | 'height'>;

/**
 * For the video arguments of a film whose size differs from its source's, or that is made of JPEGs, also when it is
 * tone-mapped: old footage would change its colours when enlarged.
 */
export function colourTags({ codec, colorRange, colorSpace, height }: ColourInfo): string[] {
  const isSd = colorSpace
    ? ['smpte170m', 'bt470bg', RGB].includes(colorSpace)
    : height < HD_HEIGHT || colorRange === 'pc' || TAKEN_FOR_SD.includes(codec);
  return isSd ? SD_TAGI : SDR_TAGI;
}

/**
 * For a copy in another codec, which might be judged otherwise. Films that say their colours hand them on, unless
 * `toneMap` changes them.
 */
export const copyColours = (info: ColourInfo | null, toneMap = ''): string[] =>
  toneMap ? SDR_TAGI : info && ['', RGB].includes(info.colorSpace) ? colourTags(info) : [];

/** The filters of an output, which may be "", and its colour tags: new ffmpegs only take those of the pictures. */
export function pictureArgs(filters: string[], tags: string[]): string[] {
  const [, primaries, , transfer, , matrix] = tags;
  // Not the range too: older ffmpegs would make the picture brighter.
  const last =
    primaries && `setparams=color_primaries=${primaries}:color_trc=${transfer}:colorspace=${matrix}`;
  const chain = [...filters, last].filter(Boolean).join(',');
  return chain ? ['-vf', chain, ...tags] : [];
}
