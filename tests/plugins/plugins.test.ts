import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { _uzupelnijKlip } from '../../editor/plugins/registry/complete-clip';
import { unreadTargets } from '../../editor/plugins/registry/unread';
import { sprawdzPaczke, type CheckReport } from '../../host/plugins/package/check';
import { wczytajKatalog } from '../../host/plugins/read-folder';

vi.mock('../../editor/base/bridge', () => ({ zx: {} }));

/** All that its author would be told. */
function faults({ bledy, ostrzezenia, widgets }: CheckReport): string[] {
  for (const { layers } of Object.values(widgets))
    for (const layer of layers) layer.clip = _uzupelnijKlip(layer.clip);
  return [...bledy, ...ostrzezenia, ...unreadTargets({ widgets })];
}

test.each(['lower-third', 'trip-board', 'ride', 'hero'])('the plugin "%s" is sound', async (folder) => {
  const report = await wczytajKatalog(join(import.meta.dirname, folder), { unread: true });
  expect([report.ok, faults(report)]).toEqual([true, []]);
});

test('the plugin that the guide for authors shows is sound', () => {
  const guide = readFileSync(join(import.meta.dirname, '../../docs/plugins.md'), 'utf8');
  const files = [...guide.matchAll(/^`([^`\n]+)`\n\n```\w+\n(.+?)^```/gms)];
  const report = sprawdzPaczke(new Map(files.map(([, name, content]) => [name, Buffer.from(content)])), {
    unread: true,
  });
  expect([report.ok, report.plikow, faults(report)]).toEqual([true, 3, []]);
});
