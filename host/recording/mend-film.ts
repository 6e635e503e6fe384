// Makes a film again of one whose encoder was killed: its pictures are there, but the list of them is missing.
import { open, rm } from 'node:fs/promises';
import { fedJob } from '../ffmpeg/fed-job';
import { fileSize } from '../files/paths';
import { streamArgs } from './stream-args';

/** Where the pictures begin lies in the first bytes. */
const HEAD_LENGTH = 4096;
const START_CODE = Buffer.from([0, 0, 0, 1]);

/** The stream that the film was made from: there start codes stood where the film has lengths. */
async function* streamOf(path: string): AsyncGenerator<Buffer> {
  const end = await fileSize(path);
  const file = await open(path);
  const read = async (at: number, length: number) =>
    (await file.read(Buffer.alloc(length), 0, length, at)).buffer;
  try {
    const start = (await read(0, Math.min(end, HEAD_LENGTH))).indexOf('mdat');
    if (start < 0) return;
    for (let at = start + 'mdat'.length; at + START_CODE.length < end;) {
      const length = (await read(at, START_CODE.length)).readUInt32BE();
      at += START_CODE.length;
      if (length === 0 || at + length > end) return;
      yield Buffer.concat([START_CODE, await read(at, length)]);
      at += length;
    }
  } finally {
    await file.close();
  }
}

/** In its place. Rejects when there is no picture in it; the file then stays as it is. */
export async function mendFilm(path: string): Promise<string> {
  const fps = Number(/-(\d+)\.mp4$/.exec(path)?.[1]);
  const mended = path.replace(/\.mp4$/, '-mended.mp4');
  const job = fedJob();
  void job.start(streamArgs({ fps, audioPath: '' }, mended));
  try {
    for await (const piece of streamOf(path)) await job.write(piece);
    await job.finish();
  } catch (error) {
    job.cancel();
    await rm(mended, { force: true });
    throw error;
  }
  await rm(path);
  return mended;
}
