// Writes programs that work on four numbers at a time (SIMD) and run several times as fast as a script: in WebAssembly,
// put together here, so that nothing has to be compiled beforehand.

/** Instructions that leave one value: four numbers, unless their name says bytes, shorts or integers. */
export type Code = readonly number[];

const unsigned = (value: number): number[] =>
  value < 128 ? [value] : [(value & 127) | 128, ...unsigned(value >>> 7)];
const sized = (bytes: Code): number[] => [...unsigned(bytes.length), ...bytes];
const listed = (...items: Code[]): number[] => [...unsigned(items.length), ...items.flat()];
const section = (id: number, ...items: Code[]): number[] => [id, ...sized(listed(...items))];

/** Instructions for vectors, by their official names. */
const SIMD = {
  'v128.load8x8_u': 0x02,
  'i8x16.shuffle': 0x0d,
  'f32x4.splat': 0x13,
  'v128.store32_lane': 0x5a,
  'v128.store64_lane': 0x5b,
  'v128.load32_zero': 0x5c,
  'i8x16.narrow_i16x8_u': 0x66,
  'i32x4.extadd_pairwise_i16x8_u': 0x7f,
  'i16x8.narrow_i32x4_s': 0x85,
  'i16x8.extend_low_i8x16_u': 0x89,
  'i16x8.add': 0x8e,
  'i32x4.extend_low_i16x8_u': 0xa9,
  'i32x4.extend_high_i16x8_u': 0xaa,
  'f32x4.add': 0xe4,
  'f32x4.sub': 0xe5,
  'f32x4.mul': 0xe6,
  'f32x4.pmin': 0xea,
  'f32x4.pmax': 0xeb,
  'i32x4.trunc_sat_f32x4_s': 0xf8,
  'f32x4.convert_i32x4_s': 0xfa,
};
type Vector = keyof typeof SIMD;

const vector = (name: Vector, ...more: number[]): number[] => [0xfd, ...unsigned(SIMD[name]), ...more];
const unary =
  (name: Vector) =>
  (a: Code): Code => [...a, ...vector(name)];
const binary =
  (name: Vector) =>
  (a: Code, b: Code): Code => [...a, ...b, ...vector(name)];

export const plus = binary('f32x4.add');
export const minus = binary('f32x4.sub');
export const times = binary('f32x4.mul');
export const smaller = binary('f32x4.pmin');
export const larger = binary('f32x4.pmax');

const bytesToShorts = unary('i16x8.extend_low_i8x16_u');
const firstShorts = unary('i32x4.extend_low_i16x8_u');
const lastShorts = unary('i32x4.extend_high_i16x8_u');
const addedShorts = binary('i16x8.add');
const addedInPairs = unary('i32x4.extadd_pairwise_i16x8_u');
const toNumbers = unary('f32x4.convert_i32x4_s');
const toIntegers = unary('i32x4.trunc_sat_f32x4_s');
const integersToShorts = binary('i16x8.narrow_i32x4_s');
const shortsToBytes = binary('i8x16.narrow_i16x8_u');

/** Four of the eight numbers in `a` and `b`. */
export const chosen = (a: Code, b: Code, places: number[]): Code => [
  ...a,
  ...b,
  ...vector('i8x16.shuffle', ...places.flatMap((place) => [0, 1, 2, 3].map((byte) => 4 * place + byte))),
];

/** Instructions that handle no vectors. */
const CODES = {
  loop: 0x03,
  end: 0x0b,
  br_if: 0x0d,
  'local.get': 0x20,
  'local.set': 0x21,
  'i32.const': 0x41,
  'f32.const': 0x43,
  'i32.lt_u': 0x49,
  'i32.add': 0x6a,
};

const get = (local: number): number[] => [CODES['local.get'], ...unsigned(local)];
const set = (local: number): number[] => [CODES['local.set'], ...unsigned(local)];

/** WebAssembly, version 1. */
const HEAD = [0, 0x61, 0x73, 0x6d, 1, 0, 0, 0];

// The official numbers of types.
const [INTEGER, NUMBER, VECTOR, NOTHING] = [0x7f, 0x7d, 0x7b, 0x40];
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
      found = this._keepIn(this._before, [CODES['f32.const'], ...bytes, ...vector('f32x4.splat')]);
      this._constants.set(value, found);
    }
    return found;
  }

  /** What the run is given. */
  readonly given = this._keepIn(this._before, [...get(GIVEN), ...vector('f32x4.splat')]);

  /** The eight bytes that lie so far behind `long`. */
  readLong(offset: number): [Code, Code] {
    const shorts = this.keep([...get(LONG), ...vector('v128.load8x8_u', 0, ...unsigned(offset))]);
    return [this.keep(toNumbers(firstShorts(shorts))), this.keep(toNumbers(lastShorts(shorts)))];
  }

  /** The four bytes that lie so far behind `short`. */
  readShort(offset: number): Code {
    const bytes = [...get(SHORT), ...vector('v128.load32_zero', 0, ...unsigned(offset))];
    return this.keep(toNumbers(firstShorts(bytesToShorts(bytes))));
  }

  /** The sums of two bytes behind `long` and the two below them, for eight bytes of each row. */
  readSquares(stride: number): Code {
    const [above, below] = [0, stride].map((offset) => [
      ...get(LONG),
      ...vector('v128.load8x8_u', 0, ...unsigned(offset)),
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
    this._step.push(...get(LONG), ...bytes, ...vector('v128.store64_lane', 0, ...unsigned(offset), 0));
  }

  writeShort(offset: number, numbers: Code): void {
    const bytes = this._bytes(numbers, numbers);
    this._step.push(...get(SHORT), ...bytes, ...vector('v128.store32_lane', 0, ...unsigned(offset), 0));
  }

  /** All offsets count from the start of this memory. */
  made(memory: WebAssembly.Memory): Run {
    const forward = (local: number, by: number) => [
      ...get(local),
      CODES['i32.const'],
      by,
      CODES['i32.add'],
      ...set(local),
    ];
    const again = [...get(LONG), ...get(END), CODES['i32.lt_u'], CODES.br_if, 0];
    const pass = [...this._step, ...forward(LONG, 8), ...forward(SHORT, 4), ...again];
    const loop = [CODES.loop, NOTHING, ...pass, CODES.end];
    const body = [...listed([...unsigned(this._vectors), VECTOR]), ...this._before, ...loop, CODES.end];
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
