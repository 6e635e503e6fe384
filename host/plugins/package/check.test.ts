import { generateKeyPairSync } from 'node:crypto';
import { expect, test } from 'vitest';
import { sprawdzPaczke } from './check';
import { podpisz, sha256, sprawdzPodpis } from './signature';
import type { Files } from './zip';

const manifest = { id: 'pl.x', name: 'X', version: '1.0.0', author: 'A', widgets: ['a'] };
const widget = { id: 'a', layers: [{ id: 'b', clip: { type: 'shape' } }] };

/** Whatever is no text is written as JSON; what is undefined is left out. */
const files = (contents: Record<string, unknown>): Files =>
  new Map(
    Object.entries(contents)
      .filter(([, content]) => content !== undefined)
      .map(([name, content]) => [
        name,
        Buffer.from(typeof content === 'string' ? content : JSON.stringify(content)),
      ]),
  );

const whole = (more: Record<string, unknown> = {}): Files =>
  files({ 'manifest.json': manifest, 'widgets/a.json': widget, ...more });

test('a package is described, with what it holds for later', () => {
  const report = sprawdzPaczke(
    whole({
      'logic/unused.js': 'x',
      'effects/a.json': '',
      'widgets/old.json': '',
      'assets/b/C.PNG': '',
      'Licencja.md': '',
      'locales/en.json': '\ufeff{ "title": "Title", "constructor": "x" }',
    }),
  );
  expect(report).toMatchObject({
    ok: true,
    bledy: [],
    ostrzezenia: ['przyszle', 'nieużyty plik widgets/old.json'],
    manifest: { id: 'pl.x', name: { pl: 'X' }, logic: false },
    widgets: { a: { id: 'a', canvas: [1920, 1080] } },
    tlumaczenia: { en: { title: 'Title' } },
    logika: { 'logic/unused.js': 'x' },
    plikow: 8,
    podpis: { stan: 'brak' },
    assets: ['assets/b/C.PNG'],
  });
  expect(Object.keys(report.tlumaczenia.en!)).toEqual(['title']);
});

const big = (bytes: number) => ' '.repeat(bytes);

test.each<[what: string, contents: Record<string, unknown>, errors: string[]]>([
  ['nothing but a wrong file', { 'manifest.json': undefined, 'run.exe': '' }, ['brak manifest.json']],
  ['a huge manifest', { 'manifest.json': big(65_537) }, ['manifest.json: za duży']],
  [
    'a manifest that is no JSON',
    { 'manifest.json': '{' },
    ['manifest.json: błąd składni JSON (wiersz 1, kolumna 2)'],
  ],
  ['a manifest that is a list', { 'manifest.json': [] }, ['manifest: to nie jest obiekt']],
  [
    'files that no plugin needs',
    {
      'run.exe': '',
      'assets/a.svg': '',
      'assets/a.json': '',
      'assets/.a.png': '',
      'widgets/A.json': '',
      'sub/readme.md': '',
    },
    ['run.exe', 'assets/a.svg', 'assets/a.json', 'assets/.a.png', 'widgets/A.json', 'sub/readme.md'].map(
      (name) => `niedozwolony plik: ${name}`,
    ),
  ],
  [
    'more text than the page can take',
    Object.fromEntries(Array.from({ length: 130 }, (_, i) => [`logic/${i}.js`, big(2 ** 18)])),
    ['widżety, logika i tłumaczenia za duże razem (do 32 MB)'],
  ],
  [
    'a plugin for a later program',
    { 'manifest.json': { ...manifest, apiVersion: 2, minApp: '0.30.0' } },
    ['api', 'minApp'],
  ],
  [
    'missing and broken widgets',
    {
      'manifest.json': { ...manifest, widgets: ['a', 'b', 'c'] },
      'widgets/b.json': '{',
      'widgets/c.json': big(2 ** 21 + 1),
    },
    ['widgets/b.json: błąd składni JSON (wiersz 1, kolumna 2)', 'widgets/c.json: za duży'],
  ],
  [
    'logic that the manifest conceals',
    {
      'widgets/a.json': { ...widget, logic: 'logic/a.js' },
      'logic/a.js': '',
      'logic/b.js': big(2 ** 18 + 1),
    },
    ['logic/b.js: logika za duża (do 256 KB)', 'manifest.logic: paczka zawiera logikę — ustaw "logic": true'],
  ],
  [
    'a broken translation',
    { 'locales/pl.json': '', 'locales/es.json': { a: 1 } },
    [
      'locales/pl.json: błąd składni JSON (wiersz 1, kolumna 1)',
      'locales/es.json: klucz a: tekst do 2000 znaków',
    ],
  ],
  ['a signature without the key', { 'signature.json': '' }, ['podpis: nieprawidłowy']],
])('%s is refused', (_, contents, errors) => {
  const report = sprawdzPaczke(whole(contents), { wersjaProgramu: '0.29.5' });
  expect(report).toMatchObject({ ok: false, bledy: errors });
});

