// Tells the user that a drive doesn't answer, for as long as something waits for it.
import { I18N } from '../../i18n/i18n';
import { fileName } from '../values/paths';
import { lastingToast } from './toast';

/** Seconds that also a quick drive may take when it is busy. */
const PATIENCE = 3;

const second = (): Promise<void> => new Promise((over) => setTimeout(over, 1000));

/**
 * Watches the drive of the file `path` until the answer is called. `ask` rejects when it is silent; `changed` hears of the
 * silence and of its end.
 */
export function watchDrive(
  path: string,
  ask: (path: string) => Promise<unknown>,
  changed = (_isSilent: boolean): void => {},
): () => void {
  let hide: (() => void) | undefined;
  let isOver = false;

  function tell(isSilent: boolean): void {
    if (isSilent === !!hide) return;
    hide?.();
    hide = isSilent ? lastingToast(I18N.t('app.driveSilent', { name: fileName(path) })) : undefined;
    changed(isSilent);
  }

  async function watch(): Promise<void> {
    while (!isOver) {
      let isAnswered = false;
      const answer = ask(path)
        .then(
          () => false,
          () => true,
        )
        .finally(() => (isAnswered = true));
      for (let seconds = 0; !isAnswered && seconds < PATIENCE; seconds++) {
        await Promise.race([answer, second()]);
        // During an export all answers may be late: a second counts once the host has given one that needs no drive.
        if (!isAnswered) await ask('').catch(() => {});
      }
      if (!isAnswered && !isOver) tell(true);
      const isSilent = await answer;
      if (isOver) return;
      tell(isSilent);
      await second();
    }
  }

  void watch();
  return () => {
    isOver = true;
    tell(false);
  };
}
