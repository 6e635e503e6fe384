// What the user is told of a failed job.

/** ffmpeg's log, which a failure carries, says at its end what is wrong. */
export function reason(error: unknown): string {
  const lines = String(error instanceof Error ? error.message : error)
    .split('\n')
    .filter((line) => line.trim());
  return [...new Set([lines[0], lines.at(-1)])].join(' — ');
}
