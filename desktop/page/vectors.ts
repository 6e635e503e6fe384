// Writes programs that work on four numbers at a time and run several times as fast as a script: in WebAssembly, put
// together here, so that nothing has to be compiled beforehand.

/** Instructions that leave one value: four numbers, unless their name says bytes, shorts or integers. */
export type Code = readonly number[];

const unsigned = (value: number): number[] =>
  value < 128 ? [value] : [(value & 127) | 128, ...unsigned(value >>> 7)];
const sized = (bytes: Code): number[] => [...unsigned(bytes.length), ...bytes];
const listed = (...items: Code[]): number[] => [...unsigned(items.length), ...items.flat()];
const section = (id: number, ...items: Code[]): number[] => [id, ...sized(listed(...items))];

const vector = (operation: number, ...more: number[]): number[] => [0xfd, ...unsigned(operation), ...more];
const unary =
  (operation: number) =>
  (a: Code): Code => [...a, ...vector(operation)];
const binary =
  (operation: number) =>
  (a: Code, b: Code): Code => [...a, ...b, ...vector(operation)];

// By the numbers that WebAssembly has for them.
export const plus = binary(0xe4);
export const minus = binary(0xe5);
export const times = binary(0xe6);
export const smaller = binary(0xea);
export const larger = binary(0xeb);

const bytesToShorts = unary(0x89);
const firstShorts = unary(0xa9);
const lastShorts = unary(0xaa);
const addedShorts = binary(0x8e);
const addedInPairs = unary(0x7f);
const toNumbers = unary(0xfa);
const toIntegers = unary(0xf8);
const integersToShorts = binary(0x85);
const shortsToBytes = binary(0x66);

/** Four of the eight numbers in `a` and `b`. */
export const chosen = (a: Code, b: Code, places: number[]): Code => [
  ...a,
  ...b,
  ...vector(0x0d, ...places.flatMap((place) => [0, 1, 2, 3].map((byte) => 4 * place + byte))),
];

const get = (local: number): number[] => [0x20, ...unsigned(local)];
const set = (local: number): number[] => [0x21, ...unsigned(local)];

/** WebAssembly, version 1. */
const HEAD = [0, 0x61, 0x73, 0x6d, 1, 0, 0, 0];

const [INTEGER, NUMBER, VECTOR] = [0x7f, 0x7d, 0x7b];
const LONG = 0;
const SHORT = 1;
const END = 2;
const GIVEN = 3;
const PARAMETERS = 4;

/** Goes along `long` in steps of eight bytes until `end`, and along `short` in steps of four. */
export type Run = (long: number, short: number, end: number, given: number) => void;

/** What is written is done in each step. */
export class Program {
  _before: number[] = [];
  _step: number[] = [];
  _vectors = 0;
  _constants = new Map<number, Code>();

  _keepIn(place: number[], code: Code): Code {
    const local = PARAMETERS + this._vectors++;
    place.push(...code, ...set(local));
    return get(local);
  }

  /** Computed once, however often it is used. */
  keep(code: Code): Code {
    return this._keepIn(this._step, code);
  }

  /** Four times the same. */
  all(value: number): Code {
    let found = this._constants.get(value);
    if (!found) {
      const bytes = new Uint8Array(new Float32Array([value]).buffer);
      found = this._keepIn(this._before, [0x43, ...bytes, ...vector(0x13)]);
      this._constants.set(value, found);
    }
    return found;
  }

  /** What the run is given. */
  readonly given = this._keepIn(this._before, [...get(GIVEN), ...vector(0x13)]);

  /** The eight bytes that lie so far behind `long`. */
  readLong(offset: number): [Code, Code] {
    const shorts = this.keep([...get(LONG), ...vector(0x02, 0, ...unsigned(offset))]);
    return [this.keep(toNumbers(firstShorts(shorts))), this.keep(toNumbers(lastShorts(shorts)))];
  }

  /** The four bytes that lie so far behind `short`. */
  readShort(offset: number): Code {
    const bytes = [...get(SHORT), ...vector(0x5c, 0, ...unsigned(offset))];
    return this.keep(toNumbers(firstShorts(bytesToShorts(bytes))));
  }

  /** The sums of two bytes behind `long` and the two below them, for eight bytes of each row. */
  readSquares(stride: number): Code {
    const [above, below] = [0, stride].map((offset) => [
      ...get(LONG),
      ...vector(0x02, 0, ...unsigned(offset)),
    ]);
    return toNumbers(addedInPairs(addedShorts(above, below)));
  }

  /** Rounded and limited. */
  _bytes(a: Code, b: Code): Code {
    const [first, second] = [a, b].map((numbers) => toIntegers(plus(numbers, this.all(0.5))));
    const shorts = this.keep(integersToShorts(first, second));
    return shortsToBytes(shorts, shorts);
  }

  writeLong(offset: number, a: Code, b: Code): void {
    const bytes = this._bytes(a, b);
    this._step.push(...get(LONG), ...bytes, ...vector(0x5b, 0, ...unsigned(offset), 0));
  }

  writeShort(offset: number, numbers: Code): void {
    const bytes = this._bytes(numbers, numbers);
    this._step.push(...get(SHORT), ...bytes, ...vector(0x5a, 0, ...unsigned(offset), 0));
  }

  /** All offsets count from the start of this memory. */
  made(memory: WebAssembly.Memory): Run {
    const forward = (local: number, by: number) => [...get(local), 0x41, by, 0x6a, ...set(local)];
    const again = [...get(LONG), ...get(END), 0x49, 0x0d, 0];
    const loop = [0x03, 0x40, ...this._step, ...forward(LONG, 8), ...forward(SHORT, 4), ...again, 0x0b];
    const body = [...listed([...unsigned(this._vectors), VECTOR]), ...this._before, ...loop, 0x0b];
    const name = [1, 0x61];
    // What the function takes, the memory, that there is one function, its name, and what it does.
    const bytes = [
      ...HEAD,
      ...section(1, [0x60, ...listed([INTEGER], [INTEGER], [INTEGER], [NUMBER]), 0]),
      ...section(2, [...name, ...name, 2, 0, 0]),
      ...section(3, [0]),
      ...section(7, [...name, 0, 0]),
      ...section(10, sized(body)),
    ];
    const module = new WebAssembly.Module(new Uint8Array(bytes));
    return new WebAssembly.Instance(module, { a: { a: memory } }).exports.a as Run;
  }
}
