/*
 * Runs the frame copy in an opened page, with the bridge's clipboard call mocked, and checks the
 * pixels, the result and the notice. The page is opened once for both tests; the mocks are undone
 * after each.
 */
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { addClip, openPicture } from '../../tests/page/on-picture';
import { zx } from '../base/bridge';
import { S } from '../model/s';
import { Canvas } from './canvas';

beforeAll(openPicture);
afterEach(() => vi.restoreAllMocks());

const notice = () => document.getElementById('toast')!.textContent;

test('a copy is as large as the film, shows no handles, and is made once', async () => {
  const copied: Blob[] = [];
  // `push` returns the new length, so this mock also reports success.
  vi.spyOn(zx, 'clipImage').mockImplementation(
    async (png) => copied.push(new Blob([png as ArrayBuffer])) > 0,
  );
  S.project.ratio = '9:16';
  S.project.res = 720;
  S.select([addClip({}, { type: 'bg' }).id]);
  // The first call sets its busy flag before it first waits, so the second returns false at once.
  expect(await Promise.all([Canvas.copyFrame(), Canvas.copyFrame()])).toEqual([true, false]);
  expect([copied.length, notice()]).toEqual([1, '📋 Frame copied to the clipboard (720×1280)']);
  const g = new OffscreenCanvas(720, 1280).getContext('2d')!;
  g.drawImage(await createImageBitmap(copied[0]), 0, 0);
  const { data } = g.getImageData(0, 0, 720, 1280);
  // Every fourth byte is alpha: the film is opaque black, and one coloured handle pixel would
  // fail.
  expect(data.every((value, i) => value === (i % 4 === 3 ? 255 : 0))).toBe(true);
});

test('the user is told when the clipboard refuses, and can try again', async () => {
  const clipboard = vi.spyOn(zx, 'clipImage').mockResolvedValueOnce(false);
  expect([await Canvas.copyFrame(), notice()]).toEqual([false, 'Could not copy the frame to the clipboard']);
  clipboard.mockResolvedValueOnce(true);
  expect(await Canvas.copyFrame()).toBe(true);
});
