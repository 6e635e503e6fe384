// Editors of moments of the clip: a single one, and a list of events.
import { redraw } from '../../../base/redraw';
import { el, nameAfter, textEl } from '../../../base/window/elements';
import { fmtTime } from '../../../base/values/time-texts';
import { _edytowalnaWartosc } from '../../../base/window/typed-value';
import { I18N, type TextKey } from '../../../i18n/i18n';
import { Playback } from '../../../playback/playback';
import { step } from '../../../panels/kit/gesture';
import { onRefresh } from '../../../panels/kit/refresh';
import { makeRow } from '../../../panels/kit/row';
import { signButton } from '../../../panels/kit/simple';
import { MOST_EVENTS } from '../../engine/values';
import { access, type Editor, _lokalnie } from '../subject';

/**
 * Edits times that are counted in seconds from the start of the clip: one that may be null, or an
 * array of them. Both take the playhead's place through _lokalnie and store inside a step. The
 * single moment updates its text through show, whereas the list redraws the panel, because its
 * rows and their indexes are fixed when they are built. The small builders here also serve other
 * editors of the panel.
 */
export const moment: Editor<'moment'> = (section, subject, p, label) => {
  const { clip } = subject;
  const [get, set] = access<number | null>(subject, p);
  const value = el('span', 'prop-val num');
  const show = (): void => {
    const time = get();
    // An element inside the value, such as a field being typed in, must stay; setting textContent
    // would remove it.
    if (!value.firstElementChild) value.textContent = time === null ? '—' : fmtTime(time);
  };
  const store = (time: number | null): void => step(() => set(time));
  _edytowalnaWartosc(value, {
    min: 0,
    max: clip.duration,
    step: 0.01,
    fmt: fmtTime,
    // Typing has to start from a number, so an unset moment opens as 0 although it shows a dash.
    get: () => get() ?? 0,
    // Stored in hundredths of a second: 1.239 becomes 1.24.
    zapisz: (typed) => store(Math.round(typed * 100) / 100),
    odswiez: show,
  });
  const { t } = I18N;
  const here = textEl('button', 'btn small ghost', `📍 ${t('pwidget.here')}`);
  here.title = t('pwidget.hereTip');
  here.addEventListener('click', () => store(_lokalnie(clip)));
  onClear(here, () => store(null));
  makeRow(
    section,
    label,
    value,
    here,
    signButton('✕', t('pwidget.clear'), () => store(null)),
  );
  show();
  onRefresh(value, show);
};

/** The right mouse button clears a moment. */
export function onClear(button: HTMLElement, clear: () => void): void {
  button.addEventListener('contextmenu', (event) => {
    // Keeps the browser's own menu from opening, and the next line keeps the click from handlers
    // further out.
    event.preventDefault();
    event.stopPropagation();
    clear();
  });
}

/** A box for a parameter that holds several things, headed by its name and buttons. */
export function listBox(section: HTMLElement, label: string, ...buttons: HTMLElement[]): HTMLElement {
  const box = el('div', 'pw-list');
  box.role = 'group';
  // Gives the group the name that is otherwise only seen in its head.
  box.ariaLabel = label;
  const head = el('div', 'pw-list-head');
  head.append(textEl('span', 'prop-label', label), ...buttons);
  box.append(head);
  section.append(box);
  return box;
}

export const emptyLine = (key: TextKey): HTMLElement => textEl('p', 'hint', I18N.t(key));

export const events: Editor<'events'> = (section, subject, p, label) => {
  const { clip } = subject;
  const [get, set] = access<number[]>(subject, p);
  const store = (moments: number[]): void => {
    // Only the change belongs to the step; the redraw follows it, so that the new rows are built
    // from the stored list.
    step(() => set(moments));
    redraw('panel');
  };
  const { t } = I18N;
  const add = textEl('button', 'btn small ghost', `＋ ${t('pwidget.eventHere')}`);
  add.title = t('pwidget.eventHereTip');
  // Decided once here, which is enough because store rebuilds the button after each change.
  add.disabled = get().length >= (p.max ?? MOST_EVENTS);
  add.addEventListener('click', () => store([...get(), _lokalnie(clip)]));
  const box = listBox(section, label, add);
  for (const [i, time] of get().entries()) {
    const row = el('div', 'pw-event');
    const jump = textEl('button', 'btn small ghost num', fmtTime(time));
    jump.title = t('pwidget.jumpTip');
    // The player counts from the start of the film: an event at 2 in a clip that starts at 10
    // seeks to 12. It never seeks below 0.
    jump.addEventListener('click', () => Playback.seek(Math.max(0, clip.start + time)));
    // Removed by index, so of two equal times only this one goes. The array that was read stays as
    // it is, since toSpliced makes a copy.
    const remove = signButton('✕', t('widget.itemDelete'), () => store(get().toSpliced(i, 1)));
    row.append(textEl('span', 'dim num', `#${i + 1}`), jump, remove);
    nameAfter(fmtTime(time), [remove]);
    box.append(row);
  }
  if (get().length === 0) box.append(emptyLine('pwidget.eventsEmpty'));
};
