/*
 * Drives the recording dialog as a user would and checks what it returns, stores and warns of,
 * then tests the sums behind it. The dialog is set up once for the whole run, so each test that
 * opens it also closes it by a choice or a cancel. Stored choices and the pretended hardware are
 * reset before each test.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { CaptureSource } from '../../../common/bridge';
import { settings } from '../../base/settings/settings';
import { byId, field } from '../../base/window/elements';
import { ScreenEnc } from '../encoder/screen-enc';
import { bitrate, prefs, recordingSize } from './options';
import { _pickSource, initPicker } from './picker';
import dialog from './screen-dialog.html?raw';
import '../../styles/controls.css';

/** What the hardware takes. */
let takes: (fps: number) => boolean;
const ask = vi.spyOn(ScreenEnc, 'wspierany');
const warning = (): string => (byId('screenRecWarning').hidden ? '' : byId('screenRecWarning').textContent);

beforeAll(() => {
  document.body.innerHTML = dialog;
  initPicker();
});
beforeEach(() => {
  settings.removeItem('zx-screenrec');
  takes = () => true;
  // The answer counts only as a config or null, so an empty object will do. The reset also drops
  // one-time answers left by an earlier test.
  ask.mockReset().mockImplementation(async (_w, _h, fps) => (takes(fps) ? ({} as VideoEncoderConfig) : null));
});

/**
 * Setting a value from a script fires no event, so the change is announced by hand.
 */
function choose(id: string, value: string): void {
  field(id).value = value;
  field(id).dispatchEvent(new Event('change'));
}

test('the choices of the last recording are offered again, unless it was cancelled', async () => {
  const cancelled = _pickSource([]);
  choose('screenRecRes', '720');
  byId('screenRecCancel').click();
  expect([await cancelled, settings.getItem('zx-screenrec')]).toEqual([null, null]);

  const taken = _pickSource([]);
  expect(field('screenRecRes').value).toBe('native');
  choose('screenRecRes', '1080');
  choose('screenRecQuality', 'max');
  byId('screenRecMic').click();
  // 1920 × 1080 × 30 × 0.35 gives 21,772,800 bit/s, and a minute of that is about 163.3 million
  // bytes.
  expect(byId('screenRecSize').textContent).toBe('≈ 22 Mbps, about 163 MB per minute of recording');
  byId('screenRecStart').click();
  const options = { res: '1080', fps: 30, quality: 'max', hint: 'detail', mic: true, sys: true };
  expect(await taken).toEqual({ id: undefined, ...options });
  // Compared as text, so the order of the keys must match the one in `savePrefs`; the source's id
  // isn't stored.
  expect(settings.getItem('zx-screenrec')).toBe(JSON.stringify(options));

  const left = _pickSource([]);
  expect(field('screenRecRes').value).toBe('1080');
  byId('screenRecModal').dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
  expect(await left).toBeNull();
});

test('where the system lists what can be recorded, a click on it begins', async () => {
  const source = (id: string, name: string): CaptureSource => ({
    id,
    name,
    isScreen: id.startsWith('screen'),
    thumbnail: '',
  });
  const taken = _pickSource([
    source('window:1', '<b>Film</b>'),
    source('screen:1', ''),
    source('window:2', 'Mail'),
  ]);
  const list = byId('screenRecSources');
  expect([...list.children].map((child) => child.textContent)).toEqual([
    '🖥️ Screens',
    '🖥️Source',
    '🪟 Windows',
    '🖥️<b>Film</b>',
    '🖥️Mail',
  ]);
  expect(byId('screenRecStart').hidden).toBe(true);
  // The buttons follow the sorted list, screens first, so the third is `window:2`.
  list.querySelectorAll('button')[2].click();
  expect(await taken).toMatchObject({ id: 'window:2', res: 'native' });
});

test('the warning is about the settings as they are now, however late older answers come', async () => {
  takes = (fps) => fps <= 30;
  const hasSoftware = vi.spyOn(MediaRecorder, 'isTypeSupported').mockReturnValue(true);
  const taken = _pickSource([]);
  choose('screenRecFps', '60');
  await expect.poll(warning).toMatch(/some frames may be missing\. At 30 frames per second it will run in/);
  let answerLate: (config: null) => void = () => {};
  // Only the next question, the one about 60 frames, stays open; the one about 30 is answered at
  // once and overtakes it.
  ask.mockImplementationOnce(() => new Promise((resolve) => (answerLate = resolve)));
  choose('screenRecFps', '60');
  choose('screenRecFps', '30');
  await expect.poll(warning).toBe('');
  answerLate(null);
  // The warning is already empty, so polling would pass at once. Waiting a turn gives the late
  // answer its chance to do harm.
  await new Promise((resolve) => setTimeout(resolve));
  expect(warning()).toBe('');
  takes = () => false;
  hasSoftware.mockReturnValue(false);
  choose('screenRecRes', '2160');
  await expect.poll(warning).toMatch(/lower quality\.$/);
  byId('screenRecCancel').click();
  await taken;
});

// `constructor` is found on every plain object, so only a check for own keys turns it down. For
// `sys`, 0 means off, while null counts as not chosen.
test.each([
  ['{', {}],
  ['{"fps":"60","quality":"constructor","hint":"both","res":"huge","sys":0}', { fps: 60, sys: false }],
  ['{"fps":25,"res":"1440","mic":1,"sys":null}', { res: '1440', mic: true }],
])('damaged choices %s cost no more than themselves', (stored, expected) => {
  settings.setItem('zx-screenrec', stored);
  const usual = { res: 'native', fps: 30, quality: 'high', hint: 'detail', mic: false, sys: true };
  expect(prefs()).toEqual({ ...usual, ...expected });
});

// 641 × 855 loses a pixel each way. At 720 lines the width is 720 × 641 / 855 ≈ 539.8, rounded to
// 540.
test('a recording has the proportions of what is captured, in sizes that H.264 takes', () => {
  const window = { w: 641, h: 855 };
  expect([
    recordingSize({ res: 'native' }, window),
    recordingSize({ res: '720' }, window),
    recordingSize({ res: '1440' }, { w: 1920, h: 1080 }),
  ]).toEqual([
    { w: 640, h: 854 },
    { w: 540, h: 720 },
    { w: 2560, h: 1440 },
  ]);
});

// The third comes to 2,764,800 and is raised to the minimum, the fourth to 174,182,400 and is cut
// to the maximum. Zeros and an unknown quality give the same as the first.
test('the bit rate follows the size and rate of the film, between limits', () => {
  expect([
    bitrate(1920, 1080, 30, 'high'),
    bitrate(2560, 1440, 60, 'max'),
    bitrate(1280, 720, 30, 'normal'),
    bitrate(3840, 2160, 60, 'max'),
    bitrate(0, 0, 0, 'constructor' as 'high'),
  ]).toEqual([12_441_600, 77_414_400, 6_000_000, 150_000_000, 12_441_600]);
});
