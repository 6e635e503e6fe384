// Passes films through the colour filters of surfaces without drawing them: their planes stay planes.
import { blueOf, lightOf, type Planes, redOf } from './lay-over';

/** A step of a surface's filter. Each limits red, green and blue anew, so several can't be made one. */
export interface Tone {
  name: 'brightness' | 'contrast' | 'saturate';
  amount: number;
}

/** No surface makes more of a film that can still be recognised. */
const MOST = 10;

/** Steps of a filter that `toner` can make as a surface would. */
export function canTone(steps: { name: string; amount: number }[]): steps is Tone[] {
  const isKnown = ({ name, amount }: (typeof steps)[0]) =>
    ['brightness', 'contrast', 'saturate'].includes(name) && amount > 0 && amount <= MOST;
  return steps.every(isKnown) && steps.filter(({ name }) => name === 'saturate').length <= 1;
}

/** Middle grey, which contrast leaves as it is. */
const MIDDLE = 127.5;

// How far a step of the planes moves red, green and blue: of brightness all three, of colour each by itself.
const LIGHT = 255 / 219;
const BLACK = 16;
const RED = 2 * (1 - 0.2126) * (255 / 224);
const BLUE = 2 * (1 - 0.0722) * (255 / 224);
const GREEN_BY_RED = (-RED * 0.2126) / 0.7152;
const GREEN_BY_BLUE = (-BLUE * 0.0722) / 0.7152;

/** Red, green and blue that lie so far below 0 or above 255 can be looked up. */
const BEYOND = 512;

const limited = (value: number): number => Math.max(0, Math.min(255, value));

/** What brightness and contrast make of red, green or blue. */
const stepped = ({ name, amount }: Tone, value: number): number =>
  name === 'brightness' ? value * amount : (value - MIDDLE) * amount + MIDDLE;

/** All steps in one table, which is several times as fast as comparing with the limits. */
const curve = (tones: Tone[], beyond: number): Uint8Array =>
  Uint8Array.from({ length: 256 + 2 * beyond }, (_, i) =>
    Math.round(tones.reduce((value, tone) => limited(stepped(tone, value)), limited(i - beyond))),
  );

/** The steps up to one of them, as long as no limit is met: grey becomes `grey * factor + plus`. */
interface Line {
  factor: number;
  plus: number;
  /** What becomes of the distance from grey. */
  colour: number;
}

function linesOf(tones: Tone[]): Line[] {
  let line: Line = { factor: 1, plus: 0, colour: 1 };
  const next = (tone: Tone): Line => {
    const { factor, plus, colour } = line;
    const isGreyKept = tone.name === 'saturate';
    return {
      factor: isGreyKept ? factor : factor * tone.amount,
      plus: isGreyKept ? plus : stepped(tone, plus),
      colour: colour * tone.amount,
    };
  };
  return [line, ...tones.map((tone) => (line = next(tone)))];
}

/** The darkest and the brightest pixel of a colour, in one number, between which no step meets a limit. */
function rangeOf(lines: Line[], blue: number, red: number): number {
  const distances = [red * RED, red * GREEN_BY_RED + blue * GREEN_BY_BLUE, blue * BLUE];
  const [least, most] = [Math.min(...distances), Math.max(...distances)];
  const from = Math.max(...lines.map(({ factor, plus, colour }) => (-plus - colour * least) / factor));
  const to = Math.min(...lines.map(({ factor, plus, colour }) => (255 - plus - colour * most) / factor));
  const darkest = Math.ceil(from / LIGHT + BLACK);
  const brightest = Math.floor(to / LIGHT + BLACK);
  return darkest <= brightest ? (brightest << 8) | darkest : NONE;
}
/** From 255 to 0. */
const NONE = 255;

/** Changes planes in place. Both sizes are even. */
export type Toner = (planes: Planes, width: number, height: number) => void;

