/*
 * Runs the installed ffmpeg for real and checks what its callers get back: the log, the printed
 * output, or an error that names the exit code or the signal. The tests share one temporary
 * folder, removed after the last of them. Messages are compared as text, so the language is set to
 * English first.
 */
import { spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, afterEach, expect, test, vi } from 'vitest';
import { PICTURE, SOUND } from '../../tests/films/make-film';
import { runFfmpeg, runFfmpegOut, secondsDone } from './ffmpeg';
import { SILENT, whileAnswering } from '../../desktop/silent-drives';
import { state } from '../state';

// The spied module keeps its real behaviour, and one test below replaces a single call of it.
vi.mock('../../desktop/silent-drives', { spy: true });

const folder = mkdtempSync(join(tmpdir(), 'tavelo-ffmpeg-'));
state.currentLang = 'en';
afterEach(() => vi.unstubAllEnvs());
afterAll(() => rmSync(folder, { recursive: true }));

test('a run takes any path as it is, reports its log and prints measurements', async () => {
  // A shell would act on these quotes, "$(film)" and "&", so the file gets this exact name only
  // when the arguments reach ffmpeg untouched.
  const film = join(folder, `it's "one" $(film) & more.mp4`);
  let heard = '';
  const log = await runFfmpeg(['-y', ...PICTURE.split(' '), film], (text) => (heard += text));
  expect(log).toBe(heard);
  expect(secondsDone(log)).not.toBeNull();
  expect(existsSync(film)).toBe(true);

  const md5 = await runFfmpegOut(['-i', film, ...'-f framemd5 -'.split(' ')]);
  // framemd5 prints one line per frame that begins with the stream's index; its header lines begin
  // with "#".
  expect(md5.split('\n').filter((line) => line.startsWith('0,'))).toHaveLength(30);
});

test('a piece of the log with several times tells the latest', () => {
  // The last match counts: 0 * 3600 + 1 * 60 + 2.5 = 62.5, not the 0.02 before it.
  expect(secondsDone('size=1kB time=00:00:00.02 speed=1x\rsize=9kB time=00:01:02.50 speed=9x')).toBe(62.5);
});

test('a failure says the exit code and the end of the log', async () => {
  // ffmpeg repeats the overlong path in its error, which pushes the details past the 2000
  // characters that are kept of their end.
  const error = await runFfmpeg(['-i', `/${'x'.repeat(3000)}`]).catch((e: Error) => e.message);
  expect(error).toMatch(/^ffmpeg exited with code \d+\n[^]{2000}$/);
  expect(error).toMatch(/File name too long\s*$/);
});

test.runIf(existsSync('/dev/full'))('a disk that is full at the very end is a failure', async () => {
  await expect(runFfmpeg([...SOUND.split(' '), ...'-t 0.01 -f wav -y /dev/full'.split(' ')])).rejects.toThrow(
    'The disk is full',
  );
});

test('a killed run rejects, also when its starter failed', async () => {
  const endless = '-re -f lavfi -i testsrc2 -f null -'.split(' ');
  // Nothing but the kill ends this source. A killed process has no exit code, so the message names
  // the signal instead.
  const run = runFfmpeg(endless, undefined, (child) => void child.kill('SIGKILL'));
  await expect(run).rejects.toThrow('ffmpeg exited with code SIGKILL');

  vi.spyOn(console, 'error').mockImplementation(() => {});
  const fail = () => {
    throw new Error('starter');
  };
  // What onSpawn throws is only logged, and the run goes on. The version goes to the standard
  // output, which leaves the log empty.
  expect(await runFfmpeg(['-version'], undefined, fail)).toBe('');
});

test.skipIf(process.platform === 'win32')(
  'a run whose source falls silent is given up, and ended',
  async () => {
    // Nobody writes to it.
    const pipe = join(folder, 'pipe.wav');
    // Opening a pipe for reading waits for a writer, so ffmpeg hangs here until it is killed.
    spawnSync('mkfifo', [pipe]);
    const silent = Object.assign(new Error('silent'), { code: SILENT });
    // Plays a drive that falls silent: the job starts its process at once, then the abort has to
    // kill it while the caller already gets the error.
    vi.mocked(whileAnswering).mockImplementationOnce(async (path, job) => {
      const control = new AbortController();
      void job(control.signal);
      expect(path).toBe(pipe);
      control.abort();
      throw silent;
    });
    let ended: Promise<unknown[]> | undefined;
    const run = runFfmpeg(
      ['-i', pipe, '-f', 'null', '-'],
      undefined,
      (child) => void (ended = once(child, 'close')),
    );
    await expect(run).rejects.toBe(silent);
    expect(await ended).toEqual([null, 'SIGKILL']);
  },
);

test('without ffmpeg nothing is started', async () => {
  vi.stubEnv('PATH', '/nowhere');
  const start = vi.fn();
  // The tool is looked up before any process is made, so onSpawn has nothing to receive.
  await expect(runFfmpeg(['-version'], undefined, start)).rejects.toThrow('ffmpeg unavailable');
  expect(start).not.toHaveBeenCalled();
});
