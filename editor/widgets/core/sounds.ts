// Sounds of the program that widgets put on the timeline for their events.
import { reason } from '../../base/failure';
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { I18N, type TextKey } from '../../i18n/i18n';
import { S } from '../../model/s';
import { SFX } from '../../sound/sfx/sfx';

export interface Sound {
  id: string;
  /** Seconds of the film. */
  time: number;
}

/** Seconds; who presses the button twice means the sounds that are there. */
const SAME = 0.02;

function lies({ id, time }: Sound): boolean {
  return S.project.tracks.some(({ clips }) =>
    clips.some((clip) => S.mediaById(clip.mediaId)?.sfxId === id && Math.abs(clip.start - time) < SAME),
  );
}

/** Sounds take a while to come, and the button may be pressed again meanwhile. */
let placed = Promise.resolve();

/** In one undo step, without those that lie there already. `told` says how many were added, as `n`. */
export const addSounds = (sounds: Sound[], told: TextKey): Promise<void> =>
  (placed = placed.then(() => place(sounds, told)));

async function place(sounds: Sound[], told: TextKey): Promise<void> {
  try {
    const { length: n } = await SFX.placeAt(sounds.filter((sound) => !lies(sound)));
    redraw('timeline');
    U.toast(I18N.t(told, { n }));
  } catch (error) {
    U.toast(`${I18N.t('sfx.addError')} ${reason(error)}`, true);
  }
}
