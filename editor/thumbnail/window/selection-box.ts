// The settings of the selected element.
import { parseColor } from '../../base/values/colours';
import { byId, el, setSlider, textEl } from '../../base/window/elements';
import { I18N, type TextKey } from '../../i18n/i18n';
import { drawnFamily } from '../../text/fonts/drawn-family';
import { TextClips } from '../../text/text-clips';
import { _twins, deleteSel } from '../document/elements';
import { touch } from '../document/history';
import type { ElementKind, ThumbElement } from '../document/types';
import { changed } from '../changed';
import { state } from '../state';
import { _refit, lookOf, resize, type Worded } from '../templates/fit';

const KINDS: Partial<Record<ElementKind, [icon: string, name: TextKey]>> = {
  text: ['🅰', 'thumb.typeText'],
  emoji: ['😀', 'thumb.typeEmoji'],
  image: ['🖼', 'thumb.typeImage'],
  arrow: ['➡', 'thumb.typeArrow'],
  circle: ['⭕', 'thumb.typeCircle'],
  rect: ['▭', 'thumb.typeRect'],
  star: ['⭐', 'thumb.typeStar'],
  triangle: ['▲', 'thumb.typeTriangle'],
  scrim: ['🌫', 'thumb.typeScrim'],
  styled: ['✨', 'thumb.typeStyled'],
};

type Change = (key: string | undefined, change: () => void) => void;

/** One undo step for each gesture. */
const edit: Change = (key, change) => {
  touch(key && `sb:${key}:${state.sel}`);
  change();
  changed();
};

type Shared = 'scale' | 'rotate' | 'opacity';

const SLIDERS: [label: TextKey, field: Shared, min: number, max: number, step: number, missing: number][] = [
  ['thumb.size', 'scale', 0.15, 5, 0.01, 1],
  ['thumb.rotation', 'rotate', -180, 180, 1, 0],
  ['thumb.opacity', 'opacity', 0.05, 1, 0.01, 1],
];

function sliders(box: HTMLElement, element: ThumbElement): void {
  for (const [label, name, min, max, step, missing] of SLIDERS) {
    const row = el('label', 'prop-row');
    const slider = el('input');
    Object.assign(slider, { type: 'range', min, max, step });
    setSlider(slider, element[name] ?? missing);
    slider.addEventListener('input', () => {
      setSlider(slider, slider.valueAsNumber);
      // Copies of a title may be fainter than it.
      const all = name === 'opacity' ? [element] : _twins(element);
      edit(name, () => all.forEach((one) => Object.assign(one, { [name]: slider.valueAsNumber })));
    });
    row.append(textEl('span', 'prop-label', I18N.t(label)), slider);
    box.append(row);
  }
}

const isWorded = (element: ThumbElement): element is Worded =>
  element.type === 'text' || element.type === 'styled';

const wordedTwins = (element: Worded): Worded[] => _twins(element).filter(isWorded);

/** The one by whose rule all with the same words find their place. */
const mainOf = (element: Worded): Worded => wordedTwins(element).find(({ fit }) => fit) ?? element;

const typedIn = (element: Worded): string => mainOf(element).fit?.words ?? lookOf(element).content;

function setWords(element: Worded, words: string, font?: string): void {
  const main = mainOf(element);
  _refit(main, words, font);
  const { content, size, font: family } = lookOf(main);
  for (const look of wordedTwins(element).map(lookOf)) {
    Object.assign(look, { content, font: family });
    resize(look, size);
  }
}

function wordsField(box: HTMLElement, value: string, set: (text: string) => void, isLong: boolean): void {
  const field = isLong ? el('textarea') : el('input');
  field.value = value;
  field.ariaLabel = I18N.t('thumb.typeText');
  field.addEventListener('input', () => edit('txt', () => set(field.value)));
  box.append(field);
}

