// Notices when a film that an export reads is gone.
import { zx } from '../../base/bridge';
import { I18N } from '../../i18n/i18n';
import { timeOf, type FilmPlan } from '../film-plan';
import { filmsAt } from './in-range';
import { _seqSrcPath } from './seq-path';
import { state } from '../state';

const LOOK_MS = 1000;

export interface SourceWatch {
  /** The reason, once a film is gone. */
  lost(): Error | false;
  /** Looks at once; rejects when one is gone. */
  check(): Promise<void>;
  stop(): void;
}

/** A disk that was taken out looks to the decoders like a film that has ended: its last picture would stand. */
export function watchSources(plan: FilmPlan): SourceWatch {
  let lost: Error | false = false;

  async function look(): Promise<void> {
    const files = new Map<string, string>();
    for (const { clip, media } of filmsAt(timeOf(plan, state._frame)))
      files.set(_seqSrcPath(clip, media), media.name);
    for (const [path, name] of files)
      // A host that doesn't answer ends the export by itself.
      if (!(await zx.fileExists(path).catch(() => true)))
        lost = new Error(I18N.t('export.sourceGone', { name }));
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
