// Goes through a film for its pictures at certain seconds, as quickly as the computer can.
import { filmPlayer } from '../../../base/players/film-player';
import { releasePlayer } from '../../../base/players/release-player';
import { showAt } from '../../../base/players/show-at';
import { U } from '../../../base/u';
import { DEFAULT_FPS } from '../../../base/values/numbers';
import { SeqDec } from '../../../media/seqdec/seqdec';
import type { MediaItem } from '../../../model/types';

/** Where the pictures come from, and when to stop. */
export interface Film {
  /** Of the file that is played, which may be a working one. */
  path: string;
  media: MediaItem;
  isOver(): boolean;
}

/** Gets the picture for the `i`th second. It ends with the next one. */
type Take = (picture: CanvasImageSource, width: number, height: number, i: number) => void;

/** Without a picture for so long, a film that plays has stopped. */
const STOPPED_MS = 5000;
/** Shorter stretches are sought, longer ones played through first: seeking takes long in films with few keyframes. */
const LONG = 6;
const SPEED = 4;

const nextTurn = (): Promise<void> => new Promise((later) => setTimeout(later));

/** Answers the first second that it couldn't give. */
async function decoded({ path, media, isOver }: Film, seconds: number[], take: Take): Promise<number> {
  if (!SeqDec.dostepny() || !path) return 0;
  const source = new SeqDec.Source(path, seconds[0], media.fps);
  let i = 0;
  try {
    if (!(await source.open())) return 0;
    for (; i < seconds.length && !isOver(); i++) {
      await source.frameAt(seconds[i]);
      const picture = source.obraz();
      if (!picture) throw new Error(`no picture at ${seconds[i]} s`);
      const [w, h] =
        picture instanceof VideoFrame
          ? [picture.displayWidth, picture.displayHeight]
          : [picture.width, picture.height];
      take(picture, w, h, i);
      if (i % 8 === 7) await nextTurn();
    }
  } catch (error) {
    console.warn('widżet: dekoder sekwencyjny —', error);
  } finally {
    source.close();
  }
  return i;
}

/** Plays the film from the `i`th second on. Answers the first one that is still to be given. */
async function _framesPlay(
  player: HTMLVideoElement,
  seconds: number[],
  i: number,
  fps: number,
  take: Take,
  isOver: () => boolean,
): Promise<number> {
  const give = (at: number): void => take(player, player.videoWidth, player.videoHeight, at);
  const isThere = await showAt(player, seconds[i], { fps, isStopped: isOver });
  if (isThere && player.videoWidth > 0) give(i++);
  return new Promise((resolve) => {
    let watchdog: ReturnType<typeof setTimeout>;
    let request = 0;
    const end = (): void => {
      clearTimeout(watchdog);
      player.cancelVideoFrameCallback(request);
      player.removeEventListener('ended', end);
      player.pause();
      resolve(i);
    };
    const wait = (): void => {
      clearTimeout(watchdog);
      watchdog = setTimeout(end, STOPPED_MS);
      request = player.requestVideoFrameCallback(show);
    };
    const show: VideoFrameRequestCallback = (_, { mediaTime }) => {
      if (isOver()) return end();
      const passed = seconds.findIndex((second, at) => at >= i && second > mediaTime + 0.5 / fps);
      const next = passed < 0 ? seconds.length : passed;
      // Of those that the player has skipped none is known.
      if (next > i) give(next - 1);
      i = next;
      if (i < seconds.length) wait();
      else end();
    };
    player.addEventListener('ended', end);
    player.playbackRate = SPEED;
    wait();
    player.play().catch(end);
  });
}

async function played(
  { path, media, isOver }: Film,
  seconds: number[],
  i: number,
  take: Take,
): Promise<void> {
  const isOwnFile = !path || path === media.path;
  const begin = isOwnFile ? (media.start ?? 0) : 0;
  const places = seconds.map((second) => second + begin);
  const player = await filmPlayer(isOwnFile ? media.url : U.toFileURL(path));
  try {
    if (places.at(-1)! - places[i] > LONG)
      i = await _framesPlay(player, places, i, media.fps || DEFAULT_FPS, take, isOver);
    for (; i < places.length && !isOver(); i++) {
      const isThere = await showAt(player, places[i], { fps: media.fps, isStopped: isOver });
      if (isThere && player.videoWidth > 0) take(player, player.videoWidth, player.videoHeight, i);
      if (i % 4 === 3) await nextTurn();
    }
  } finally {
    releasePlayer(player);
  }
}

/** `seconds` ascend. Rejects when the film can't be played; single pictures may be missing. */
export async function _frames(film: Film, seconds: number[], take: Take): Promise<void> {
  const i = await decoded(film, seconds, take);
  if (i < seconds.length && !film.isOver()) await played(film, seconds, i, take);
}
