// Controls for a record that not every clip has in full, like a title's or a shape's. What is missing is read with its
// default, and completed by the first change.
import { deepClone } from '../../base/values/deep-clone';
import { I18N, type TextKey } from '../../i18n/i18n';
import type { Clip } from '../../model/types';
import { _color, _colorOpt } from '../kit/colour';
import { inEach } from '../kit/run-set';
import { _check, _select, type Option } from '../kit/simple';
import { _slider } from '../kit/slider';
import type { FieldsOf, Format, Steps } from './fields';

type Part = 'text' | 'shape' | 'censor' | 'bg';

/** The settings of a widget stand in its text. */
const homeOf = (clip: Clip, part: Part | 'widget'): Partial<Record<Part | 'widget', unknown>> | null =>
  part === 'widget' ? clip.text : clip;

export function recordFields<
  P extends Part | 'widget',
  R extends object = P extends Part ? NonNullable<Clip[P]> : never,
>(part: P, missing: (clip: Clip) => R) {
  const recordOf = (clip: Clip): Partial<R> => homeOf(clip, part)?.[part] ?? {};

  const valueOf = <Field extends keyof R>(clip: Clip, field: Field): R[Field] =>
    recordOf(clip)[field] ?? missing(clip)[field];

  /** Every clip that the edit reaches is completed, or the change would pass it by. */
  const write =
    <Field extends keyof R>(clip: Clip, field: Field) =>
    (value: R[Field]): void => {
      inEach((each) => {
        const record = recordOf(each);
        Object.assign(homeOf(each, part) ?? {}, {
          [part]: Object.assign(record, { ...deepClone(missing(each)), ...record }),
        });
      });
      recordOf(clip)[field] = value;
    };

  return {
    valueOf,
    write,

    number(
      section: HTMLElement,
      clip: Clip,
      label: TextKey,
      [min, max, step]: Steps,
      field: FieldsOf<R, number | undefined>,
      fmt: Format,
    ): HTMLInputElement {
      const get = (): number => valueOf(clip, field) as number;
      const set = write(clip, field) as (value: number) => void;
      return _slider(section, I18N.t(label), min, max, step, get, set, fmt);
    },

    /** Of a list; the stored value keeps its type. */
    choice(
      section: HTMLElement,
      clip: Clip,
      label: TextKey,
      options: readonly Option[],
      field: FieldsOf<R, string | number>,
    ): HTMLSelectElement {
      const set = write(clip, field) as (value: string | number) => void;
      const isNumber = typeof missing(clip)[field] === 'number';
      const take = (value: string): void => set(isNumber ? Number(value) : value);
      return _select(section, I18N.t(label), options, () => valueOf(clip, field), take);
    },

    toggle(
      section: HTMLElement,
      clip: Clip,
      label: TextKey,
      field: FieldsOf<R, boolean | undefined>,
    ): HTMLInputElement {
      const set = write(clip, field) as (on: boolean) => void;
      return _check(section, I18N.t(label), () => valueOf(clip, field), set);
    },

    /** `empty` is shown for an empty colour. */
    colour(
      section: HTMLElement,
      clip: Clip,
      label: TextKey,
      field: FieldsOf<R, string | undefined>,
      empty = '',
    ): HTMLInputElement {
      const get = (): string => (valueOf(clip, field) as string) || empty;
      return _color(section, I18N.t(label), get, write(clip, field) as (colour: string) => void);
    },

    /** A colour that can be switched off; `offColour` is shown meanwhile. */
    colourOpt(
      section: HTMLElement,
      clip: Clip,
      label: TextKey,
      field: FieldsOf<R, string | undefined>,
      offColour: string,
    ): HTMLInputElement {
      const get = (): string => valueOf(clip, field) as string;
      return _colorOpt(
        section,
        I18N.t(label),
        get,
        write(clip, field) as (colour: string) => void,
        offColour,
      );
    },
  };
}
