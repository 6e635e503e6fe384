// Keeps the user's place in the panel while it's built anew: the section in view, and the control with the focus.

interface Place {
  tab: string;
  /** Pixels that the panel was scrolled. */
  y: number;
  /** Key of the section at the top of the view. */
  key?: string;
  /** How far into it. */
  offset: number;
  focus?: FocusPlace;
}

interface FocusPlace {
  key?: string;
  label?: string;
  /** Among the controls with this section and label. */
  i: number;
}

/** An element's top within the scrolled panel. */
export const _topW = (box: HTMLElement, element: Element): number =>
  element.getBoundingClientRect().top - box.getBoundingClientRect().top + box.scrollTop;

const sections = (box: HTMLElement): HTMLElement[] => [...box.querySelectorAll<HTMLElement>('.sec')];

const whereIs = (control: Element): Omit<FocusPlace, 'i'> => ({
  key: control.closest<HTMLElement>('.sec')?.dataset.key,
  label: control.closest('.prop-row, .check')?.querySelector('span')?.textContent ?? undefined,
});

/** The controls that stand where this one does. */
const besides = (box: HTMLElement, { key, label }: Omit<FocusPlace, 'i'>): HTMLElement[] =>
  [...box.querySelectorAll<HTMLElement>('input, select, textarea, button, [tabindex]')].filter((control) => {
    const place = whereIs(control);
    return place.key === key && place.label === label;
  });

function focusPlace(box: HTMLElement): FocusPlace | undefined {
  const focused = document.activeElement as HTMLElement | null;
  if (!focused || focused === box || !box.contains(focused)) return undefined;
  const place = whereIs(focused);
  return { ...place, i: besides(box, place).indexOf(focused) };
}

/** What the panel shows at its top, and where the focus is. */
export function _zapamietajMiejsce(box: HTMLElement, tab: string): Place {
  const y = box.scrollTop;
  const section = sections(box).find((one) => _topW(box, one) + one.getBoundingClientRect().height > y);
  const offset = section ? y - _topW(box, section) : 0;
  return { tab, y, key: section?.dataset.key, offset, focus: focusPlace(box) };
}

export function _przywrocMiejsce(box: HTMLElement, { y, key, offset, focus }: Place): void {
  const section = key && sections(box).find((one) => one.dataset.key === key);
  box.scrollTop = Math.max(0, section ? _topW(box, section) + offset : y);
  if (focus) besides(box, focus)[focus.i]?.focus({ preventScroll: true });
}
