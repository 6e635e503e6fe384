// Knows what has become of clips that are cut while work on them goes on.
import { S } from '../../model/s';
import type { Clip } from '../../model/types';

/** By the id of each piece that of the clip it comes from. */
const wholes = new Map<string, string>();

export const notePiece = (piece: string, whole: string): void => void wholes.set(piece, whole);

/** Answers which clips are there now, each with the id of the clip that it was or is a piece of. */
export type Pieces = () => Map<Clip, string>;

/**
 * For a job that takes long. The answer tells at any time which clips are there now of those given, each piece with the
 * id that its clip had. A copy made by the user is another clip, and so is a piece that was one already.
 */
export function watchCuts(clips: readonly Clip[]): Pieces {
  const own = new Set(clips.map(({ id }) => id));
  const others = new Set([...S.everyClip()].map(({ id }) => id).filter((id) => !own.has(id)));
  const wholeOf = (id: string | undefined): string | undefined =>
    id === undefined || own.has(id) ? id : others.has(id) ? undefined : wholeOf(wholes.get(id));
  return () => {
    const now = new Map<Clip, string>();
    for (const clip of S.everyClip()) {
      const id = wholeOf(clip.id);
      if (id !== undefined) now.set(clip, id);
    }
    return now;
  };
}
