// Time in which an export could go on: the computer was awake, and the film's drive answered. Only that counts against its
// limits.
import { zx } from '../base/bridge';
import { watchDrive } from '../base/window/silent-drive';

const TICK_MS = 1000;
/** More between two ticks was sleep. */
const MOST_MS = 2000;

let counted = 0;
let tickedAt = 0;
let isSilent = false;

const sinceTick = (): number => (isSilent ? 0 : Math.min(performance.now() - tickedAt, MOST_MS));

function tick(): void {
  counted += sinceTick();
  tickedAt = performance.now();
}

/** For the film at `outPath`, until the answer is called. */
export function countAwakeTime(outPath: string): () => void {
  tickedAt = performance.now();
  const clock = setInterval(tick, TICK_MS);
  const stopWatching = watchDrive(outPath, zx.isClosed, (silent) => {
    tick();
    isSilent = silent;
  });
  return () => {
    stopWatching();
    clearInterval(clock);
  };
}

/** In ms, for differences. */
export const awakeTime = (): number => counted + sinceTick();
