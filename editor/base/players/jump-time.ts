// Remembers how long jumps take in each film: where keyframes are rare, all from the last one on is decoded.

/** Seconds that the slowest of the last jumps took, by the film's address. */
const slowest = new Map<string, number>();
/** What is left of it after the next jump: the machine may just have been busy. */
const FADE = 0.9;
/** Seconds. No film needs more: a disk had to wake up, or the computer slept. */
export const LONGEST_JUMP = 2;

/** Seconds that a jump may take; 0 while none was seen. */
export const jumpTime = (url: string): number => slowest.get(url) ?? 0;

export function watchJumps(player: HTMLMediaElement, url: string): void {
  let sentAt = 0;
  player.addEventListener('seeking', () => (sentAt = performance.now()));
  player.addEventListener('seeked', () => {
    const took = Math.min(LONGEST_JUMP, (performance.now() - sentAt) / 1000);
    slowest.set(url, Math.max(took, jumpTime(url) * FADE));
  });
}
