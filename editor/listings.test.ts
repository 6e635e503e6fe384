// A module's object lists only what the rest of the program calls by its name.
import { parseAst } from 'vite';
import { expect, it } from 'vitest';

const program = Object.values(
  import.meta.glob<string>(['./**/*.ts', '!./**/*.test.ts'], {
    eager: true,
    query: '?raw',
    import: 'default',
  }),
);

/**
 * `Preview.renderFrame` for `export const Preview = Object.assign(state, { renderFrame })`, also without `state`. A
 * table, whose functions are found by keys, says by `satisfies` what it holds.
 */
const listedIn = (text: string): string[] =>
  parseAst(text, { lang: 'ts' }).body.flatMap((node) => {
    if (node.type !== 'ExportNamedDeclaration' || node.declaration?.type !== 'VariableDeclaration') return [];
    const [{ id, init }] = node.declaration.declarations;
    const object = init?.type === 'CallExpression' ? init.arguments.at(-1) : init;
    if (id.type !== 'Identifier' || !/^[A-Z]/.test(id.name) || object?.type !== 'ObjectExpression') return [];
    return object.properties.flatMap((member) =>
      member.type === 'Property' && member.key.type === 'Identifier' && member.value.type === 'Identifier'
        ? [`${id.name}.${member.key.name}`]
        : [],
    );
  });

/** `I18N.t` for `I18N.t('ribbon.new')` and for `const { t } = I18N`. */
const calledIn = (text: string): string[] => [
  ...(text.match(/\b[A-Z]\w*\.\w+/g) ?? []),
  ...[...text.matchAll(/const \{([^}]*)\} = (\w+);/g)].flatMap(([, names, object]) =>
    (names.match(/\w+/g) ?? []).map((name) => `${object}.${name}`),
  ),
];

it('no function is listed that only its own module and tests call', () => {
  const called = new Set(program.flatMap(calledIn));
  expect(program.flatMap(listedIn).filter((member) => !called.has(member))).toEqual([]);
});
