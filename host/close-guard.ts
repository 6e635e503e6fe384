// Keeps the window open until the editor has agreed to close it, but never open for good.
import type { MainWindow } from '../desktop/types';

/** An editor that says nothing for this long is taken for dead. */
export const ANSWER_LIMIT_MS = 8000;

export interface CloseGuard {
  /** Does what the window's close button does. */
  request(): void;
  /** Takes the editor's word: "asking", "close" or "cancel"; anything else counts as "cancel". */
  answer(status: unknown): void;
}

export function zabezpieczZamykanie(
  window: Pick<MainWindow, 'onCloseRequest' | 'close'>,
  askEditor: () => void,
): CloseGuard {
  let open = false;
  let limit: NodeJS.Timeout | undefined;

  const end = (close: boolean) => {
    clearTimeout(limit);
    limit = undefined;
    open = false;
    if (close) void window.close();
  };

  const request = () => {
    open = true;
    // Also while the user is being asked: an editor that has hung since then must not keep the window open.
    limit ??= setTimeout(end, ANSWER_LIMIT_MS, true);
    askEditor();
  };

  const answer = (status: unknown) => {
    if (!open) return;
    if (status !== 'asking') return end(status === 'close');
    clearTimeout(limit);
    limit = undefined;
  };

  window.onCloseRequest(request);
  return { request, answer };
}
