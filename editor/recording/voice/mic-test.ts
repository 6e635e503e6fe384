// The microphone test: which microphone, how loud it is, and how it sounds.
import { settings } from '../../base/settings/settings';
import { closeDialog, openDialog, openModal } from '../../base/window/dialogs/dialogs';
import { byId } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { DEVICE_KEY, isOn, microphones, NAME_KEY, openMicrophone, PLAY_KEY, RAW_KEY } from './constraints';
import { release } from '../tape';
import { listen } from './listen';
import { _loop, showStatus } from './mic-meter';
import { dropRecorder, dropSample, playSample, recordSample } from './mic-sample';
import { state } from './mic-test-state';

const devices = () => byId<HTMLSelectElement>('micTestDevice');
const box = (id: string) => byId<HTMLInputElement>(id);

export function _stopStream(): void {
  // Outdates an opening that is still awaited: _start compares its own number after the wait and
  // releases a stream that nobody wants now.
  state._opening++;
  // Also enables the record button, which a failed opening had disabled.
  dropRecorder();
  state._ear?.close();
  release(state._stream);
  state._ear = null;
  state._stream = null;
}

export async function _fillDevices(selectedId: string): Promise<void> {
  try {
    const all = await microphones();
    // The device that really opened goes before the one asked for, as the browser may have given
    // another.
    const used = state._stream?.getAudioTracks()[0].getSettings().deviceId || selectedId;
    const options = all.map(({ deviceId, label }, i) => {
      // Browsers leave labels empty until access is granted; the first device then gets the number
      // 1, the second 2.
      const name = label || `${I18N.t('mic.deviceFallbackName')} ${i + 1}`;
      return new Option(name, deviceId, false, deviceId === used);
    });
    devices().replaceChildren(...(options.length > 0 ? options : [new Option('—', '')]));
  } catch (error) {
    console.warn('lista mikrofonów:', error);
  }
}

/** Opens a microphone in place of the last one. */
export async function _start(deviceId = settings.getItem(DEVICE_KEY) ?? ''): Promise<void> {
  _stopStream();
  // Read after _stopStream, which raises it. Read earlier, this opening would take itself for an
  // outdated one.
  const opening = state._opening;
  showStatus('', I18N.t('mic.connecting'));
  let stream: MediaStream | null = null;
  try {
    stream = await openMicrophone(deviceId);
    // The window was closed, or another microphone chosen.
    if (opening !== state._opening) return release(stream);
    state._ear = listen(stream);
  } catch (error) {
    // The stream may already be open when listen() throws, and it isn't in the state yet, so
    // _stopStream couldn't reach it.
    release(stream);
    if (opening !== state._opening) return;
    showStatus('bad', I18N.t('mic.noAccess', { msg: (error as Error).message }));
    byId<HTMLButtonElement>('micTestRec').disabled = true;
    // Another one may work.
    return _fillDevices(deviceId);
  }
  state._stream = stream;
  // The last microphone's peak mustn't count for this one, and silence is measured from now; with
  // an old time the meter would report silence at once.
  state._lvl = 0;
  state._peakHold = 0;
  state._lastSoundT = performance.now();
  showStatus('', I18N.t('mic.speakInto', { name: stream.getAudioTracks()[0].label || '?' }));
  await _fillDevices(deviceId);
  // After a change of microphone the loop is still running, and a second one would draw beside it.
  if (!state._raf) _loop();
}

export function open(): void {
  openDialog('micTestModal');
  dropSample();
  // The box says the opposite of what is stored: the setting is on when processing is off.
  box('micTestProcessing').checked = !isOn(RAW_KEY);
  box('micTestPlay').checked = isOn(PLAY_KEY);
  void _start();
}

export function close(): void {
  cancelAnimationFrame(state._raf);
  // Zero tells the next _start that it has to begin the loop again.
  state._raf = 0;
  _stopStream();
  dropSample();
  closeDialog('micTestModal');
}

export function changeDevice(): void {
  // The name is stored beside the id, so that the device can be found again when its id has
  // changed.
  settings.setItem(DEVICE_KEY, devices().value);
  settings.setItem(NAME_KEY, devices().selectedOptions[0]?.textContent ?? '');
  void _start(devices().value);
}

function changeProcessing(): void {
  settings.setItem(RAW_KEY, box('micTestProcessing').checked ? '' : '1');
  void _start(devices().value);
}

/** Who reads that there is none plugs one in. */
function lookAgain(): void {
  // _stream is also null while an opening is pending; that one is then replaced by a new one.
  if (openModal()?.id === 'micTestModal' && !state._stream) void _start();
}

function init(): void {
  navigator.mediaDevices.addEventListener('devicechange', lookAgain);
  devices().addEventListener('change', changeDevice);
  box('micTestProcessing').addEventListener('change', changeProcessing);
  box('micTestPlay').addEventListener('change', () =>
    settings.setItem(PLAY_KEY, box('micTestPlay').checked ? '1' : ''),
  );
  const buttons = { micTestRec: recordSample, micTestPlaySample: playSample, miMicTest: open };
  for (const [id, run] of Object.entries(buttons)) byId(id).addEventListener('click', () => void run());
  for (const button of document.querySelectorAll('[data-close="micTestModal"]'))
    button.addEventListener('click', close);
}

/**
 * The same object as the state, not a copy, so its fields can be read live from outside.
 */
export const MicTest = Object.assign(state, { init });
