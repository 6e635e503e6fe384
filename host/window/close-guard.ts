// Keeps the window open until the editor has agreed to close it, but never open for good.
import type { MainWindow } from '../../desktop/types';

/** An editor that says nothing for this long is taken for dead. */
export const ANSWER_LIMIT_MS = 8000;

export interface CloseGuard {
  /** Does what the window's close button does. */
  request(): void;
  /** Whether the editor has been asked and not yet said what comes of it. */
  isAsking(): boolean;
  /** Takes the editor's word: "asking", "close" or "cancel"; anything else counts as "cancel". */
  answer(status: unknown): void;
}

export function zabezpieczZamykanie(
  window: Pick<MainWindow, 'onCloseRequest' | 'close'>,
  askEditor: () => void,
): CloseGuard {
  let asking = false;
  let limit: NodeJS.Timeout | undefined;

  const end = (close: boolean) => {
    clearTimeout(limit);
    limit = undefined;
    asking = false;
    if (close) void window.close();
  };

  const request = () => {
    asking = true;
    // Also while the user is being asked: an editor that has hung since then must not keep the window open.
    limit ??= setTimeout(end, ANSWER_LIMIT_MS, true);
    askEditor();
  };

  const answer = (status: unknown) => {
    if (!asking) return;
    if (status !== 'asking') return end(status === 'close');
    clearTimeout(limit);
    limit = undefined;
  };

  window.onCloseRequest(request);
  return { request, isAsking: () => asking, answer };
}
