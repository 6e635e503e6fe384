// Carries large buffers over the bridge in slices, because one message holds about 128 MB at most.
import type { AnyBytes, Bytes } from '../../common/bridge';

/** Bytes of one slice; a buffer of at most this size travels in one message. */
export const KAWALEK = 8 * 1024 * 1024;

/** The bytes of any buffer, without copying them. */
export function asBytes(data: AnyBytes): Uint8Array {
  if (data instanceof Uint8Array) return data;
  return ArrayBuffer.isView(data)
    ? new Uint8Array(data.buffer, data.byteOffset, data.byteLength)
    : new Uint8Array(data);
}

/** Writes a new file through the given requests; answers what `whole` or `end` answered. */
export async function writeInChunks(
  data: AnyBytes,
  whole: (data: Uint8Array) => Promise<string>,
  begin: () => Promise<string>,
  chunk: (id: string, data: Uint8Array) => Promise<unknown>,
  end: (id: string) => Promise<string>,
  slice = KAWALEK,
): Promise<string> {
  const bytes = asBytes(data);
  if (bytes.length <= slice) return whole(bytes);
  const id = await begin();
  // Copies: a view would take its whole buffer along.
  for (let at = 0; at < bytes.length; at += slice) await chunk(id, bytes.slice(at, at + slice));
  return end(id);
}

/** Reads a whole file through the given requests; fails when a part comes back shorter than asked for. */
export async function readInChunks(
  size: () => Promise<number>,
  whole: () => Promise<Bytes>,
  part: (offset: number, length: number) => Promise<Bytes | null>,
  slice = KAWALEK,
): Promise<Bytes> {
  const total = await size();
  if (total <= slice) return whole();
  const all = new Uint8Array(total);
  for (let at = 0; at < total; at += slice) {
    const length = Math.min(slice, total - at);
    const bytes = await part(at, length);
    if (bytes?.length !== length)
      throw new Error(`odczyt w kawałkach: dostałem ${bytes?.length ?? 0} B zamiast ${length} B przy ${at}`);
    all.set(bytes, at);
  }
  return all;
}
