import { spawn } from 'node:child_process';
import { setTimeout as sleep } from 'node:timers/promises';
import { expect, test, vi } from 'vitest';
import {
  movieTimescaleArgs,
  SEQ_BUFOR_MAX,
  seqAdd,
  seqCloseAll,
  seqRead,
  seqZamknij,
} from './sample-streams';

/** A stream of what the script prints. */
const open = (script: string) => {
  const process = spawn(globalThis.process.execPath, ['-e', script], { stdio: ['ignore', 'pipe', 'pipe'] });
  return { process, id: seqAdd(process) };
};

async function readAll(id: number): Promise<Buffer> {
  const pieces: Uint8Array[] = [];
  for (let piece; (piece = await seqRead(id));) pieces.push(piece);
  return Buffer.concat(pieces);
}

test('a reader that has stopped holds the encoder back, and then gets everything', async () => {
  const MIB = 1024 * 1024;
  const { process, id } = open(`
    const fs = require('fs');
    for (let n = 0; n < 64; n++) {
      fs.writeSync(1, Buffer.alloc(${MIB}, n));
      fs.writeSync(2, n + '\\n');
    }`);
  let written = 0;
  process.stderr.on('data', (text: string) => (written += text.split('\n').length - 1));
  await vi.waitFor(() => expect(written).toBeGreaterThanOrEqual(24), 10_000);
  await sleep(200);
  expect(written * MIB).toBeLessThan(SEQ_BUFOR_MAX + 2 * MIB);

  const first = (await seqRead(id))!;
  expect(first.length).toBeGreaterThanOrEqual(SEQ_BUFOR_MAX);
  const all = Buffer.concat([first, await readAll(id)]);
  expect(all.length).toBe(64 * MIB);
  expect(all.every((byte, i) => byte === Math.floor(i / MIB))).toBe(true);
  expect(await seqRead(id)).toBeNull();
});

test('a closed stream is at its end, also for the read that waits', async () => {
  const { process, id } = open('setInterval(() => {}, 1000)');
  const waiting = seqRead(id);
  await sleep(20);
  expect(seqZamknij(id)).toBe(true);
  expect(await waiting).toBeNull();
  expect(await seqRead(id)).toBeNull();
  expect(seqZamknij(id)).toBe(true);
  await vi.waitFor(() => expect(process.signalCode).toBe('SIGKILL'));

  const others = [open(''), open('')].map((stream) => stream.id);
  expect(others).toEqual([id + 1, id + 2]);
  seqCloseAll();
  expect(await Promise.all(others.map(seqRead))).toEqual([null, null]);
});

test('a failed stream ends early and says why', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { id } = open(`process.stdout.write('half'); console.error('first\\nlast'); process.exitCode = 1`);
  expect(String(await readAll(id))).toBe('half');
  await vi.waitFor(() => expect(warn).toHaveBeenCalledWith(`seq ${id} ffmpeg kod 1: last`));

  const missing = seqAdd(spawn('/no/such/ffmpeg', { stdio: ['ignore', 'pipe', 'pipe'] }));
  expect(await seqRead(missing)).toBeNull();
});

test.each([
  ['1/30000', ['-movie_timescale', '30000']],
  [' 1 / 30000 ', ['-movie_timescale', '30000']],
  ['1001/30000', []],
  ['1/0', []],
  ['1/1000001', []],
  ['', []],
])('the time base "%s" gives %j', (timeBase, args) => expect(movieTimescaleArgs(timeBase)).toEqual(args));
