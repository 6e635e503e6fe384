// All that the parts of a dial are drawn from.
import { TextClips } from '../../../text/text-clips';
import type { PaintOptions, WidgetText } from '../../core/types';
import { settingsOf } from '../settings';
import type { SpeedoSettings } from '../types';
import { angleOf, type Scale, scaleOf } from './scale';
import { type DialStyle, styleOf } from './styles';

// Lengths without a unit are multiples of the dial's radius, here and in all its parts.
const RIM = 0.86;
const RIM_WITHOUT_BEZEL = 0.93;
const LEDS = 0.13;

export interface Dial {
  t: WidgetText;
  w: SpeedoSettings;
  /** The same for dials that look the same, whatever they show. */
  key: string;
  style: DialStyle;
  scale: Scale;
  /** px */
  R: number;
  /** Where the scale runs, and how far within it the ticks begin. */
  rim: number;
  inset: number;
  /** The colour of ticks and numbers. */
  ink: string;
  /** Null: there is nothing to show. */
  value: number | null;
  /** Of the needle, in radians. */
  angle: number;
  options: PaintOptions;
}

/** px; the size of the letters gives that of the dial. */
export const radius = ({ size }: Pick<WidgetText, 'size'>): number =>
  Math.max(10, 2.2 * (Number(size) || 80));

function keyOf(t: WidgetText, w: SpeedoSettings): string {
  const { read: _read, learned: _learned, manual: _manual, smooth: _smooth, ...look } = w;
  return JSON.stringify([{ ...t, content: '', x: 0, y: 0, widget: null }, look, TextClips.fontsReady]);
}

export function dialOf(t: WidgetText, value: number | null, options: PaintOptions): Dial {
  const w = settingsOf(t.widget);
  const style = styleOf(w);
  const scale = scaleOf(w);
  const shown = Number.isFinite(value) ? value : null;
  return {
    t,
    w,
    key: keyOf(t, w),
    style,
    scale,
    R: radius(t),
    rim: style.bezel ? RIM : RIM_WITHOUT_BEZEL,
    inset: style.progress === 'leds' ? LEDS : 0,
    ink: t.color || '#ffffff',
    value: shown,
    angle: angleOf(scale, shown ?? scale.lo),
    options,
  };
}
