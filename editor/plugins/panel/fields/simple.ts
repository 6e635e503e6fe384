// Editors of texts, numbers, colours and choices.
import { fmtTime, parseTime } from '../../../base/values/time-texts';
import { _color } from '../../../panels/kit/colour';
import { _check, _select } from '../../../panels/kit/simple';
import { _slider } from '../../../panels/kit/slider';
import { TextClips } from '../../../text/text-clips';
import { _textRow, _valueRow } from '../../../widgets/core/panel/rows';
import { coerce } from '../../engine/values';
import { choiceList } from '../options';
import { access, type Editor } from '../subject';
import { _liniaNaObrazie } from './line';

/**
 * Connects parameters with a single value to the shared controls of the panel. Each editor takes a
 * getter and a setter from access and hands them on, so the value stays in the clip and nothing is
 * kept here. What the editors add is what a control can't know: the range and step of a number,
 * how a typed duration is read, and which fonts to list.
 */
export const text: Editor<'text'> = (section, subject, p, label) => {
  const { maxLength, multiline: isLong } = p;
  _textRow(section, label, ...access<string>(subject, p), { maxLength, isLong });
};

/** Beyond it a slider goes in whole steps. */
const WIDE = 20;

export const number: Editor<'number'> = (section, subject, p, label) => {
  const [get, set] = access<number>(subject, p);
  // Without limits of its own the range is made to hold the value with room to spare: 80 gives 0
  // to 160, 30 gives 0 to 100, and -30 reaches down to -60. It is set when the slider is built.
  const min = p.min ?? Math.min(0, 2 * get(), 2 * p.default);
  const max = p.max ?? Math.max(100, 2 * get());
  // A range of exactly 20 still goes in hundredths; 0 to 100 goes in ones.
  const steps = p.step ?? (max - min > WIDE ? 1 : 0.01);
  // At most three decimals, so 12.34567 shows as 12.346. Without a unit the trailing space is cut.
  const shown = (value: number): string => `${Math.round(value * 1000) / 1000} ${p.unit ?? ''}`.trimEnd();
  // Units need room.
  if (p.unit) section.classList.add('long-values');
  _slider(section, label, min, max, steps, get, set, shown);
  // The line gets the slider's own limits, so that a height on the picture means the same number
  // as on the slider.
  if (p.lineOn) _liniaNaObrazie(section, subject, p, min, max);
};

export const duration: Editor<'duration'> = (section, subject, p, label) => {
  const read = (typed: string): number | undefined => {
    const seconds = parseTime(typed);
    // Text that gives no finite number is answered with undefined instead of being coerced into
    // some value.
    return Number.isFinite(seconds) ? (coerce(p, seconds) as number) : undefined;
  };
  _valueRow(section, label, ...access<number>(subject, p), { read, show: fmtTime });
};

export const color: Editor<'color'> = (section, subject, p, label) =>
  void _color(section, label, ...access<string>(subject, p));

export const bool: Editor<'bool'> = (section, subject, p, label) =>
  void _check(section, label, ...access<boolean>(subject, p));

export const choice: Editor<'choice'> = (section, subject, p, label) =>
  choiceList(section, subject, p, label, ...access<string>(subject, p));

export const font: Editor<'font'> = (section, subject, p, label) => {
  const [get, set] = access<string>(subject, p);
  // The current font comes first and stays in the list even if it isn't among the known ones. The
  // set drops its repeat, and an empty name is left out.
  const families = new Set([get(), ...TextClips.fonts].filter(Boolean));
  _select(
    section,
    label,
    [...families].map((name) => [name, name] as const),
    get,
    set,
  );
};
