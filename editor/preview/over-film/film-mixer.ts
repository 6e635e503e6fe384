// Lays one film over another as a surface would, through the colour filters that surfaces have.
import { chosen, type Code, larger, minus, plus, Program, smaller, times } from '../../base/vectors';
import { planesLength } from './lay-surface';

/** A step of a surface's filter. */
export interface Tone {
  name: 'brightness' | 'contrast' | 'saturate';
  amount: number;
}

/** How much red, green and blue have in the brightness, by BT.709. */
const [RED, GREEN, BLUE] = [0.2126, 0.7152, 0.0722];
// What one step of the planes is on the screen: of brightness, and of colour.
const LIGHT = 255 / 219;
const COLOUR = 255 / 224;
/** A black pixel's brightness, and the colour of all that have none. */
export const BLACK = 16;
export const GREY = 128;

/** Of four pixels each. */
type Pixels = [red: Code, green: Code, blue: Code];

/** The films' widths must be whole steps. */
export const STEP = 8;

/** Mixes planes of a film at the start of the memory, by `opacity`, with those right behind them. */
export type Mixer = (opacity: number) => void;

/** Surfaces limit red, green and blue after every step, and so does this. */
export function filmMixer(memory: WebAssembly.Memory, width: number, height: number, tones: Tone[]): Mixer {
  const p = new Program();
  const scaled = (code: Code, factor: number): Code => times(code, p.all(factor));
  const limited = (code: Code): Code => p.keep(larger(smaller(code, p.all(255)), p.all(0)));
  const lightOf = ([red, green, blue]: Pixels): Code =>
    p.keep(plus(plus(scaled(red, RED), scaled(green, GREEN)), scaled(blue, BLUE)));
  const each = (pixels: Pixels, change: (code: Code) => Code) => pixels.map(change) as Pixels;

  const steps = {
    brightness: (pixels: Pixels, amount: number) => each(pixels, (code) => limited(scaled(code, amount))),
    contrast(pixels: Pixels, amount: number) {
      const rest = p.all((1 - amount) * 127.5);
      return each(pixels, (code) => limited(plus(scaled(code, amount), rest)));
    },
    saturate(pixels: Pixels, amount: number) {
      const rest = p.keep(scaled(lightOf(pixels), 1 - amount));
      return each(pixels, (code) => limited(plus(scaled(code, amount), rest)));
    },
  };

  const size = width * height;
  const [blues, reds] = [size, size * 1.25];
  const below = planesLength(width, height);
  const mixed = (film: Code, under: Code): Code => plus(under, times(minus(film, under), p.given));

  // Two rows of eight pixels, which share four colours.
  const blue = scaled(minus(p.readShort(blues), p.all(GREY)), 2 * (1 - BLUE) * COLOUR);
  const red = scaled(minus(p.readShort(reds), p.all(GREY)), 2 * (1 - RED) * COLOUR);
  const [toRed, toBlue] = [p.keep(red), p.keep(blue)];
  const toGreen = p.keep(plus(scaled(toRed, -RED / GREEN), scaled(toBlue, -BLUE / GREEN)));
  const halves = [
    [0, 0, 1, 1],
    [2, 2, 3, 3],
  ].map((places) => each([toRed, toGreen, toBlue], (code) => p.keep(chosen(code, code, places))));

  const rows = [0, width].map((row) => {
    const toned = p.readLong(row).map((light, half) => {
      const grey = p.keep(scaled(minus(light, p.all(BLACK)), LIGHT));
      const pixels = each(halves[half], (code) => limited(plus(grey, code)));
      return tones.reduce((pixels, { name, amount }) => steps[name](pixels, amount), pixels);
    });
    const [first, last] = toned.map((pixels) => plus(scaled(lightOf(pixels), 1 / LIGHT), p.all(BLACK)));
    const under = p.readLong(below + row);
    p.writeLong(below + row, mixed(first, under[0]), mixed(last, under[1]));
    return toned;
  });

  const sums = [0, 1, 2].map((colour) => {
    const [first, last] = [0, 1].map((half) => p.keep(plus(rows[0][half][colour], rows[1][half][colour])));
    return p.keep(plus(chosen(first, last, [0, 2, 4, 6]), chosen(first, last, [1, 3, 5, 7])));
  }) as Pixels;
  const light = lightOf(sums);
  const writeColour = (plane: number, sum: Code, share: number): void => {
    const colour = plus(scaled(minus(sum, light), 1 / (4 * 2 * (1 - share) * COLOUR)), p.all(GREY));
    p.writeShort(below + plane, mixed(colour, p.readShort(below + plane)));
  };
  writeColour(reds, sums[0], RED);
  writeColour(blues, sums[2], BLUE);

  const run = p.made(memory);
  return (opacity) => {
    for (let row = 0; row < size; row += 2 * width) run(row, row / 4, row + width, opacity);
  };
}
