// Yes-or-no questions to the user.
import { zx } from '../../bridge';

/** True when the first button was chosen; without labels the buttons read Yes and No. */
export async function ask(message: string, first?: string, second?: string): Promise<boolean> {
  try {
    return await zx.ask(message, undefined, first, second);
  } catch {
    // The page's own box is the last resort: it leaves the window without keyboard focus.
    return window.confirm(message);
  }
}

export const confirm = (message: string): Promise<boolean> => ask(message);
