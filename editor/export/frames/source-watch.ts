// Ends an export when a file that it reads is gone, or isn't the one any more that the preview has shown.
import { zx } from '../../base/bridge';
import { I18N } from '../../i18n/i18n';
import { isAsKnown, lookLater } from '../../jobs/changed-files';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { timeOf, type FilmPlan } from '../film-plan';
import { seenInRange } from './in-range';
import { _seqSrcPath } from './seq-path';
import { state } from '../state';

const LOOK_MS = 1000;

/** Rejects when one is gone or was changed. Each path stands with its media. */
async function check(files: Map<string, MediaItem>): Promise<void> {
  // A host that doesn't answer ends the export by itself.
  const keys = await zx.fileKeys([...files.keys()]).catch(() => null);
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

  async function look(): Promise<void> {
    const now = timeOf(plan, state._frame);
    const films = new Map<string, MediaItem>();
    for (const clip of seenInRange(checked, now)) {
      const media = S.mediaById(clip.mediaId);
      if (media?.type === 'video' && !media.missing && !state._filmless.has(clip.id))
        films.set(_seqSrcPath(clip, media), media);
    }
    await check(films).then(
      () => (checked = now),
      (error: Error) => (lost = error),
    );
  }

  const timer = setInterval(() => void look(), LOOK_MS);
  return {
    lost: () => lost,
    async check() {
      await look();
      if (lost) throw lost;
    },
    stop: () => clearInterval(timer),
  };
}
