// Tells the user that a drive doesn't answer, for as long as something waits for it.
import { I18N } from '../../i18n/i18n';
import { fileName } from '../values/paths';
import { lastingToast } from './toast';

/** Milliseconds that also a quick drive may take when it is busy. */
const PATIENCE_MS = 3000;
const LOOK_MS = 1000;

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
  let timer: ReturnType<typeof setTimeout>;
  let isOver = false;

  function tell(isSilent: boolean): void {
    if (isSilent === !!hide) return;
    hide?.();
    hide = isSilent ? lastingToast(I18N.t('app.driveSilent', { name: fileName(path) })) : undefined;
    changed(isSilent);
  }

  async function look(): Promise<void> {
    timer = setTimeout(tell, PATIENCE_MS, true);
    const isSilent = await ask(path).then(
      () => false,
      () => true,
    );
    if (isOver) return;
    clearTimeout(timer);
    tell(isSilent);
    timer = setTimeout(() => void look(), LOOK_MS);
  }

  void look();
  return () => {
    isOver = true;
    clearTimeout(timer);
    tell(false);
  };
}
