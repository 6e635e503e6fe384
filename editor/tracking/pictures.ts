// Reads the pictures of a clip's film, in the order of the film or backwards.
import { filmPlayer } from '../base/players/film-player';
import { releasePlayer } from '../base/players/release-player';
import { showAt } from '../base/players/show-at';
import { U } from '../base/u';
import { SeqDec } from '../media/seqdec/seqdec';
import { hasWorkFile, playedFile } from '../model/clips/clip-span';
import type { Clip, MediaItem } from '../model/types';
import type { Film } from './types';

type Picture = VideoFrame | ImageBitmap;

interface Pictures {
  /** Whoever gets the picture closes it. `second` counts in the film. */
  at(second: number): Promise<Picture>;
  close(): void;
}

async function decoded(clip: Clip, media: MediaItem, second: number): Promise<Pictures> {
  const source = new SeqDec.Source(playedFile(clip, media), second, media.fps);
  const close = (): void => source.close();
  if (!(await source.open())) {
    close();
    throw source._blad ?? new Error('no decoder');
  }
  return {
    close,
    async at(second) {
      await source.frameAt(second);
      const picture = source.obraz();
      if (!picture) throw new Error(`no picture at ${second} s`);
      return picture instanceof VideoFrame ? picture.clone() : createImageBitmap(picture);
    },
  };
}

async function played(clip: Clip, media: MediaItem): Promise<Pictures> {
  const isOwnFile = !hasWorkFile(clip);
  const player = await filmPlayer(isOwnFile ? media.url : U.toFileURL(playedFile(clip, media)));
  return {
    close: () => releasePlayer(player),
    async at(second) {
      const place = second + (isOwnFile ? (media.start ?? 0) : 0);
      await showAt(player, place, { fps: media.fps, tolerance: 0.001 });
      return createImageBitmap(player);
    },
  };
}

/** Seconds of the film that are quicker to skip than to decode. */
const FAR = 5;

/** The films' decoder, and a player in its place once it fails. Whoever gets a picture closes it. */
export function picturesOf() {
  let open: Pictures | null = null;
  let file = '';
  let last = 0;
  let isDecoded = SeqDec.dostepny();
  const close = (): void => {
    open?.close();
    open = null;
  };
  return {
    close,
    /** `second` counts in the file that the clip plays. */
    async at({ clip, media }: Film, second: number): Promise<Picture> {
      const source = playedFile(clip, media);
      if (file !== source || second > last + FAR) close();
      file = source;
      last = second;
      if (isDecoded)
        try {
          open ??= await decoded(clip, media, second);
          return await open.at(second);
        } catch (error) {
          console.warn(`${media.name}: `, error);
          isDecoded = false;
          close();
        }
      open ??= await played(clip, media);
      return open.at(second);
    },
  };
}

/** Frames read at once on the way back, each about a megabyte. Up to twice as many are held. */
const STRETCH = 40;

/**
 * Films are decoded forwards only: on the way back each stretch is read first, and given from behind. While a frame is
 * looked at, the next ones are read, until `isOver`.
 */
export async function* inOrder<Look, Frame>(
  looks: Look[],
  isForwards: boolean,
  read: (look: Look) => Promise<Frame>,
  isOver: () => boolean,
): AsyncGenerator<Frame> {
  const length = isForwards ? 1 : STRETCH;
  async function stretchFrom(from: number): Promise<Frame[]> {
    const frames: Frame[] = [];
    for (const look of looks.slice(from, from + length).reverse())
      if (!isOver()) frames.push(await read(look));
    return frames.reverse();
  }
  let next = stretchFrom(0);
  try {
    for (let from = 0; from < looks.length; from += length) {
      const frames = await next;
      next = stretchFrom(from + length);
      // A failure is told when the turn comes.
      next.catch(() => {});
      yield* frames;
    }
  } finally {
    // Whoever stops early closes what these are read from.
    await next.catch(() => {});
  }
}
