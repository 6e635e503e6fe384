// Counts, for the limits of an export, only time in which the computer was awake and the drives of its files answered.
import { zx } from '../base/bridge';
import { watchDrive } from '../base/window/silent-drive';

const TICK_MS = 1000;
/** More between two ticks was sleep. */
const MOST_MS = 2000;

let counted = 0;
let tickedAt = 0;
let silentDrives = 0;

const sinceTick = (): number => (silentDrives > 0 ? 0 : Math.min(performance.now() - tickedAt, MOST_MS));

function tick(): void {
  counted += sinceTick();
  tickedAt = performance.now();
}

/** Until the answer is called, no time counts in which the drive of the file is silent. */
export const waitForDrive = (path: string, onSilence = (): void => {}): (() => void) =>
  watchDrive(path, zx.isClosed, (isSilent) => {
    tick();
    silentDrives += isSilent ? 1 : -1;
    if (isSilent) onSilence();
  });

export const isDriveSilent = (): boolean => silentDrives > 0;

/** For the film at `outPath`, until the answer is called. */
export function countAwakeTime(outPath: string): () => void {
  tickedAt = performance.now();
  const clock = setInterval(tick, TICK_MS);
  const stopWaiting = waitForDrive(outPath);
  return () => {
    stopWaiting();
    clearInterval(clock);
  };
}

/** In ms, for differences. */
export const awakeTime = (): number => counted + sinceTick();
