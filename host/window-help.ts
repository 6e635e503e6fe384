// What the page can't find out or do without its window's help.
import { state } from './state';

export const filePaths = (ids: number[]): Promise<string[]> | string[] =>
  state.window?.filePaths(ids) ?? ids.map(() => '');

/** A page that forgets `focusOff` loses the focus after this. */
const FOCUS_LIMIT_MS = 10_000;
const held: (() => void)[] = [];

/** From now on the page counts as focused, until as many `focusOff` have come. */
export async function focusOn(): Promise<void> {
  const { window } = state;
  if (!window) throw new Error('The window has gone');
  await new Promise<void>((focused, failed) => {
    const hold = async () => {
      focused();
      await new Promise<void>((release) => {
        held.push(release);
        setTimeout(release, FOCUS_LIMIT_MS).unref();
      });
    };
    window.withFocus(hold).catch(failed);
  });
}

export const focusOff = (): void => held.shift()?.();
