// Tells a full disk from other failures.

/** Words of the system, of ffmpeg and of Windows. */
export const BRAK_MIEJSCA_RE =
  /ENOSPC|No space left on device|not enough space on the disk|disk is full|Brak miejsca na dysku/i;

/** Whether the failure is a full disk. */
export function bladBrakuMiejsca(error: unknown): boolean {
  if (!error) return false;
  const { code, message } = error as { code?: unknown; message?: unknown };
  return BRAK_MIEJSCA_RE.test(typeof error === 'string' ? error : `${code ?? ''} ${message ?? ''}`);
}
