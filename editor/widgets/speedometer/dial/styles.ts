// The styles of dials: what each is made of, and the colours and letters that come with it.
import { redraw } from '../../../base/redraw';
import type { TextData } from '../../../model/types';
import type { WidgetClip } from '../../core/types';
import type { SpeedoSettings } from '../types';

/**
 * Used in two ways: applyStyle copies `w` and `t` into the clip once, where the user can change
 * them, while the other fields are looked up through styleOf and can't be set per clip.
 */
export interface DialStyle {
  /**
   * Letters on a face lose their shadow unless the style glows; without a face they keep the
   * shadow of the text.
   */
  face: boolean;
  faceAlpha?: number;
  bezel: boolean;
  /** A reflection over all. */
  glass: boolean;
  /** How far the value reaches, along the scale. */
  progress: 'none' | 'arc' | 'leds';
  needle: 'sport' | 'classic' | 'line';
  /**
   * Gives the numbers and the value a blurred shadow in the accent colour, face or not.
   */
  glow: boolean;
  w: Pick<SpeedoSettings, 'face' | 'accent' | 'needle' | 'red'>;
  t: Partial<TextData>;
}

/**
 * Spread first in each `t`, so that a gradient or outline from the style before is cleared: from
 * minimal to sport, strokeW goes from 2 back to 0. What a style sets after it wins.
 */
const plain = { gradient: '', stroke: '', strokeW: 0, italic: false };

export const STYLES: Record<string, DialStyle> = {
  sport: {
    face: true,
    bezel: true,
    glass: true,
    progress: 'none',
    needle: 'sport',
    glow: false,
    w: { face: '#0d1117', accent: '#ff4d1a', needle: '#ff4d1a', red: '#ff2a2a' },
    t: { ...plain, color: '#ffffff', font: 'Bahnschrift', bold: true },
  },
  classic: {
    face: true,
    bezel: true,
    glass: true,
    progress: 'none',
    needle: 'classic',
    glow: false,
    w: { face: '#f3efe4', accent: '#c3c9d2', needle: '#d11a1a', red: '#d11a1a' },
    t: { ...plain, color: '#1b1d22', font: 'Arial', bold: true },
  },
  neon: {
    face: true,
    faceAlpha: 0.55,
    bezel: false,
    glass: false,
    progress: 'arc',
    needle: 'line',
    glow: true,
    w: { face: '#050a14', accent: '#00e5ff', needle: '#ff2bd6', red: '#ff2bd6' },
    t: { ...plain, color: '#e6fbff', font: 'Audiowide', bold: false },
  },
  minimal: {
    face: false,
    bezel: false,
    glass: false,
    progress: 'arc',
    needle: 'line',
    glow: false,
    w: { face: '#000000', accent: '#ffffff', needle: '#ff3b30', red: '#ff3b30' },
    t: { ...plain, color: '#ffffff', stroke: '#000000', strokeW: 2, font: 'Segoe UI', bold: true },
  },
  racing: {
    face: true,
    bezel: true,
    glass: false,
    progress: 'leds',
    needle: 'sport',
    glow: true,
    w: { face: '#0a0a0a', accent: '#39ff14', needle: '#ffffff', red: '#ff2a2a' },
    t: { ...plain, color: '#ffffff', font: 'Teko', bold: true },
  },
};

export const STYLE_ICO: Record<string, string> = {
  sport: '🏁',
  classic: '🕰️',
  neon: '💠',
  minimal: '◯',
  racing: '🚥',
};

/**
 * An unknown name gives sport. Object.hasOwn keeps inherited names such as 'toString' from passing
 * as styles.
 */
export const styleOf = ({ style }: Pick<SpeedoSettings, 'style'>): DialStyle =>
  Object.hasOwn(STYLES, style) ? STYLES[style] : STYLES.sport;

/** Within an edit. All of it can be changed afterwards, one by one. */
export function applyStyle({ text }: WidgetClip, style: string): void {
  // Unlike styleOf, this has no fallback: an unknown name leaves the clip as it was.
  if (!Object.hasOwn(STYLES, style)) return;
  const { w, t } = STYLES[style];
  // Overwrites the four colours even where the user had picked others. Settings outside `w`, such
  // as the ends of the scale, stay.
  Object.assign(text.widget, { style }, w);
  Object.assign(text, t);
  redraw('panel');
}
