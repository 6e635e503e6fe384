// Begins a screen recording: the user's choices, the captured screen, and who records it.
import { zx } from '../../base/bridge';
import { reason } from '../../base/failure';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { Playback } from '../../playback/playback';
import { ScreenEnc } from '../encoder/screen-enc';
import { firstFrame } from '../encoder/track-frames';
import { hasGoodSoftware, newRecorder, newTape, release, VOICE_BITS, VOICE_SLICE, type Tape } from '../tape';
import { showRecording } from '../record-button';
import { openMicrophone, processing } from '../voice/constraints';
import { finish, tellSaving } from './finish';
import { bitrate, recordingSize, screenSize, type RecordingOptions, type Size } from './options';
import { _pickSource, type Choice } from './picker';
import { report, state, type Session } from './state';

const USUAL_FPS = 30;
/** A minimised window shows none. */
const FIRST_PICTURE_MS = 1000;
/** Milliseconds between two pieces. */
const FILM_SLICE = 500;
const SOUND_SLICE = 1000;
/** Bit/s of what the computer plays. */
const SOUND_BITS = { audioBitsPerSecond: 160_000 };
/** Bit/s that the hardware may take off without a word. */
const LOWERED = 100_000;

const ignore = (): void => {};

const megabits = (bits: number): string => (bits / 1_000_000).toFixed(0);

/** Each further wish would cost frames; only more than the usual 30 a second must be asked for. */
const captureScreen = ({ fps, sys }: RecordingOptions): Promise<MediaStream> =>
  navigator.mediaDevices.getDisplayMedia({
    video: { displaySurface: 'monitor', ...(fps > USUAL_FPS && { frameRate: { ideal: fps } }) },
    audio: sys && processing(false),
    systemAudio: 'include',
    selfBrowserSurface: 'exclude',
    surfaceSwitching: 'exclude',
  } as DisplayMediaStreamOptions);

async function choose(): Promise<Choice | null> {
  const sources = await zx.captureSources().catch(() => []);
  const choice = await _pickSource(sources);
  if (choice?.id) await zx.setCaptureSource(choice.id).catch(() => {});
  return choice;
}

async function voiceTape(microphone: Promise<MediaStream>): Promise<Tape> {
  const stream = await microphone;
  try {
    return await newTape('lektor-ekran', newRecorder(stream, 'audio', VOICE_BITS), VOICE_SLICE);
  } catch (error) {
    release(stream);
    throw error;
  }
}

async function soundTape(stream: MediaStream): Promise<Tape | null> {
  // Copies: when the hardware can't record after all, the browser still needs the sound.
  const tracks = stream.getAudioTracks().map((track) => track.clone());
  if (tracks.length === 0) return null;
  try {
    const recorder = newRecorder(new MediaStream(tracks), 'audio', SOUND_BITS);
    return await newTape('dzwiek-komputera', recorder, SOUND_SLICE);
  } catch (error) {
    console.warn('dźwięk systemowy pominięty:', error);
    return null;
  }
}

/** False when the browser's own recorder must do it. */
async function startHardware(session: Session, cfg: VideoEncoderConfig): Promise<boolean> {
  const { stream, shot } = session;
  const sound = await soundTape(stream);
  try {
    await ScreenEnc.start({ stream, fps: shot.fps, cfg, soundTape: sound?.path, onFault: stop });
    sound?.start();
    session.sound = sound;
    return true;
  } catch (error) {
    console.warn('nagrywanie sprzętowe:', error);
    await ScreenEnc.przerwij();
    await sound?.drop();
    const why = String((error as Error).message).slice(0, 200);
    report({ sprzetowy: false, koder: `${I18N.t('diag.recEncSw')} — ${why}` });
    return false;
  }
}

async function startBrowser(session: Session, videoBitsPerSecond: number): Promise<void> {
  const recorder = newRecorder(session.stream, 'video', { videoBitsPerSecond });
  session.film = await newTape('nagranie-ekranu', recorder, FILM_SLICE);
  session.film.start();
}

function encoderText(cfg: VideoEncoderConfig | null, wanted: number): string {
  if (!cfg) return I18N.t('diag.recEncSw');
  const { codec, bitrate: accepted = wanted } = cfg;
  const lower = { zadana: megabits(wanted), przyjeta: megabits(accepted) };
  const isLower = accepted < wanted - LOWERED;
  return `${I18N.t('diag.recEncHw')} (${codec})${isLower ? ` • ${I18N.t('diag.recHwLower', lower)}` : ''}`;
}

function facts(
  { options, shot, stream }: Session,
  source: Size,
  wanted: number,
  cfg: VideoEncoderConfig | null,
) {
  return {
    ...shot,
    porcje: 0,
    hint: options.hint,
    zrodloW: source.w,
    zrodloH: source.h,
    skalowanie: source.w !== shot.w || source.h !== shot.h,
    dzwiekSystemu: stream.getAudioTracks().length > 0,
    bityZadane: cfg?.bitrate ?? wanted,
    sprzetowy: cfg !== null,
    koder: encoderText(cfg, wanted),
  };
}

