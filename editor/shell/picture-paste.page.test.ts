import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { HostApi } from '../../common/bridge';
import { closeDialog, openDialog } from '../base/window/dialogs/dialogs';
import notices from '../base/window/notices.html?raw';
import { S } from '../model/s';
import timeline from '../timeline/timeline.html?raw';
import { Timeline } from '../timeline/timeline';
import { initPaste } from './picture-paste';
import shortcuts from './keys/shortcuts-dialog.html?raw';
import { state } from './state';

const host = vi.hoisted(() => ({
  saveRecording: vi.fn<HostApi['saveRecording']>(),
  fileKeys: vi.fn<HostApi['fileKeys']>(),
}));
vi.mock('../base/bridge', () => ({ zx: host }));

const notice = (): string => document.getElementById('toast')!.textContent;

beforeAll(() => {
  document.body.innerHTML = `<input id="name">${timeline}${shortcuts}${notices}`;
  Timeline.init();
  initPaste();
});

beforeEach(() => {
  S.newProject();
  S.media = [];
  state._pastedClipsAt = 0;
  let n = 0;
  host.saveRecording.mockReset().mockImplementation(async () => `/recordings/${++n}.png`);
  // A missing file comes into the library too, without being read.
  host.fileKeys.mockResolvedValue(['']);
});

/** True when the editor took the paste. */
function paste(type = 'image/png', text?: string): boolean {
  const clipboardData = new DataTransfer();
  if (text) clipboardData.setData('text/plain', text);
  clipboardData.items.add(new File(['picture'], 'image', { type }));
  const event = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true });
  return !document.activeElement!.dispatchEvent(event);
}

test('pictures go onto the first video track that is free, else over the others, and never onto a locked one', async () => {
  const videos = S.project.tracks.filter(({ type }) => type === 'video');
  const [upper, lower] = videos;
  const onTracks = (): number[] => videos.map(({ clips }) => clips.length);
  upper.clips = [S.makeClip(null, 3, 4)];
  expect(paste()).toBe(true);
  await expect.poll(onTracks).toEqual([1, 1]);
  expect(host.saveRecording.mock.lastCall![0]).toMatchObject({ ext: '.png', base: 'zrzut-ekranu' });
  expect(notice()).toBe('📋 Pasted screenshot onto the timeline ✔');
  lower.locked = true;
  paste('image/jpeg');
  await expect.poll(onTracks).toEqual([2, 1]);
  upper.locked = true;
  paste();
  await expect
    .poll(() => S.media.map(({ name }) => name))
    .toEqual(['Screenshot 1.png', 'Screenshot 2.jpg', 'Screenshot 3.png']);
  await expect.poll(() => S.selectedClips()[0].track.name).toBe('Overlay 1');
  expect(onTracks()).toEqual([2, 1]);
});

test('a picture that comes during an export is placed after it', async () => {
  const exporting = vi.spyOn(S, 'isExporting').mockReturnValue(true);
  paste();
  await expect.poll(() => S.media.length).toBe(1);
  await new Promise((later) => setTimeout(later));
  expect(S.totalDuration()).toBe(0);
  exporting.mockRestore();
  await expect.poll(() => S.totalDuration()).toBeGreaterThan(0);
});

test('a paste is left alone that means clips, a dialog or the text of a field', () => {
  state._pastedClipsAt = Date.now();
  expect(paste()).toBe(false);
  state._pastedClipsAt = 0;
  openDialog('shortcutsModal');
  expect(paste()).toBe(false);
  closeDialog('shortcutsModal');
  const field = document.getElementById('name')!;
  field.focus();
  expect([paste('image/png', 'from an office program'), paste('text/html')]).toEqual([false, false]);
  field.blur();
  expect(host.saveRecording).not.toHaveBeenCalled();
});

test('what fails is told, and a project opened meanwhile gets nothing', async () => {
  host.saveRecording.mockRejectedValueOnce(new Error('The disk is full'));
  paste();
  await expect.poll(notice).toBe("Couldn't paste the image: The disk is full");
  let written = (_path: string): void => {};
  host.saveRecording.mockReturnValueOnce(new Promise((resolve) => (written = resolve)));
  paste();
  await expect.poll(() => host.saveRecording.mock.calls.length).toBe(2);
  S.newProject();
  written('/recordings/late.png');
  await new Promise((resolve) => setTimeout(resolve));
  expect(S.media).toEqual([]);
});
