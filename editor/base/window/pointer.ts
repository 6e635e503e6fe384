// Follows the mouse over the whole page, from a press to its release.

/** A hand that clicks moves the mouse by up to so many pixels. */
const CLICK_REACH = 4;

export const hasLeft = (press: MouseEvent, { clientX, clientY }: MouseEvent): boolean =>
  Math.max(Math.abs(clientX - press.clientX), Math.abs(clientY - press.clientY)) > CLICK_REACH;

/**
 * `end` is called once: at the release anywhere, or when the gesture was taken away. Returns how to let go
 * without it.
 */
export function followPointer(
  move: (event: PointerEvent) => void,
  end: (event: PointerEvent) => void,
): () => void {
  const following = new AbortController();
  const { signal } = following;
  const finish = (event: PointerEvent): void => {
    following.abort();
    end(event);
  };
  // A release that another window got shows in the next move.
  window.addEventListener('pointermove', (event) => (event.buttons ? move : finish)(event), { signal });
  window.addEventListener('pointerup', finish, { signal });
  window.addEventListener('pointercancel', finish, { signal });
  return () => following.abort();
}