/** Answers what the user must know of it. */
async function record(session: Session, source: Size): Promise<string[]> {
  const { options, shot, stream, microphone } = session;
  const notices: string[] = [];
  /** The screen is recorded all the same. */
  const goWithoutVoice = (error: unknown): void => {
    void session.voice?.drop();
    session.voice = null;
    notices.push(I18N.t('screenrec.micFailed', { msg: reason(error) }));
  };
  try {
    if (microphone) session.voice = await voiceTape(microphone);
  } catch (error) {
    goWithoutVoice(error);
  }
  const wanted = bitrate(shot.w, shot.h, shot.fps, options.quality);
  const cfg = await ScreenEnc.wspierany(shot.w, shot.h, shot.fps, wanted);
  if (!cfg && !hasGoodSoftware()) notices.push(I18N.t('screenrec.hwRefused'));
  if (options.sys && stream.getAudioTracks().length === 0) notices.push(I18N.t('screenrec.sysMissing'));
  report(facts(session, source, wanted, cfg), true);

  session.start = Playback.editTime();
  if (!cfg || !(await startHardware(session, cfg))) await startBrowser(session, wanted);
  try {
    session.voice?.start();
  } catch (error) {
    goWithoutVoice(error);
  }
  const info = session.voice ? 'screenrec.recordingInfoMic' : 'screenrec.recordingInfo';
  return [...notices, I18N.t(info, { ...shot, mbps: megabits(wanted) })];
}

function setRecording(on: boolean): void {
  state.recording = on;
  showRecording('btnScreenRec', on);
}

/** Before its first picture, the browser takes every window and every screen to be as large as the first screen. */
async function sizeOf(track: MediaStreamTrack): Promise<Size> {
  const picture = globalThis.MediaStreamTrackProcessor && (await firstFrame(track, FIRST_PICTURE_MS));
  if (!picture) return screenSize();
  const { displayWidth: w, displayHeight: h } = picture;
  picture.close();
  return { w, h };
}

async function startWith(
  options: RecordingOptions,
  stream: MediaStream,
  microphone: Session['microphone'],
): Promise<void> {
  const [picture] = stream.getVideoTracks();
  picture.contentHint = options.hint;
  const source = await sizeOf(picture);
  const shot = { ...recordingSize(options, source), fps: options.fps };
  const tapes = { film: null, sound: null, voice: null };
  const session: Session = { options, shot, stream, microphone, ...tapes, start: 0 };
  try {
    const notices = await record(session, source);
    U.toast(notices.join('\n'), notices.length > 1);
  } catch (error) {
    for (const tape of [session.film, session.voice]) await tape?.drop();
    throw error;
  }
  state._session = session;
  setRecording(true);
  // The user ends it in the browser's own bar, or closes the recorded window; or the disk is full.
  picture.addEventListener('ended', stop);
  void session.film?.ended.then(stop);
  void session.voice?.ended.then(() => {
    if (state._session === session) U.toast(I18N.t('screenrec.micEnded'), true);
  });
  if (picture.readyState === 'ended' || ScreenEnc._s?.blad) stop();
}

/** In the browser's own dialog. What the system forbids is told. */
const wasDeclined = (error: unknown): boolean =>
  error instanceof DOMException && error.name === 'NotAllowedError' && !/system/i.test(error.message);

async function start(): Promise<void> {
  if (state._isSaving) tellSaving();
  // Otherwise the user is being asked what to record.
  if (state.busy) return;
  state.busy = true;
  // By its key, from another program.
  const isBehind = !document.hasFocus();
  let stream: MediaStream | undefined;
  let microphone: Session['microphone'] = null;
  try {
    const choice = await choose();
    if (choice) {
      // One that slept wakes up while the user chooses the screen.
      if (choice.mic) microphone = openMicrophone();
      microphone?.catch(ignore);
      stream = await captureScreen(choice);
      if (isBehind) await zx.minimise();
      await startWith(choice, stream, microphone);
    }
  } catch (error) {
    release(stream);
    microphone?.then(release, ignore);
    if (!wasDeclined(error)) U.toast(I18N.t('screenrec.startFailed', { msg: reason(error) }), true);
  }
  state.busy = state.recording;
}

function stop(): void {
  const session = state._session;
  if (!session) return;
  state._session = null;
  setRecording(false);
  if (!session.film) ScreenEnc.stop();
  for (const tape of [session.film, session.sound, session.voice]) tape?.stop();
  state._isSaving = true;
  state._finished = finish(session).finally(() => {
    state._isSaving = false;
    state.busy = false;
  });
}

/** Ends the recording; resolves when it is a clip. */
export function end(): Promise<void> {
  stop();
  return state._finished;
}

export const toggle = (): void => (state.recording ? stop() : void start());
