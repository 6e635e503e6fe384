// Makes the working files of an opened project anew that are gone, as after the temporary folder was cleaned.
import { reason, wasCancelled } from '../base/failure';
import { U } from '../base/u';
import { longJob } from '../base/window/long-job';
import { I18N, type TextKey } from '../i18n/i18n';
import { askAgain } from '../media/ask-again';
import { Media } from '../media/media';
import { S } from '../model/s';
import type { Clip, MediaItem } from '../model/types';
import { Playback } from '../playback/playback';
import { renewCleanSound } from './work-files';

const FLAGS = { reverse: 'reversed', stab: 'stabilized' } as const;

/**
 * `make` answers the path of the file; the host finds those that are still there. `failed` is told with the reason.
 * False when the user has cancelled it, or opened another project.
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
  const found = clips();
  const play = (clip: Clip, path: string): void => {
    clip[record]!.path = path;
    renewCleanSound(clip);
  };
  return longJob({ title: I18N.t(title), host: 'clip', quiet: true }, async ({ signal, toClip }) => {
    let failure: unknown;
    for (const [i, old] of found.entries()) {
      // An undo may bring back what the user has deleted meanwhile.
      const clip = clips().find(({ id }) => id === old.id) ?? old;
      if (!clip[flag]) continue;
      const media = S.mediaById(clip.mediaId);
      if (!media || !clip[record]) {
        S.keepSaved(() => Object.assign(clip, { [flag]: false, [record]: null }));
        continue;
      }
      const file = { ...clip[record] };
      const before = JSON.stringify(file);
      try {
        toClip(i, found.length);
        const path = await Media.beforeEdit(askAgain(signal, () => make(clip, media)));
        if (path === null) return false;
        // The user may have cut or copied the clip meanwhile, or changed what it plays.
        const same = clips().filter((one) => JSON.stringify(one[record]) === before);
        const others = same.filter((one) => one[record]!.path !== path);
        if (others.length > 0) S.keepSaved(() => others.forEach((one) => play(one, path)));
        // An undo would bring back the name of the file that is gone.
        S.replaceInHistory(`"${record}":${before}`, `"${record}":${JSON.stringify({ ...file, path })}`);
        // Their players may have been opened while there was no file.
        for (const one of same) Playback.invalidateClip(one.id);
      } catch (error) {
        if (wasCancelled(error) || S.project !== project) return false;
        console.warn(`${record}:`, error);
        // That a film is missing has been told.
        if (!media.missing) failure = error;
      }
    }
    if (failure) U.toast(I18N.t(failed, { msg: reason(failure) }), true);
    return true;
  });
}
