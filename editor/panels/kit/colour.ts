// Colour fields: one undo step from the first colour of a pick to its end.
import { parseColor, rgba } from '../../base/values/colours';
import { el, nameAfter } from '../../base/window/elements';
import { iconButton } from '../../base/window/icons';
import { deepClone } from '../../base/values/deep-clone';
import { I18N } from '../../i18n/i18n';
import { differingKeys, putBack } from '../../model/paths';
import { S } from '../../model/s';
import { ColorPick } from '../colour-picker/colour-picker';
import { makeGesture, step } from './gesture';
import { onRefresh, refreshControls } from './refresh';
import { makeRow } from './row';
import { _runSet } from './run-set';
import { targets } from './subject';

/** Runs the first change of a pick, and answers how to take it and the later ones back, in every clip that they reach. */
function firstChange(change: () => void): () => void {
  const copies = targets().map((clip) => ({ clip, before: deepClone(clip) }));
  change();
  // Jobs may change other fields before the pick ends.
  const changed = new Set(copies.flatMap(({ clip, before }) => differingKeys(clip, before)));
  return () => {
    for (const { clip, before } of copies)
      if (S.findClip(clip.id)?.clip === clip) putBack(clip, before, changed);
  };
}

function colourField(
  get: () => string | undefined,
  set: (colour: string) => void,
  off: string,
): HTMLInputElement {
  const field = el('input');
  field.type = 'color';
  const gesture = makeGesture();
  let takeBack: (() => void) | null = null;
  const show = (): void => {
    const colour = get();
    field.value = parseColor(colour) ? colour! : off;
    field.toggleAttribute('data-off', !colour);
  };
  show();
  onRefresh(field, show);
  field.addEventListener('input', () => {
    const write = (): void => _runSet(set, field.value);
    gesture.write(() => {
      // A field shows only one colour; others that are selected had their own, or none.
      if (ColorPick.cancelled) takeBack?.();
      else if (takeBack) write();
      else takeBack = firstChange(write);
    });
  });
  field.addEventListener('change', () => {
    takeBack = null;
    gesture.end();
    show();
  });
  return field;
}

/** Answers and takes "#rrggbb", or "#rrggbbaa" when the colour is transparent. */
export function _color(
  parent: HTMLElement,
  label: string,
  get: () => string | undefined,
  set: (colour: string) => void,
): HTMLInputElement {
  const field = colourField(get, set, '#ffffff');
  makeRow(parent, label, field);
  return field;
}

/** A colour that can be switched off, which is the empty text; `offColour` is shown meanwhile. */
export function _colorOpt(
  parent: HTMLElement,
  label: string,
  get: () => string | undefined,
  set: (colour: string) => void,
  offColour: string,
): HTMLInputElement {
  const field = colourField(get, set, offColour);
  const show = (): void => void row.classList.toggle('off', !get());
  const turnOff = iconButton('x', I18N.t('prop.colorOff'), () => {
    step(() => _runSet(set, ''));
    refreshControls();
  });
  nameAfter(label, [turnOff]);
  const row = makeRow(parent, label, field, turnOff);
  show();
  onRefresh(row, show);
  for (const type of ['input', 'change']) field.addEventListener(type, show);
  return field;
}

/** A colour of a formatting bar: a letter underlined with it. */
export function _fmtColor(
  parent: HTMLElement,
  title: string,
  get: () => string | undefined,
  set: (colour: string) => void,
): HTMLInputElement {
  const field = colourField(get, set, '#ffffff');
  field.ariaLabel = title;
  const letter = el('label', 'icon-btn fmt-colour', 'A');
  letter.title = title;
  const show = (): void => letter.style.setProperty('--colour', rgba(field.value));
  show();
  onRefresh(letter, show);
  for (const type of ['input', 'change']) field.addEventListener(type, show);
  letter.append(field);
  parent.append(letter);
  return field;
}
