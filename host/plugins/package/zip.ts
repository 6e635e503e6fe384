// Reads and writes ZIP archives of plugins. They come from strangers: the first fault refuses the whole archive.
import { crc32, deflateRawSync, inflateRawSync } from 'node:zlib';
import { bezpiecznaSciezka, isPicture, isSound } from '../../../common/plugins/entries';
import { LIMITY } from '../../../common/plugins/format';

/** The bytes of a package's files by their names. */
export type Files = Map<string, Uint8Array>;

type Fault =
  | 'format'
  | 'za-duze'
  | 'za-duzo-plikow'
  | 'szyfrowanie'
  | 'dowiazanie'
  | 'sciezka'
  | 'duplikat'
  | 'rozmiar'
  | 'metoda'
  | 'crc';

export class ZipError extends Error {
  code: Fault;
  constructor(code: Fault, message: string) {
    super(message);
    this.code = code;
  }
}

/**
 * After a call the compiler takes the condition as true, so `name` is no longer null below its
 * check. The message is built even when nothing is wrong.
 */
function demand(isRight: boolean, code: Fault, message: string): asserts isRight {
  if (!isRight) throw new ZipError(code, message);
}

/**
 * Signatures are read as little-endian numbers: 0x04034b50 is `PK` followed by the bytes 3 and 4.
 * The sizes are those of the fixed part, before names and other fields of variable length.
 */
const LOCAL = { signature: 0x04034b50, size: 30 };
const CENTRAL = { signature: 0x02014b50, size: 46 };
const END = { signature: 0x06054b50, size: 22 };
/**
 * The comment after the end record has a length of two bytes, so the record can't begin further
 * from the end than this.
 */
const COMMENT_MAX = 0xffff;

const STORED = 0;
const DEFLATED = 8;
const ENCRYPTED_FLAG = 1;
const UTF8_FLAG = 1 << 11;
const UNIX = 3;

interface Directory {
  entries: number;
  at: number;
  /** Where the end record begins. */
  end: number;
}

function findDirectory(archive: Buffer, filesMax: number): Directory {
  // Searches backwards, as a comment of unknown length may follow the record. The archive must
  // have at least 22 bytes, which `czytaj` demands first. For 99 bytes the search runs from 77
  // down to 0; without a match `end` falls below `last`.
  let end = archive.length - END.size;
  const last = Math.max(0, end - COMMENT_MAX);
  while (end >= last && archive.readUInt32LE(end) !== END.signature) end--;
  demand(end >= last, 'format', 'brak katalogu centralnego');
  // Two neighbouring numbers of disks, read as one: it is zero only when both are.
  const disks = archive.readUInt32LE(end + 4);
  const entries = archive.readUInt16LE(end + 10);
  const size = archive.readUInt32LE(end + 12);
  const at = archive.readUInt32LE(end + 16);
  demand(disks === 0, 'format', 'archiwum wieloczęściowe');
  // These highest values say that the real numbers are in a ZIP64 record.
  demand(entries !== 0xffff && at !== 0xffffffff, 'format', 'ZIP64 nie jest obsługiwany');
  demand(entries <= filesMax, 'za-duzo-plikow', `za dużo plików: ${entries}`);
  // The directory has to end before the end record begins.
  demand(at + size <= end, 'format', 'uszkodzony katalog centralny');
  return { entries, at, end };
}

/** The sizes are what the archive claims. */
interface Entry {
  isLink: boolean;
  flags: number;
  method: number;
  crc: number;
  packed: number;
  size: number;
  /** Of the local header. */
  at: number;
  /**
   * As the archive gives it, not yet passed through `bezpiecznaSciezka`.
   */
  rawName: string;
}

