// Finds the tests that a word given to `npm test` means, without loading them.

/** @typedef {{ path: string, text: string }} TestFile */

/** What tests are called where they stand in a file; names from a table hold placeholders. @param {TestFile} file */
const namesIn = ({ text }) =>
  Array.from(text.matchAll(/^\S.*?\(\s*(['"`])(.+?)\1,/gm), ([, , name = '']) => name);

/**
 * What to tell Vitest, run by run: files with a word in their path run whole, of the others only tests with one in
 * their name.
 * @param {string[]} words
 * @param {TestFile[]} files
 */
export function findTests(words, files) {
  /** @type {Set<TestFile>} */
  const whole = new Set();
  /** @type {Set<TestFile>} */
  const named = new Set();
  for (const word of words) {
    const inPath = files.filter(({ path }) => path.includes(word));
    const inName = files.filter((file) => namesIn(file).some((name) => name.includes(word)));
    /** @param {TestFile} file */
    const isFromTable = (file) =>
      namesIn(file).some((name) => /[%$]/.test(name)) &&
      word.split(/[^\p{L}\d]+/u).every((part) => file.text.includes(part));
    for (const file of inPath) whole.add(file);
    for (const file of inPath.length + inName.length > 0 ? inName : files.filter(isFromTable))
      named.add(file);
  }
  const name = words.map((word) => word.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')).join('|');
  const runs = [
    { found: Array.from(whole), options: [] },
    { found: Array.from(named).filter((file) => !whole.has(file)), options: ['-t', name] },
  ];
  return runs
    .filter(({ found }) => found.length > 0)
    .map(({ found, options }) => [...found.map(({ path }) => path), ...options]);
}
