// The sound of the user's files as low-rate samples, from which the editor draws waveforms.
import { constants, setPriority } from 'node:os';
import type { ChildProcess } from 'node:child_process';
import type { Bytes } from '../../common/bridge';
import { turns } from '../../common/turns';
import { runFfmpeg } from '../ffmpeg/ffmpeg';
import { preparedSound, START_ALIGNMENT } from './prepared-sound';
import { readWhole } from '../files/read-files';

/** A folder full of films must not slow down the preview. */
const JOBS_AT_ONCE = 2;

const inTurn = turns(JOBS_AT_ONCE);

function toBackground({ pid }: ChildProcess): void {
  if (pid) setPriority(pid, constants.priority.PRIORITY_BELOW_NORMAL);
}

/** Null when the file has no sound or can't be read. */
export async function audioRaw(path: string): Promise<Bytes | null> {
  const samples = ['-af', START_ALIGNMENT, ...'-vn -sn -dn -ac 1 -ar 8000 -f u8 -acodec pcm_u8'.split(' ')];
  try {
    const file = await preparedSound(path, 'raw8k|v2', '.raw', (input, part) =>
      inTurn(() => runFfmpeg(['-y', ...input, ...samples, part], undefined, toBackground)),
    );
    return await readWhole(file);
  } catch {
    return null;
  }
}
