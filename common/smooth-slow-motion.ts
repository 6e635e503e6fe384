// Which clips smooth slow motion helps, and how many frames a second it gives them.

const PLYNNE_MAX_FPS = 120;
/** 4K at 60 frames a second: hardware encoders take no more. */
const PLYNNE_MAX_PIKSELI_NA_S = 3840 * 2160 * 60;
/** Seconds of the source that one clip may show. */
export const PLYNNE_MAX_DLUGOSC = 60;

const SLOWED_BELOW = 0.99;
/** With fewer frames than this many times the source's own the difference can't be seen. */
const WORTHWHILE = 1.25;
const USUAL_FPS = 30;

export const fpsOrUsual = (fps: number): number => (fps > 0 ? fps : USUAL_FPS);

/** Frames a second of the smooth film; 0 when the clip isn't slowed or its source has frames enough. */
export function plynneFps(fpsProj: number, speed: number, fpsSrc: number, w: number, h: number): number {
  const pace = speed || 1;
  if (!(pace < SLOWED_BELOW)) return 0;
  const pixels = Math.max(1, (w || 1920) * (h || 1080));
  const fps = Math.min(
    // The small part takes back what a division leaves behind the point.
    Math.ceil(fpsOrUsual(fpsProj) / pace - 0.01),
    PLYNNE_MAX_FPS,
    Math.floor(PLYNNE_MAX_PIKSELI_NA_S / pixels),
  );
  return fps < fpsOrUsual(fpsSrc) * WORTHWHILE ? 0 : fps;
}