function fontList(box: HTMLElement, element: Worded): void {
  const list = el('select', 'font-list');
  const present = lookOf(element).font ?? '';
  const families = TextClips.fonts.includes(present) ? TextClips.fonts : [present, ...TextClips.fonts];
  for (const family of families) {
    const option = new Option(family, family);
    option.style.fontFamily = drawnFamily(family);
    list.append(option);
  }
  list.value = present;
  list.ariaLabel = I18N.t('prop.fontFamily');
  list.addEventListener('change', () =>
    edit(undefined, () => setWords(element, typedIn(element), list.value)),
  );
  box.append(list);
}

function colourField(
  row: HTMLElement,
  label: TextKey,
  value: string | undefined,
  set: (colour: string) => void,
) {
  const holder = el('label', 'field');
  const colour = el('input');
  colour.type = 'color';
  colour.value = parseColor(value) ? value! : '#ffffff';
  colour.addEventListener('input', () => edit(label, () => set(colour.value)));
  holder.append(textEl('span', '', I18N.t(label)), colour);
  row.append(holder);
}

/** An outline without a width wouldn't show. */
const outlineWidth = (size: number): number => Math.round(size / 12);

function styledColours(row: HTMLElement, { t }: ThumbElement<'styled'>): void {
  colourField(row, 'thumb.color', t.color, (colour) => {
    t.color = colour;
    if (t.gradMid) t.gradMid = colour;
  });
  if (t.bg) colourField(row, 'thumb.bgColor', t.bg, (colour) => (t.bg = colour));
  else if (t.stroke2) colourField(row, 'thumb.strokeColor', t.stroke2, (colour) => (t.stroke2 = colour));
  else
    colourField(row, 'thumb.strokeColor', t.stroke, (colour) =>
      Object.assign(t, { stroke: colour, strokeW: t.strokeW || outlineWidth(t.size) }),
    );
}

function colours(box: HTMLElement, element: ThumbElement): void {
  const row = el('div', 'row');
  if (element.type === 'styled') styledColours(row, element);
  else if ('fill' in element && element.fill && !element.lineW)
    colourField(row, 'thumb.color', element.fill, (fill) => Object.assign(element, { fill }));
  else if ('color' in element)
    colourField(row, 'thumb.color', element.color, (color) => Object.assign(element, { color }));
  if (element.type === 'text')
    colourField(row, 'thumb.strokeColor', element.stroke || '#000000', (stroke) =>
      Object.assign(element, { stroke, strokeW: element.strokeW || outlineWidth(element.size) }),
    );
  if (row.firstChild) box.append(row);
}

function toFront(element: ThumbElement): void {
  const moved = _twins(element);
  state.elements = [...state.elements.filter((one) => !moved.includes(one)), ...moved];
  state.sel = state.elements.indexOf(element);
}

function buttons(box: HTMLElement, element: ThumbElement): void {
  const row = el('div', 'prop-buttons');
  const front = textEl('button', 'btn', `⬆ ${I18N.t('thumb.bringToFront')}`);
  front.addEventListener('click', () => edit(undefined, () => toFront(element)));
  const remove = textEl('button', 'btn danger', `🗑 ${I18N.t('thumb.delete')}`);
  remove.addEventListener('click', deleteSel);
  row.append(front, remove);
  box.append(row);
}

export function renderSelBox(): void {
  const box = byId('thumbSelBox');
  const element = state.elements[state.sel];
  if (!element) {
    box.replaceChildren(textEl('p', 'hint', I18N.t('thumb.clickToEditHint')));
    return;
  }
  const [icon, name] = KINDS[element.type] ?? ['🎨', 'thumb.typeDeco'];
  box.replaceChildren(textEl('b', '', `${I18N.t('thumb.selected')} ${icon} ${I18N.t(name)}`));
  if (isWorded(element)) {
    wordsField(box, typedIn(element), (text) => setWords(element, text), true);
    fontList(box, element);
  } else if (element.type === 'emoji')
    wordsField(box, element.char, (char) => Object.assign(element, { char }), false);
  colours(box, element);
  sliders(box, element);
  buttons(box, element);
}
