// The steps of the shown recipe: each with the editor of its value, and what became of it in the last run.
import { el, nameAfter, setSlider, textEl } from '../../base/window/elements';
import { iconButton } from '../../base/window/icons';
import { _edytowalnaWartosc, shownValue } from '../../base/window/typed-value';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { _elementInfo } from '../element-info';
import { optionElement } from '../kit/simple';
import { onDrag, rangeInput } from '../kit/slider';
import { opById, opName, valueFor } from './operations';
import type { StepReport } from './run';
import { active, save } from './store';
import type { RecipeOp, RecipeStep } from './types';

type Of<Kind extends RecipeOp['t']> = RecipeOp & { t: Kind };

function numberEditor(op: Of<'num'>, step: RecipeStep): HTMLElement[] {
  const slider = rangeInput(op);
  const value = el('span', 'prop-val num');
  value.ariaLabel = slider.ariaLabel = opName(op);
  const get = (): number => (valueFor(op, step.v) ?? op.def) as number;
  const show = (): void => {
    setSlider(slider, get());
    value.textContent = shownValue(get(), op.fmt);
  };
  const set = (v: number): void => {
    step.v = v;
    show();
  };
  onDrag(slider, set, save);
  const zapisz = (v: number): void => {
    set(v);
    save();
  };
  _edytowalnaWartosc(value, { ...op, get, zapisz, odswiez: show });
  show();
  return [slider, value];
}

function choiceEditor(op: Of<'sel'>, step: RecipeStep): HTMLElement[] {
  const list = el('select');
  list.ariaLabel = opName(op);
  list.append(...op.opts().map(optionElement));
  list.value = String(step.v);
  list.addEventListener('change', () => {
    step.v = valueFor(op, list.value)!;
    save();
  });
  return [list];
}

function switchEditor(op: RecipeOp, step: RecipeStep): HTMLElement[] {
  const row = el('label', 'check');
  const box = el('input');
  const word = el('span', 'dim');
  Object.assign(box, { type: 'checkbox', checked: step.v === true, ariaLabel: opName(op) });
  const show = (): void => void (word.textContent = I18N.t(box.checked ? 'recipes.on' : 'recipes.off'));
  show();
  box.addEventListener('change', () => {
    step.v = box.checked;
    show();
    save();
  });
  row.append(box, word);
  return [row];
}

function colourEditor(op: RecipeOp, step: RecipeStep): HTMLElement[] {
  const field = el('input');
  Object.assign(field, { type: 'color', value: valueFor(op, step.v) ?? op.def, ariaLabel: opName(op) });
  field.addEventListener('input', () => (step.v = field.value));
  field.addEventListener('change', save);
  return [field];
}

/** Only the user's changes are written: a value that this version can't take may be one of a later version. */
function _editor(op: RecipeOp, step: RecipeStep): HTMLElement[] {
  if (op.t === 'num') return numberEditor(op, step);
  if (op.t === 'sel') return choiceEditor(op, step);
  return op.t === 'bool' ? switchEditor(op, step) : colourEditor(op, step);
}

export const namesOf = (clips: Clip[]): string =>
  clips.map((clip) => _elementInfo(clip, S.mediaById(clip.mediaId)).name).join(', ');

function resultOf({ done, skipped, failed }: StepReport): HTMLElement {
  const line = el('p', 'rc-result hint');
  line.append(textEl('span', 'ok num', `✔ ${done}`));
  const more = [
    [skipped, 'recipes.skippedInfo', 'dim'],
    [failed, 'recipes.failedInfo', 'bad'],
  ] as const;
  for (const [clips, key, look] of more)
    if (clips.length > 0)
      line.append(textEl('span', look, `${I18N.t(key, { n: clips.length })}: ${namesOf(clips)}`));
  line.title = line.innerText;
  return line;
}

/** `changed` draws the window anew; the editors of values need no drawing. */
export function stepRows(changed: () => void, reports: (StepReport | null)[]): HTMLElement[] {
  const { steps } = active()!;
  const button = (
    icon: 'chevron-up' | 'chevron-down' | 'x',
    title: string,
    isIdle: boolean,
    act: () => void,
  ) => {
    const made = iconButton(icon, title, () => {
      act();
      save();
      changed();
    });
    made.disabled = isIdle;
    return made;
  };
  return steps.map((step, i) => {
    const row = el('li', 'rc-step');
    const op = opById(step.op);
    row.append(textEl('span', 'rc-no dim num', String(i + 1)));
    if (op) {
      const isSlow = op.path === undefined && op.slow;
      const value = el('div', 'rc-value');
      value.append(..._editor(op, step));
      row.append(textEl('span', 'rc-op', opName(op) + (isSlow ? ' ⏳' : '')), value);
    } else row.append(textEl('span', 'rc-op dim', I18N.t('recipes.unknownStep', { id: String(step.op) })));
    const move = (by: number) => () => steps.splice(i + by, 0, ...steps.splice(i, 1));
    row.append(
      button('chevron-up', I18N.t('recipes.moveUp'), i === 0, move(-1)),
      button('chevron-down', I18N.t('recipes.moveDown'), i === steps.length - 1, move(1)),
      button('x', I18N.t('recipes.removeStep'), false, () => steps.splice(i, 1)),
    );
    nameAfter(row.querySelector('.rc-op')!.textContent, row.querySelectorAll('button'));
    const report = reports[i];
    if (report) row.append(resultOf(report));
    return row;
  });
}

/** A new step with its operation's usual value. */
export const newStep = (op: RecipeOp): RecipeStep => ({ op: op.id, v: op.def });
