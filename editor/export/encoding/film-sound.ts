// The film's sound: mixed and stored for the host while the pictures are made ready.
import { zx } from '../../base/bridge';
import { reason } from '../../base/failure';
import { unless } from '../../base/in-time';
import { toTenths } from '../../base/values/numbers';
import { dirName } from '../../base/values/paths';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { AudioEng } from '../../sound/audio-eng';
import { isDriveSilent, waitForDrive } from '../awake-time';
import { cancelled } from '../cancel';
import { mediaInRange } from '../dialog/missing';
import { secondsOf, type FilmPlan } from '../film-plan';
import { showShare, showStage } from '../dialog/progress';
import { isStopped } from '../frames/players';
import type { SoundRecord } from '../report';
import { _bladMiejsca, _brakMiejsca } from '../dialog/space';
import { state } from '../state';

const CEILING_DB = -1;
const LOOK_MS = 1000;
/** The mix's word for a media file that is gone. */
const MISSING = 'brak pliku';

export interface FilmSound {
  /** Null for a film without sound, which the user has accepted. */
  path: string | null;
  record: SoundRecord;
}

/** Begins at once. Calling the answer waits for the end; not before is the user told how far it is, or asked. */
export function mixSound(plan: FilmPlan): () => Promise<FilmSound> {
  let isAwaited = false;
  const record: SoundRecord = {
    blad: null,
    klipow: 0,
    wMiksie: 0,
    pominiete: [],
    sekund: 0,
    szczytDb: null,
  };
  const mixing = mixToFile(plan, record, (share) => {
    if (!isAwaited) return;
    showShare('sound', share);
    showStage(`${I18N.t('export.mixingAudio')} ${Math.round(share * 100)}%`);
  });
  // It is met by who waits.
  mixing.catch(() => {});
  return () => {
    isAwaited = true;
    showStage(I18N.t('export.mixingAudio'));
    return accepted(mixing, record);
  };
}

/** Rejects when the user doesn't want the film without what is missing. */
async function accepted(mixing: Promise<string>, record: SoundRecord): Promise<FilmSound> {
  const path = await mixing.catch(async (error: Error) => {
    if (state._cancel) throw error;
    if (_brakMiejsca(error)) throw _bladMiejsca((await zx.tempInfo()).dir);
    console.warn('Audio pominięte:', error);
    record.blad = error.message;
    await askForSilence(I18N.t('export.audioFailedConfirm', { msg: reason(error) }));
    return null;
  });
  const { klipow = 0, wMiksie = 0, pominiete = [] } = AudioEng.ostatniMiks ?? {};
  Object.assign(record, { klipow, wMiksie, pominiete: [...pominiete] });
  if (!record.blad && isSilent(record)) {
    const why = (powod: string) => (powod === MISSING ? I18N.t('sync.whyMissing') : powod);
    const list = pominiete.map(({ nazwa, powod }) => `${nazwa} — ${why(powod)}`).join('\n');
    await askForSilence(I18N.t('export.audioAllSkippedConfirm', { n: pominiete.length, list }));
  }
  return { path, record };
}

/** Nothing of what should be heard is in the film. */
export const isSilent = ({ blad, wMiksie, pominiete }: SoundRecord): boolean =>
  blad !== null || (pominiete.length > 0 && wMiksie === 0);

async function askForSilence(question: string): Promise<void> {
  // The question says what Cancel does.
  if (await zx.confirmLoss(question, I18N.t('modalExport.start'))) return;
  state._cancel = true;
  throw cancelled();
}

/** Sounds that are missing because their drive fell silent are mixed once it answers again. */
async function mixAnswered(plan: FilmPlan, onProgress: (share: number) => void): Promise<AudioBuffer> {
  const stopped = (): Error | false => isStopped() && cancelled();
  let wasSilent = false;
  const present = mediaInRange(plan.t0, plan.t1).filter(({ missing }) => !missing);
  const folders = new Map(present.map(({ path }) => [dirName(path), path]));
  const watches = [...folders.values()].map((path) => waitForDrive(path, () => (wasSilent = true)));
  try {
    const mix = await unless(stopped, AudioEng.renderMix(secondsOf(plan), onProgress, plan.t0));
    if (!wasSilent || AudioEng.pominieteWMiksie.length === 0) return mix;
    while (isDriveSilent()) await unless(stopped, new Promise((later) => setTimeout(later, LOOK_MS)));
  } finally {
    for (const stop of watches) stop();
  }
  return mixAnswered(plan, onProgress);
}

async function mixToFile(
  plan: FilmPlan,
  record: SoundRecord,
  tell: (share: number) => void,
): Promise<string> {
  let isLeft = false;
  const onProgress = (share: number): void => {
    // The only moments at which the mix can be stopped.
    if (isLeft || isStopped()) throw cancelled();
    tell(share);
  };
  const mix = await mixAnswered(plan, onProgress).finally(() => (isLeft = true));
  // The host has stopped reading, so the mix may be silent.
  if (isStopped()) throw cancelled();
  record.sekund = toTenths(mix.duration);
  const { peakDb, maxReductionDb, samples } = AudioEng.limitBuffer(mix, CEILING_DB);
  if (Number.isFinite(peakDb)) record.szczytDb = toTenths(peakDb);
  if (samples) {
    record.ogranicznikDb = toTenths(maxReductionDb);
    record.ogranicznikS = toTenths(samples / mix.sampleRate);
    if (peakDb > 0) U.toast(I18N.t('export.audioLimited', { db: I18N.figures(peakDb.toFixed(1)) }));
  }
  return zx.writeTemp('.wav', AudioEng.bufferToWav(mix));
}
