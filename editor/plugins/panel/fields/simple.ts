// Editors of texts, numbers, colours and choices.
import { U } from '../../../base/u';
import { el } from '../../../base/window/elements';
import { _color } from '../../../panels/kit/colour';
import { step } from '../../../panels/kit/gesture';
import { letGo, takeInHand } from '../../../panels/kit/hand';
import { onRefresh } from '../../../panels/kit/refresh';
import { makeRow } from '../../../panels/kit/row';
import { _runSet } from '../../../panels/kit/run-set';
import { _check, _select } from '../../../panels/kit/simple';
import { _slider } from '../../../panels/kit/slider';
import { TextClips } from '../../../text/text-clips';
import { _textRow } from '../../../widgets/core/rows';
import { coerce } from '../../engine/values';
import { _opcje } from '../options';
import { access, type Editor, timeText } from '../subject';
import { _liniaNaObrazie } from './line';

export const text: Editor<'text'> = (section, subject, p, label) => {
  const { maxLength, multiline: isLong } = p;
  _textRow(section, label, ...access<string>(subject, p), { maxLength, isLong });
};

/** Beyond it a slider goes in whole steps. */
const WIDE = 20;

export const number: Editor<'number'> = (section, subject, p, label) => {
  const [get, set] = access<number>(subject, p);
  const min = p.min ?? Math.min(0, 2 * get(), 2 * p.default);
  const max = p.max ?? Math.max(100, 2 * get());
  const steps = p.step ?? (max - min > WIDE ? 1 : 0.01);
  const shown = (value: number): string => `${Math.round(value * 1000) / 1000} ${p.unit ?? ''}`.trimEnd();
  // Units need room.
  if (p.unit) section.classList.add('long-values');
  _slider(section, label, min, max, steps, get, set, shown);
  if (p.lineOn) _liniaNaObrazie(section, subject, p, min, max);
};

/** What is typed counts when the field is left; what is no time changes nothing. */
export const duration: Editor<'duration'> = (section, subject, p, label) => {
  const [get, set] = access<number>(subject, p);
  const field = el('input');
  field.type = 'text';
  const show = (): void => void (field.value = timeText(get()));
  function end(): void {
    letGo(end);
    const seconds = U.parseTime(field.value);
    const isNew = Number.isFinite(seconds) && field.value !== timeText(get());
    if (isNew) step(() => _runSet(set, coerce(p, seconds) as number));
    show();
  }
  show();
  onRefresh(field, show);
  field.addEventListener('focus', () => takeInHand(end));
  field.addEventListener('change', end);
  field.addEventListener('blur', end);
  makeRow(section, label, field);
};

export const color: Editor<'color'> = (section, subject, p, label) =>
  void _color(section, label, ...access<string>(subject, p));

export const bool: Editor<'bool'> = (section, subject, p, label) =>
  void _check(section, label, ...access<boolean>(subject, p));

export const choice: Editor<'choice'> = (section, subject, p, label) =>
  void _select(section, label, _opcje(subject, p), ...access<string>(subject, p));

export const font: Editor<'font'> = (section, subject, p, label) => {
  const [get, set] = access<string>(subject, p);
  const families = new Set([get(), ...TextClips.fonts].filter(Boolean));
  _select(
    section,
    label,
    [...families].map((name) => [name, name] as const),
    get,
    set,
  );
};
