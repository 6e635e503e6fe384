// How every microphone of the program is opened, as chosen in the microphone test.
import { own } from '../../../common/records';
import { settings } from '../../base/settings/settings';
import { I18N, type TextKey } from '../../i18n/i18n';
import { firstFrame } from '../encoder/track-frames';
import { release } from '../tape';

export const DEVICE_KEY = 'zx-mic-device';
/** Its name: the browser gives every microphone another id when the program starts again. */
export const NAME_KEY = 'zx-mic-name';
/** "1" leaves the sound as the microphone gives it. */
export const RAW_KEY = 'zx-mic-raw';
/** "1" lets the film be heard while a narration is recorded. */
export const PLAY_KEY = 'zx-mic-playproject';

/** One that gives nothing for so long won't give anything. */
const WAKE_UP_MS = 5000;

export const isOn = (key: string): boolean => settings.getItem(key) === '1';

/** Why a microphone can't be opened, which the browser says in English only. */
const FAILURES: Record<string, TextKey> = {
  NotFoundError: 'mic.notFound',
  NotAllowedError: 'mic.notAllowed',
  NotReadableError: 'mic.notReadable',
};

function inWords(error: Error): Error {
  const key = own(FAILURES, error.name) as TextKey | undefined;
  return key ? new Error(I18N.t(key), { cause: error }) : error;
}

/** Made for a voice; the computer's sound would all but vanish. */
export const processing = (on: boolean): MediaTrackConstraints => ({
  echoCancellation: on,
  noiseSuppression: on,
  autoGainControl: on,
});

/** The device is a wish: without it the system's own microphone serves. */
export const constraints = (deviceId = settings.getItem(DEVICE_KEY) ?? ''): MediaTrackConstraints => ({
  ...processing(!isOn(RAW_KEY)),
  ...(deviceId && { deviceId: { ideal: deviceId } }),
});

export async function microphones(): Promise<MediaDeviceInfo[]> {
  const devices = await navigator.mediaDevices.enumerateDevices();
  return devices.filter(({ kind }) => kind === 'audioinput');
}

/** What a recorder gets before the first sound is missing at its beginning, and all that follows comes too early. */
async function awake(microphone: MediaStream): Promise<MediaStream> {
  // Some browsers can't tell.
  if (!globalThis.MediaStreamTrackProcessor) return microphone;
  const sound = await firstFrame(microphone.getAudioTracks()[0], WAKE_UP_MS);
  if (!sound) {
    release(microphone);
    throw new Error(I18N.t('mic.silent'));
  }
  sound.close();
  return microphone;
}

/** Answers when it can be heard: one that slept may need seconds. */
export async function openMicrophone(deviceId = settings.getItem(DEVICE_KEY) ?? ''): Promise<MediaStream> {
  const audio = constraints(deviceId);
  if (deviceId) {
    const all = await microphones();
    const chosen =
      all.find((one) => one.deviceId === deviceId) ??
      all.find(({ label }) => label === settings.getItem(NAME_KEY));
    // Chromium passes over a mere wish and opens the system's own microphone.
    if (chosen) audio.deviceId = { exact: chosen.deviceId };
  }
  try {
    return await awake(await navigator.mediaDevices.getUserMedia({ audio }));
  } catch (error) {
    throw inWords(error as Error);
  }
}
