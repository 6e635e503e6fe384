// Memory in which the page and a plugin's thread leave texts for each other: the page can't take messages while it waits.

/** What stands there; 0 is nothing. */
const SIGN = 0;
const LENGTH = 1;
const HEAD = 2 * Int32Array.BYTES_PER_ELEMENT;
/** Bytes: more would take the page too long to read. 20,000 drawing commands have about half as many. */
const LONGEST = 4 * 1024 ** 2;

const headOf = (memory: SharedArrayBuffer): Int32Array => new Int32Array(memory, 0, 2);

export const newMemory = (): SharedArrayBuffer => new SharedArrayBuffer(HEAD + LONGEST);

export const clear = (memory: SharedArrayBuffer): void => void Atomics.store(headOf(memory), SIGN, 0);

/** `sign` tells the reader what it is. False when the text is too long. */
export function write(memory: SharedArrayBuffer, text: string, sign = 1): boolean {
  const bytes = new TextEncoder().encode(text);
  if (bytes.length > LONGEST) return false;
  new Uint8Array(memory, HEAD).set(bytes);
  const head = headOf(memory);
  head[LENGTH] = bytes.length;
  Atomics.store(head, SIGN, sign);
  Atomics.notify(head, SIGN);
  return true;
}

function read(memory: SharedArrayBuffer): string {
  // Shared bytes can't be decoded in their place.
  const bytes = new Uint8Array(memory, HEAD, headOf(memory)[LENGTH]).slice();
  return new TextDecoder().decode(bytes);
}

/** For the page, which it blocks until the time is up at most: then undefined. */
export function watch(memory: SharedArrayBuffer, ms: number): { sign: number; text: string } | undefined {
  const head = headOf(memory);
  const end = performance.now() + ms;
  let sign;
  while ((sign = Atomics.load(head, SIGN)) === 0) if (performance.now() > end) return undefined;
  return { sign, text: read(memory) };
}

/** For the thread, which sleeps until there is a text, and takes it. */
export function take(memory: SharedArrayBuffer): string {
  Atomics.wait(headOf(memory), SIGN, 0);
  const text = read(memory);
  clear(memory);
  return text;
}
