import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { sprawdzPaczke } from '../../host/plugins/package/check';
import { wczytajKatalog } from '../../host/plugins/read-folder';

test.each(['lower-third', 'trip-board', 'ride', 'hero'])('the plugin "%s" is sound', async (folder) => {
  const { bledy, ostrzezenia } = await wczytajKatalog(join(import.meta.dirname, folder));
  expect([bledy, ostrzezenia]).toEqual([[], []]);
});

test('the plugin that the guide for authors shows is sound', () => {
  const guide = readFileSync(join(import.meta.dirname, '../../docs/plugins.md'), 'utf8');
  const files = [...guide.matchAll(/^`([^`\n]+)`\n\n```\w+\n(.+?)^```/gms)];
  const report = sprawdzPaczke(new Map(files.map(([, name, content]) => [name, Buffer.from(content)])));
  expect(report).toMatchObject({ ok: true, ostrzezenia: [], plikow: 3 });
});
