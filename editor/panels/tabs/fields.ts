// Controls for the fields of a clip's records, like its shadow's colour or its brightness.
import { I18N, type TextKey } from '../../i18n/i18n';
import { KF } from '../../model/keyframes';
import { constantOf, readProp, writeProp, type Property } from '../../model/prop-access';
import type { Clip } from '../../model/types';
import { keyTime } from '../../playback/key-time';
import { _color } from '../kit/colour';
import { inEach } from '../kit/run-set';
import { _check } from '../kit/simple';
import { _slider } from '../kit/slider';

export type Steps = readonly [min: number, max: number, step: number];
export type Format = (value: number) => string;

/** The fields of a record that hold such values. */
export type FieldsOf<R, Value> = { [Field in keyof R]-?: R[Field] extends Value ? Field : never }[keyof R];

/** `record` is asked each time: others may put a new one in its place. */
export function numberField<R extends object>(
  section: HTMLElement,
  label: TextKey,
  [min, max, step]: Steps,
  record: () => R,
  field: FieldsOf<R, number>,
  fmt?: Format,
): HTMLInputElement {
  const get = (): number => record()[field] as number;
  const set = (value: number): void => void Object.assign(record(), { [field]: value });
  return _slider(section, I18N.t(label), min, max, step, get, set, fmt);
}

export function switchField<R extends object>(
  section: HTMLElement,
  label: TextKey,
  record: () => R,
  field: FieldsOf<R, boolean>,
): HTMLInputElement {
  const set = (on: boolean): void => void Object.assign(record(), { [field]: on });
  return _check(section, I18N.t(label), () => record()[field], set);
}

export function colourField<R extends object>(
  section: HTMLElement,
  label: TextKey,
  record: () => R,
  field: FieldsOf<R, string>,
): HTMLInputElement {
  const set = (colour: string): void => void Object.assign(record(), { [field]: colour });
  return _color(section, I18N.t(label), () => record()[field] as string, set);
}

/** A value that keyframes can move: at the playhead while it has keys, else for the whole clip. */
export function keyedField(
  section: HTMLElement,
  label: TextKey,
  [min, max, step]: Steps,
  clip: Clip,
  prop: Property,
  fmt: Format,
): HTMLInputElement {
  const get = (): number => readProp(clip, prop, keyTime());
  const set = (value: number): void => {
    // Records of old projects lack some fields, and the change would pass them by.
    inEach((each) => {
      if (!KF.has(each, prop)) writeProp(each, prop, constantOf(each, prop), 0);
    });
    writeProp(clip, prop, value, keyTime());
  };
  return _slider(section, I18N.t(label), min, max, step, get, set, fmt, { clip, prop });
}
