// What contact sheets are made of: the pictures of the films, and sheets that show looks on them.
import { S } from '../../../editor/model/s';
import type { Clip, Project } from '../../../editor/model/types';
import { Preview } from '../../../editor/preview/preview';
import type { Ctx, FrameProvider } from '../../../editor/preview/types';
import { PICTURES } from '../pictures';
import { library } from './library';

export interface Sheet {
  looks: readonly string[];
  /** Seconds, the progress of a transition or the strength of a mask; a column each. */
  moments: number[];
  /** Of the frame in project pixels, instead of 1920 × 1080. */
  frame?: [width: number, height: number];
  /** Of each picture, against those of other sheets: fine looks need more room. */
  size?: number;
  draw(g: Ctx, look: string, moment: number): void;
}

export const W = 1920;
export const H = 1080;
export const SECONDS = 4;

export const provider: FrameProvider = {
  mediaFor: ({ mediaId }) => ({ id: mediaId!, type: 'image', width: W, height: H }),
  getFrame: ({ mediaId }) => PICTURES.get(mediaId!)!,
};

export const placed = (changes: Partial<Clip['transform']>): Pick<Clip, 'transform'> => ({
  transform: { ...clip('').transform, ...changes },
});

export const clip = (picture: string, start = 0): Clip =>
  S.makeClip({ id: picture, type: 'image' }, start, SECONDS);

/** The first one covers the others. */
export function drawFilm(g: Ctx, time: number, clips: Clip[], changes: Partial<Project> = {}): void {
  S.newProject();
  S.media = library;
  Object.assign(S.project, changes);
  S.project.tracks = clips.map((clip) => ({ ...S.makeTrack('video', ''), clips: [clip] }));
  Preview.renderFrame(time, provider, g);
}

/** A clip with each look in turn, over another picture. */
export const onClip = (
  looks: readonly string[],
  moments: number[],
  change: (look: string) => Partial<Clip>,
): Sheet => ({
  looks,
  moments,
  draw: (g, look, time) => drawFilm(g, time, [{ ...clip('day'), ...change(look) }, clip('night')]),
});

export const ids = (rows: readonly { id: string }[]): string[] => rows.map(({ id }) => id);

/**
 * New elements with each look over a bright film and, from the fourth second on, over a dark one; the first one covers
 * the others. `upright` is the frame of a phone.
 */
export const overFilms = (
  looks: readonly string[],
  moments: number[],
  element: (look: string) => Partial<Clip> | Partial<Clip>[],
  upright = false,
): Sheet => ({
  looks,
  moments,
  ...(upright && { frame: [H, W], size: 0.6 }),
  draw(g, look, time) {
    S.newProject();
    S.media = library;
    S.project.ratio = upright ? '9:16' : '16:9';
    const films = [clip('day'), clip('night', SECONDS)].map((film) =>
      upright ? { ...film, ...placed({ scale: (W / H) ** 2 }) } : film,
    );
    const elements = [element(look)]
      .flat()
      .map((element) => films.map(({ start }) => ({ ...clip(look, start), ...element })));
    S.project.tracks = [...elements, films].map((clips) => ({ ...S.makeTrack('video', ''), clips }));
    Preview.renderFrame(time, provider, g);
  },
});
