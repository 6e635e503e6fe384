// Records a narration while the film plays, and puts it where it was begun.
import { reason } from '../../base/failure';
import { byId } from '../../base/window/elements';
import { showsError } from '../../base/window/toast';
import { U } from '../../base/u';
import { durShort } from '../../base/values/time-texts';
import { I18N } from '../../i18n/i18n';
import { nextNumber } from '../../media/next-number';
import { S } from '../../model/s';
import { Playback } from '../../playback/playback';
import { AudioEng } from '../../sound/audio-eng';
import { keep, place, reveal, tellFault, view } from '../keep';
import { showRecording } from '../record-button';
import { newRecorder, newTape, release, SOUND_BYTES, VOICE_BITS, VOICE_SLICE, type Tape } from '../tape';
import { isOn, openMicrophone, PLAY_KEY } from './constraints';
import { countDown, hideCountDown } from './count-down';
import { openLevelBar, type LevelBar } from './level-bar';

interface Narration {
  /** Seconds of the timeline. */
  start: number;
  tape: Tape;
  level: LevelBar;
  /** While the film plays beside it: when the film's clock was set. A jump sets it anew. */
  clock: number | null;
}

/** Quieter is as good as silent: −40 dB. */
const SILENT = 0.01;

const state = {
  /** From the first press of the button until it is stopped. */
  recording: false,
  /** From the microphone's opening to the clip. */
  busy: false,
  _narration: null as Narration | null,
  /** Settles when the last one is a clip. */
  _finished: Promise.resolve(),
};

function setRecording(on: boolean): void {
  state.recording = on;
  showRecording('btnRecord', on);
  byId('btnVoiceMenu').classList.toggle('on', on);
}

async function open(stream: MediaStream, start: number): Promise<Narration> {
  try {
    const tape = await newTape('lektor', newRecorder(stream, 'audio', VOICE_BITS), VOICE_SLICE);
    return { start, tape, level: openLevelBar(stream), clock: null };
  } catch (error) {
    release(stream);
    throw error;
  }
}

/** The film and the tape begin together. */
function record(narration: Narration): void {
  const isMuted = !isOn(PLAY_KEY);
  // From the speakers it would come back, and the microphone lower the voice against it.
  if (isMuted) AudioEng.setMasterMute(true);
  U.toast(I18N.t(isMuted ? 'voice.recordingMuted' : 'voice.recording'));
  // The user may have looked at another place meanwhile.
  Playback.seek(narration.start);
  narration.tape.start();
  state._finished = finish(narration);
  // Where nothing is left to play, the voice goes on alone.
  if (!Playback.isAtEnd()) Playback.play();
  if (Playback.playing) narration.clock = Playback._clockStart;
}

async function start(): Promise<void> {
  if (S.isExporting()) return U.toast(I18N.t('voice.exporting'), true);
  if (state.busy) return U.toast(I18N.t('voice.busy'));
  state.busy = true;
  setRecording(true);
  if (Playback.playing) Playback.pause();
  const from = S.playhead;
  const giveUp = (text: string): void => {
    stop();
    state.busy = false;
    U.toast(text, true);
  };
  let stream: MediaStream;
  try {
    stream = await openMicrophone();
  } catch (error) {
    return giveUp(I18N.t('voice.noMicAccess', { msg: reason(error) }));
  }
  try {
    const narration = await open(stream, from);
    state._narration = narration;
    // Stopped while the microphone was being opened.
    if (!state.recording) return letGo(narration);
    if (await countDown(() => state._narration === narration)) record(narration);
  } catch (error) {
    giveUp(I18N.t('voice.startFailed', { msg: reason(error) }));
  }
}

function letGo({ tape, level }: Narration): void {
  state._narration = null;
  hideCountDown();
  level.close();
  if (tape.isRunning()) return tape.stop();
  void tape.drop();
  state.busy = false;
}

function stop(): void {
  if (!state.recording) return;
  setRecording(false);
  AudioEng.setMasterMute(false);
  if (state._narration) letGo(state._narration);
  if (Playback.playing) Playback.pause();
}

/** Never rejects. */
async function finish(narration: Narration): Promise<void> {
  const { tape, start: at, level } = narration;
  const { path, bytes, fault } = await tape.ended;
  // The microphone was pulled, or the disk is full.
  if (state._narration === narration) stop();
  const before = view();
  try {
    if (bytes < SOUND_BYTES) {
      await tape.drop();
      U.toast(I18N.t('voice.tooShort'), true);
    } else {
      const name = I18N.t('voice.trackName');
      const item = await keep(path, 'lektor', `${name} ${nextNumber(name)}`);
      reveal(place(item, at, name), before);
      const isSilent = level.highest > 0 && level.highest < SILENT;
      if (fault) tellFault('screenrec.endedEarly', fault);
      else if (isSilent) U.toast(I18N.t('voice.silentWarning'), true);
      else if (!showsError()) U.toast(I18N.t('voice.recordedAndInserted', { dur: durShort(item.duration) }));
    }
  } catch (error) {
    tellFault('voice.saveError', error);
  }
  state.busy = false;
}

/** Who pauses the film or jumps in it has said what there was to say; after the film's own end the voice goes on. */
function followFilm(): void {
  const narration = state._narration;
  if (!narration || narration.clock === null) return;
  if (Playback.playing) {
    if (Playback._clockStart !== narration.clock) stop();
  } else if (S.playhead >= S.totalDuration()) narration.clock = null;
  else stop();
}

export const Voice = Object.assign(state, {
  init: () => void Playback.onMove.push(followFilm),
  toggle: () => (state.recording ? stop() : void start()),
  /** Ends the narration; resolves when it is a clip. */
  end(): Promise<void> {
    stop();
    return state._finished;
  },
});
