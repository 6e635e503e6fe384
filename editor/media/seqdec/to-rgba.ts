// Turns a film's colours into those of the screen, to the last digit: the browser takes a twentieth of their blue.

/** How bright each pixel is, then how blue and how red each square of four. */
export type Planes = Uint8Array<ArrayBuffer>;

/** The shares of red and blue in the brightness, for HD and for old television. */
const HD = [0.2126, 0.0722] as const;
const OLD = [0.299, 0.114] as const;

// All factors count in 1/65536.
const ONE = 65_536;
const factor = (value: number): number => Math.round(value * ONE);

/** Values that lie too low or too high are looked up, which is several times as fast as comparing them. */
const BELOW = 384;
const LIMITED = Uint8Array.from({ length: 1024 }, (_, i) => Math.max(0, Math.min(255, i - BELOW)));
const START = BELOW * ONE + ONE / 2;

const pixel = (grey: number, toRed: number, toGreen: number, toBlue: number): number =>
  (255 << 24) |
  (LIMITED[(grey + toBlue) >> 16] << 16) |
  (LIMITED[(grey + toGreen) >> 16] << 8) |
  LIMITED[(grey + toRed) >> 16];

/** `pixels` gets alpha, blue, green and red from the highest byte down. Both sizes are even. */
export function toRgba(
  planes: Planes,
  pixels: Int32Array,
  width: number,
  { matrix, fullRange }: Pick<VideoColorSpace, 'matrix' | 'fullRange'>,
): void {
  const [r, b] = matrix === 'bt709' ? HD : OLD;
  const g = 1 - r - b;
  const black = fullRange ? 0 : 16;
  const light = factor(fullRange ? 1 : 255 / 219);
  const range = fullRange ? 1 : 255 / 224;
  const redOfRed = factor(2 * (1 - r) * range);
  const blueOfBlue = factor(2 * (1 - b) * range);
  const greenOfRed = factor((2 * (1 - r) * r * range) / g);
  const greenOfBlue = factor((2 * (1 - b) * b * range) / g);

  const blues = pixels.length;
  const reds = blues * 1.25;
  for (let top = 0, colour = 0; top < blues; top += 2 * width) {
    for (let at = top; at < top + width; at += 2, colour++) {
      const blue = planes[blues + colour] - 128;
      const red = planes[reds + colour] - 128;
      const toRed = START + red * redOfRed;
      const toGreen = START - red * greenOfRed - blue * greenOfBlue;
      const toBlue = START + blue * blueOfBlue;
      const below = at + width;
      pixels[at] = pixel((planes[at] - black) * light, toRed, toGreen, toBlue);
      pixels[at + 1] = pixel((planes[at + 1] - black) * light, toRed, toGreen, toBlue);
      pixels[below] = pixel((planes[below] - black) * light, toRed, toGreen, toBlue);
      pixels[below + 1] = pixel((planes[below + 1] - black) * light, toRed, toGreen, toBlue);
    }
  }
}
