// Sounds of the program that widgets put on the timeline for their events.
import { S } from '../../model/s';
import { SFX } from '../../sound/sfx/sfx';

interface Sound {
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

/** In one undo step, without those that lie there already; answers how many were added. */
export const addMissing = async (sounds: Sound[]): Promise<number> =>
  (await SFX.placeAt(sounds.filter((sound) => !lies(sound)))).length;
