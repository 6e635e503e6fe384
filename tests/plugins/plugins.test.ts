import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import type { WidgetLayer } from '../../common/bridge';
import { BEHAVIOURS } from '../../common/plugins/behaviours';
import { sprawdzManifest } from '../../common/plugins/checks/manifest';
import { unreadFields } from '../../common/plugins/checks/unread';
import { sprawdzWidget } from '../../common/plugins/checks/widget';
import { isRecord } from '../../common/records';
import { _uzupelnijKlip } from '../../editor/plugins/registry/complete-clip';
import { unreadTargets } from '../../editor/plugins/registry/unread';
import { momentOf } from '../../editor/plugins/sandbox/prelude/moment';
import { recorder } from '../../editor/plugins/sandbox/prelude/recorder';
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

const guide = readFileSync(join(import.meta.dirname, '../../docs/plugins.md'), 'utf8');

test('the plugin that the guide for authors shows is sound', () => {
  const files = [...guide.matchAll(/^`([^`\n]+)`\n\n```\w+\n(.+?)^```/gms)];
  const report = sprawdzPaczke(new Map(files.map(([, name, content]) => [name, Buffer.from(content)])), {
    unread: true,
  });
  expect([report.ok, report.plikow, faults(report)]).toEqual([true, 3, []]);
});

/** What the guide's reference says of a file: every field with its default. */
function reference(name: string): Record<string, unknown> {
  const [, written] = guide.split(`\`${name}\`:\n\n\`\`\`jsonc\n`);
  const json = written
    .slice(0, written.indexOf('\n```'))
    .replaceAll(/(?<=^|\s)\/\/ .*/gm, '')
    .replaceAll(/,(?=\s*[}\]])/g, '');
  return JSON.parse(json) as Record<string, unknown>;
}

const files = {
  assets: new Set(['assets/badge.png', 'assets/ding.wav']),
  logika: new Set(['logic/goal.js']),
};

/** Also completes what the program itself completes when it draws. */
function checkWidget(value: unknown) {
  const { widget, bledy } = sprawdzWidget(value, files, 'goal');
  for (const layer of widget!.layers) {
    const { id: _, text, ...clip } = _uzupelnijKlip(layer.clip) as WidgetLayer['clip'] & { text?: object };
    layer.clip = { ...clip, ...(text && { text: { anchor: 'center', ...text } }) };
  }
  for (const binding of widget!.bindings) binding.map = { curve: 'linear', clamp: true, ...binding.map };
  return { answer: widget, bledy };
}

const checkManifest = (value: unknown) => {
  const { manifest, bledy } = sprawdzManifest(value);
  return { answer: manifest, bledy };
};

type Holder = Record<string, unknown>;

/** Every record in the data with its way, in which all items of a list are one. */
const records = (value: unknown, way = ''): [string, Holder][] => {
  if (Array.isArray(value)) return value.flatMap((item) => records(item, `${way}[]`));
  if (!isRecord(value)) return [];
  return [[way, value], ...Object.entries(value).flatMap(([key, field]) => records(field, `${way}.${key}`))];
};

/** The ways to all fields for which the check looks, also to those that aren't there. */
function asked(value: unknown, check: (watched: unknown) => unknown): Set<string> {
  const ways = new Set<string>();
  const watch = (part: unknown, way: string): unknown => {
    if (Array.isArray(part)) return part.map((item) => watch(item, `${way}[]`));
    if (!isRecord(part)) return part;
    const note = (key: string | symbol) => void ways.add(`${way}.${String(key)}`);
    return new Proxy(part, {
      get(_, key) {
        note(key);
        return watch(part[key as string], `${way}.${String(key)}`);
      },
      getOwnPropertyDescriptor(_, key) {
        note(key);
        return Reflect.getOwnPropertyDescriptor(part, key);
      },
    });
  };
  check(watch(value, ''));
  return ways;
}

test.each([
  ['manifest.json', checkManifest],
  ['widgets/ID.json', checkWidget],
])('the reference of %s has every field, with what counts without it', (name, check) => {
  const fields = reference(name);
  const { answer, bledy } = check(structuredClone(fields));
  expect(bledy).toEqual([]);
  expect(unreadFields(fields, (value) => check(value).answer)).toEqual([]);

  const named = new Set(
    records(fields).flatMap(([way, holder]) => Object.keys(holder).map((key) => `${way}.${key}`)),
  );
  expect([...asked(fields, check)].filter((field) => !named.has(field))).toEqual([]);

  for (const [way, holder] of records(fields))
    for (const [key, value] of Object.entries(holder)) {
      if (records(value).length > 0) continue;
      delete holder[key];
      const without = check(structuredClone(fields));
      // What is needed gives an error.
      if (without.bledy.length === 0)
        expect([`${way}.${key}`, without.answer]).toEqual([`${way}.${key}`, answer]);
      holder[key] = value;
    }
});

test('the guide names all that logic is given, and each behaviour with its settings', () => {
  const given = [...Object.keys(momentOf('{}')), ...Object.keys(recorder().g)];
  expect(given.filter((name) => !guide.includes(`\`${name}(`))).toEqual([]);
  for (const [type, settings] of Object.entries(BEHAVIOURS)) {
    const [, written] = new RegExp(`^\\| \`${type}\` .*\`(.+)\` +\\|$`, 'm').exec(guide)!;
    expect([type, JSON.parse(`{${written}}`)]).toEqual([type, settings]);
  }
});
