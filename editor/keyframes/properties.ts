// Which properties of a clip can have keys, and how their values are shown.
import { clamp } from '../base/values/numbers';
import { I18N, type TextKey } from '../i18n/i18n';
import { KF } from '../model/keyframes';
import { constantOf, type Property, ROT_MAX, ROT_MIN, setConstant } from '../model/prop-access';
import type { Clip, Keyframe } from '../model/types';

const GROUPS = ['tr', 'mask', 'gauge', 'other'] as const;
type Group = (typeof GROUPS)[number];

interface Meta {
  grp: Group;
  /** The value is shown `k` times as large. */
  k: number;
  u: string;
  /** Decimals. */
  dec: number;
  /** Of the arrow keys, as it is shown. */
  step: number;
  min: number;
  max: number;
}

const PIXELS = { k: 1, u: 'px', dec: 1, step: 1, min: -20_000, max: 20_000 };
const PERCENT = { k: 100, u: '%', dec: 1, step: 1 };
const DEGREES = { k: 1, u: '°', dec: 1, step: 1, min: ROT_MIN, max: ROT_MAX };
const SIZE = { ...PERCENT, min: 0.01, max: 20 };
const MASK_PLACE = { ...PERCENT, step: 0.5, min: -2, max: 3 };
const MASK_SIZE = { ...PERCENT, step: 0.5, min: 0.005, max: 4 };

const META: Record<Property | 'gauge', Meta & { lab: TextKey }> = {
  x: { lab: 'prop.posX', grp: 'tr', ...PIXELS },
  y: { lab: 'prop.posY', grp: 'tr', ...PIXELS },
  scale: { lab: 'prop.scale', grp: 'tr', ...SIZE },
  scaleX: { lab: 'prop.stretchH', grp: 'tr', ...SIZE },
  scaleY: { lab: 'prop.stretchV', grp: 'tr', ...SIZE },
  rotation: { lab: 'prop.rotation', grp: 'tr', ...DEGREES },
  opacity: { lab: 'prop.opacity', grp: 'tr', ...PERCENT, min: 0, max: 1 },
  maskCx: { lab: 'prop.centerX', grp: 'mask', ...MASK_PLACE },
  maskCy: { lab: 'prop.centerY', grp: 'mask', ...MASK_PLACE },
  maskW: { lab: 'prop.width', grp: 'mask', ...MASK_SIZE },
  maskH: { lab: 'prop.height', grp: 'mask', ...MASK_SIZE },
  maskRot: { lab: 'prop.maskRotation', grp: 'mask', ...DEGREES },
  maskFeather: { lab: 'prop.softEdge', grp: 'mask', ...PERCENT, step: 0.2, min: 0, max: 0.5 },
  gauge: { lab: 'widget.manualValue', grp: 'gauge', k: 1, u: '', dec: 1, step: 1, min: -1e6, max: 1e6 },
};

/** Of a property that only a newer version knows. */
const UNKNOWN: Meta = { grp: 'other', k: 1, u: '', dec: 2, step: 0.01, min: -1e9, max: 1e9 };

const isKnown = (p: string): p is keyof typeof META => Object.hasOwn(META, p);

export function meta(p: string, clip?: Clip | null): Meta {
  const known = isKnown(p) ? META[p] : UNKNOWN;
  return p === 'gauge' ? { ...known, u: String(clip?.text?.widget?.unit ?? '') } : known;
}

export const labelOf = (p: string): string => (isKnown(p) ? I18N.t(META[p].lab) : p);

const MASK_PROPERTIES: Record<string, Property[]> = {
  linear: ['maskCy', 'maskH', 'maskRot', 'maskFeather'],
};
for (const type of ['rect', 'circle', 'star'])
  MASK_PROPERTIES[type] = ['maskCx', 'maskCy', 'maskW', 'maskH', 'maskRot', 'maskFeather'];

/** A speedometer whose needle no readings lead. */
function hasFreeNeedle({ text }: Clip): boolean {
  const widget = text?.widget;
  if (widget?.kind !== 'speedo') return false;
  const read = widget.read as { segs?: unknown[] } | null | undefined;
  return widget.source === 'manual' || !read?.segs?.length;
}

/** In the order of the list; a property that the clip no longer has stays while it has keys. */
export function propsFor(clip: Clip): string[] {
  const { type } = clip.mask;
  const offered = new Set<string>([
    ...KF.props,
    ...(Object.hasOwn(MASK_PROPERTIES, type) ? MASK_PROPERTIES[type] : []),
    ...(hasFreeNeedle(clip) ? ['gauge'] : []),
    ...Object.keys(clip.kf ?? {}).filter((p) => KF.has(clip, p)),
  ]);
  const rank = (p: string): number => GROUPS.indexOf(meta(p).grp);
  return [...offered].sort((a, b) => rank(a) - rank(b));
}

export const keys = (clip: Clip, p: string): Keyframe[] => KF._arr(clip, p) ?? [];

/** The value while the property has no keys. */
const baseGet = (clip: Clip, p: string): number =>
  p === 'gauge' ? Number(clip.text?.widget?.manual) || 0 : (constantOf(clip, p as Property) ?? 0);

export function baseSet(clip: Clip, p: string, v: number): void {
  if (p !== 'gauge') setConstant(clip, p as Property, v);
  else if (clip.text?.widget) clip.text.widget.manual = v;
}

/** At a time of the clip. */
export const valueAt = (clip: Clip, p: string, t: number): number => KF.value(clip, p, t, baseGet(clip, p));

export function clampV(p: string, v: number): number {
  const { min, max } = meta(p);
  return clamp(v, min, max);
}
