// Puts titles, stickers and shapes on the timeline, in front of the film.
import { S } from '../model/s';
import type { Clip } from '../model/types';
import type { Spot } from '../sound/sfx/sfx';
import { textTrackFor } from '../timeline/placing/free-text-track';
import { addClip } from '../timeline/placing/track-clips';

const SECONDS = 4;

/** One undo step for all, with the tracks that they may need: each lies on one of its own. The first is selected. */
export function insertClips(elements: Partial<Clip>[], { time, trackId }: Spot, trackName?: string): Clip[] {
  const clips = elements.map((element) => ({ ...S.makeClip(null, time, SECONDS), ...element }));
  S.edit(() => {
    for (const clip of clips) addClip(textTrackFor(clip, trackId, trackName), clip);
  });
  S.select([clips[0].id]);
  return clips;
}