/** For steps that `canTone` allows. */
export function toner(tones: Tone[]): Toner {
  // Where no limit is met, brightness and colour go their own ways.
  const lines = linesOf(tones);
  const { factor, plus, colour } = lines.at(-1)!;
  const plane = (change: (value: number) => number) =>
    Uint8Array.from({ length: 256 }, (_, value) => Math.round(limited(change(value))));
  const lights = plane((value) => (value - BLACK) * factor + plus / LIGHT + BLACK);
  const colours = plane((value) => (value - 128) * colour + 128);
  /** By colour; 0 before it was met. */
  const ranges = new Uint16Array(65_536);

  // Elsewhere the steps are gone through, with factors in 1/65536 and, for the saturation, in 1/4096.
  const place = tones.findIndex(({ name }) => name === 'saturate');
  const middle = place < 0 ? tones.length : place;
  const saturation = tones[middle]?.amount ?? 1;
  const beyond = Math.ceil(255 * saturation) + 1;
  const before = curve(tones.slice(0, middle), BEYOND);
  const after = curve(tones.slice(middle + 1), beyond);
  const [light, redByRed, greenByRed, greenByBlue, blueByBlue] = [
    LIGHT,
    RED,
    GREEN_BY_RED,
    GREEN_BY_BLUE,
    BLUE,
  ].map((value) => Math.round(value * 65_536));
  const start = BEYOND * 65_536 + 32_768 - BLACK * light;
  const kept = Math.round(saturation * 4096);
  const redShare = Math.round((4096 - kept) * 0.2126);
  const blueShare = Math.round((4096 - kept) * 0.0722);
  const greenShare = 4096 - kept - redShare - blueShare;
  const startAfter = beyond * 4096 + 2048;

  /** Red, green and blue from the highest byte down. */
  const pixel = (grey: number, toRed: number, toGreen: number, toBlue: number): number => {
    const red = before[(grey + toRed) >> 16];
    const green = before[(grey + toGreen) >> 16];
    const blue = before[(grey + toBlue) >> 16];
    const shared = red * redShare + green * greenShare + blue * blueShare + startAfter;
    return (
      (after[(red * kept + shared) >> 12] << 16) |
      (after[(green * kept + shared) >> 12] << 8) |
      after[(blue * kept + shared) >> 12]
    );
  };
  const lightOfPixel = (pixel: number): number =>
    lightOf(pixel >> 16, (pixel >> 8) & 255, pixel & 255, 255) >> 16;

  return (planes, width, height) => {
    const size = width * height;
    for (let top = 0, blues = size, reds = size * 1.25; top < size; top += 2 * width) {
      for (let at = top; at < top + width; at += 2, blues++, reds++) {
        const below = at + width;
        const a = planes[at];
        const b = planes[at + 1];
        const c = planes[below];
        const d = planes[below + 1];
        const blue = planes[blues];
        const red = planes[reds];
        const range = (ranges[(blue << 8) | red] ||= rangeOf(lines, blue - 128, red - 128));
        const from = range & 255;
        const to = range >> 8;
        // Below 0 when one of the four lies outside.
        const rooms =
          (a - from) | (to - a) | (b - from) | (to - b) | (c - from) | (to - c) | (d - from) | (to - d);
        if (rooms >= 0) {
          planes[at] = lights[a];
          planes[at + 1] = lights[b];
          planes[below] = lights[c];
          planes[below + 1] = lights[d];
          planes[blues] = colours[blue];
          planes[reds] = colours[red];
          continue;
        }
        const toRed = start + (red - 128) * redByRed;
        const toGreen = start + (red - 128) * greenByRed + (blue - 128) * greenByBlue;
        const toBlue = start + (blue - 128) * blueByBlue;
        const p = pixel(a * light, toRed, toGreen, toBlue);
        const q = pixel(b * light, toRed, toGreen, toBlue);
        const r = pixel(c * light, toRed, toGreen, toBlue);
        const s = pixel(d * light, toRed, toGreen, toBlue);
        planes[at] = lightOfPixel(p);
        planes[at + 1] = lightOfPixel(q);
        planes[below] = lightOfPixel(r);
        planes[below + 1] = lightOfPixel(s);
        const both = (p & 0xff00ff) + (q & 0xff00ff) + (r & 0xff00ff) + (s & 0xff00ff);
        const greens = ((p >> 8) & 255) + ((q >> 8) & 255) + ((r >> 8) & 255) + ((s >> 8) & 255);
        planes[blues] = blueOf(both >> 16, greens, both & 0xffff, 4 * 255) >> 18;
        planes[reds] = redOf(both >> 16, greens, both & 0xffff, 4 * 255) >> 18;
      }
    }
  };
}
