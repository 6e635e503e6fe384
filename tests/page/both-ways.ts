// For page tests: makes frames as an export does, and once more by drawing all of them, and compares.
import { painter } from '../../editor/export/frames/frame-drawer';
import { type DrawnFrame, drawnFrames } from '../../editor/export/frames/send-frames';
import { S } from '../../editor/model/s';
import type { Clip, MediaItem } from '../../editor/model/types';
import { Preview } from '../../editor/preview/preview';
import type { Ctx, Drawable } from '../../editor/preview/types';

const size = { width: 192, height: 108 };
const FPS = 30;
/** The first frame, one soon after it and the last frame of a clip that lasts from 1 s to 2 s. */
const MOMENTS = [30, 42, 59].map((frame) => frame / FPS);
/** Levels of 255 that rounding may make of several layers. */
const ROUNDING = 8;

const surface = (): Ctx => Object.assign(document.createElement('canvas'), size).getContext('2d')!;

/** Coloured fields with soft edges, which lie elsewhere in each picture. */
function scene(n: number): HTMLCanvasElement {
  const g = surface();
  g.fillStyle = ['#3050a0', '#a06040', '#408050'][n]!;
  g.fillRect(0, 0, size.width, size.height);
  g.filter = 'blur(2px)';
  ['#e0c020', '#c02040', '#2060d0', '#f0f0f0'].forEach((colour, i) => {
    g.fillStyle = colour;
    g.fillRect(15 + 40 * i + 9 * n, 20 + ((23 * i + 31 * n) % 50), 24, 28);
  });
  return g.canvas;
}

/** Takes frames as the encoder does. */
function newFilm() {
  const planes: Promise<Uint8Array>[] = [];
  const { ready, add, finish, stop } = drawnFrames(size, (frame) => {
    const taken = new Uint8Array(frame.allocationSize());
    planes.push(frame.copyTo(taken).then(() => (frame.close(), taken)));
  });
  let n = 0;
  return {
    stop,
    async add(frame: DrawnFrame) {
      await ready();
      add(n++, frame);
    },
    /** Of all frames since the last call. */
    async planes() {
      await finish();
      return Promise.all(planes.splice(0));
    },
  };
}

export interface Row {
  name: string;
  /** What lies over a film that fills the frame. */
  clips: Clip[];
}

interface Compared {
  name: string;
  differs: boolean;
  /** Of its frames as they were drawn. */
  planes: Uint8Array[];
}

/** The library's "film" and "below" change with every frame; "sticker" is a picture that leaves much of the frame free. */
export async function twoWays() {
  const [quick, whole] = [newFilm(), newFilm()];
  for (const n of [0, 1, 2]) await whole.add({ films: [], surface: scene(n) });
  const colorSpace = { matrix: 'bt709', primaries: 'bt709', transfer: 'bt709', fullRange: false } as const;
  const format = { format: 'I420', codedWidth: size.width, codedHeight: size.height, colorSpace } as const;
  const films = (await whole.planes()).map((planes) => new VideoFrame(planes, { ...format, timestamp: 0 }));

  const g = surface();
  g.fillStyle = '#ff4080';
  g.fillRect(40, 20, 90, 60);
  const sticker = new Image();
  sticker.src = g.canvas.toDataURL();
  await sticker.decode();

  const getFrame = ({ mediaId }: Clip, _: unknown, time: number): Drawable =>
    mediaId === 'sticker' ? sticker : films[(Math.round(time * FPS) + Number(mediaId === 'below')) % 3];

  return {
    newProject(): void {
      S.newProject();
      S.media = [
        { id: 'below', type: 'video', path: '/below.mp4' },
        { id: 'film', type: 'video', path: '/film.mp4' },
        { id: 'sticker', type: 'image', path: '/sticker.png' },
      ] as MediaItem[];
    },
    async compare(rows: Row[]): Promise<Compared[]> {
      const paint = painter({ getFrame });
      const [over, all] = [surface(), surface()];
      const below = S.makeClip(S.mediaById('below')!, 0, 3);
      for (const { clips } of rows) {
        S.project.tracks = [clips, [below]].map((clips) => ({ ...S.makeTrack('video', ''), clips }));
        for (const time of MOMENTS) {
          await quick.add(await paint(over, time));
          Preview.renderFrame(time, { getFrame }, all);
          await whole.add({ films: [], surface: all.canvas });
        }
      }
      const [made, drawn] = await Promise.all([quick.planes(), whole.planes()]);
      const isAlike = (planes: Uint8Array, frame: number): boolean =>
        planes.every((level, i) => Math.abs(level - made[frame][i]) <= ROUNDING);
      return rows.map(({ name }, row) => {
        const first = row * MOMENTS.length;
        const planes = drawn.slice(first, first + MOMENTS.length);
        return { name, planes, differs: !planes.every((frame, i) => isAlike(frame, first + i)) };
      });
    },
    end(): void {
      quick.stop();
      whole.stop();
      for (const film of films) film.close();
    },
  };
}
