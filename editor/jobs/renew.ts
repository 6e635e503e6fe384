// Makes the working files of an opened project anew that are gone, as after the temporary folder was cleaned.
import { reason, wasCancelled } from '../base/failure';
import { U } from '../base/u';
import { longJob } from '../base/window/long-job';
import { I18N, type TextKey } from '../i18n/i18n';
import { S } from '../model/s';
import type { Clip, MediaItem } from '../model/types';
import { Playback } from '../playback/playback';
import { renewCleanSound } from './work-files';

const FLAGS = { reverse: 'reversed', stab: 'stabilized' } as const;

/**
 * `make` answers the path of the file; the host finds those that are still there. `failed` is told with the reason.
 * False when the user has cancelled it.
 */
export function renewFiles(
  record: keyof typeof FLAGS,
  title: TextKey,
  failed: TextKey,
  make: (clip: Clip, media: MediaItem) => Promise<string>,
): Promise<boolean> {
  const { project } = S;
  const flag = FLAGS[record];
  const clips = () => [...S.everyClip()].filter((clip) => clip[flag]);
  const ids = clips().map(({ id }) => id);
  return longJob({ title: I18N.t(title), host: 'clip', quiet: true }, async ({ toClip }) => {
    let failure: unknown;
    for (const [i, id] of ids.entries()) {
      /** An undo may have put another clip in its place. */
      const now = () => clips().find((clip) => clip.id === id);
      const clip = now();
      if (!clip) continue;
      const media = S.mediaById(clip.mediaId);
      if (!media || !clip[record]) {
        Object.assign(clip, { [flag]: false, [record]: null });
        continue;
      }
      const before = JSON.stringify(clip[record]);
      try {
        toClip(i, ids.length);
        const path = await make(clip, media);
        if (S.project !== project) return true;
        const present = now();
        const file = present?.[record];
        if (!file || JSON.stringify(file) !== before) continue;
        if (file.path !== path) renewCleanSound(present);
        file.path = path;
        // Its players may have been opened while there was no file.
        Playback.invalidateClip(id);
      } catch (error) {
        if (wasCancelled(error)) return false;
        console.warn(`${record}:`, error);
        // That a film is missing has been told.
        if (!media.missing) failure = error;
      }
    }
    if (failure) U.toast(I18N.t(failed, { msg: reason(failure) }), true);
    return true;
  });
}
