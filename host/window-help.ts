// What the page can't find out or do without its window's help.
import { state } from './state';

export const filePaths = (ids: number[]): Promise<string[]> | string[] =>
  state.window?.filePaths(ids) ?? ids.map(() => '');

/** A page that forgets `focusOff` loses the focus after this. */
const FOCUS_LIMIT_MS = 10_000;

let release = () => {};
let released: Promise<unknown> = Promise.resolve();

/** From now on the page counts as focused. */
export async function focusOn(): Promise<void> {
  focusOff();
  await released;
  const { window } = state;
  if (!window) throw new Error('The window has gone');
  await new Promise<void>((focused, failed) => {
    released = window
      .withFocus(async () => {
        focused();
        await new Promise<void>((done) => {
          const limit = setTimeout(done, FOCUS_LIMIT_MS);
          release = () => {
            clearTimeout(limit);
            done();
          };
        });
      })
      .catch(failed);
  });
}

export const focusOff = (): void => release();
