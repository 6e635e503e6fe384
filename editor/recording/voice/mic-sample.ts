// Records three seconds of the microphone, to be played back.
import { byId } from '../../base/window/elements';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { newRecorder, VOICE_BITS, VOICE_SLICE } from '../tape';
import { showStatus } from './mic-meter';
import { state } from './mic-test-state';

const SECONDS = 3;
/** A smaller sample holds no sound. */
const SAMPLE_BYTES = 1000;

const recordButton = () => byId<HTMLButtonElement>('micTestRec');
const playButton = () => byId<HTMLButtonElement>('micTestPlaySample');

const tell = (text: string): void => void (byId('micTestInfo').textContent = text);

/**
 * Paused before its address is withdrawn. The Audio object itself stays in the state, so what was
 * last played can still be asked whether it is paused.
 */
export function dropSample(): void {
  state._sampleAudio?.pause();
  URL.revokeObjectURL(state._sampleUrl);
  state._sampleUrl = '';
  playButton().disabled = true;
  tell('');
}

/** Ends the sample that is being recorded; nothing is kept of it. */
export function dropRecorder(): void {
  const recorder = state._rec;
  // Emptied before stop() is called: the stop listener compares this field with its own recorder,
  // finds null and keeps nothing.
  state._rec = null;
  // When the three seconds ran out by themselves, the recorder is already inactive here, and only
  // the button and the timer are left to reset.
  if (recorder?.state === 'recording') recorder.stop();
  showRecordable();
}

function showRecordable(): void {
  clearInterval(state._recTimer);
  recordButton().disabled = false;
  recordButton().textContent = I18N.t('mic.recordSampleBtn');
}

function keep(sample: Blob): void {
  const { size } = sample;
  // 999 bytes are refused and told to the user; 1000 are kept.
  if (size < SAMPLE_BYTES) return tell(I18N.t('mic.sampleEmpty', { size }));
  state._sampleUrl = URL.createObjectURL(sample);
  playButton().disabled = false;
  tell(I18N.t('mic.sampleRecorded', { kb: (size / 1024).toFixed(0) }));
}

export function recordSample(): void {
  if (!state._stream || state._rec) return;
  dropSample();
  const recorder = newRecorder(state._stream, 'audio', VOICE_BITS);
  const pieces: Blob[] = [];
  recorder.addEventListener('dataavailable', ({ data }) => pieces.push(data));
  recorder.addEventListener('stop', () => {
    // Still the current one only if it ended by its own countdown. After dropRecorder the pieces
    // are thrown away.
    if (state._rec !== recorder) return;
    dropRecorder();
    keep(new Blob(pieces, { type: 'audio/webm' }));
  });
  recorder.start(VOICE_SLICE);
  state._rec = recorder;
  // Stays readable, since the loop of the meter writes no status while _rec is set.
  showStatus('warn', I18N.t('mic.speakNow'));

  let left = SECONDS;
  const showLeft = (): void =>
    void (recordButton().textContent = I18N.t('mic.recordingCountdown', { n: left }));
  recordButton().disabled = true;
  showLeft();
  // The button reads 3, 2, 1; the third tick brings left to 0 and stops the recorder, whose last
  // piece arrives before its stop event.
  state._recTimer = setInterval(() => {
    left--;
    if (left > 0) return showLeft();
    clearInterval(state._recTimer);
    recorder.stop();
  }, 1000);
}

export async function playSample(): Promise<void> {
  if (!state._sampleUrl) return;
  state._sampleAudio?.pause();
  state._sampleAudio = new Audio(state._sampleUrl);
  try {
    await state._sampleAudio.play();
  } catch (error) {
    U.toast(I18N.t('mic.playbackFailed', { msg: (error as Error).message }), true);
  }
}
