// The memory in which a thread leaves its answer: the page can't take messages while it waits for one.

const KINDS = [
  'none yet',
  'result',
  'error',
  /** An error too: the time was up. */
  'late',
  /** An error after which the interpreter can't go on. */
  'broken',
] as const;

export interface Answer {
  kind: Exclude<(typeof KINDS)[number], 'none yet'>;
  text: string;
}

const KIND = 0;
const LENGTH = 1;
const HEAD = 2 * Int32Array.BYTES_PER_ELEMENT;
/** Bytes: more would take the page too long to read. 20,000 drawing commands have about half as many. */
const LONGEST = 4 * 1024 ** 2;

const headOf = (memory: SharedArrayBuffer): Int32Array => new Int32Array(memory, 0, 2);

export const newMemory = (): SharedArrayBuffer => new SharedArrayBuffer(HEAD + LONGEST);

export const expectAnswer = (memory: SharedArrayBuffer): void => {
  Atomics.store(headOf(memory), KIND, 0);
};

/** False when the text is too long. */
export function writeAnswer(memory: SharedArrayBuffer, { kind, text }: Answer): boolean {
  const bytes = new TextEncoder().encode(text);
  if (bytes.length > LONGEST) return false;
  new Uint8Array(memory, HEAD).set(bytes);
  const head = headOf(memory);
  head[LENGTH] = bytes.length;
  Atomics.store(head, KIND, KINDS.indexOf(kind));
  return true;
}

/** Blocks the page, at most until the time is up: then undefined. */
export function waitForAnswer(memory: SharedArrayBuffer, ms: number): Answer | undefined {
  const head = headOf(memory);
  const end = performance.now() + ms;
  let kind;
  while ((kind = Atomics.load(head, KIND)) === 0) if (performance.now() > end) return undefined;
  // Shared bytes can't be decoded in their place.
  const bytes = new Uint8Array(memory, HEAD, head[LENGTH]).slice();
  return { kind: KINDS[kind] as Answer['kind'], text: new TextDecoder().decode(bytes) };
}
