// What is typed into the fields of the editor.
import { redraw } from '../../base/redraw';
import { projectFps } from '../../playback/shown-time';
import { parse } from '../figures';
import { offsetSelValue, setNow, setSelValue } from '../operations/keys';
import { setSelTime } from '../operations/timing';
import { meta, valueAt } from '../properties';
import { editedClip, state } from '../state';
import { local } from '../time';
import { part, propertyOf } from '../view/parts';
import { stepOf } from './drag-value';
import { whileHeld } from './held';

const factor = (): number => meta(state.sel[0]?.p ?? '').k;

const FIELDS: Record<string, (v: number) => void> = {
  kfeTime: setSelTime,
  kfeFrame: (v) => setSelTime(v / projectFps()),
  kfeValue: (v) => setSelValue(v / factor()),
  kfeOffset: (v) => offsetSelValue(v / factor()),
};

function onChange({ target }: Event): void {
  const field = target as HTMLInputElement;
  if (field.id === 'kfeSnap') state.snap = field.checked;
  if (field.id === 'kfeFocus') state.focus = field.value;
  const p = propertyOf(field);
  if (p !== undefined || Object.hasOwn(FIELDS, field.id)) {
    const v = parse(field.value);
    // What was no number vanishes, the rest is shown as it has become.
    field.value = field.defaultValue;
    if (p === undefined) FIELDS[field.id](v);
    else setNow(p, v / meta(p).k);
  }
  redraw('keyframes');
}

/** Selecting gives the focus, too, which may have gone on by then. */
const selectSoon = (field: HTMLInputElement): void =>
  void setTimeout(() => field.matches(':focus') && field.select());

function onKey(press: KeyboardEvent): void {
  const field = press.target as HTMLInputElement;
  if (field.type !== 'text' || press.isComposing) return;
  if (press.key === 'Enter') return field.blur();
  const p = propertyOf(field);
  const clip = editedClip();
  if (!clip || p === undefined || !['ArrowUp', 'ArrowDown'].includes(press.key)) return;
  press.preventDefault();
  const by = press.key === 'ArrowUp' ? stepOf(p, press) : -stepOf(p, press);
  field.value = field.defaultValue;
  whileHeld(press, () => setNow(p, valueAt(clip, p, local(clip)) + by));
  selectSoon(field);
}

export function wireFields(): void {
  state._box.addEventListener('change', onChange);
  state._box.addEventListener('keydown', onKey);
  state._box.addEventListener('focusin', ({ target }) => {
    const field = target as HTMLInputElement;
    // The press that gives it the focus sets the caret afterwards.
    if (field.type === 'text') selectSoon(field);
  });
  // A list that was used with the mouse doesn't keep the editor's keys to itself. The keyboard's clicks count 0.
  state._box.addEventListener('click', ({ detail }) => {
    if (detail > 0) state._box.querySelector<HTMLElement>('select:focus:not(:open)')?.blur();
  });
}

/** Of the last number in the field, which then offers 100 % again. */
export function takePercent(): number {
  const field = part<HTMLInputElement>('kfePercent');
  const percent = parse(field.value);
  field.value = field.defaultValue;
  return percent;
}
