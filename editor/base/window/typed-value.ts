// Lets a shown number be typed: a click on it opens a field in its place.
import { U } from '../u';
import { I18N } from '../../i18n/i18n';
import { el } from './elements';
import { letGo, takeInHand } from './hand';
import { _liczbaZTekstu, _wpisanaWartosc, type Range } from './typed-number';

interface TypedValue extends Range {
  get(): number;
  /** Stores what was typed, within the range. */
  zapisz(value: number): void;
  /** Shows the present value again. */
  odswiez(): void;
}

const rounded = (value: number): string => String(Math.round(value * 100) / 100);

/** The value as a control shows it, in the language of the interface. */
export const shownValue = (value: number, fmt: Range['fmt'] = rounded): string => I18N.figures(fmt(value));

/** What the field begins with: the number without its unit. */
function numberOf({ get, fmt }: TypedValue): string {
  try {
    const text = shownValue(get(), fmt);
    if (/\d:\d\d/.test(text)) return text.replace(/[^\d:.-]/g, '');
    return I18N.figures(_liczbaZTekstu(text) ?? '');
  } catch {
    return '';
  }
}

/** False when nothing was stored. */
function store(text: string, value: TypedValue): void {
  const { min, max, fmt } = value;
  const range = { min: shownValue(min, fmt), max: shownValue(max, fmt) };
  const typed = _wpisanaWartosc(text, value);
  if (!typed) return U.toast(I18N.t('prop.valInvalid', range), true);
  if (typed.clamped) U.toast(I18N.t('prop.valClamped', { ...range, v: shownValue(typed.v, fmt) }), true);
  value.zapisz(typed.v);
}

/** Answers how to open the field from elsewhere. */
export function _edytowalnaWartosc(place: HTMLElement, value: TypedValue): () => void {
  let field: HTMLInputElement | null = null;
  let before = '';

  function close(takes: boolean): void {
    const text = field?.value.trim();
    // Removing the field takes its focus away, which closes it too.
    field = null;
    if (text === undefined) return;
    if (takes && text !== '' && text !== before) store(text, value);
    place.replaceChildren();
    value.odswiez();
    letGo(commit);
  }
  const commit = (): void => close(true);

  function open(): void {
    if (field) return;
    takeInHand(commit);
    before = numberOf(value);
    field = el('input');
    Object.assign(field, { type: 'text', value: before, inputMode: 'decimal', ariaLabel: place.ariaLabel });
    for (const type of ['click', 'pointerdown', 'mousedown', 'dblclick', 'keyup'])
      field.addEventListener(type, (event) => event.stopPropagation());
    field.addEventListener('keydown', (press) => {
      press.stopPropagation();
      if (press.key === 'Enter' || press.key === 'Escape') close(press.key === 'Enter');
    });
    field.addEventListener('blur', commit);
    place.replaceChildren(field);
    field.focus();
    field.select();
  }

  place.tabIndex = 0;
  place.title = I18N.t('prop.valEditTip');
  place.dataset.i18nTitle = 'prop.valEditTip';
  place.addEventListener('click', open);
  place.addEventListener('keydown', (press) => {
    if (field || (press.key !== 'Enter' && press.key !== 'F2')) return;
    press.preventDefault();
    press.stopPropagation();
    open();
  });
  return open;
}
