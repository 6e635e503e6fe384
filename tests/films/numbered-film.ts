// A film whose pictures show their numbers, to tell which one is seen.
import type { Page } from 'playwright';

/** Binary digits side by side, the lowest first. */
export const DIGITS = 8;

/** For `makeFilm`. Up to 256 pictures. */
export const numberedFilm = (fps: string | number, seconds: number): string =>
  `-f lavfi -i color=s=320x180:r=${fps}:d=${seconds},geq=lum=255*mod(floor(N/pow(2\\,floor(X*${DIGITS}/W)))\\,2):cb=128:cr=128`;

/** 8 seconds at 30 frames per second. */
export const NUMBERED = numberedFilm(30, 8);

/** The number that the preview shows. */
export const shownNumber = (page: Page): Promise<number> =>
  page.evaluate((digits) => {
    const canvas = document.querySelector<HTMLCanvasElement>('#previewCanvas')!;
    const { width, height } = canvas;
    const { data } = canvas.getContext('2d')!.getImageData(0, height >> 1, width, 1);
    const isSet = (digit: number) => data[4 * Math.floor(((digit + 0.5) * width) / digits)] > 128;
    return Array.from({ length: digits }, (_, digit) => (isSet(digit) ? 2 ** digit : 0)).reduce(
      (a, b) => a + b,
    );
  }, DIGITS);
