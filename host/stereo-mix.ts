// Makes two channels of any sound, as loud as the page's players do.
import { runTool } from './ffmpeg';

/** More than all channels together can give: ffmpeg would else make surround sound softer. */
const NO_LIMIT = 100;

async function isMono(file: string): Promise<boolean> {
  const channels = '-v error -select_streams a -show_entries stream=channels -of default=nk=1:nw=1 -i';
  const report = await runTool('ffprobe', [...channels.split(' '), file]).catch(() => null);
  return (
    !!report &&
    report.output
      .trim()
      .split(/\s+/)
      .every((count) => count === '1')
  );
}

/** The last filter before `-ac 2`. Players give both sides of a mono sound its full level, ffmpeg gives them 0.707. */
export async function stereoFilter(file: string): Promise<string> {
  const volume = (await isMono(file)) ? Math.SQRT2 : 1;
  return `aresample=rematrix_maxval=${NO_LIMIT}:rematrix_volume=${volume}`;
}
