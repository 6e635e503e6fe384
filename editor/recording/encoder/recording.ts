// One screen recording by the hardware, from its first frame to the film.
import { hostText } from '../../../common/host-texts';
import { zx } from '../../base/bridge';
import { reasonInFull } from '../../base/failure';
import { unless } from '../../base/in-time';
import { I18N } from '../../i18n/i18n';
import { takeChunk, _wyslijPaczke } from './delivery';
import { _dopelnij, _tik, TICK_MS } from './pump';
import { _petla } from './reader';
import { fault, state, type Encoding } from './state';
import { countsOf, frameReader, summary, type Gaps } from './track-frames';

/** An encoder that delivers nothing for so long has crashed. */
const SILENCE_MS = 15_000;

interface EncodingStart {
  stream: MediaStream;
  fps: number;
  /** What `wspierany` answered. */
  cfg: VideoEncoderConfig;
  /** Of what the computer plays meanwhile. */
  soundTape?: string;
  /** Called at the first fault: the recording must be ended, and holds all until then. */
  onFault: () => void;
}

const FACTS = [
  'prawdziwych',
  'duplikatow',
  'odebranych',
  'skalowanych',
  'kolejkaMax',
  'statyToru',
  'tikMax',
  'tikowSpoznionych',
  'bajtow',
  'sekund',
  'blad',
] as const;

type RecordedFilm = Gaps & Pick<Encoding, (typeof FACTS)[number]> & { path: string };

const ignore = (): void => {};

function letGo(s: Encoding): void {
  s.koniec = true;
  clearInterval(s.licznik);
  s.czytnik.cancel().catch(ignore);
}

function closeAll(s: Encoding): void {
  if (s.koder.state !== 'closed') s.koder.close();
  s.ostatnia?.close();
  s.ostatnia = null;
}

function begin({ fps, cfg, onFault }: EncodingStart, tor: MediaStreamTrack): Encoding {
  const koder = new VideoEncoder({
    output: (chunk) => takeChunk(s, chunk),
    error: (error) => fault(s, error),
  });
  koder.configure(cfg);
  const now = performance.now();
  const s: Encoding = {
    fps,
    tor,
    skaluj: { w: cfg.width, h: cfg.height },
    skalowanych: 0,
    czytnik: frameReader(tor),
    koder,
    ostatnia: null,
    nowa: false,
    start: now,
    wyslanych: 0,
    prawdziwych: 0,
    duplikatow: 0,
    odebranych: 0,
    ostatniOdbior: 0,
    luki: [],
    statyToru: null,
    kolejkaMax: 0,
    ostatniTik: now,
    tikMax: 0,
    tikowSpoznionych: 0,
    paczka: [],
    paczkaBajtow: 0,
    ostatniaPaczka: 0,
    bajtow: 0,
    zapis: Promise.resolve(),
    isInterrupted: false,
    blad: null,
    onFault,
    koniec: false,
    sekund: 0,
  };
  return s;
}

/** One that is behind has all the time that it needs. */
function flush(s: Encoding): Promise<void> {
  let [seen, since] = [s.bajtow, performance.now()];
  const isStuck = (): Error | false => {
    const now = performance.now();
    if (s.bajtow !== seen) [seen, since] = [s.bajtow, now];
    return now - since > SILENCE_MS && new Error(I18N.t('screenrec.encoderSilent'));
  };
  return unless(isStuck, s.koder.flush());
}

/** When it rejects, nothing runs, and what ran before goes on. */
export async function start(o: EncodingStart): Promise<true> {
  if (state._s) throw new Error('nagrywanie sprzętowe już trwa');
  const [track] = o.stream.getVideoTracks();
  if (!track) throw new Error('strumień bez ścieżki obrazu');
  await zx.recStart({ fps: o.fps, audioPath: '', soundTape: o.soundTape });
  try {
    state._s = begin(o, track);
  } catch (error) {
    await zx.recCancel().catch(ignore);
    throw error;
  }
  state._s.licznik = setInterval(_tik, TICK_MS);
  void _petla(state._s);
  return true;
}

/** No more frames are taken; `wynik` makes the film. */
export function stop(): void {
  const s = state._s;
  if (!s || s.koniec) return;
  // Up to this moment, like the sound.
  _dopelnij(s);
  s.sekund = (performance.now() - s.start) / 1000;
  s.statyToru = countsOf(s.tor);
  letGo(s);
}

/** What went wrong first is the reason. The host's last line may say that the recording is kept. */
function whyLost({ blad, bajtow }: Encoding, { message }: Error): Error {
  const kept = hostText(I18N.lang, 'errRecordingKept');
  const isKept = message.endsWith(kept);
  const own = isKept ? message.slice(0, -kept.length) : message;
  const first = blad ?? new Error(bajtow > 0 ? own : I18N.t('screenrec.noPicture'));
  return isKept ? new Error([reasonInFull(first), first.message, kept].join('\n')) : first;
}

/** The film and how it came about. After a fault, which `blad` tells, it holds what was encoded until then. */
export async function wynik(): Promise<RecordedFilm> {
  const s = state._s;
  if (!s) throw new Error('nie było nagrywania sprzętowego');
  stop();
  state._s = null;
  if (s.koder.state !== 'closed') await flush(s).catch((error: unknown) => fault(s, error));
  closeAll(s);
  _wyslijPaczke(s);
  await s.zapis;
  const path = await zx.recFinish().catch((error: Error) => {
    throw whyLost(s, error);
  });
  if (!path) throw s.blad ?? new Error('nie było nagrywania sprzętowego');
  const facts = Object.fromEntries(FACTS.map((fact) => [fact, s[fact]]));
  return { ...facts, ...summary(s.luki), path } as RecordedFilm;
}

/** Gives the recording up. */
export async function przerwij(): Promise<void> {
  const s = state._s;
  if (!s) return;
  state._s = null;
  s.isInterrupted = true;
  letGo(s);
  closeAll(s);
  await zx.recCancel().catch(ignore);
}
