// Keeps a job on clips going when the user cancels another one: the host ends all of them at once.
import { wasCancelled } from '../base/failure';
import { S } from '../model/s';

/** `signal` is that of the job itself. Rejects with "cancelled" when this one was meant, or another project is open. */
export async function askAgain<T>(signal: AbortSignal, ask: () => Promise<T>): Promise<T> {
  const film = S.film();
  for (;;)
    try {
      return await ask();
    } catch (error) {
      if (!wasCancelled(error) || signal.aborted || S.film() !== film) throw error;
    }
}
