// What a magnifier can be set to, and its shape.
import { clamp, radians } from '../../base/values/numbers';
import { readColour } from '../../base/values/colours';
import { I18N } from '../../i18n/i18n';
import { readSettings } from '../core/kinds';
import type { WidgetSettings } from '../core/types';

export const ZOOM_MAX = 8;

export const lensDefaults = () => ({
  zoom: 2.5,
  /** "under": what lies under the lens; "point": the spot that was chosen. */
  source: 'under',
  /** The spot, in halves of the frame from its middle. */
  tx: 0,
  ty: 0,
  /** px */
  radius: 170,
  shape: 'circle',
  ringColor: '#ffffff',
  /** Of the radius. */
  ringW: 0.045,
  edge: true,
  shadow: true,
  glass: true,
  handle: false,
  /** Degrees here and below: 0 right, 90 down. */
  handleAng: 45,
  handleColor: '#2b2b2b',
  /** How dark the rest of the frame is. */
  dim: 0,
  showSrc: true,
  label: I18N.t('widget.lensLabelDef'),
  arrow: true,
  callAng: 315,
  /** Of the radius. */
  callLen: 0.9,
  arrowW: 0.05,
  /** Empty: the ring's colour. */
  arrowColor: '',
});
export type Lens = ReturnType<typeof lensDefaults>;

export function readLens(w: WidgetSettings): Lens {
  const missing = lensDefaults();
  const read = readSettings(missing, w);
  return {
    ...read,
    zoom: clamp(read.zoom || 1, 1, ZOOM_MAX),
    radius: clamp(read.radius || 170, 20, 1200),
    ringW: clamp(read.ringW, 0, 0.25),
    dim: clamp(read.dim, 0, 0.9),
    ringColor: readColour(read.ringColor, missing.ringColor),
    handleColor: readColour(read.handleColor, missing.handleColor),
    label: read.label.trim(),
    callLen: clamp(read.callLen || 0.9, 0.15, 4),
    arrowW: clamp(read.arrowW, 0.01, 0.12),
  };
}

/** Less only rings the place. */
export const magnifies = ({ zoom }: Pick<Lens, 'zoom'>): boolean => zoom > 1.01;

/** Half sizes and the corners' radius, in px. */
export interface LensShape {
  hx: number;
  hy: number;
  r: number;
  isCircle: boolean;
}

export const SHAPE_ICO = { circle: '◯', rounded: '▢', wide: '▭' };

export function dims({ shape, radius: R }: Lens): LensShape {
  if (shape === 'wide') return { hx: 1.45 * R, hy: 0.82 * R, r: 0.14 * R, isCircle: false };
  if (shape === 'rounded') return { hx: R, hy: R, r: 0.2 * R, isCircle: false };
  return { hx: R, hy: R, r: R, isCircle: true };
}

export const unit = (degrees: number): [x: number, y: number] => [
  Math.cos(radians(degrees)),
  Math.sin(radians(degrees)),
];

/** From the middle to the edge in a direction. */
export function edgeAt({ hx, hy, isCircle }: LensShape, [ux, uy]: [number, number]): number {
  if (isCircle) return hx;
  const side = (half: number, u: number): number => (Math.abs(u) > 1e-6 ? half / Math.abs(u) : Infinity);
  return Math.min(side(hx, ux), side(hy, uy));
}
