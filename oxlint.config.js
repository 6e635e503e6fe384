// What the linter refuses, and which folders may import which.

/** The areas of editor/ from the ground up, and on each floor from the right: each may import those before it. */
const AREAS = [
  ['i18n', 'base'],
  ['model'],
  ['preview', 'image', 'text'],
  ['media', 'sound', 'playback'],
  ['timeline', 'jobs', 'canvas', 'tracking', 'library', 'panels', 'keyframes'],
  ['widgets'],
  ['thumbnail', 'plugins', 'export', 'recording', 'shell'],
].flat();

/**
 * The last entry that fits a file counts.
 * @param {string} room @param {string[]} closed @param {string} message
 */
const refuse = (room, closed, message) => ({
  files: [`${room}/**`],
  rules: {
    'eslint/no-restricted-imports': [
      'error',
      { patterns: [{ message, regex: `^(\\.\\./)+(${closed.join('|')})/` }] },
    ],
  },
});

export default {
  plugins: ['typescript', 'import', 'unicorn', 'oxc', 'promise'],
  categories: { correctness: 'error', suspicious: 'error' },
  options: { typeAware: true },
  rules: {
    'typescript/no-misused-promises': 'error',
    'import/no-cycle': ['error', { ignoreTypes: false }],
    // Style sheets and the page's start are imported for what they do.
    'import/no-unassigned-import': 'off',
    // Marks members that only the module's own files use.
    'eslint/no-underscore-dangle': 'off',
    'eslint/no-shadow': 'off',
    // A small helper reads best beside its only use.
    'unicorn/consistent-function-scoping': 'off',
    // Takes a variable that changes while the loop awaits for one that never does.
    'eslint/no-unmodified-loop-condition': 'off',
    // `toSorted` and `toReversed` copy an array that is often a fresh one.
    'unicorn/no-array-sort': 'off',
    'unicorn/no-array-reverse': 'off',
    // Takes workers for windows.
    'unicorn/require-post-message-target-origin': 'off',
    // What nobody waits for has nothing to return.
    'promise/always-return': 'off',
    // Of what takes types to find, idle assertions and forgotten promises are enough.
    'typescript/await-thenable': 'off',
    'typescript/consistent-return': 'off',
    'typescript/no-base-to-string': 'off',
    'typescript/no-implied-eval': 'off',
    'typescript/no-meaningless-void-operator': 'off',
    'typescript/no-misused-spread': 'off',
    'typescript/no-unnecessary-boolean-literal-compare': 'off',
    'typescript/no-unnecessary-type-conversion': 'off',
    'typescript/no-unnecessary-type-parameters': 'off',
    'typescript/no-unsafe-type-assertion': 'off',
    'typescript/no-useless-default-assignment': 'off',
    'typescript/require-array-sort-compare': 'off',
    'typescript/restrict-template-expressions': 'off',
    'typescript/unbound-method': 'off',
  },
  overrides: [
    refuse('common', ['host', 'editor'], 'Both processes use common/; it uses neither.'),
    refuse('desktop', ['host', 'editor'], 'The window toolkit knows nothing about films.'),
    refuse('host', ['editor'], 'Host and editor meet only at the bridge, common/.'),
    refuse('editor', ['host'], 'Host and editor meet only at the bridge, common/.'),
    ...AREAS.map((area, i) =>
      refuse(
        `editor/${area}`,
        ['host', ...AREAS.slice(i + 1)],
        'Imports go down, and on their floor to the right.',
      ),
    ),
  ],
  ignorePatterns: ['build', 'node_modules'],
};
