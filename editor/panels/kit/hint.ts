// The "?" of a section: its tooltip explains what the section is for.
import { el } from '../../base/window/elements';
import { putBeside } from '../../base/window/tooltips';
import { I18N } from '../../i18n/i18n';

/** The paragraphs of each button. */
const hints = new WeakMap<HTMLElement, string[]>();
let owner: HTMLElement | null = null;

function tip(): HTMLElement {
  const existing = document.getElementById('hintTip');
  if (existing) return existing;
  const made = el('div');
  made.id = 'hintTip';
  made.role = 'tooltip';
  document.body.append(made);
  return made;
}

function _showTip(button: HTMLElement): void {
  const box = tip();
  owner = button;
  box.replaceChildren(...(hints.get(button) ?? []).map((hint) => el('p', '', hint)));
  box.classList.add('open');
  const place = button.getBoundingClientRect();
  putBeside(box, place, (width) => place.right - width);
}

/** Whoever opened it. */
export function _hideTip(): void {
  owner = null;
  document.getElementById('hintTip')?.classList.remove('open');
}

function makeButton(): HTMLElement {
  const button = el('button', 'hint-btn', '?');
  button.ariaLabel = I18N.t('prop.hintBtn');
  const hide = (): void => {
    if (owner === button) _hideTip();
  };
  button.addEventListener('mouseenter', () => _showTip(button));
  button.addEventListener('focus', () => _showTip(button));
  button.addEventListener('click', (event) => {
    event.stopPropagation();
    _showTip(button);
  });
  // After a click it stays until the user clicks elsewhere.
  button.addEventListener('mouseleave', () => {
    if (document.activeElement !== button) hide();
  });
  button.addEventListener('blur', hide);
  return button;
}

/** `text` is markup and comes from the dictionary only. Several hints of a section share its button. */
export function _hint(section: HTMLElement, text: string): void {
  const head = section.querySelector(':scope > .sec-head');
  if (!head) {
    section.append(el('p', 'hint', text));
    return;
  }
  let button = head.querySelector<HTMLElement>('.hint-btn');
  if (!button) {
    button = makeButton();
    hints.set(button, []);
    button.ariaLabel += `: ${head.firstElementChild!.textContent}`;
    head.append(button);
  }
  hints.get(button)!.push(text);
}
