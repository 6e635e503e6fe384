// The frame of a project (ratio, frame rate, export height), and what new projects start with.
import { settings } from '../base/settings/settings';
import { storedJson } from '../base/settings/stored-json';
import { state } from './state';

export const DEFAULTS_KEY = 'zx-project-defaults';
export const RATIOS = ['16:9', '9:16', '1:1', '4:3'] as const;
const FPS_LIST = [24, 25, 30, 60] as const;
export const RES_LIST = [720, 1080, 1440, 2160] as const;
const DEFAULT_RES = 2160;

type Ratio = (typeof RATIOS)[number];

/** Project pixels, whatever the export's height. */
const CANVAS_SIZES: Record<Ratio, { w: number; h: number }> = {
  '16:9': { w: 1920, h: 1080 },
  '9:16': { w: 1080, h: 1920 },
  '1:1': { w: 1080, h: 1080 },
  '4:3': { w: 1440, h: 1080 },
};

function oneOf<T extends string | number>(list: readonly T[], value: unknown, fallback: T): T {
  return list.find((item) => item === value) ?? fallback;
}

const wholeNumber = (value: unknown): number => Number.parseInt(String(value), 10);

export function saveDefaults(ratio: string, fps: number, res: number): void {
  settings.setItem(DEFAULTS_KEY, JSON.stringify({ ratio, fps, res }));
}

export function loadDefaults(): { ratio: Ratio; fps: number; res: number } {
  const stored = storedJson(DEFAULTS_KEY) as Partial<Record<'ratio' | 'fps' | 'res', unknown>> | null;
  return {
    ratio: oneOf(RATIOS, stored?.ratio, '16:9'),
    fps: oneOf(FPS_LIST, wholeNumber(stored?.fps), 30),
    res: oneOf(RES_LIST, wholeNumber(stored?.res), DEFAULT_RES),
  };
}

/** The size in which everything is placed and drawn, in project pixels. */
export function canvasSize(): { w: number; h: number } {
  return { ...CANVAS_SIZES[oneOf(RATIOS, state.project.ratio, '16:9')] };
}

/** Lines of the exported film. */
export const projectRes = (): number => oneOf(RES_LIST, wholeNumber(state.project.res), DEFAULT_RES);
