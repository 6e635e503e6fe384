import { spawn } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { expect, test, vi } from 'vitest';
import { frameNumbers, makeFilm, numbered, PICTURE, SOUND } from '../../tests/films/make-film';
import {
  movieTimescaleArgs,
  sampleArgs,
  SEQ_BUFOR_MAX,
  seqAdd,
  seqCloseAll,
  seqOpen,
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
  await vi.waitFor(() => expect(written).toBeGreaterThanOrEqual(24));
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

test.each([
  [3.2, '3.2'],
  [-3, '0'],
  [1e-7, '0'],
  [undefined, '0'],
  ['x', '0'],
])('a stream from second %s', (start, seconds) => {
  const args = sampleArgs('/film.mp4', start as number, '');
  expect(args[args.indexOf('-ss') + 1]).toBe(seconds);
});

test('a film is read from the keyframe before the start, and its first sample keeps its time', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'tavelo-samples-'));
  const picture = PICTURE.replace('r=30:d=1', 'r=30000/1001:d=5');
  const film = makeFilm(
    join(folder, 'film.mp4'),
    `${picture} ${SOUND} -pix_fmt yuv420p -g 24 -sc_threshold 0 -bf 0`,
  );
  const stream = (await seqOpen({ src: film, start: 3.2 }))!;
  expect(stream).toMatchObject({ start: 0, codec: 'h264', fps: 29.97, rotation: 0 });
  const bytes = await readAll(stream.id);
  seqZamknij(stream.id);
  // An empty edit as long as the 72 frames before the sample, in units of 1/30000 s.
  const edits = bytes.indexOf('elst');
  expect(bytes.readUInt32BE(edits + 12)).toBe(72 * 1001);
  expect(bytes.readInt32BE(edits + 16)).toBe(-1);

  // The first can be decoded before the next keyframe has come.
  expect(bytes.toString('latin1').split('moof').length - 1).toBeGreaterThan((150 - 72) / 24 + 1);

  const sound = makeFilm(join(folder, 'sound.mp4'), SOUND);
  for (const src of [sound, join(folder, 'missing.mp4'), ''])
    expect(await seqOpen({ src, start: 0 })).toBeNull();
  rmSync(folder, { recursive: true });
});

test('frames that are shown before their keyframe come too', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'tavelo-samples-'));
  const camera = '-c:v libx264 -pix_fmt yuv420p -bf 3 -x264-params keyint=12:b-adapt=0:open-gop=1:scenecut=0';
  const film = makeFilm(join(folder, 'film.mp4'), `${numbered(24, 3)} ${camera}`);
  for (const wanted of [46, 47, 48]) {
    const { id } = (await seqOpen({ src: film, start: (wanted - 0.5) / 24 }))!;
    const part = join(folder, 'part.mp4');
    writeFileSync(part, await readAll(id));
    seqZamknij(id);
    expect(frameNumbers(part)).toContain(wanted);
  }
  rmSync(folder, { recursive: true });
});
