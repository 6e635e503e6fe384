// The records that pass between the stages of drawing a frame.
import type { Clip, MediaItem, TimelineTrack } from '../model/types';

export type Ctx = CanvasRenderingContext2D;

/** A part of a surface. */
export type Pixels = [x: number, y: number, w: number, h: number];

/** A picture of a clip's source; `sizeOf` tells its pixels. */
export type Drawable =
  | HTMLVideoElement
  | HTMLImageElement
  | HTMLCanvasElement
  | OffscreenCanvas
  | ImageBitmap
  | VideoFrame;

/** What a provider tells of a clip whose media isn't in the project's library. */
export type ForeignMedia = Pick<MediaItem, 'id' | 'type' | 'width' | 'height'>;

/** Supplies the source pictures of a frame: the players in the editor, exact frames in the export. */
export interface FrameProvider {
  /** `time` in seconds of the timeline; null when no picture is ready. */
  getFrame(clip: Clip, media: ForeignMedia, time: number): Drawable | null;
  mediaFor?(clip: Clip): ForeignMedia | null;
}

/** What a stage may ask about the picture that it works on. */
export interface StageInput {
  clip: Clip;
  media: ForeignMedia | MediaItem | null;
  time: number;
  sw: number;
  sh: number;
  /** Of its width and height: with that many pixels it would still be drawn as sharp. */
  enough: number;
}

/** Something that is done to every pixel of a clip's picture. */
export interface ImageStage {
  /** Whether it does anything to this clip. A film that no stage acts on may get round the drawing. */
  actsOn(clip: Clip): boolean;
  /** The changed picture; null when it can't be changed, or not yet. */
  change(source: Drawable, input: StageInput): Drawable | null;
  /** What was opaque stays so. */
  keepsOpaque?: true;
  /** Gets ready to change exactly this picture. The film waits for it. */
  prepare?(clip: Clip, source: Drawable, sw: number, sh: number, second: number): Promise<unknown>;
}

/** Where a clip lies at a time; keyframes and following are worked in. Lengths in project pixels. */
export interface PlacedAt {
  x: number;
  y: number;
  scale: number;
  scaleX: number;
  scaleY: number;
  /** Degrees, clockwise. */
  rotation: number;
  /** 0..1 */
  opacity: number;
}

/** What a motion effect adds to a clip's place; project pixels and degrees. */
export interface MotionState {
  dx: number;
  dy: number;
  rot: number;
  scale: number;
  alpha: number;
}

/** What the entrance and exit animations add; the scales may be negative, which mirrors the clip. */
export interface AnimState extends MotionState {
  scaleX: number;
  scaleY: number;
  /** Project pixels. */
  blur: number;
  bright: number;
}

/** The picture below a surface that is composed apart, and where it lies there. */
export interface Under {
  surface: HTMLCanvasElement;
  /** From pixels of the part composed apart to those of `surface`. */
  toSurface: DOMMatrix;
}

/** A clip that ends and the one that its transition leads into. */
export type TransitionPair = {
  a: Clip;
  aTrack: TimelineTrack;
  b: Clip;
  bTrack: TimelineTrack;
  /** Seconds that the transition lasts, counted from the start of `b`. */
  d: number;
} & (
  | { /** Progress, 0..1 without 1. */ p: number; hold?: undefined }
  | { /** The time lies in the gap between the two. */ hold: true; p?: undefined }
);
