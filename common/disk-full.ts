// Tells a full disk from other failures.
import { MAIN_STRINGS } from './host-texts';

/** Words of the system, of ffmpeg and of Windows. */
export const BRAK_MIEJSCA_RE =
  /ENOSPC|No space left on device|not enough space on the disk|disk is full|Brak miejsca na dysku/i;

/** What the host says of it to the user. */
const TOLD = Object.values(MAIN_STRINGS).map(({ errDiskFull }) => errDiskFull);

/** Whether the failure is a full disk. */
export function bladBrakuMiejsca(error: unknown): boolean {
  if (!error) return false;
  const { code, message } = error as { code?: unknown; message?: unknown };
  const text = typeof error === 'string' ? error : `${code ?? ''} ${message ?? ''}`;
  return BRAK_MIEJSCA_RE.test(text) || TOLD.some((told) => text.includes(told));
}
