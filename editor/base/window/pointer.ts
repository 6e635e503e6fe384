// Follows the mouse over the whole page, from a press to its release.

/** A hand that clicks moves the mouse by up to so many pixels. */
const CLICK_REACH = 4;

type Place = Pick<MouseEvent, 'clientX' | 'clientY'>;

export const hasLeft = (press: Place, { clientX, clientY }: Place): boolean =>
  Math.max(Math.abs(clientX - press.clientX), Math.abs(clientY - press.clientY)) > CLICK_REACH;

/** For what adds something: who clicks twice in a hurry wants it once. */
export function onClick(element: HTMLElement, action: () => void): void {
  element.addEventListener('click', ({ detail }) => {
    if (detail < 2) action();
  });
}

/**
 * `end` is called once: at the release anywhere, or when the gesture was taken away. Returns how to let go
 * without it. `page` is the window of the press.
 */
export function followPointer(
  move: (event: PointerEvent) => void,
  end: (event: PointerEvent) => void,
  page: Window = window,
): () => void {
  const following = new AbortController();
  const { signal } = following;
  const finish = (event: PointerEvent): void => {
    following.abort();
    end(event);
  };
  // A release that another window got shows in the next move.
  page.addEventListener('pointermove', (event) => (event.buttons ? move : finish)(event), { signal });
  page.addEventListener('pointerup', finish, { signal });
  page.addEventListener('pointercancel', finish, { signal });
  return () => following.abort();
}

/**
 * Keys do nothing but `escape` until the returned function is called: a command in the middle of a drag would take
 * what hangs at the mouse for what the user wants.
 */
export function holdKeys(escape: () => void, page: Window = window): () => void {
  const onKey = (event: KeyboardEvent): void => {
    event.stopPropagation();
    if (event.key === 'Escape') escape();
  };
  page.addEventListener('keydown', onKey, true);
  return () => page.removeEventListener('keydown', onKey, true);
}
