// The values of a clip that keyframes can move: each has keys, or stands still in the clip's transform or mask.
import { clamp } from '../base/values/numbers';
import { NEUTRAL } from './clips/clips';
import { KF } from './keyframes';
import type { Clip, ClipMask, ClipTransform } from './types';

/** The mask's field for each of its animated properties. */
export const MASK_FIELD = {
  maskCx: 'cx',
  maskCy: 'cy',
  maskW: 'w',
  maskH: 'h',
  maskFeather: 'feather',
  maskRot: 'rotation',
} as const satisfies Record<string, keyof ClipMask>;

export type MaskProperty = keyof typeof MASK_FIELD;
export type TransformProperty = (typeof KF.props)[number];
export type Property = MaskProperty | TransformProperty;

/** Degrees by which a clip can be turned: more than one turn, for keyframes. */
export const ROT_MIN = -720;
export const ROT_MAX = 720;

/** How small and large it can be made on the picture. */
export const SCALE_MIN = 0.05;
export const SCALE_MAX = 8;

const isOfMask = (property: Property): property is MaskProperty => Object.hasOwn(MASK_FIELD, property);

/** The clip's own seconds at a time of the timeline, within the clip. */
export const localTime = (clip: Clip, time: number): number => clamp(time - clip.start, 0, clip.duration);

/** The value while the property has no keys. */
export const constantOf = (clip: Clip, property: Property): number =>
  isOfMask(property)
    ? (clip.mask[MASK_FIELD[property]] ?? 0)
    : ((clip.transform as ClipTransform | undefined)?.[property] ?? NEUTRAL[property]);

export function setConstant(clip: Clip, property: Property, value: number): void {
  if (isOfMask(property)) clip.mask[MASK_FIELD[property]] = value;
  else clip.transform[property] = value;
}

/** `time` in seconds of the timeline, here and below. */
export const readProp = (clip: Clip, property: Property, time: number): number =>
  KF.value(clip, property, localTime(clip, time), constantOf(clip, property));

/** Into a key where the property has any, else for the whole clip. */
export function writeProp(clip: Clip, property: Property, value: number, time: number): void {
  if (KF.has(clip, property)) KF.set(clip, property, localTime(clip, time), value);
  else setConstant(clip, property, value);
}
