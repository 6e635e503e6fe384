/*
 * Drives the microphone test through its real dialog, with a plugged-in fake microphone whose
 * loudness and streams can be set and counted. Clicks and direct calls go in; the status text, the
 * buttons, the constraints asked for and the number of open streams are read back. Page,
 * microphone and settings are shared by the tests, so each one closes what it opened and removes
 * the settings it made. Much of it is about order: openings that overtake each other, a sound
 * context that sleeps, and access that is refused first and given later.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { plugIn, type Microphone } from '../../../tests/page/microphone';
import { settings } from '../../base/settings/settings';
import { byId } from '../../base/window/elements';
import { wireModals } from '../../base/window/dialogs/dialogs';
import notices from '../../base/window/notices.html?raw';
import { release } from '../tape';
import { constraints, openMicrophone } from './constraints';
import { _fillDevices, _start, _stopStream, changeDevice, close, MicTest, open } from './mic-test';
import dialog from './mic-test-dialog.html?raw';
import '../../styles/controls.css';

let microphone: Microphone;
const status = (): string => byId('micTestStatus').textContent;
const button = (id: string): HTMLButtonElement => byId<HTMLButtonElement>(id);

beforeAll(() => {
  document.body.innerHTML = `${dialog}<button id="miMicTest"></button>${notices}`;
  microphone = plugIn();
  wireModals();
  MicTest.init();
});

test('the meter tells how loud the microphone is, and what to do about it', async () => {
  microphone.loudness = 0.2;
  byId('miMicTest').click();
  await expect.poll(status).toBe('✅ Microphone is picking up sound — level is fine');
  // 20 · log10(0.2) is −13.98 dB, so the figure may fall on either side of −14.
  await expect.poll(() => byId('micTestDb').textContent).toMatch(/^-1[34]\.\d dB$/);
  microphone.loudness = 1;
  await expect.poll(status).toContain('Clipping');
  // About −32 dB: above the 0.02 that counts as a sound, but below the −30 dB under which the
  // level is called quiet.
  microphone.loudness = 0.025;
  await expect.poll(status).toContain('fairly quiet');
  // The status follows only after two seconds in which no peak rose above 0.02.
  microphone.loudness = 0;
  await expect.poll(status).toContain('Silence');
  await expect.poll(() => byId('micTestDb').textContent).toBe('— dB');
  close();
  expect(microphone.open()).toBe(0);
});

test('three seconds are recorded and can be played back, until the window is closed', async () => {
  microphone.loudness = 0.2;
  open();
  await expect.poll(status).toContain('level is fine');
  button('micTestRec').click();
  expect([button('micTestRec').textContent, button('micTestRec').disabled]).toEqual(['⏺ Recording… 3', true]);
  await expect.poll(() => byId('micTestInfo').textContent).toMatch(/Sample recorded \(\d+ KB\)/);
  expect([button('micTestRec').disabled, button('micTestPlaySample').disabled]).toEqual([false, false]);
  button('micTestPlaySample').click();
  expect(MicTest._sampleAudio!.paused).toBe(false);
  // A new recording drops the old sample first, which pauses its playback. Closing then ends this
  // recording halfway, so after reopening there is nothing to play, and the record button is free
  // again.
  button('micTestRec').click();
  document.querySelector<HTMLElement>('.modal-foot [data-close]')!.click();
  expect([MicTest._sampleAudio!.paused, microphone.open()]).toEqual([true, 0]);
  open();
  expect([button('micTestRec').disabled, button('micTestPlaySample').disabled]).toEqual([false, true]);
  close();
});

test('a microphone that opens too late is let go', async () => {
  const opened = microphone.streams.length;
  // Three openings are begun. The second overtakes the first, which is released on arrival, so one
  // stays open. That one is stopped, a third is begun, and close() makes it outdated before it
  // arrives.
  open();
  changeDevice();
  await expect.poll(microphone.open).toBe(1);
  _stopStream();
  void _start();
  close();
  await expect.poll(() => microphone.streams.length).toBe(opened + 3);
  await expect.poll(microphone.open).toBe(0);
});

test('every recording opens the chosen microphone, and another one when that is gone', () => {
  const processed = { echoCancellation: true, noiseSuppression: true, autoGainControl: true };
  settings.removeItem('zx-mic-device');
  expect(constraints()).toEqual(processed);
  settings.setItem('zx-mic-device', 'studio');
  expect(constraints()).toEqual({ ...processed, deviceId: { ideal: 'studio' } });
  settings.setItem('zx-mic-raw', '1');
  // The argument goes before the stored choice: 'studio' is still in the settings, yet no device
  // is asked for.
  expect(constraints('')).toEqual({
    echoCancellation: false,
    noiseSuppression: false,
    autoGainControl: false,
  });
  settings.removeItem('zx-mic-raw');
  settings.removeItem('zx-mic-device');
});

test('the chosen microphone is the one that opens, after the program has started again too', async () => {
  const plugged = vi.spyOn(navigator.mediaDevices, 'enumerateDevices');
  const plug = (...ids: string[]) =>
    plugged.mockResolvedValue(
      ids.map((id) => ({ kind: 'audioinput', deviceId: id, label: id.split('-')[0] }) as MediaDeviceInfo),
    );
  const opened = async (): Promise<unknown> => {
    await openMicrophone();
    return microphone.asked.at(-1)!.deviceId;
  };
  // The label is the id up to the hyphen, so both headsets are called "headset". When the id
  // changes from headset-1 to headset-2, the stored name still finds the device; with neither
  // plugged in, the stored id is only a wish.
  plug('default', 'headset-1');
  await _fillDevices('headset-1');
  changeDevice();
  expect(await opened()).toEqual({ exact: 'headset-1' });
  plug('default', 'headset-2');
  expect(await opened()).toEqual({ exact: 'headset-2' });
  plug('default');
  expect(await opened()).toEqual({ ideal: 'headset-1' });
  _stopStream();
  plugged.mockRestore();
  settings.removeItem('zx-mic-device');
});

test('a microphone that sleeps is open once it gives sound; one that gives none is let go', async () => {
  await microphone.ctx.suspend();
  const opened = vi.fn<(stream: MediaStream) => void>();
  const opening = openMicrophone().then(opened);
  // Long enough for the opening to settle if it didn't wait for the sound context.
  await new Promise((next) => setTimeout(next, 200));
  expect(opened).not.toHaveBeenCalled();
  await microphone.ctx.resume();
  await opening;
  release(opened.mock.lastCall![0]);

  await microphone.ctx.suspend();
  // Only setTimeout is faked. Once the opening has set its one timer, running it ends the wait for
  // a signal at once.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  // The expectation is attached before the timer runs, so the rejection finds a handler when it
  // comes.
  const broken = expect(openMicrophone()).rejects.toThrow('it gives no signal');
  await vi.waitFor(() => expect(vi.getTimerCount()).toBe(1));
  vi.runAllTimers();
  vi.useRealTimers();
  await broken;
  await microphone.ctx.resume();
  expect(microphone.streams.at(-1)!.active).toBe(false);
});

test.each([
  [new DOMException('Requested device not found', 'NotFoundError'), 'none was found', [], '—'],
  [new Error('Something else'), 'Something else', ['Headset', 'Studio'], 'Studio'],
])('without access the window says why, and offers what there is', async (error, why, labels, shown) => {
  vi.spyOn(navigator.mediaDevices, 'enumerateDevices').mockResolvedValue(
    labels.map((label) => ({ kind: 'audioinput', deviceId: label, label }) as MediaDeviceInfo),
  );
  settings.setItem('zx-mic-device', 'Studio');
  // Refuses once only: the opening that follows the devicechange event further down succeeds, and
  // with it the record button is enabled again.
  vi.mocked(navigator.mediaDevices.getUserMedia).mockRejectedValueOnce(error);
  open();
  await expect.poll(status).toContain(`No microphone access: ${why}`);
  await expect.poll(() => byId<HTMLSelectElement>('micTestDevice').selectedOptions[0]?.text).toBe(shown);
  expect(button('micTestRec').disabled).toBe(true);
  navigator.mediaDevices.dispatchEvent(new Event('devicechange'));
  await expect.poll(() => MicTest._stream).not.toBeNull();
  expect(button('micTestRec').disabled).toBe(false);
  close();
  vi.mocked(navigator.mediaDevices.enumerateDevices).mockRestore();
  settings.removeItem('zx-mic-device');
});
