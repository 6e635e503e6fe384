// Runs in the editor's page: lets a clip follow an object in a film.
import { SeqDec } from '../../editor/media/seqdec/seqdec';
import { S } from '../../editor/model/s';
import type { MediaItem } from '../../editor/model/types';
import { Preview } from '../../editor/preview/preview';
import { fromRect } from '../../editor/tracking/start';
import { FPS, HEIGHT, type Place, SIDE, WIDTH } from '../../tests/films/followed-size';

export interface Followed {
  /** In each frame. */
  places: Required<Pick<Place, 'x' | 'y' | 'zoom'>>[];
  /** How long that took, and how long it takes to decode the film. */
  seconds: number;
  decoding: number;
}

async function secondsOf(work: () => Promise<void>): Promise<number> {
  const started = performance.now();
  await work();
  return (performance.now() - started) / 1000;
}

async function decode(path: string, frames: number): Promise<void> {
  const source = new SeqDec.Source(path, 0, FPS);
  await source.open();
  // Asks for the middle of each frame, in order. At a frame's very edge a rounding error could
  // give its neighbour.
  for (let i = 0; i < frames; i++) await source.frameAt((i + 0.5) / FPS);
  source.close();
}

/** `marked` is the object's place at the second `at`. */
export async function follow(path: string, marked: Place, at: number, length: number): Promise<Followed> {
  Preview.canvas = document.createElement('canvas');
  Preview.ctx = Preview.canvas.getContext('2d', { alpha: false })!;
  S.newProject();
  const url = `/media?p=${encodeURIComponent(path)}`;
  const film = {
    id: path,
    type: 'video',
    path,
    url,
    width: WIDTH,
    height: HEIGHT,
    fps: FPS,
    duration: length,
  };
  S.media = [film as MediaItem];
  const follower = { ...S.makeClip(null, 0, length), type: 'censor' as const };
  // The follower comes first and so lies on track 0, which `entry` below counts on. The film gets
  // the track after it.
  S.project.tracks = [follower, S.makeClip(film as MediaItem, 0, length)].map((clip) => ({
    ...S.makeTrack('video', ''),
    clips: [clip],
  }));
  S.playhead = at;
  const scale = S.canvasSize().w / WIDTH;
  const { x, y, zoom = 1 } = marked;
  const [w, h] = [SIDE.w * zoom, SIDE.h * zoom];
  // The mark is a centre in the film's pixels, the rectangle a corner and a size in those of the
  // canvas. With a scale of 2, a centre at x = 100 and a width of 40 give x = 160 and w = 80.
  const rect = { x: (x - w / 2) * scale, y: (y - h / 2) * scale, w: w * scale, h: h * scale };
  const entry = { clip: follower, track: S.project.tracks[0] };
  const seconds = await secondsOf(() => fromRect(entry, rect, 0));
  // Reads the film once more from a source of its own, without following anything, so that the two
  // times can be compared.
  const decoding = await secondsOf(() => decode(path, length * FPS));
  const places = Array.from({ length: length * FPS }, (_, frame) => {
    // The clip is looked up again by its id once the tracking is done. Its transform is taken as a
    // shift from the marked place in canvas pixels: at a scale of 2, a shift of 30 moves x = 100
    // to 115.
    const place = Preview.transformAt(S.findClip(follower.id)!.clip, (frame + 0.5) / FPS);
    return { x: x + place.x / scale, y: y + place.y / scale, zoom: zoom * place.scale };
  });
  return { places, seconds, decoding };
}
