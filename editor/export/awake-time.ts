// Time in which the computer was awake: only that counts against the limits of an export.

const TICK_MS = 1000;
/** More between two ticks was sleep. */
const MOST_MS = 2000;

let counted = 0;
let tickedAt = 0;

const sinceTick = (): number => Math.min(performance.now() - tickedAt, MOST_MS);

/** Until the answer is called. */
export function countAwakeTime(): () => void {
  tickedAt = performance.now();
  const clock = setInterval(() => {
    counted += sinceTick();
    tickedAt = performance.now();
  }, TICK_MS);
  return () => clearInterval(clock);
}

/** In ms, for differences. */
export const awakeTime = (): number => counted + sinceTick();
