// What a text record consists of, and how a new one is made from a preset.
import { I18N } from '../i18n/i18n';
import type { TextData } from '../model/types';
import type { Light, Reveal, TextPreset } from './types';

/** The fields that make up a look: a style sets them all, and leaves the words and their place alone. */
export const STYLE_KEYS = [
  'font',
  'size',
  'color',
  'stroke',
  'strokeW',
  'bold',
  'italic',
  'bg',
  'align',
  'shadow',
  'shadowColor',
  'shadowBlur',
  'shadowY',
  'letterSpacing',
  'lineHeight',
  'uppercase',
  'gradient',
  'gradMid',
  'skew',
  'stroke2',
  'stroke2W',
  'extrude',
  'extrudeColor',
  'extrudeAngle',
  'bgShape',
  'bgPad',
  'reveal',
  'light',
] as const satisfies (keyof TextData)[];

/** The letter animations in the order of lists; the last two run through the whole clip. */
export const REVEAL_ICO = {
  none: '⭕',
  typewriter: '⌨️',
  letters: '🎈',
  drop: '⬇️',
  rise: '⬆️',
  words: '💬',
  spin: '🌀',
  flicker: '💡',
  wipe: '🧹',
  wave: '🌊',
  glitch: '📺',
};
export const LIGHT_ICO = {
  none: '⭕',
  glow: '🔆',
  shine: '✨',
  both: '🌟',
};
export const BG_SHAPE_ICO = {
  box: '⬛',
  round: '🔲',
  pill: '💊',
  slant: '📐',
  tag: '🏷️',
  brush: '🖌️',
};

export const noReveal = (): Reveal => ({ type: 'none', duration: 1, out: false });
export const noLight = (): Light => ({ type: 'none', color: '', period: 2.4 });

/** A complete record; the preset's `y` counts, its `x` doesn't. */
export function makeTextData(preset: Partial<TextPreset>): TextData {
  return {
    content: preset.textKey ? I18N.t(preset.textKey) : (preset.text ?? ''),
    font: preset.font || 'Arial',
    size: preset.size || 60,
    color: preset.color || '#ffffff',
    stroke: preset.stroke ?? '',
    strokeW: preset.strokeW ?? 0,
    bold: preset.bold ?? false,
    italic: preset.italic ?? false,
    bg: preset.bg || '',
    align: preset.align || 'center',
    x: 0,
    y: preset.y || 0,
    shadow: preset.shadow ?? true,
    shadowColor: preset.shadowColor || '#000000',
    shadowBlur: preset.shadowBlur ?? 0.12,
    shadowY: preset.shadowY ?? 0.06,
    letterSpacing: preset.letterSpacing ?? 0,
    lineHeight: preset.lineHeight ?? 1.2,
    uppercase: preset.uppercase ?? false,
    gradient: preset.gradient || '',
    gradMid: preset.gradMid || '',
    skew: preset.skew || 0,
    stroke2: preset.stroke2 || '',
    stroke2W: preset.stroke2W || 0,
    extrude: preset.extrude || 0,
    extrudeColor: preset.extrudeColor || '#000000',
    extrudeAngle: preset.extrudeAngle ?? 45,
    bgShape: preset.bgShape || 'box',
    bgPad: preset.bgPad ?? null,
    reveal: preset.reveal ? { ...preset.reveal } : noReveal(),
    light: { ...noLight(), ...preset.light },
    _preset: preset.id,
  };
}
