// Makes clips of a screen recording that has ended: the film, and the narration on a track of its own.
import { zx } from '../../base/bridge';
import { longJob } from '../../base/window/long-job';
import { showsError } from '../../base/window/toast';
import { U } from '../../base/u';
import { durShort } from '../../base/values/time-texts';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { nextNumber } from '../../media/next-number';
import type { MediaItem } from '../../model/types';
import { ScreenEnc } from '../encoder/screen-enc';
import { keep, place, reveal, tellFault, view } from '../keep';
import { release, SOUND_BYTES, type Tape } from '../tape';
import { QUALITY } from './options';
import { _suggestProjectRes } from './project-size';
import { report, state, type Session } from './state';

/** Bytes of a shorter film than anybody wants. */
const FILM_BYTES = 20_000;
/** Seconds by which a film may say that it is shorter than it was recorded. */
const LENGTH_TOLERANCE = 0.3;
/** Characters of an error in the report: ffmpeg says the reason at the end. */
const ERROR_LENGTH = 900;

interface Film {
  path: string;
  /** Seconds that were recorded, where the file may be wrong. */
  seconds: number;
  /** Why it ended before it was stopped. */
  fault: Error | null;
  /** What the computer played, when it could not come into the film. */
  sound: string;
  /** Nobody needs the tape any more. */
  isConverted?: boolean;
}

const errorText = (error: unknown): string => {
  const text = String((error as Error).message);
  return `✖ ${text.length > ERROR_LENGTH ? `…${text.slice(-ERROR_LENGTH)}` : text}`;
};

/** The file of what the computer played beside the film; "" when there is none. */
async function soundOf(tape: Tape | null): Promise<string> {
  if (!tape) return '';
  const { path, bytes } = await tape.ended;
  if (bytes >= SOUND_BYTES) return path;
  await tape.drop();
  return '';
}

async function hardwareFilm({ stream, sound }: Session): Promise<Film> {
  const made = await ScreenEnc.wynik().finally(() => release(stream));
  const { path, blad: fault, sekund, prawdziwych, duplikatow, odebranych, bajtow, ...counts } = made;
  report({
    porcje: prawdziwych + duplikatow,
    bajty: bajtow,
    dlugoscWebm: sekund,
    klatekPrawdziwych: prawdziwych,
    klatekDuplikatow: duplikatow,
    klatekOdebranych: odebranych,
    ...counts,
    konwersja: I18N.t('diag.recNoConv'),
  });
  const film = { path, fault, seconds: fault ? 0 : sekund, sound: await soundOf(sound) };
  if (!film.sound) return film;
  try {
    film.path = await zx.recAddSound({ videoPath: path, audioPath: film.sound });
    await sound!.drop();
    return { ...film, sound: '' };
  } catch (error) {
    console.warn('dołożenie dźwięku systemowego nie udało się:', error);
    report({ konwersja: errorText(error) });
    return film;
  }
}

/** What the browser recorded becomes a film that is easy to edit. Null when there is hardly anything. */
async function browserFilm({ options, shot }: Session, tape: Tape): Promise<Film | null> {
  const { path, bytes, pieces, fault } = await tape.ended;
  const dlugoscWebm = (await zx.probe(path))?.duration ?? 0;
  report({ porcje: pieces, bajty: bytes, dlugoscWebm });
  if (bytes < FILM_BYTES) {
    await tape.drop();
    U.toast(I18N.t('screenrec.tooShort'), true);
    return null;
  }
  const film = { path, fault, seconds: 0, sound: '', isConverted: false };
  U.toast(I18N.t('screenrec.converting'));
  const panel = { title: I18N.t('progress.transcode'), host: 'conversion', path, noCancel: true } as const;
  const { crf } = QUALITY[options.quality];
  try {
    film.path = await longJob(panel, () => zx.convert(path, { crf, fps: shot.fps }));
    film.isConverted = true;
    report({ konwersja: 'OK (.mp4)' });
  } catch (error) {
    console.warn('konwersja nagrania ekranu do MP4 nie udała się:', error);
    report({ konwersja: errorText(error) });
    U.toast(I18N.t('screenrec.convFailed'), true);
  }
  return film;
}

async function insertFilm({ start }: Session, film: Film, viewAtStop: string): Promise<MediaItem> {
  const name = I18N.t('screenrec.itemName');
  state._count = nextNumber(name);
  const item = await keep(film.path, 'nagranie-ekranu', `${name} ${state._count}`);
  if (film.seconds - item.duration > LENGTH_TOLERANCE) {
    console.warn(`nagranie ekranu: ${item.duration.toFixed(2)} s → ${film.seconds.toFixed(2)} s`);
    item.duration = film.seconds;
  }
  report({ dlugoscKoncowa: item.duration });
  reveal(place(item, start, I18N.t('screenrec.trackName')), viewAtStop);
  if (film.fault) tellFault('screenrec.endedEarly', film.fault);
  if (!showsError()) U.toast(I18N.t('screenrec.inserted', { dur: durShort(item.duration) }));
  return item;
}

async function insertSound(path: string, start: number): Promise<void> {
  const name = `${I18N.t('screenrec.soundItemName')} ${state._count}`;
  place(await keep(path, 'dzwiek-komputera', name), start, name);
}

async function insertVoice({ start }: Session, tape: Tape): Promise<void> {
  const { path, bytes, pieces } = await tape.ended;
  report({ micPorcje: pieces, micBajty: bytes });
  if (bytes < SOUND_BYTES) {
    await tape.drop();
    // Why the recording ended so early says more.
    if (!showsError()) U.toast(I18N.t('screenrec.micTooShort'), true);
    return;
  }
  const name = I18N.t('screenrec.micItemName');
  const item = await keep(path, 'lektor-ekran', `${name} ${nextNumber(name)}`);
  report({ micDlugosc: item.duration });
  place(item, start, I18N.t('screenrec.micTrackName'));
  if (!showsError()) U.toast(I18N.t('screenrec.micInserted', { dur: durShort(item.duration) }));
}

/** While a film is exported, its clips have to wait. */
export const tellSaving = (): void =>
  U.toast(I18N.t(S.isExporting() ? 'screenrec.exporting' : 'screenrec.saving'));

/** Never rejects. The picture may be lost while the voice is good. */
export async function finish(session: Session): Promise<void> {
  const viewAtStop = view();
  let item: MediaItem | undefined;
  tellSaving();
  try {
    const film = await (session.film ? browserFilm(session, session.film) : hardwareFilm(session));
    if (film) {
      item = await insertFilm(session, film, viewAtStop);
      if (film.isConverted) await session.film!.drop();
      if (film.sound) await insertSound(film.sound, session.start);
    }
  } catch (error) {
    console.warn('nagranie ekranu:', error);
    report({ konwersja: errorText(error) });
    tellFault('screenrec.saveError', error);
  }
  try {
    if (session.voice) await insertVoice(session, session.voice);
  } catch (error) {
    tellFault('screenrec.micSaveError', error);
  }
  if (item) void _suggestProjectRes(item);
}
