// Making clips, finding them, and telling their kinds apart.
import { DEFAULT_FPS, uid } from '../../base/values/numbers';
import { endOf } from './clip-span';
import { state } from '../state';
import { isSeen } from '../tracks/tracks';
import type {
  AudioFilters,
  Clip,
  ClipAnimation,
  ClipEntry,
  ClipTransform,
  ClipTransition,
  MediaItem,
} from '../types';

/** Of the user's own label for a clip. */
export const CLIP_NAME_LENGTH = 80;

/** As the clip came; also what a transform without the field means. */
export const NEUTRAL: Readonly<ClipTransform> = {
  x: 0,
  y: 0,
  scale: 1,
  scaleX: 1,
  scaleY: 1,
  rotation: 0,
  opacity: 1,
  flipH: false,
  flipV: false,
};

/** The correction of a picture that has none. */
export const UNCORRECTED = { brightness: 1, contrast: 1, saturate: 1, hue: 0, blur: 0 };

/** A clip's fx, vignette, mask, animation… that is set to something. */
export const isOn = (look?: { type: string }): boolean => (look?.type ?? 'none') !== 'none';

export const noAnimation = (duration = 0.5): ClipAnimation => ({
  type: 'none',
  duration,
  ease: 'auto',
  amount: 1,
});

export const noTransition = (): ClipTransition => ({ type: 'none', duration: 0.6 });

export const noFilters = (): AudioFilters => ({ hum: 0, humHarm: 3, hp: 0, lp: 0, notch: 0, notchQ: 12 });

/**
 * A clip that stands on no track yet. The order of the fields is that of the project file, and their types
 * are what a loaded clip is held to.
 */
export function makeClip(
  media: Pick<MediaItem, 'id' | 'type'> | null,
  start: number,
  duration: number,
): Clip {
  return {
    id: uid(),
    type: media?.type ?? 'text',
    mediaId: media?.id ?? null,
    start,
    duration,
    in: 0,
    speed: 1,
    volume: 1,
    audio: {
      denoise: false,
      gain: 1,
      fadeIn: 0,
      fadeOut: 0,
      filters: noFilters(),
    },
    videoFade: { in: 0, out: 0 },
    detached: false,
    audioOnly: false,
    transform: { ...NEUTRAL },
    effects: { ...UNCORRECTED, sharpen: false, enhance: false, preset: '' },
    grade: { enabled: false, temp: 0, tint: 0, curves: null, lutId: '', lutMix: 1 },
    blend: 'normal',
    fx: { type: 'none', intensity: 0.5 },
    overlayFx: { type: 'none', intensity: 0.5 },
    shadow: { enabled: false, blur: 24, x: 8, y: 8, color: '#000000' },
    vignette: { type: 'none', strength: 0.6 },
    follow: null,
    chroma: { enabled: false, color: '#00ff00', similarity: 0.35, smoothness: 0.1 },
    mask: { type: 'none', invert: false, cx: 0.5, cy: 0.5, w: 0.5, h: 0.5, feather: 0.05, radius: 0 },
    bgRemove: false,
    bgAI: { edge: 1, soft: 1, smooth: true, clean: true },
    stabilized: false,
    stab: null,
    imgBg: { enabled: false, tolerance: 0.12, color: '' },
    freeze: false,
    kf: {},
    animIn: noAnimation(),
    animOut: noAnimation(),
    transition: noTransition(),
    text: null,
    children: null,
  };
}

export const isCompound = (clip: Clip): clip is Clip & { children: Clip[] } => Array.isArray(clip.children);

/** Also one that was made a compound clip. */
export const isCensor = (clip: Clip): boolean =>
  isCompound(clip) ? clip.children.every(isCensor) : clip.type === 'censor';

/** Clips inside compound clips aren't found; `everyClip` walks them too. */
export function findClip(id: string): ClipEntry | null {
  for (const track of state.project.tracks) {
    const clip = track.clips.find((clip) => clip.id === id);
    if (clip) return { clip, track };
  }
  return null;
}

export const mediaById = (id: string | null): MediaItem | undefined =>
  state.media.find((item) => item.id === id);

/**
 * In bytes, 0 while it isn't known. Tells another film of the same name: the file's time is another one in each copy of
 * the project.
 */
export function fileSize(mediaId: string | null): number {
  const { path = '', missing, _key = '' } = mediaById(mediaId) ?? {};
  return (!missing && Number.parseInt(_key.slice(path.length + 1))) || 0;
}

/** The end of the last clip, hidden and muted tracks included. */
export function totalDuration(): number {
  let end = 0;
  for (const track of state.project.tracks) {
    for (const clip of track.clips) end = Math.max(end, endOf(clip));
  }
  return end;
}

/** In frames: clips that end so near to each other were meant to end together. */
const TOGETHER = 1.5;

/**
 * Until when the film shows new pictures. Where the lowest ends a frame before the others, or before the sound, the film
 * would else end with a black frame.
 */
export function pictureEnd(): number {
  const { fps, tracks } = state.project;
  const end = totalDuration();
  const soon = end - TOGETHER / (fps || DEFAULT_FPS);
  const last = tracks.filter(isSeen).flatMap(({ clips }) => clips.filter((clip) => endOf(clip) > soon));
  const begun = Math.max(...last.map(({ start }) => start));
  return Math.min(end, ...last.map(endOf).filter((time) => time > begun));
}
