// What a progress widget can be set to.
import { readColour } from '../../base/values/colours';
import { clamp } from '../../base/values/numbers';
import { readSettings } from '../core/kinds';
import type { WidgetSettings } from '../core/types';

/** The styles in the order of lists. */
export const PROG_ICO = {
  ring: '⭕',
  number: '🔢',
  pie: '🥧',
  barH: '▬',
  barV: '▮',
  semi: '◠',
  liquid: '💧',
  segments: '▦',
  battery: '🔋',
  dots: '⚫',
  steps: '🪜',
  stripes: '🚧',
  radial: '✳️',
  scrub: '▶️',
};
export type ProgressStyle = keyof typeof PROG_ICO;
export const PROG_STYLES = Object.keys(PROG_ICO) as ProgressStyle[];

/** These have a length, and a choice of places for the number. */
export const PROG_LINEAR: readonly string[] = [
  'barH',
  'barV',
  'segments',
  'dots',
  'steps',
  'stripes',
  'scrub',
];

/** These consist of pieces that are counted. */
export const PROG_COUNT: readonly string[] = ['segments', 'dots', 'steps', 'radial'];

export const progressDefaults = () => ({
  style: 'ring',
  /** Where 0 % and 100 % stand, in seconds from the clip's start; null: the clip's end. */
  startAt: 0,
  stopAt: null as number | null,
  reverse: false,
  ease: 'linear',
  showNum: true,
  decimals: 0,
  decSep: '.',
  /** Of the linear styles: "auto", "end", "above" or "inside". */
  numPos: 'auto',
  label: '',
  /** Where the label of the style "number" stands. */
  labelPos: 'below',
  color: '#00d5b0',
  /** Where the colours end; empty: one colour. */
  color2: '',
  track: '#ffffff',
  trackAlpha: 0.22,
  /** Share of the radius or of the size of the text. */
  thick: 0.22,
  /** Sizes of the text. */
  len: 7,
  count: 10,
  round: true,
  glow: false,
  /** The battery is red, yellow or green. */
  autoColor: true,
});
export type ProgressSettings = ReturnType<typeof progressDefaults>;

/** Held to what can be drawn. */
export function readProgress(stored: WidgetSettings): ProgressSettings {
  const missing = progressDefaults();
  const w = readSettings(missing, stored);
  return {
    ...w,
    style: w.style || missing.style,
    numPos: w.numPos || missing.numPos,
    label: w.label.trim(),
    decimals: clamp(Math.round(w.decimals), 0, 2),
    color: readColour(w.color, missing.color),
    color2: readColour(w.color2, ''),
    track: readColour(w.track, missing.track),
    thick: clamp(w.thick || missing.thick, 0.03, 0.8),
    len: clamp(w.len || missing.len, 1, 60),
    count: Math.round(w.count),
  };
}
