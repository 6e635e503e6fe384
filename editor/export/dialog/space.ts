// Makes sure that the film, and all that its making writes, fits on the disks.
import { bladBrakuMiejsca } from '../../../common/disk-full';
import type { DiskSpace, FreeSpace } from '../../../common/export-records';
import { zx } from '../../base/bridge';
import { GIGABYTE, MEGABYTE } from '../../base/values/numbers';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { RATE } from '../../sound/rate';
import { _effectiveBitrate, bitrateChoice, CRF, filmBytes, format } from './bitrate';
import { _videoMediaInRange } from '../encoding/copies';
import { copyOptions } from './copy-options';
import { state } from '../state';

/** Stays free on every disk that is written to. */
const ZAPAS_MIEJSCA = 200 * MEGABYTE;
/** A variable bit rate may end above its mean. */
const OVERSHOOT = 1.15;
/** The sound mix: two channels of 16 bits. */
const MIX_BYTES_PER_SECOND = RATE * 2 * 2;

/** Bytes. */
export interface SpaceNeed {
  /** In the folder of the film. */
  plik: number;
  /** In the temporary folder. */
  robocze: number;
}

/** A disk that has too little room; bytes. */
export interface SpaceShortfall {
  /** As the user knows the disk. */
  dysk: string;
  katalog: string;
  potrzeba: number;
  wolne: number;
}

export function szacujMiejsce(bitrate: number, seconds: number, copyBytes: number): SpaceNeed {
  const length = Math.max(0, seconds);
  return {
    plik: Math.round(filmBytes(bitrate, length) * OVERSHOOT),
    robocze: Math.round(length * MIX_BYTES_PER_SECOND) + Math.max(0, copyBytes),
  };
}

/** A place whose free space is unknown counts as large enough. */
export function brakiMiejsca({ plik, robocze }: SpaceNeed, space: FreeSpace | null): SpaceShortfall[] {
  if (!space) return [];
  const { out, temp, tenSamDysk } = space;
  // Where every path has the same root, only the folders tell two disks apart.
  const byFolder = !tenSamDysk && out.root === temp.root;
  const shortfall = ({ dir, root, free }: DiskSpace, bytes: number): SpaceShortfall[] => {
    const potrzeba = bytes + ZAPAS_MIEJSCA;
    if (free === null || free >= potrzeba) return [];
    return [{ dysk: byFolder ? dir : root || dir, katalog: dir, potrzeba, wolne: free }];
  };
  return tenSamDysk ? shortfall(out, plik + robocze) : [...shortfall(out, plik), ...shortfall(temp, robocze)];
}

/** "1.5 GB", "12 GB" */
export const _gb = (bytes: number): string =>
  `${(bytes / GIGABYTE).toFixed(bytes >= 10 * GIGABYTE ? 0 : 1)} GB`;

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
  const need = szacujMiejsce(bitrate, t1 - t0, await copyBytes(t0, t1));
  for (;;) {
    const missing = brakiMiejsca(need, await zx.freeSpace(outPath).catch(() => null));
    if (!missing.length) return true;
    if (state._cancel) return false;
    const list = missing.map(lineOf).join('\n');
    const again = await U.ask(
      I18N.t('export.noSpaceBefore', { list }),
      I18N.t('export.recheck'),
      I18N.t('modalExport.cancel'),
    );
    if (!again) return false;
  }
}

const lineOf = ({ dysk, potrzeba, wolne }: SpaceShortfall): string =>
  I18N.t('export.noSpaceLine', {
    disk: dysk,
    need: I18N.figures(_gb(potrzeba)),
    free: I18N.figures(_gb(wolne)),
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

/** Whether an export failed because a disk is full. */
export const _brakMiejsca = (error: unknown): boolean =>
  (error as { brakMiejsca?: unknown } | null)?.brakMiejsca === true || bladBrakuMiejsca(error);

/** For a disk that filled up while the export was being prepared. */
export const _bladMiejsca = (folder: string | null): Error & { brakMiejsca: true } =>
  Object.assign(new Error(I18N.t('export.noSpaceTemp', { dir: folder ?? '' })), {
    brakMiejsca: true as const,
  });
