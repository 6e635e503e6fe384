import { join } from 'node:path';
import { expect, test } from 'vitest';
import { wczytajKatalog } from '../../host/plugins/read-folder';

test.each(['lower-third', 'trip-board', 'ride', 'hero'])('the plugin "%s" is sound', async (folder) => {
  const { bledy, ostrzezenia } = await wczytajKatalog(join(import.meta.dirname, folder));
  expect([bledy, ostrzezenia]).toEqual([[], []]);
});
