// Finds the tests that a word given to `npm test` means, without loading them.

/** @typedef {{ path: string, text: string }} TestFile */

/** What tests are called where they stand in a file; names from a table hold placeholders. @param {TestFile} file */
const namesIn = ({ text }) =>
  Array.from(text.matchAll(/^(?!vi\.|const )\S.*?\(\s*(['"`])(.+?)\1,/gm), ([, , name = '']) => name);

/** Finds a word as a whole where it stands so in any text: a meter isn't a speedometer. @param {string} word @param {string[]} texts */
function finder(word, texts) {
  const part = word.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&');
  const whole = new RegExp(`\\b${part}\\b`);
  return texts.some((text) => whole.test(text)) ? whole : new RegExp(part);
}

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
  const paths = files.map(({ path }) => path);
  const names = files.flatMap(namesIn);
  for (const word of words) {
    const [path, name] = [finder(word, paths), finder(word, names)];
    const inPath = files.filter((file) => path.test(file.path));
    const inName = files.filter((file) => namesIn(file).some((one) => name.test(one)));
    /** @param {TestFile} file */
    const isFromTable = (file) =>
      namesIn(file).some((name) => /[%$]/.test(name)) &&
      word.split(/[^\p{L}\d]+/u).every((part) => file.text.includes(part));
    for (const file of inPath) whole.add(file);
    for (const file of inPath.length + inName.length > 0 ? inName : files.filter(isFromTable))
      named.add(file);
  }
  const pattern = words.map((word) => finder(word, names).source).join('|');
  const runs = [
    { found: Array.from(whole), options: [] },
    { found: Array.from(named).filter((file) => !whole.has(file)), options: ['-t', pattern] },
  ];
  return runs
    .filter(({ found }) => found.length > 0)
    .map(({ found, options }) => [...found.map(({ path }) => path), ...options]);
}
