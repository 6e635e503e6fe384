// Which seconds of a source ffmpeg reads.

/** Seconds of the shortest stretch that a film is made of. */
export const STRETCH_MIN = 0.05;

/** ffmpeg doesn't understand numbers like 5e-17, which calculating with seconds leaves behind. */
export const secondsText = (seconds: number): string => String(Number(seconds.toFixed(6)));

/**
 * Seconds that are decoded before the stretch, and dropped. In the file a keyframe may come before pictures that are
 * shown earlier: who jumps to it has lost what these are predicted from.
 */
const LEAD = 1;

function seekArgs(start: number): string[] {
  const lead = Math.min(LEAD, start);
  // What then lies before second 0 is no part of the stretch.
  return ['-ss', secondsText(start - lead), '-itsoffset', secondsText(-lead)];
}

/** For before "-i"; 0 means from the beginning and up to the end. */
export const stretchArgs = (start = 0, duration = 0): string[] => [
  ...(start > 0 ? seekArgs(start) : []),
  ...(duration > 0 ? ['-t', secondsText(duration)] : []),
];
