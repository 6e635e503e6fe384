// Turns a clip's filter preset and colour corrections into one filter of the drawing surface.
import type { Clip } from '../../model/types';
import { presetById } from './presets';

/** Nothing is left to be seen; a damaged clip that wants more would stop the window for seconds. */
const MOST_BLUR = 1000;

/**
 * "none", or the preset, the user's corrections of its result, and a named filter as the last step. Blurs count in
 * project pixels.
 */
export function buildFilter({ effects }: Pick<Clip, 'effects'>): string {
  const { preset, brightness, contrast, saturate, hue, blur, sharpen, enhance } = effects;
  const steps = [
    presetById(preset)?.filter,
    brightness !== 1 && `brightness(${brightness})`,
    contrast !== 1 && `contrast(${contrast})`,
    saturate !== 1 && `saturate(${saturate})`,
    hue !== 0 && `hue-rotate(${hue}deg)`,
    blur > 0 && `blur(${Math.min(blur, MOST_BLUR)}px)`,
    // Enhancing sharpens too.
    enhance ? 'url(#f-enhance)' : sharpen && 'url(#f-sharpen)',
  ];
  return steps.filter(Boolean).join(' ') || 'none';
}
