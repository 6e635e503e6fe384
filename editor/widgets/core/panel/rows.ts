// Rows that the panels of several kinds share.
import { el } from '../../../base/window/elements';
import { redraw } from '../../../base/redraw';
import { U } from '../../../base/u';
import { I18N, type TextKey } from '../../../i18n/i18n';
import { step } from '../../../panels/kit/gesture';
import { onRefresh } from '../../../panels/kit/refresh';
import { makeRow } from '../../../panels/kit/row';
import { _btnRow, type Option } from '../../../panels/kit/simple';
import { wireTyping } from '../../../panels/kit/typing';
import { _fmtLocal, _local } from '../times';
import type { WidgetClip, WidgetSettings } from '../types';

/** Other controls depend on it. */
export const rebuilds = (control: HTMLElement): void =>
  control.addEventListener('change', () => redraw('panel'));

/** For lists and sliders whose words would be cut off beside the label. */
export const belowLabel = (control: HTMLElement): void => control.parentElement!.classList.add('long');

/** A line that tells what the controls above it come to. */
export function infoLine(section: HTMLElement, text: () => string): void {
  const info = el('p', 'hint num');
  const show = (): void => void (info.textContent = text());
  show();
  onRefresh(info, show);
  section.append(info);
}

export interface StartStopKeys {
  start: TextKey;
  end: TextKey;
  endIco?: string;
  /** Each with a time `t`. */
  infoStart: TextKey;
  infoEnd: TextKey;
  /** When no end is set. */
  infoNone: TextKey;
  /** The end would not come after the start. */
  beforeStart?: TextKey;
  reset?: TextKey;
}

/** Of everything that runs from a start to an end. */
export const RUN_KEYS: StartStopKeys = {
  start: 'widget.startHere',
  end: 'widget.endHere',
  infoStart: 'widget.genStartInfo',
  infoEnd: 'widget.genEndInfo',
  infoNone: 'widget.genEndNone',
};

/** A list whose texts have the key of its label, followed by the value. */
export const optionsOf = (label: TextKey, values: readonly string[]): Option[] =>
  values.map((value) => [value, I18N.t(`${label}.${value}` as TextKey)]);

/** Sets the widget's start and end at the playhead, of this clip alone. */
export function _startStopRow(
  section: HTMLElement,
  clip: WidgetClip,
  w: WidgetSettings,
  keys: StartStopKeys,
): void {
  const { t } = I18N;
  const startAt = (): number => Number(w.startAt) || 0;
  const stopAt = (): number | null => (typeof w.stopAt === 'number' ? w.stopAt : null);
  const set = (start: number, stop: number | null): void =>
    step(() => Object.assign(w, { startAt: start, stopAt: stop }));

  function startHere(): void {
    const [now, stop] = [_local(clip), stopAt()];
    set(now, stop !== null && stop > now ? stop : null);
  }
  function endHere(): void {
    const now = _local(clip);
    if (now > startAt()) set(startAt(), now);
    else U.toast(t(keys.beforeStart ?? 'widget.endBeforeStart'), true);
  }
  _btnRow(section, [
    [`⏵ ${t(keys.start)}`, startHere],
    [`${keys.endIco ?? '🏁'} ${t(keys.end)}`, endHere],
    ['↺', () => set(0, null), 'ghost narrow', t(keys.reset ?? 'widget.resetStartStop')],
  ]);

  infoLine(section, () => {
    const stop = stopAt();
    const end = stop === null ? t(keys.infoNone) : t(keys.infoEnd, { t: _fmtLocal(stop) });
    return `${t(keys.infoStart, { t: _fmtLocal(startAt()) })} · ${end}`;
  });
}

/** A row for a line of words, or for more; `set` writes into the shown clip, and the other selected widgets of its kind follow. */
export function _textRow(
  parent: HTMLElement,
  label: string,
  get: () => unknown,
  set: (text: string) => void,
  { placeholder = '', maxLength = -1, isLong = false } = {},
): HTMLInputElement | HTMLTextAreaElement {
  const field = isLong ? el('textarea') : Object.assign(el('input'), { type: 'text' });
  field.placeholder = placeholder;
  if (maxLength >= 0) field.maxLength = maxLength;
  const show = (): void => void (field.value = String(get() ?? ''));
  show();
  onRefresh(field, show);
  wireTyping(field, set);
  makeRow(parent, label, field);
  return field;
}

interface Written<Value> {
  /** Undefined for a text that isn't such a value. */
  read(typed: string): Value | undefined;
  show(value: Value): string;
}

/** A row for a value that is typed as words, like "1:30": while they can't be read it stays as it was before. */
export function _valueRow<Value>(
  parent: HTMLElement,
  label: string,
  get: () => Value,
  set: (value: Value) => void,
  { read, show }: Written<Value>,
  options: { placeholder?: string; maxLength?: number } = {},
): HTMLElement {
  let before = get();
  const shown = (): string => show(get());
  const field = _textRow(parent, label, shown, (typed) => set(read(typed) ?? before), options);
  field.addEventListener('focus', () => (before = get()));
  field.addEventListener('blur', () => (field.value = shown()));
  return field;
}
