/*
 * Passes hand-written ends of a run to `failure` and compares the message line by line: first the
 * sentence, then the log lines that say something about the failure.
 */
import { beforeEach, expect, test } from 'vitest';
import { state } from '../state';
import { failure } from './outcome';

beforeEach(() => void (state.currentLang = 'en'));

/**
 * Each line here counts as chatter and is dropped, so only what a row appends can show up in its
 * message.
 */
const LOG = `ffmpeg version 5.1
  configuration: --enable-gpl
Input #0, h264, from 'pipe:':
  Stream #0:0: Video: h264
Press [q] to stop, [?] for help
[libx264 @ 0x55ab] using SAR=1/1
frame=   12 fps=3.0 q=28.0 size=  1kB time=00:00:00.40\rframe=   24 fps=3.1 q=28.0 size=  2kB\r
`;

// A full disk goes before the exit code and leaves out the details. The hint about the processor
// needs both a signal and libsvtav1 among the arguments.
test.each([
  [
    { code: 1 },
    `${LOG}[mp4 @ 0x55] dimensions not set\nError initializing output stream 0:0 -- \nConversion failed!\n`,
    '',
    ['ffmpeg exited with code 1', '[mp4 @ 0x55] dimensions not set'],
  ],
  [
    { code: 1 },
    `${LOG}av_write(): No space left on device\n[libx264 @ 0x55ab] kb/s:91`,
    '',
    ['The disk is full'],
  ],
  [{ signal: 'SIGKILL' }, LOG, 'libx264', ['ffmpeg exited with code SIGKILL — the encoder crashed']],
  [
    { signal: 'SIGILL' },
    `${LOG}Svt[info]: v1.4\nSvt[error]: no`,
    'libsvtav1',
    [
      'ffmpeg exited with code SIGILL — the encoder crashed (perhaps AV1/libsvtav1 is not supported by this processor)',
      'Svt[error]: no',
    ],
  ],
])('%j is told in a sentence, with what the log says of it', (end, log, encoder, lines) => {
  // `end` is spread last, so a row's code or signal replaces the null.
  const { message } = failure({ code: null, signal: null, log, ...end }, ['-c:v', encoder]);
  expect(message.split('\n')).toEqual(lines);
});
