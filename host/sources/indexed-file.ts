// Puts films and sounds in which players can't jump into a container with an index.
import { join } from 'node:path';
import { runFfmpeg } from '../ffmpeg/ffmpeg';
import { state } from '../state';
import { otherTracksOff } from './heard-track';
import { fileInfo } from './probe';
import { shortHash, sourceKey, whileUnchanged, workFile } from '../files/work-file';

/**
 * Without an index a player guesses where in the file a second lies, and can be a minute off. In a piece that was cut out
 * of a film and keeps its clock, it gets no farther than it has read.
 */
export async function indexFile(path: string): Promise<string> {
  const out = join(state.TEMP_DIR, `zx_conv_${shortHash(`${await sourceKey(path)}:index`, 12)}.mp4`);
  const tracks = await otherTracksOff(path);
  // The format wants a rate of its own kind for MP3; players take all.
  const copied = '-sn -dn -c copy -strict unofficial'.split(' ');
  const info = await fileInfo(path);
  if (!info?.hasVideo || info.isCover) copied.unshift('-vn');
  return workFile(out, (part) =>
    whileUnchanged([path], () => runFfmpeg(['-y', ...tracks, '-i', path, ...copied, part])),
  );
}
