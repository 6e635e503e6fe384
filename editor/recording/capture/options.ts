// What the next screen recording will be like: size, frame rate and bit rate, from the choices of the last one.
import { storedJson } from '../../base/settings/stored-json';
import { U } from '../../base/u';

const KEY = 'zx-screenrec';
const FPS_LIST = [24, 30, 60];
const HINTS = ['detail', 'motion'] as const;
/** Bits for each pixel of each frame. */
const QUALITY_BPP = { normal: 0.1, high: 0.2, max: 0.35 };
const BITRATE = { min: 6_000_000, max: 150_000_000 };

export interface RecordingOptions {
  /** Of the whole screen, or lines of a 16:9 picture. */
  res: string;
  fps: number;
  quality: keyof typeof QUALITY_BPP;
  /** What the capture keeps when it can't keep both: sharp text, or every movement. */
  hint: (typeof HINTS)[number];
  /** The narration is recorded too. */
  mic: boolean;
  /** The computer's own sound is recorded too. */
  sys: boolean;
}

/** The stored choices, each one that isn't known replaced by the usual. */
export function prefs(): RecordingOptions {
  const stored = (storedJson(KEY) ?? {}) as Partial<Record<keyof RecordingOptions, unknown>>;
  const quality = String(stored.quality);
  return {
    res: Number(stored.res) > 0 ? String(stored.res) : 'native',
    fps: FPS_LIST.find((fps) => fps === Number.parseInt(String(stored.fps), 10)) ?? 30,
    quality: Object.hasOwn(QUALITY_BPP, quality) ? (quality as RecordingOptions['quality']) : 'high',
    hint: HINTS.find((hint) => hint === stored.hint) ?? 'detail',
    mic: Boolean(stored.mic),
    sys: Boolean(stored.sys ?? true),
  };
}

/** Physical pixels. */
export function screenSize(): { w: number; h: number } {
  const ratio = window.devicePixelRatio || 1;
  return {
    w: Math.round((window.screen.width || 1920) * ratio),
    h: Math.round((window.screen.height || 1080) * ratio),
  };
}

/** Bit/s. */
export const bitrate = (w: number, h: number, fps: number, quality: RecordingOptions['quality']): number =>
  Math.round(U.clamp(w * h * fps * QUALITY_BPP[quality], BITRATE.min, BITRATE.max));

export function recordingSize({ res }: RecordingOptions): { w: number; h: number } {
  if (res === 'native') return screenSize();
  const h = Number(res);
  return { w: Math.round((h * 16) / 9), h };
}
