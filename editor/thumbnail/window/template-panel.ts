// The list of templates, and the colours of the one that is used.
import { U } from '../../base/u';
import { byId, el, refill, textEl } from '../../base/window/elements';
import { I18N, type TextKey } from '../../i18n/i18n';
import { checkpoint } from '../document/history';
import type { Colours } from '../document/types';
import { state } from '../state';
import { applyTemplate, colorsOf } from '../templates/apply';
import { TEMPLATES } from '../templates/list';
import type { Section, ThumbTemplate } from '../templates/types';

const HEADS: Record<Section, TextKey> = {
  wow: 'thumb.tplWowHead',
  moto: 'thumb.tplMotoHead',
  life: 'thumb.tplLifeHead',
  vlog: 'thumb.tplVlogHead',
  bold: 'thumb.tplBoldHead',
  classic: 'thumb.tplClassicHead',
};

function tileOf(template: ThumbTemplate): HTMLElement {
  const button = el('button', 'thumb-tpl');
  const dots = el('span', 'thumb-dots');
  for (const colour of colorsOf(template)) {
    const dot = el('i');
    dot.style.background = colour;
    dots.append(dot);
  }
  button.append(textEl('span', '', `${template.ico} ${I18N.t(template.nameKey)}`), dots);
  button.ariaPressed = String(template === state.tpl);
  button.addEventListener('click', () => {
    checkpoint();
    applyTemplate(template);
  });
  return button;
}

export function renderTemplates(): void {
  refill(
    byId('thumbTemplates'),
    TEMPLATES.flatMap((template, i) => {
      const isFirst = template.section !== TEMPLATES[i - 1]?.section;
      const tile = tileOf(template);
      return isFirst ? [textEl('h3', '', I18N.t(HEADS[template.section])), tile] : [tile];
    }),
  );
}

const LABELS: TextKey[] = ['thumb.colorAccent', 'thumb.colorText', 'thumb.colorBack'];

/** The template whose colours stand there. */
let shown: ThumbTemplate | null = null;

const fields = (): HTMLInputElement[] => [...byId('thumbColors').querySelectorAll('input')];

function setColour(template: ThumbTemplate, i: number, colour: string): void {
  checkpoint(`tplcol:${template.id}:${i}`);
  state._tplColors.set(template.id, colorsOf(template).with(i, colour) as Colours);
  applyTemplate(template, true);
}

function build(template: ThumbTemplate): void {
  const row = el('div', 'row');
  for (const [i, label] of LABELS.entries()) {
    const holder = el('label', 'field');
    const colour = el('input');
    colour.type = 'color';
    colour.dataset.noAlpha = '';
    colour.title = I18N.t(label);
    colour.addEventListener('input', () => setColour(template, i, colour.value));
    holder.append(textEl('span', '', I18N.t(label)), colour);
    row.append(holder);
  }
  const reset = textEl('button', 'btn small', `↺ ${I18N.t('thumb.colorsReset')}`);
  reset.addEventListener('click', () => {
    checkpoint();
    state._tplColors.delete(template.id);
    applyTemplate(template, true);
    U.toast(I18N.t('thumb.colorsResetDone'));
  });
  const hint = textEl('p', 'hint', I18N.t('thumb.colorsHint'));
  byId('thumbColors').replaceChildren(
    textEl('h3', '', `🎨 ${I18N.t('thumb.colorsTitle')}`),
    row,
    reset,
    hint,
  );
}

/** Fields are built anew for another template only: the open colour picker belongs to one of them. */
export function renderColors(rebuild = false): void {
  const { tpl } = state;
  const tiles = byId('thumbTemplates');
  const top = (): number => tiles.getBoundingClientRect().top;
  const before = top();
  byId('thumbOldTitle').hidden = !tpl;
  byId('thumbColors').hidden = !tpl;
  if (tpl && (rebuild || tpl !== shown)) build(tpl);
  // The tiles stay under the mouse, for the next try.
  tiles.parentElement!.scrollTop += top() - before;
  shown = tpl;
  if (tpl) for (const [i, colour] of fields().entries()) colour.value = colorsOf(tpl)[i];
}
