import { expect, test } from 'vitest';
import { KAWALEK, readInChunks, writeInChunks } from './chunks';

async function write(data: ArrayBuffer | ArrayBufferView) {
  const log: string[] = [];
  const received: Uint8Array[] = [];
  const path = await writeInChunks(
    data,
    async (bytes) => (received.push(bytes), log.push(`whole ${bytes.length}`), 'path'),
    async () => (log.push('begin'), 'path'),
    async (id, bytes) => (received.push(bytes), log.push(`${id} ${bytes.length}`)),
    async (id) => (log.push('end'), id),
  );
  return { path, log, received };
}

test('a write is sliced only above 8 MiB, and the slices are copies', async () => {
  expect((await write(new Uint8Array(0))).log).toEqual(['whole 0']);
  expect((await write(new ArrayBuffer(8_388_608))).log).toEqual(['whole 8388608']);

  const film = new Uint8Array(8_388_609 + 4).subarray(4);
  film[0] = 1;
  film[film.length - 1] = 2;
  const { path, log, received } = await write(film);
  expect(path).toBe('path');
  expect(log).toEqual(['begin', 'path 8388608', 'path 1', 'end']);
  expect(received.map((slice) => slice.buffer.byteLength)).toEqual([8_388_608, 1]);
  expect([received[0][0], received[1][0]]).toEqual([1, 2]);
});

test('a view sends only its own bytes', async () => {
  const samples = new Float32Array([1, 2, 3]).subarray(1, 2);
  const { received } = await write(samples);
  expect(received[0]).toEqual(new Uint8Array(new Float32Array([2]).buffer));
});

test('a failed slice ends the write', async () => {
  let sent = 0;
  const full = async () => {
    sent++;
    throw new Error('ENOSPC');
  };
  const unused = async () => 'unused';
  await expect(writeInChunks(new Uint8Array(9), unused, unused, full, unused, 2)).rejects.toThrow('ENOSPC');
  expect(sent).toBe(1);
});

test('a read puts the parts together in order', async () => {
  const file = Uint8Array.from({ length: 10 }, (_, i) => i);
  const asked: number[][] = [];
  const part = async (offset: number, length: number) => {
    asked.push([offset, length]);
    return file.slice(offset, offset + length);
  };
  const whole = async () => file;
  expect(await readInChunks(async () => 10, whole, part, 4)).toEqual(file);
  expect(asked).toEqual([
    [0, 4],
    [4, 4],
    [8, 2],
  ]);
  expect(await readInChunks(async () => 10, whole, part, 10)).toBe(file);
});

test('a part that comes back short ends the read', async () => {
  const read = (answer: Uint8Array<ArrayBuffer> | null) =>
    readInChunks(
      async () => 2 * KAWALEK,
      async () => new Uint8Array(0),
      async () => answer,
    );
  await expect(read(new Uint8Array(5))).rejects.toThrow(
    /^odczyt w kawałkach: dostałem 5 B zamiast 8388608 B przy 0$/,
  );
  await expect(read(null)).rejects.toThrow('dostałem 0 B');
});