test('an author hears of fields that nothing reads, and the package stays valid', () => {
  const written = {
    ...widget,
    params: [
      { key: 'title', type: 'text', defualt: 'x', hidden: false, multiline: false },
      { key: 'film', type: 'media', default: null },
      { key: 'hits', type: 'events', default: [5] },
    ],
    layers: [{ ...widget.layers[0], behaviors: [{ type: 'sprite', fps: 12, from: 0, cols: 4 }] }],
    bindings: [{ layer: 'b', to: 'visible', from: 'time', format: '{v}', map: { in: [0, 1], outs: [] } }],
  };
  const mine = whole({ 'manifest.json': { ...manifest, widgest: [] }, 'widgets/a.json': written });
  expect(sprawdzPaczke(mine, { unread: true })).toMatchObject({
    ok: true,
    ostrzezenia: [
      'manifest.json: nieznane pole widgest',
      'widgets/a.json: nieznane pole params[0].defualt',
      'widgets/a.json: nieznane pole params[2].default',
      'widgets/a.json: nieznane pole bindings[0].format',
      'widgets/a.json: nieznane pole bindings[0].map.outs',
      'widgets/a.json: nieznane pole layers[0].behaviors[0].cols',
    ],
  });
  expect(sprawdzPaczke(mine).ostrzezenia).toEqual([]);
});

test('a flood of errors is cut short', () => {
  const fields = Object.fromEntries(Array.from({ length: 130_000 }, (_, i) => [`a${i}`, '']));
  const behaviors = [{ type: 'spin', ...fields }];
  const flood = { ...widget, layers: [{ ...widget.layers[0], behaviors }] };
  expect(sprawdzPaczke(whole({ 'widgets/a.json': flood })).bledy).toHaveLength(100);
});

const key = generateKeyPairSync('rsa', {
  modulusLength: 2048,
  publicKeyEncoding: { type: 'spki', format: 'pem' },
  privateKeyEncoding: { type: 'pkcs8', format: 'pem' },
});

test('the signature stands for exactly these files', () => {
  const signed = podpisz(whole({ 'assets/a.png': 'abc' }), key.privateKey, 'x'.repeat(61));
  expect(sprawdzPodpis(signed, key.publicKey)).toEqual({ stan: 'ok', signer: 'x'.repeat(60) });

  const changed = (name: string, content: unknown) =>
    sprawdzPodpis(new Map([...signed, ...files({ [name]: content })]), key.publicKey);
  const otherContent = { stan: 'zly', powod: 'zawartość zmieniona po podpisaniu' };
  expect(changed('assets/a.png', 'abd')).toEqual(otherContent);
  expect(changed('assets/b.png', '')).toEqual(otherContent);
  expect(changed('manifest.json', { ...manifest, version: '1.0.1' })).toMatchObject({
    powod: 'podpis dotyczy innego pluginu albo innej wersji',
  });
  expect(changed('signature.json', { alg: 'none', sig: '', files: {} })).toMatchObject({
    powod: 'niepełny podpis',
  });
  expect(sprawdzPodpis(signed, 'no key')).toMatchObject({ powod: 'podpis nie pasuje do klucza galerii' });
});

test('the gallery signs this text', () => {
  const signed = podpisz(
    files({ 'manifest.json': '{"id":"pl.x","version":"1.0.0"}', 'assets/a.png': 'abc' }),
    key.privateKey,
  );
  const { id, version, files: digests } = JSON.parse(Buffer.from(signed.get('signature.json')!).toString());
  expect(sha256(Buffer.from(JSON.stringify({ id, version, files: digests })))).toBe(
    '68947e206de87505a9060c27666ba5bc217b68dd71488d0d37700d446c082806',
  );
});
