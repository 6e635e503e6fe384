// How a message crosses the socket between host and page: JSON, with byte arrays and long texts beside it as bytes.

/** A request has an id and gets one reply; a notice has none and gets none. */
export interface ToHost {
  id?: number;
  name: string;
  args: unknown[];
}

export type ToPage =
  | { id: number; result: unknown }
  | { id: number; error: string }
  | { event: string; payload: unknown };

/** Longest message in bytes. Larger buffers are sent in slices. */
export const MAX_MESSAGE = 160 * 1024 * 1024;

/** In bytes. A slice that isn't full is the last of its message. */
export const SLICE = 65_536;

const LENGTH_BYTES = 4;
/** In characters. A whole project is one text, and JSON would write it a second time, with escapes. */
const LONG_TEXT = 65_536;
/** Of one character. */
const MOST_BYTES = 3;

// What JSON can't hold stands in it as null; a mark tells where it was and what it is:
// the length of its bytes, or the name of a value such as "-Infinity" (the level of silence) or "undefined".
type Mark = [path: (string | number)[], what: number | string, isText?: boolean];
type Holder = Record<string | number, unknown>;

function asBytes(value: unknown): Uint8Array | undefined {
  if (value instanceof ArrayBuffer) return new Uint8Array(value);
  if (ArrayBuffer.isView(value)) return new Uint8Array(value.buffer, value.byteOffset, value.byteLength);
  return undefined;
}

/** Several times faster than `encode`. */
function encode(text: string): Uint8Array {
  const room = new Uint8Array(text.length * MOST_BYTES);
  return room.subarray(0, new TextEncoder().encodeInto(text, room).written);
}

/** With a byte-order mark, when the text begins with one. */
const decode = (bytes: Uint8Array): string => new TextDecoder('utf-8', { ignoreBOM: true }).decode(bytes);

/** The value without what JSON can't hold; copies only the lists and records that lose something. */
function extract(value: unknown, path: (string | number)[], marks: Mark[], blocks: Uint8Array[]): unknown {
  const isText = typeof value === 'string' && value.length >= LONG_TEXT;
  const bytes = isText ? encode(value) : asBytes(value);
  if (bytes) {
    marks.push([path.slice(), bytes.length, isText]);
    blocks.push(bytes);
    return null;
  }
  if (value === undefined || (typeof value === 'number' && !Number.isFinite(value))) {
    marks.push([path.slice(), String(value)]);
    return null;
  }
  if (typeof value !== 'object' || value === null) return value;

  let result = value as Holder;
  const visit = (key: string | number) => {
    const before = (value as Holder)[key];
    path.push(key);
    const after = extract(before, path, marks, blocks);
    path.pop();
    if (after === before) return;
    if (result === value) result = (Array.isArray(value) ? value.slice() : { ...value }) as Holder;
    result[key] = after;
  };
  if (Array.isArray(value)) for (let i = 0; i < value.length; i++) visit(i);
  else for (const key of Object.keys(value)) if ((value as Holder)[key] !== undefined) visit(key);
  return result;
}

/** Plain data only. Every kind of byte buffer arrives as a `Uint8Array`. */
export function pack(message: ToHost | ToPage): Uint8Array<ArrayBuffer> {
  const marks: Mark[] = [];
  const blocks: Uint8Array[] = [];
  const plain = extract(message, [], marks, blocks);
  const json = encode(JSON.stringify([plain, marks]));
  const length = blocks.reduce((sum, block) => sum + block.length, LENGTH_BYTES + json.length);
  if (length > MAX_MESSAGE)
    throw new Error(`A message of ${Math.ceil(length / 1024 / 1024)} MB is too large to send`);

  const packed = new Uint8Array(length);
  new DataView(packed.buffer).setUint32(0, json.length, true);
  packed.set(json, LENGTH_BYTES);
  let at = LENGTH_BYTES + json.length;
  for (const block of blocks) {
    packed.set(block, at);
    at += block.length;
  }
  return packed;
}

/**
 * How the page sends a message: the browser copies what it is given, and fresh memory for a whole project would hold the
 * window up.
 */
export function slicesOf(packed: Uint8Array<ArrayBuffer>): Uint8Array<ArrayBuffer>[] {
  const count = Math.floor(packed.length / SLICE) + 1;
  return Array.from({ length: count }, (_, i) => packed.subarray(i * SLICE, (i + 1) * SLICE));
}

/** The message with each byte array in memory of its own. Throws when `packed` is no message. */
export function unpack(packed: ArrayBuffer | Uint8Array): unknown {
  // Not the given array itself: `slice` of Node's Buffer would share its memory.
  const bytes = asBytes(packed)!;
  const jsonLength = new DataView(bytes.buffer, bytes.byteOffset, bytes.length).getUint32(0, true);
  let at = LENGTH_BYTES + jsonLength;
  const [message, marks] = JSON.parse(decode(bytes.subarray(LENGTH_BYTES, at))) as [unknown, Mark[]];

  const root: Holder = { message };
  for (const [path, what, isText] of marks) {
    let holder = root;
    let key: string | number = 'message';
    for (const step of path) {
      holder = holder[key] as Holder;
      key = step;
      // A made-up path must not reach a prototype.
      if (!Object.hasOwn(holder, key)) throw new Error('Damaged message');
    }
    if (isText) holder[key] = decode(bytes.subarray(at, (at += Number(what))));
    else if (typeof what === 'number') holder[key] = bytes.slice(at, (at += what));
    else holder[key] = what === 'undefined' ? undefined : Number(what);
  }
  return root.message;
}
