// The registers by which other areas bring their own kinds of picture into the frame.
import type { Clip, ClipType, TimelineTrack } from '../model/types';
import { masking } from './masks/masks';
import type { Ctx, Drawable, FrameProvider, ImageStage, Pixels, PlacedAt } from './types';

/** Draws a clip that fills its own place in the frame, like a background or a text. */
export interface Painter {
  /** `alpha` holds opacity, fades and animations; `placed` motion effects and animations too. */
  draw(g: Ctx, clip: Clip, W: number, H: number, alpha: number, placed: AnimatedPlace): void;
  /** All pixels of the surface that `draw` may touch; null when these aren't known. */
  pixels?(g: Ctx, clip: Clip, W: number, H: number, placed: AnimatedPlace): Pixels | null;
  /** The box of a text for its particles, in project pixels from the top left corner. */
  box?(clip: Clip, time: number, W: number, H: number, g: Ctx): ClipBox | null;
}

export interface ClipBox {
  cx: number;
  cy: number;
  w: number;
  h: number;
  /** Degrees. */
  rot: number;
}

export interface AnimatedPlace extends PlacedAt {
  /** Stretch by the animation; a negative value mirrors. */
  sx: number;
  sy: number;
  /** Seconds since the clip's start; absent: its still look. */
  tl?: number;
}

export const painters = new Map<ClipType, Painter>();

/** The source picture of a clip that has no media, like a shape. */
export interface MadePicture {
  picture: Drawable;
  /** Pixels on every side for outlines and glow: what lies between them is fitted into the frame. */
  margin: number;
}

/** What canvases show that stay as they are for many frames: what is made from them is kept while that is the same. */
export const contents = new WeakMap<Drawable, string>();

/** Null leaves the clip out. */
type SourceMaker = (clip: Clip, time: number) => MadePicture | null;
export const sources = new Map<ClipType, SourceMaker>();

/** Whether a clip without media looks as in the moment before, wherever it stands: a film then needn't draw it again. */
export const standing = new Map<ClipType, (clip: Clip, time: number) => boolean>();

/** Composes a whole clip of its own kind out of layers, and says which clips these are. */
interface LayeredKind {
  draw(
    g: Ctx,
    clip: Clip,
    track: TimelineTrack,
    time: number,
    provider: FrameProvider,
    W: number,
    H: number,
    extraAlpha: number,
  ): void;
  /** Around what is seen of the clip at rest; `g` measures texts. */
  box(clip: Clip, time: number, g: Ctx): ClipBox;
  /** Of the picture that its layers make up, in pixels of its own. */
  size(clip: Clip): { w: number; h: number };
  /** The films inside it, as long as the clip itself. */
  slotChildren(clip: Clip): Clip[];
  /** Lets go of what was kept for clips that are gone. */
  forget(isLive: (clipId: string) => boolean): void;
}
export const layered = new Map<ClipType, LayeredKind>();

const absent: ImageStage = { actsOn: () => false, change: () => null };

/** In the order in which they run. "keying" is the chroma key, "people" removes the background behind them. */
export const stages: Record<'flatBackground' | 'keying' | 'people' | 'grade' | 'mask', ImageStage> = {
  flatBackground: absent,
  keying: absent,
  people: absent,
  grade: absent,
  mask: masking,
};

/** All that is done to the pixels of the clip's picture. */
export const stagesOf = (clip: Clip): ImageStage[] =>
  Object.values(stages).filter((stage) => stage.actsOn(clip));

/** Drawn over the frame in the preview only, like the handles of selected clips. */
export const overlays: ((g: Ctx, time: number, W: number, H: number) => void)[] = [];

/** What the preview leaves out for a while; the film never does. */
export const hidden = {
  /** Set by whoever hides a clip while something is picked in the preview. */
  clipId: '',
  /** Set while an export runs. */
  overlays: false,
  /** A title whose words are typed: without its movements and fades it shows them at any time. */
  movesOf: '',
};
