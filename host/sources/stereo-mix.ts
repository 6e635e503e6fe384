// Makes two channels of any sound, as loud as the page's players do.
import { isMono } from './heard-track';

/** More than all channels together can give: ffmpeg would else make surround sound softer. */
const NO_LIMIT = 100;

/** The last filter before `-ac 2`. Players give both sides of a mono sound its full level, ffmpeg gives them 0.707. */
export async function stereoFilter(file: string): Promise<string> {
  const volume = (await isMono(file)) ? Math.SQRT2 : 1;
  return `aresample=rematrix_maxval=${NO_LIMIT}:rematrix_volume=${volume}`;
}
