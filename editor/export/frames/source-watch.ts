// Ends an export when a file that it reads is gone, or isn't the one any more that the preview has shown.
import { zx } from '../../base/bridge';
import { unless } from '../../base/in-time';
import { I18N } from '../../i18n/i18n';
import { isAsKnown, lookLater } from '../../jobs/changed-files';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { Playback } from '../../playback/playback';
import { waitForDrive } from '../awake-time';
import { isCancelled } from '../cancel';
import { timeOf, type FilmPlan } from '../film-plan';
import { seenInRange } from './in-range';
import { isStopped } from './players';
import { _closeSeq, _seqSrcPath } from './seq-path';
import { state } from '../state';

const LOOK_MS = 1000;

const isSilent = (paths: string[]): Promise<boolean> =>
  Promise.all(paths.map((path) => zx.isClosed(path))).then(
    () => false,
    () => true,
  );

/** Null when the host doesn't answer, which ends the export by itself. */
async function keysOf(paths: string[]): Promise<string[] | null> {
  const ask = () => zx.fileKeys(paths).catch(() => null);
  const keys = await ask();
  if (!keys?.includes('')) return keys;
  // What seems to be gone may lie on a drive that is silent.
  while (!isStopped() && (await isSilent(paths))) await new Promise((later) => setTimeout(later, LOOK_MS));
  return ask();
}

/** Media whose drives were silent since the last frame. */
const silent = new Set<MediaItem>();

/** Rejects when one is gone or was changed. Each path stands with its media. */
async function check(files: Map<string, MediaItem>): Promise<void> {
  const waiting = [...files].map(([path, media]) => waitForDrive(path, () => silent.add(media)));
  const keys = await unless(isCancelled, keysOf([...files.keys()])).finally(() => {
    for (const stop of waiting) stop();
  });
  if (!keys) return;
  for (const [i, [path, media]] of [...files].entries()) {
    // Films that the program makes itself never change.
    const mustOnlyExist = path !== media.path || state._unfinished.has(media);
    if (mustOnlyExist ? keys[i] : isAsKnown(media, keys[i])) continue;
    // The preview is to show it when the export has ended.
    lookLater();
    throw new Error(I18N.t('export.sourceGone', { name: media.name }));
  }
}

/** For files that were just read to their end. */
export const checkMedia = (media: MediaItem[]): Promise<void> =>
  check(new Map(media.filter(({ missing }) => !missing).map((item) => [item.path, item])));

export interface SourceWatch {
  /** The reason, once a film is lost. */
  lost(): Error | false;
  /** Looks at once; rejects when one is lost. */
  check(): Promise<void>;
  /** True when a drive was silent since the last call, and answers again: what was drawn meanwhile may lack its media. */
  wasSilent(): Promise<boolean>;
  stop(): void;
}

/**
 * A disk that was taken out looks to the decoders like a film that has ended: its last picture would stand. So does a
 * shorter film that was copied over the one that is read.
 */
export function watchSources(plan: FilmPlan): SourceWatch {
  let lost: Error | false = false;
  /** Second of the timeline up to which all films were as they should be. */
  let checked = plan.t0;
  let isLooking = false;

  async function look(): Promise<void> {
    const now = timeOf(plan, state._frame);
    const films = new Map<string, MediaItem>();
    for (const clip of seenInRange(checked, now)) {
      const media = S.mediaById(clip.mediaId);
      if (media?.type === 'video' && !media.missing && !state._filmless.has(clip.id))
        films.set(_seqSrcPath(clip, media), media);
    }
    isLooking = true;
    await check(films).then(
      () => (checked = now),
      (error: Error) => (lost = error),
    );
    isLooking = false;
  }

  const timer = setInterval(() => void (isLooking || look()), LOOK_MS);
  return {
    lost: () => lost,
    async check() {
      await look();
      if (lost) throw lost;
    },
    async wasSilent() {
      if (silent.size === 0) return false;
      await look();
      // They may have taken the silence for the film's end.
      _closeSeq();
      for (const { id } of silent) Playback.forgetMedia(id);
      silent.clear();
      return true;
    },
    stop() {
      clearInterval(timer);
      silent.clear();
    },
  };
}
