/*
 * Checks the reader and the writer of archives against each other, and the reader against damaged
 * input. Good archives come from `zapisz`; bad ones are the same bytes with a few numbers
 * overwritten by `forged`, or lie under names that must be refused. The table compares both the
 * code and the message, so it also fixes which check answers first. The last test is about limits
 * on several files together.
 */
import { expect, test } from 'vitest';
import { czytaj, zapisz, ZipError, type Files } from './zip';

/**
 * Five bytes in every file, which the sums in the last test rely on.
 */
const files = (...names: string[]): Files => new Map(names.map((name) => [name, Buffer.from('hello')]));

/**
 * `at` counts from the beginning of the named record, and `bytes` is the width of the field.
 */
type Change = [record: 'local' | 'directory' | 'end', at: number, value: number, bytes?: number];

/** The archive of "a.txt" with other numbers in its records. */
function forged(content: string, ...changes: Change[]): Buffer {
  const archive = zapisz(new Map([['a.txt', Buffer.from(content)]]));
  // With one file the local header is at 0. `zapisz` adds no comment, so the end record is the
  // last 22 bytes.
  const starts = { local: 0, directory: archive.indexOf('PK\u0001\u0002'), end: archive.length - 22 };
  for (const [record, at, value, bytes = 2] of changes)
    archive.writeUIntLE(value, starts[record] + at, bytes);
  return archive;
}

/**
 * The field for the comment's length has two bytes, hence the cap. With 0x10000 bytes behind it,
 * the end record lies one byte before the first place that is searched.
 */
const withComment = (length: number) => {
  const archive = forged('hello', ['end', 20, Math.min(length, 0xffff)]);
  return Buffer.concat([archive, Buffer.alloc(length)]);
};

test('what was written is read back, the manifest first', () => {
  // Covers a stored picture, a packed empty file and a manifest that has to move to the front.
  const written = new Map([
    ['assets/Żółw.png', Buffer.from('a'.repeat(999))],
    ['widgets/a.json', Buffer.alloc(0)],
    ['manifest.json', Buffer.from('{}')],
  ]);
  const read = czytaj(zapisz(written));
  expect([...read.keys()]).toEqual(['manifest.json', 'assets/Żółw.png', 'widgets/a.json']);
  for (const [name, bytes] of read) expect(Buffer.from(bytes)).toEqual(written.get(name));
});

test('an archive of another program, with a folder and a name in its own letters', () => {
  // The entry `folder/` is accepted but gives no file.
  expect([...czytaj(zapisz(files('folder/', 'folder/a'))).keys()]).toEqual(['folder/a']);
  const latin = zapisz(files('é'));
  // Without the mark of UTF-8 each byte is a letter.
  latin.writeUInt16LE(0, latin.indexOf('PK\u0001\u0002') + 8);
  // The two bytes of `é` in UTF-8 are C3 and A9, which Latin-1 reads as these two letters.
  expect([...czytaj(latin).keys()]).toEqual(['Ã©']);
  expect(czytaj(withComment(0xffff)).size).toBe(1);
});

/**
 * The upper half is 0xa1ff, whose highest four bits mark a symbolic link on Unix. It counts only
 * together with the 3 written at offset 5.
 */
const LINK = 0xa1ff0000;

