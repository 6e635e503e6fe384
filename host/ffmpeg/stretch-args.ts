// Which seconds of a source ffmpeg reads.

/** Seconds of the shortest stretch that a film is made of. */
export const STRETCH_MIN = 0.05;

/** ffmpeg doesn't understand numbers like 5e-17, which calculating with seconds leaves behind. */
export const secondsText = (seconds: number): string => String(Number(seconds.toFixed(6)));

/** For before "-i"; 0 means from the beginning and up to the end. */
export const stretchArgs = (start = 0, duration = 0): string[] => [
  ...(start > 0 ? ['-ss', secondsText(start)] : []),
  ...(duration > 0 ? ['-t', secondsText(duration)] : []),
];
