// Puts MP3 and bare AAC sounds into a container with an index.
import { join } from 'node:path';
import { runFfmpeg } from '../ffmpeg/ffmpeg';
import { state } from '../state';
import { otherTracksOff } from './heard-track';
import { shortHash, sourceKey, whileUnchanged, workFile } from '../files/work-file';

/** Without an index a player guesses where in the file a second lies, and can be a minute off. */
export async function indexSound(path: string): Promise<string> {
  const out = join(state.TEMP_DIR, `zx_conv_${shortHash(`${await sourceKey(path)}:index`, 12)}.mp4`);
  const tracks = await otherTracksOff(path);
  // The format wants a rate of its own kind for MP3; players take all.
  const copied = '-map 0:a:0 -c copy -strict unofficial'.split(' ');
  return workFile(out, (part) =>
    whileUnchanged([path], () => runFfmpeg(['-y', ...tracks, '-i', path, ...copied, part])),
  );
}