// Sizes show the two ways to be refused: with 4 claimed, the 5 bytes of `hello` are still unpacked
// and fail the comparison, while a million bytes stop the unpacking itself.
test.each<[what: string, archive: Buffer, refusal: string]>([
  ['no archive', Buffer.alloc(21), 'format: za krótkie na ZIP'],
  ['no directory', Buffer.alloc(99), 'format: brak katalogu centralnego'],
  ['a hidden directory', withComment(0x10000), 'format: brak katalogu centralnego'],
  ['a part of an archive', forged('hello', ['end', 4, 1]), 'format: archiwum wieloczęściowe'],
  ['a huge count', forged('hello', ['end', 10, 0xffff]), 'format: ZIP64 nie jest obsługiwany'],
  ['too many files', forged('hello', ['end', 10, 2001]), 'za-duzo-plikow: za dużo plików: 2001'],
  ['more files than there are', forged('hello', ['end', 10, 2]), 'format: uszkodzony wpis katalogu'],
  [
    'a directory beyond the end',
    forged('hello', ['end', 12, 9999, 4]),
    'format: uszkodzony katalog centralny',
  ],
  ['a password', forged('hello', ['directory', 8, 1]), 'szyfrowanie: zaszyfrowany wpis: a.txt'],
  [
    'a link',
    forged('hello', ['directory', 5, 3, 1], ['directory', 38, LINK, 4]),
    'dowiazanie: dowiązanie symboliczne: a.txt',
  ],
  ['two equal names', zapisz(files('Readme.md', 'README.md')), 'duplikat: powtórzona nazwa: README.md'],
  ['a bomb', forged('hello', ['directory', 24, 2 ** 32 - 1, 4]), 'rozmiar: plik za duży: a.txt'],
  [
    'a byte more than claimed',
    forged('hello', ['directory', 24, 4, 4]),
    'rozmiar: rozmiar niezgodny z nagłówkiem: a.txt',
  ],
  [
    'a bomb that claims to be small',
    forged('a'.repeat(1e6), ['directory', 24, 4, 4]),
    'rozmiar: nie da się rozpakować (albo większy niż deklaruje): a.txt',
  ],
  [
    'unpacked bytes of another length',
    forged('hello', ['directory', 10, 0]),
    'rozmiar: rozmiar niezgodny z nagłówkiem: a.txt',
  ],
  [
    'an unknown method',
    forged('hello', ['directory', 10, 12]),
    'metoda: nieobsługiwana kompresja (12): a.txt',
  ],
  [
    'other bytes than were packed',
    forged('hello', ['directory', 16, 1, 4]),
    'crc: suma kontrolna się nie zgadza: a.txt',
  ],
  ['no header', forged('hello', ['local', 0, 0, 4]), 'format: uszkodzony nagłówek: a.txt'],
  ['data beyond the end', forged('hello', ['directory', 20, 9999, 4]), 'format: ucięte dane: a.txt'],
  ...[
    'a/../b',
    '/abs',
    'C:/x',
    'a\\b',
    'con.txt',
    'LPT1',
    'a.',
    'a ',
    'a//',
    'a\nb',
    '',
    'a'.repeat(201),
  ].map((name): [string, Buffer, string] => [
    `the name ${JSON.stringify(name.slice(0, 9))}`,
    zapisz(files(name)),
    `sciezka: niedozwolona ścieżka: ${name.slice(0, 120)}`,
  ]),
])('%s is refused', (_, archive, refusal) => {
  // An error of another class is returned as it is, so it can't equal the expected text.
  const read = () => {
    try {
      return czytaj(archive);
    } catch (error) {
      return error instanceof ZipError ? `${error.code}: ${error.message}` : error;
    }
  };
  expect(read()).toBe(refusal);
});

test('many files may not be more than the limits together', () => {
  // `console.txt` must pass although `con.txt` is refused. Three files of 5 bytes make 15, so a
  // limit of 15 holds and 14 doesn't.
  const archive = zapisz(files('console.txt', 'b', 'c'));
  expect(czytaj(archive, { razem: 15 }).size).toBe(3);
  expect(() => czytaj(archive, { razem: 14 })).toThrow('za dużo danych po rozpakowaniu');
  expect(() => czytaj(archive, { archiwum: 99 })).toThrow('archiwum przekracza 99 B');
  // Before any of them is unpacked, which can take long.
  archive.writeUInt32LE(0, archive.indexOf('PK\u0001\u0002') + 16);
  // The first file's checksum is now wrong: a complaint about it here would mean that unpacking
  // began before the sum was known.
  expect(() => czytaj(archive, { razem: 14 })).toThrow('za dużo danych po rozpakowaniu');
});