function readEntry(archive: Buffer, at: number, end: number): { entry: Entry; next: number } {
  // The bounds come first, so that the fixed fields can be read. A count of 2 with one file fails
  // here, because the second entry would begin where the directory ends.
  const isWhole = at + CENTRAL.size <= end && archive.readUInt32LE(at) === CENTRAL.signature;
  demand(isWhole, 'format', 'uszkodzony wpis katalogu');
  const flags = archive.readUInt16LE(at + 8);
  const nameEnd = at + CENTRAL.size + archive.readUInt16LE(at + 28);
  // Unix keeps the file's mode in the upper 16 bits: 0xa1ff0000 gives 0xa1ff, and the mask leaves
  // 0xa000, a link.
  const fileType = (archive.readUInt32LE(at + 38) >>> 16) & 0xf000;
  return {
    entry: {
      isLink: archive[at + 5] === UNIX && fileType === 0xa000,
      flags,
      method: archive.readUInt16LE(at + 10),
      crc: archive.readUInt32LE(at + 16),
      packed: archive.readUInt32LE(at + 20),
      size: archive.readUInt32LE(at + 24),
      at: archive.readUInt32LE(at + 42),
      rawName: archive.toString(flags & UTF8_FLAG ? 'utf8' : 'latin1', at + CENTRAL.size, nameEnd),
    },
    next: nameEnd + archive.readUInt16LE(at + 30) + archive.readUInt16LE(at + 32),
  };
}

/**
 * The directory says where the local header is and how long the data are. The result is a view of
 * the archive, not a copy.
 */
function dataOf(archive: Buffer, { at, packed, method }: Entry, name: string): Buffer {
  const isHeader = at + LOCAL.size <= archive.length && archive.readUInt32LE(at) === LOCAL.signature;
  demand(isHeader, 'format', `uszkodzony nagłówek: ${name}`);
  // The local header has its own lengths of name and extra field, which may differ from the
  // directory's, so the start is counted from these.
  const start = at + LOCAL.size + archive.readUInt16LE(at + 26) + archive.readUInt16LE(at + 28);
  demand(start + packed <= archive.length, 'format', `ucięte dane: ${name}`);
  // `unpack` relies on this: it takes whatever isn't stored as deflated.
  demand(method === STORED || method === DEFLATED, 'metoda', `nieobsługiwana kompresja (${method}): ${name}`);
  return archive.subarray(start, start + packed);
}

/** Never makes more than one byte beyond the size that the entry claims. */
function unpack(data: Buffer, { method, size, crc }: Entry, name: string): Uint8Array {
  let bytes: Uint8Array;
  try {
    // One byte more than claimed is let through, so that a slightly longer file fails the
    // comparison of lengths below; a much longer one makes zlib throw before it fills the memory.
    // Stored data are copied, so the result doesn't share the archive's bytes.
    bytes =
      method === STORED
        ? Buffer.from(data)
        : inflateRawSync(data, { maxOutputLength: Math.max(2, size + 1) });
  } catch {
    throw new ZipError('rozmiar', `nie da się rozpakować (albo większy niż deklaruje): ${name}`);
  }
  demand(bytes.length === size, 'rozmiar', `rozmiar niezgodny z nagłówkiem: ${name}`);
  demand(crc32(bytes) === crc, 'crc', `suma kontrolna się nie zgadza: ${name}`);
  return bytes;
}

