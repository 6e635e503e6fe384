// What the next screen recording will be like: size, frame rate and bit rate, from the choices of the last one.
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';
import { clamp } from '../../base/values/numbers';

const KEY = 'zx-screenrec';
const RES_LIST = ['native', '2160', '1440', '1080', '720'] as const;
const FPS_LIST = [24, 30, 60] as const;
const HINTS = ['detail', 'motion'] as const;
/** Bits for each pixel of each frame, and the quality of a conversion on the x264 scale. */
export const QUALITY = {
  normal: { bpp: 0.1, crf: 18 },
  high: { bpp: 0.2, crf: 15 },
  max: { bpp: 0.35, crf: 12 },
};
/** Below, text smears; above, the disk may not keep up. */
const BITRATE = { min: 6_000_000, max: 150_000_000 };

export interface RecordingOptions {
  /** As large as what is captured, or with so many lines. */
  res: (typeof RES_LIST)[number];
  fps: number;
  quality: keyof typeof QUALITY;
  /** What the capture keeps when it can't keep both: sharp text, or every movement. */
  hint: (typeof HINTS)[number];
  /** The narration is recorded too. */
  mic: boolean;
  /** The computer's own sound is recorded too. */
  sys: boolean;
}

export interface Size {
  w: number;
  h: number;
}

const DEFAULTS: RecordingOptions = {
  res: 'native',
  fps: 30,
  quality: 'high',
  hint: 'detail',
  mic: false,
  sys: true,
};

/** The stored choices, each one that isn't known replaced by the usual. */
export function prefs(): RecordingOptions {
  const stored = (storedJson(KEY) ?? {}) as Partial<Record<keyof RecordingOptions, unknown>>;
  const quality = String(stored.quality);
  return {
    res: RES_LIST.find((res) => res === String(stored.res)) ?? DEFAULTS.res,
    fps: FPS_LIST.find((fps) => fps === Number.parseInt(String(stored.fps), 10)) ?? DEFAULTS.fps,
    quality: Object.hasOwn(QUALITY, quality) ? (quality as RecordingOptions['quality']) : DEFAULTS.quality,
    hint: HINTS.find((hint) => hint === stored.hint) ?? DEFAULTS.hint,
    mic: Boolean(stored.mic),
    sys: Boolean(stored.sys ?? DEFAULTS.sys),
  };
}

export const savePrefs = ({ res, fps, quality, hint, mic, sys }: RecordingOptions): void =>
  settings.setItem(KEY, JSON.stringify({ res, fps, quality, hint, mic, sys }));

/** H.264 takes no others. */
export const evenSize = ({ w, h }: Size): Size => ({ w: w - (w % 2), h: h - (h % 2) });

/** Physical pixels. */
export function screenSize(): Size {
  const ratio = window.devicePixelRatio || 1;
  return evenSize({
    w: Math.round((window.screen.width || 1920) * ratio),
    h: Math.round((window.screen.height || 1080) * ratio),
  });
}

/** Bit/s. Unknown sizes, rates and qualities count as the usual ones. */
export function bitrate(w: number, h: number, fps: number, quality: RecordingOptions['quality']): number {
  const { bpp } = Object.hasOwn(QUALITY, quality) ? QUALITY[quality] : QUALITY.high;
  return Math.round(clamp((w || 1920) * (h || 1080) * (fps || 30) * bpp, BITRATE.min, BITRATE.max));
}

/** `source` is what is captured, where that is known: a window may have any proportions. */
export function recordingSize({ res }: Pick<RecordingOptions, 'res'>, source = screenSize()): Size {
  const h = res === 'native' ? source.h : Number(res);
  return evenSize({ w: Math.round((h * source.w) / source.h), h });
}
