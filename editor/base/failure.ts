// What the user is told of a failed job.

/** How far a job was, which ffmpeg tells again and again. */
const STATUS = /^(frame|size)=/;

/** ffmpeg's log, which a failure carries, says at its end what is wrong. */
export function reason(error: unknown): string {
  const lines = String(error instanceof Error ? error.message : error)
    .split(/[\r\n]+/)
    .map((line) => line.trim())
    .filter((line) => line && !STATUS.test(line));
  return [...new Set([lines[0], lines.at(-1)])].join(' — ');
}

/** The user stopped the job and needn't be told. */
export const wasCancelled = (error: unknown): boolean =>
  error instanceof Error && error.message === 'cancelled';
