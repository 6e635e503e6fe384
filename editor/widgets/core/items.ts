// Lists of moments that the user sets in a widget, like chapters or goals: what is stored, and their rows in the panel.
import { el, nameAfter, textEl } from '../../base/window/elements';
import { redraw } from '../../base/redraw';
import { I18N } from '../../i18n/i18n';
import { isRecord } from '../../model/coerce';
import { toMilliseconds } from '../../model/clips/clip-times';
import type { Clip } from '../../model/types';
import { step } from '../../panels/kit/gesture';
import { onRefresh } from '../../panels/kit/refresh';
import { signButton } from '../../panels/kit/simple';
import { wireTyping } from '../../panels/kit/typing';
import { Playback } from '../../playback/playback';
import { holdPlace } from './place';
import { _ytTime } from './times';
import type { WidgetClip, WidgetSettings } from './types';

/** Seconds from the clip's start; before it, what has happened already. */
export interface TimedItem {
  t: number;
}

/** Seconds; two moments so near are one. */
const SAME = 0.05;
export const near = (a: number, b: number): boolean => Math.abs(a - b) < SAME;

/** The sound ones of a stored list, by their times; those of equal times keep their order. */
export const timed = <Item extends TimedItem>(list: unknown): Item[] =>
  (Array.isArray(list) ? list : [])
    .filter((item): item is Item => isRecord(item) && Number.isFinite(item.t))
    .toSorted((a, b) => a.t - b.t);

/** Where the playhead stands, also beyond the clip's ends: there lies the next clip of the same film. */
export const here = (clip: Clip): number => toMilliseconds(Playback.editTime() - clip.start);

/** The one that a mark on the timeline stands for. */
export function nearest<Item extends { t: number | null }>(items: Item[], t: number): Item | undefined {
  const distance = (item: Item): number => Math.abs((item.t ?? Infinity) - t);
  const [first] = items.toSorted((a, b) => distance(a) - distance(b));
  return first && distance(first) < SAME ? first : undefined;
}

/** Takes that one out of a stored list; false when there is none. */
export function removeNearest(w: WidgetSettings, list: string, t: number): boolean {
  const items = timed(w[list]);
  const found = nearest(items, t);
  if (found) w[list] = items.filter((item) => item !== found);
  return found !== undefined;
}

/** In the film; after a cut the moment may lie before the clip. */
const filmTime = (clip: Clip, t: number): number => Math.max(0, clip.start + t);

function seek(clip: Clip, t: number): void {
  Playback.seek(filmTime(clip, t));
  redraw('panel');
}

/** One undo step for this clip alone. */
export function change(clip: WidgetClip, edit: () => void): void {
  step(() => {
    const settle = holdPlace(clip);
    edit();
    settle();
  });
  redraw('panel');
}

interface Row {
  clip: WidgetClip;
  /** Null: not set, and a click sets it. */
  t: number | null;
  /** Written before the time. */
  sign?: string;
  timeTitle?: string;
  onTime?: () => void;
  /** The words, which can be typed where there is a `set`. */
  text: string;
  set?: (text: string) => void;
  placeholder?: string;
  maxLength?: number;
  /** Asked anew as the playhead moves. */
  isNow?: () => boolean;
  buttons: [sign: string, action: () => void, title: string][];
}

/** A row of the panel: its time, which leads there, its words, its buttons. */
export function itemRow(parent: HTMLElement, row: Row): void {
  const { clip, t, sign = '', text, set } = row;
  const line = el('div', 'widget-item');
  const mark = (): void => void line.classList.toggle('now', Boolean(row.isNow?.()));
  const time = textEl(
    'button',
    `btn small num${t === null ? ' dim' : ''}`,
    t === null ? '—' : sign + _ytTime(filmTime(clip, t)),
  );
  time.title = row.timeTitle ?? I18N.t('widget.itemSeek');
  time.addEventListener('click', row.onTime ?? (() => seek(clip, t!)));
  line.append(time);
  if (set) {
    const field = el('input');
    Object.assign(field, { type: 'text', value: text, maxLength: row.maxLength ?? 60 });
    field.placeholder = field.ariaLabel = row.placeholder ?? '';
    wireTyping(field, set);
    line.append(field);
  } else line.append(textEl('span', 'widget-item-text', text));
  const buttons = row.buttons.map(([sign, action, title]) => signButton(sign, title, action));
  nameAfter(text, buttons);
  line.append(...buttons);
  mark();
  onRefresh(line, mark, () => true);
  parent.append(line);
}

/** Who adds a row goes on with its words. */
export function typeWords(index: number): void {
  // Once the panel is built.
  setTimeout(() => {
    const field = document.querySelectorAll<HTMLInputElement>('#propContent .widget-item input')[index];
    field?.focus();
    field?.select();
  });
}
