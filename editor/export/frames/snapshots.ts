// Copies of the players' pictures, from which a frame is drawn while the players go on to the next.
import { Playback } from '../../playback/playback';
import { filmsAt } from './in-range';
import { hasPicture } from './players';
import { state } from '../state';

/** False when a player has no picture to copy yet. */
export async function _snapshot(time: number): Promise<boolean> {
  _clearSnapshots();
  const players = filmsAt(time).filter(({ clip }) => !state._seq.has(clip.id));
  const copies = players.map(async ({ clip, media }) => {
    const { video } = Playback._entryFor(clip, media);
    if (!video || !hasPicture(video)) return false;
    state._snap.set(clip.id, await createImageBitmap(video));
    return true;
  });
  return (await Promise.all(copies.map((copy) => copy.catch(() => false)))).every(Boolean);
}

export function forgetSnapshot(clipId: string): void {
  state._snap.get(clipId)?.close();
  state._snap.delete(clipId);
}

export function _clearSnapshots(): void {
  for (const clipId of state._snap.keys()) forgetSnapshot(clipId);
}
