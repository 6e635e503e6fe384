// Makes sure that the film, and all that its making writes, fits on the disks.
import { bladBrakuMiejsca } from '../../../common/disk-full';
import type { DiskSpace, FreeSpace } from '../../../common/export-records';
import { zx } from '../../base/bridge';
import { GIGABYTE, MEGABYTE } from '../../base/values/numbers';
import { U } from '../../base/u';
import { dirName } from '../../base/values/paths';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { storedSeconds } from '../../sound/mix/stretches';
import { RATE } from '../../sound/rate';
import { _effectiveBitrate, bitrateChoice, CRF, filmBytes, format } from './bitrate';
import { _videoMediaInRange } from '../encoding/copies';
import { copyOptions } from './copy-options';
import { showResult } from './progress';
import { state } from '../state';

/** Stays free on every disk that is written to. */
const ZAPAS_MIEJSCA = 200 * MEGABYTE;
/** A variable bit rate may end above its mean. */
const OVERSHOOT = 1.15;
/** The sound mix and what it is made of: two channels of 16 bits. */
const SOUND_BYTES_PER_SECOND = RATE * 2 * 2;

/** Bytes. */
interface SpaceNeed {
  /** In the folder of the film. */
  plik: number;
  /** In the temporary folder. */
  robocze: number;
}

/** A disk that has too little room; bytes. */
interface SpaceShortfall {
  /** Folder on it: what a disk is called says little to many, and nothing where all paths begin alike. */
  katalog: string;
  /** Needed there, and free. */
  potrzeba: number;
  wolne: number;
}

export function szacujMiejsce(bitrate: number, seconds: number, copyBytes: number): SpaceNeed {
  const length = Math.max(0, seconds);
  return {
    plik: Math.round(filmBytes(bitrate, length) * OVERSHOOT),
    robocze: Math.round(length * SOUND_BYTES_PER_SECOND) + Math.max(0, copyBytes),
  };
}

/** A place whose free space is unknown counts as large enough. */
export function brakiMiejsca({ plik, robocze }: SpaceNeed, space: FreeSpace | null): SpaceShortfall[] {
  if (!space) return [];
  const { out, temp, tenSamDysk } = space;
  const shortfall = ({ dir, free }: DiskSpace, bytes: number): SpaceShortfall[] => {
    const potrzeba = bytes + ZAPAS_MIEJSCA;
    if (free === null || free >= potrzeba) return [];
    return [{ katalog: dir, potrzeba, wolne: free }];
  };
  return tenSamDysk ? shortfall(out, plik + robocze) : [...shortfall(out, plik), ...shortfall(temp, robocze)];
}

/** "640 MB", "1.5 GB", "12 GB". Rounding up what is needed and down what is free keeps the two apart. */
export function _gb(bytes: number, round: (n: number) => number): string {
  if (bytes < GIGABYTE) return `${round(bytes / MEGABYTE)} MB`;
  const digits = bytes < 10 * GIGABYTE ? 1 : 0;
  return `${(round((bytes / GIGABYTE) * 10 ** digits) / 10 ** digits).toFixed(digits)} GB`;
}

/** Asks the user to make room until there is enough. False when the export must not start. */
export async function _sprawdzMiejsce(
  outPath: string,
  t0: number,
  t1: number,
  width: number,
  height: number,
  fps: number,
): Promise<boolean> {
  const bitrate = _effectiveBitrate(bitrateChoice(width, height, fps, CRF).bitrate, format());
  const soundBytes = storedSeconds(t0, t1 - t0) * SOUND_BYTES_PER_SECOND;
  const need = szacujMiejsce(bitrate, t1 - t0, soundBytes + (await copyBytes(t0, t1)));
  for (;;) {
    const space = await zx.freeSpace(outPath).catch(() => null);
    const missing = brakiMiejsca(need, space);
    if (!missing.length) return true;
    if (state._cancel) return false;
    const question = [I18N.t('export.noSpaceBefore', { list: missing.map(lineOf).join('\n') })];
    if (missing.some(({ katalog }) => katalog === space?.out.dir))
      question.push(I18N.t('export.noSpaceThere'));
    if (!(await U.ask(question.join(' '), I18N.t('export.recheck'), I18N.t('modalExport.cancel'))))
      return false;
  }
}

const lineOf = ({ katalog, potrzeba, wolne }: SpaceShortfall): string =>
  I18N.t('export.noSpaceLine', {
    disk: katalog,
    need: I18N.figures(_gb(potrzeba, Math.ceil)),
    free: I18N.figures(_gb(wolne, Math.floor)),
  });

/** Looks into the films while the user still chooses, so that the export needn't. */
export async function lookAhead(): Promise<void> {
  const end = S.totalDuration();
  for (const source of _videoMediaInRange(0, end))
    await zx.workCopySize(source.src, copyOptions(source, 0, end)).catch(() => 0);
}

/** What the working copies of this stretch of the timeline will add. */
async function copyBytes(t0: number, t1: number): Promise<number> {
  // Each is a look into the file: one after another they would keep a film of many sources waiting.
  const sizes = _videoMediaInRange(t0, t1).map((source) =>
    zx.workCopySize(source.src, copyOptions(source, t0, t1)).catch(() => 0),
  );
  return (await Promise.all(sizes)).reduce((sum, bytes) => sum + (bytes || 0), 0);
}

/** For the disk of the temporary files, which filled up while the export was being prepared. */
type TempFull = Error & { brakMiejsca: true; katalog: string };

/** Whether an export failed because a disk is full. */
export const _brakMiejsca = (error: unknown): boolean =>
  (error as Partial<TempFull> | null)?.brakMiejsca === true || bladBrakuMiejsca(error);

export const _bladMiejsca = (katalog: string): TempFull =>
  Object.assign(new Error(I18N.t('export.noSpaceTemp', { dir: katalog })), {
    brakMiejsca: true as const,
    katalog,
  });

/** Asks the user to make room on the disk that was full. True when the export is to be tried again. */
export async function madeRoom(full: Error, outPath: string): Promise<boolean> {
  const temp = (full as Partial<TempFull>).katalog;
  const dir = temp ?? dirName(outPath);
  showResult(`✖ ${I18N.t('export.noSpaceStopped', { dir })}`);
  const space = await zx.freeSpace(outPath).catch(() => null);
  const clean = temp || space?.tenSamDysk ? [I18N.t('diag.cleanTemp')] : [];
  const buttons = [I18N.t('export.retry'), ...clean, I18N.t('modalExport.cancel')];
  for (;;) {
    const chosen = await zx.choose(I18N.t('export.noSpaceRetryQ', { dir }), buttons);
    if (chosen !== 1 || !clean.length) return chosen === 0;
    await state.cleanTemp();
  }
}
