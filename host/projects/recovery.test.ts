import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  recoveryBegin,
  recoveryClear,
  recoveryEnd,
  recoveryGet,
  recoveryPiece,
  recoverySave,
  recoverySetAside,
} from './recovery';
import { state } from '../state';

beforeEach(() => void (state.dataFolder = mkdtempSync(join(tmpdir(), 'tavelo-recovery-'))));
afterEach(() => rmSync(state.dataFolder, { recursive: true, force: true }));

const leaveFile = (text: string) => writeFileSync(join(state.dataFolder, 'odzyskiwanie.json'), text);

test('what was saved last comes back until it is cleared', async () => {
  expect(await recoveryGet()).toBeNull();
  expect(await recoverySave('{"old":1}', '/films/a.ludra', 'Holiday')).toBe(true);
  expect(await recoverySave('{"ą":1}', '', '')).toBe(true);
  expect(await recoverySave('x', '/films/b.ludra', 'too short')).toBe(false);
  expect(await recoveryGet()).toEqual({
    json: '{"ą":1}',
    projectPath: null,
    name: '',
    savedAt: expect.any(Number),
  });
  expect(await recoveryClear()).toBe(true);
  expect(await recoveryClear()).toBe(true);
  expect(await recoveryGet()).toBeNull();
});

test('work that could not be opened comes back when nothing newer is there', async () => {
  const json = async () => (await recoveryGet())?.json;
  await recoverySave('{"lost":1}', null, '');
  await recoverySetAside();
  await recoverySave('{"new":1}', null, '');
  expect(await json()).toBe('{"new":1}');
  await recoveryClear();
  expect([await json(), await json()]).toEqual(['{"lost":1}', '{"lost":1}']);
  await recoveryClear();
  expect(await json()).toBeUndefined();
});

test('a clear wins over a save that is still being written, or still coming', async () => {
  await Promise.all([recoverySave('{}', null, 'Holiday'), recoveryClear()]);
  expect(await recoveryGet()).toBeNull();
  const id = recoveryBegin();
  recoveryPiece(id, '{"a":1');
  await recoveryClear();
  recoveryPiece(id, '}    ');
  expect([await recoveryEnd(id, null, ''), await recoveryGet()]).toEqual([null, null]);
});

test('pieces of two saves that overlap are not mixed', async () => {
  const [first, second] = [recoveryBegin(), recoveryBegin()];
  for (const piece of ['{"a":', '1}']) {
    recoveryPiece(first, piece);
    recoveryPiece(second, piece.replace('1', '2'));
  }
  expect(await recoveryEnd(second, null, '')).toBe(true);
  expect(await recoveryGet()).toMatchObject({ json: '{"a":2}' });
  expect(await recoveryEnd(first, null, '')).toBe(true);
  expect(await recoveryGet()).toMatchObject({ json: '{"a":1}' });
});

test.each([
  ['{"json":"{}"}', { json: '{}', projectPath: null, name: '', savedAt: 0 }],
  ['{"json":5}', null],
  ['null', null],
  ['{"json":"{}', null],
])('the file %s reads as %o', async (text, file) => {
  leaveFile(text);
  expect(await recoveryGet()).toEqual(file);
});

test('a failed save says so', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  rmSync(state.dataFolder, { recursive: true });
  expect(await recoverySave('{}', null, '')).toBe(false);
  expect(warn).toHaveBeenCalledOnce();
});