/** The archive's files under safe names. Throws a `ZipError`. */
export function czytaj(archive: Buffer, limits: Partial<typeof LIMITY> = {}): Files {
  // Limits that the caller leaves out keep their defaults.
  const most = { ...LIMITY, ...limits };
  demand(Buffer.isBuffer(archive), 'format', 'to nie jest bufor');
  demand(archive.length <= most.archiwum, 'za-duze', `archiwum przekracza ${most.archiwum} B`);
  demand(archive.length >= END.size, 'format', 'za krótkie na ZIP');
  const { entries, at, end } = findDirectory(archive, most.plikow);

  const found: { name: string; entry: Entry; data: Buffer }[] = [];
  // Windows and macOS would write "README" over "Readme".
  const known = new Set<string>();
  // Adds up claimed sizes. As `unpack` refuses a file whose length differs from its claim, the
  // limit holds for the real bytes too.
  let total = 0;
  for (let i = 0, next = at; i < entries; i++) {
    const read = readEntry(archive, next, end);
    // Moves on before anything can skip the rest of the loop, as a folder does.
    ({ next } = read);
    const { entry } = read;
    const { rawName, size } = entry;
    demand(!(entry.flags & ENCRYPTED_FLAG), 'szyfrowanie', `zaszyfrowany wpis: ${rawName}`);
    demand(!entry.isLink, 'dowiazanie', `dowiązanie symboliczne: ${rawName}`);
    const name = bezpiecznaSciezka(rawName, most.sciezka);
    demand(name !== null, 'sciezka', `niedozwolona ścieżka: ${rawName.slice(0, 120)}`);
    // Folders have passed the checks of encryption, links and path, and they count towards the
    // number of entries, but they give no file.
    if (rawName.endsWith('/')) continue;
    demand(!known.has(name.toLowerCase()), 'duplikat', `powtórzona nazwa: ${name}`);
    known.add(name.toLowerCase());
    demand(size <= most.plik, 'rozmiar', `plik za duży: ${name}`);
    total += size;
    demand(total <= most.razem, 'rozmiar', 'za dużo danych po rozpakowaniu');
    found.push({ name, entry, data: dataOf(archive, entry, name) });
  }
  // This can take seconds, and the host does nothing else meanwhile: only for archives without other faults.
  return new Map(found.map(({ name, entry, data }) => [name, unpack(data, entry, name)]));
}

/** Little-endian numbers, each with its count of bytes. */
function record(...fields: [bytes: 2 | 4, value: number][]): Buffer {
  const bytes = Buffer.alloc(fields.reduce((length, [size]) => length + size, 0));
  let at = 0;
  // `writeUIntLE` returns the place after what it wrote, which is where the next field goes.
  for (const [size, value] of fields) at = bytes.writeUIntLE(value, at, size);
  return bytes;
}

/** 1 January 1980, where the format's days begin: the same files always give the same archive. */
const DATE = 0x21;
/** 2.0, which knows folders and deflate. */
const VERSION = 20;

/** An archive for every ZIP program. */
export function zapisz(files: Files): Buffer {
  const isFirst = ([name]: [string, unknown]) => name === 'manifest.json';
  // The sort is stable: the manifest comes first and the others keep their order.
  const ordered = [...files].sort((a, b) => Number(isFirst(b)) - Number(isFirst(a)));
  const contents: Uint8Array[] = [];
  const directory: Uint8Array[] = [];
  // Where the next local header will begin; the directory needs it to point there.
  let at = 0;
  for (const [path, bytes] of ordered) {
    // These are packed already.
    const method = isPicture(path) || isSound(path) ? STORED : DEFLATED;
    const data = method === STORED ? bytes : deflateRawSync(bytes);
    const name = Buffer.from(path);
    // These 26 bytes are the same in both records. With the signature they make the 30 of a local
    // header; the directory's adds its own version and the 14 bytes of `places`, which makes 46.
    // The checksum and the last size are of the unpacked bytes.
    const shared = record(
      [2, VERSION],
      [2, UTF8_FLAG],
      [2, method],
      [2, 0],
      [2, DATE],
      [4, crc32(bytes)],
      [4, data.length],
      [4, bytes.length],
      [2, name.length],
      [2, 0],
    );
    const places = record([2, 0], [2, 0], [2, 0], [4, 0], [4, at]);
    contents.push(record([4, LOCAL.signature]), shared, name, data);
    directory.push(record([4, CENTRAL.signature], [2, VERSION]), shared, places, name);
    // Must follow `places`, which needs the offset of this file, not of the next.
    at += LOCAL.size + name.length + data.length;
  }
  const size = directory.reduce((length, part) => length + part.length, 0);
  const { length } = ordered;
  // The count stands twice, for this disk and for the whole archive. By now `at` is the end of the
  // files' data, where the directory begins.
  const end = record([4, END.signature], [4, 0], [2, length], [2, length], [4, size], [4, at], [2, 0]);
  return Buffer.concat([...contents, ...directory, end]);
}
