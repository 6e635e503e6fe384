/*
 * Draws displays of seven segments into pixel arrays and checks what the reader makes of them.
 * `display` paints the digits and any disturbance, `readText` reads the whole picture, and
 * `readPart` reads a cut-out together with its surroundings. A reading that fails is compared by
 * its reason, so one string covers both outcomes. The last tests turn to learned templates: how
 * they are weighed against the general ones, taught, limited in number and packed.
 */
import { expect, test } from 'vitest';
import { classify } from './classify';
import { DigitOCR } from './digit-ocr';
import { limitLearned, pack } from './packed';
import { sevenSeg } from './seven-segment';
import { ABOVE, BESIDE } from './sides';
import { segTemplates } from './templates';
import type { DigitReadResult, DigitTemplate, PackedDigitTemplate } from './types';

const { read, teach, unpack } = DigitOCR;

const H = 80;
type Colour = [r: number, g: number, b: number];
type Shown = [pixels: Uint8Array, w: number, h: number];

/** A display of seven segments. `change` may paint over its pixels. */
function display(
  digits: string,
  slant = 0,
  ink: Colour = [240, 250, 230],
  ground: Colour = [20, 30, 20],
  change: (x: number, y: number, w: number) => Colour | null = () => null,
): Shown {
  const drawn = [...digits].map((digit) =>
    sevenSeg(Number(digit), undefined, { w: 30, h: 56, th: 0.19, gap: 1, slant }),
  );
  // The 28 columns are the margins on both sides, and 2 more follow each digit.
  const w = drawn.reduce((sum, { w }) => sum + w + 2, 28);
  const pixels = new Uint8Array(w * H * 4);
  // Sets three of the four bytes of a pixel; the fourth stays 0 throughout.
  for (let i = 0; i < w * H; i++) pixels.set(ground, 4 * i);
  let left = 14;
  for (const { m, w: width } of drawn) {
    for (const [i, isInk] of m.entries())
      if (isInk) pixels.set(ink, 4 * ((8 + Math.floor(i / width)) * w + left - 4 + (i % width)));
    left += width + 2;
  }
  // Runs after the digits are drawn, so `change` can cover ink as well as ground.
  for (let i = 0; i < w * H; i++) {
    const changed = change(i % w, Math.floor(i / w), w);
    if (changed) pixels.set(changed, 4 * i);
  }
  return [pixels, w, H];
}

const text = (result: DigitReadResult): string => (result.ok ? result.text : result.why);
const readText = (shown: Shown): string => text(read(...shown, segTemplates()));

test('each digit of seven segments has its templates', () => {
  const counts = Array<number>(10).fill(0);
  for (const { d } of segTemplates()) counts[d]++;
  expect(counts).toEqual([6, 6, 6, 6, 6, 6, 12, 12, 6, 12]);
});

// Six digits are one more than a number may have, and a display without digits is one flat colour.
test.each([
  ['62', 0.2, '62'],
  ['270', 0, '270'],
  ['101', 0, '101'],
  ['007', 0, '007'],
  ['123456', 0, 'tooMany'],
  ['', 0, 'contrast'],
])('a display with "%s", slanted by %f, reads as %s', (digits, slant, expected) => {
  expect(readText(display(digits, slant))).toBe(expected);
});

test('dark digits, and red ones on a green as bright, are read', () => {
  expect(readText(display('84', 0.1, [30, 40, 30], [150, 170, 120]))).toBe('84');
  // By the usual luma weights the red and the green both come to about 82, so brightness alone
  // wouldn't separate them.
  expect(readText(display('84', 0, [208, 32, 16], [47, 106, 47]))).toBe('84');
});

test("the display's frame and a low unit under the digits aren't read", () => {
  // The frame fills the top three rows; the unit is a comb of strokes from row 75 down.
  const shown = display('59', 0, undefined, undefined, (x, y, w) =>
    y < 3 || (y > 74 && x > w / 2 && x < w / 2 + 30 && x % 4 > 1) ? [240, 250, 230] : null,
  );
  expect(readText(shown)).toBe('59');
});

test('one digit that cannot be told makes the number unsure', () => {
  const blot: Colour = [240, 250, 230];
  // Diagonal stripes in the ink's colour, ten of every sixteen diagonals, over one digit only.
  const shown = display('270', 0, undefined, undefined, (x, y) =>
    x > 56 && x < 84 && y > 12 && y < 68 && (x + y) % 16 < 10 ? blot : null,
  );
  expect(readText(shown)).toBe('unsure');
});

test('a digit that is half faded is unsure rather than another digit', () => {
  // The segments by which an 8 differs from a 3.
  const isFading = (x: number, y: number): boolean => x > 13 && x < 20 && y > 16 && y < 64;
  const readAt = (light: number): string =>
    readText(
      display('8', 0, undefined, undefined, (x, y) => (isFading(x, y) ? [light, light, light] : null)),
    );
  // At 240 the segments are nearly as bright as the ink and at 25 nearly as dark as the ground;
  // 130 lies between, where neither digit may be claimed.
  expect([240, 130, 25].map(readAt)).toEqual(['8', 'unsure', '3']);
});

/** Between two columns of a picture, from a row on, with what lies around. */
function readPart([pixels, w, h]: Shown, from: number, to: number, top = 0): string {
  // Cuts out the window, widened by `besides` columns on each side and `above` rows at the top and
  // bottom.
  const part = (besides: number, above: number): Uint8Array => {
    const width = to - from + 2 * besides;
    return Uint8Array.from({ length: 4 * width * (h + 2 * above) }, (_, i) => {
      const x = from - besides + (Math.floor(i / 4) % width);
      const y = top - above + Math.floor(i / 4 / width);
      // Columns need their own check, as an index beyond a row's end would fetch a pixel of the
      // neighbouring row. Rows outside the picture give undefined, which the byte array stores as
      // 0.
      return x < 0 || x >= w ? 0 : pixels[4 * (y * w + x) + (i % 4)];
    });
  };
  return text(read(part(0, 0), to - from, h, segTemplates(), part(BESIDE, ABOVE)));
}

test.each([
  ['leaves room', 8, 92, '63'],
  ['touches the digits', 14, 84, '63'],
  ['cuts off the left of the 6, which becomes a 3', 22, 92, 'unsure'],
  ['leaves its right side, a 1', 34, 92, 'unsure'],
  ['leaves the 6 out', 49, 92, '3'],
])('a picture of "63" that %s', (_, from, to, expected) => {
  // A unit, cut in two by the right side.
  const shown = display('63', 0, undefined, undefined, (x, y) =>
    x > 89 && x < 100 && y > 44 && y < 64 ? [240, 250, 230] : null,
  );
  expect(readPart(shown, from, to)).toBe(expected);
});

test.each([
  ['47', 'up by a quarter of a digit, where 41 is left', 0, 24],
  ['63', 'to the left by a digit', 40, 0],
  ['81', 'to the right by a digit', -40, 0],
])('a display with %s that has moved %s is unsure', (digits, _, x, y) => {
  // The window moves instead of the display: 40 columns to the right makes the digits appear 40
  // further left.
  expect(readPart(display(digits), 8 + x, 92 + x, y)).toBe('unsure');
});

test("a frame's side isn't a digit that was left out", () => {
  // The bar covers columns 94 to 96 at full height, beyond the window's right side at 92, so it is
  // found only in the surroundings.
  const shown = display('63', 0, undefined, undefined, (x) => (x > 93 && x < 97 ? [240, 250, 230] : null));
  expect(readPart(shown, 8, 92)).toBe('63');
});

test("an untaught digit isn't read as the taught one that it resembles", () => {
  const six = segTemplates().find(({ d }) => d === 6)!;
  const shown = { ...six, f: six.f.map((cell) => 0.9 * cell) };
  // The taught 8 has exactly the shape that is shown, so its distance is 0 and it wins. The
  // general 6 is near enough to be sure as well, and this conflict makes the result unreadable.
  const taught: DigitTemplate = { ...shown, d: 8, learned: true };
  expect(classify(shown, [taught, ...segTemplates()])).toMatchObject({ dist: Infinity, konflikt: 6 });
});

test('a typed number teaches its digits when the picture then reads as typed', () => {
  const shown = display('87');
  // The unit after the number is ignored: only the 8 and the 7 become templates.
  const lesson = teach(...shown, '87 km/h', []);
  expect(lesson.ok && lesson.templates.map(({ d }) => d)).toEqual([8, 7]);
  expect(teach(...shown, '875', [])).toMatchObject({ ok: false });
  // The picture has no point, so it reads as 87 and the lesson is refused.
  expect(teach(...shown, '8,7', [])).toEqual({ ok: false, why: 'verify', got: '87' });
});

test('a comma is a decimal point', () => {
  // A block of 5 by 6 pixels low between the two digits serves as the point.
  const shown = display('87', 0, undefined, undefined, (x, y) =>
    x > 46 && x < 52 && y > 61 && y < 68 ? [240, 250, 230] : null,
  );
  expect(teach(...shown, '8,7', [])).toMatchObject({ ok: true });
});

test('of each digit the six newest templates are kept', () => {
  // Here `a` only numbers the templates by age. The digit 1 comes seven times, so its oldest, 0,
  // goes, while the single 2 stays.
  const learned = [1, 2, 1, 1, 1, 1, 1, 1].map((d, a): PackedDigitTemplate => ({ d, a, f: '' }));
  expect(limitLearned(learned).map(({ a }) => a)).toEqual([1, 2, 3, 4, 5, 6, 7]);
});

test('projects keep templates in four bits for each cell, and damaged ones are refused', () => {
  const template: DigitTemplate = { d: 4, a: 0.61249, f: new Float32Array(384).fill(0.5) };
  const packed = pack(template);
  // One hexadecimal character stands for each of the 16 × 24 = 384 cells, and `a` is rounded to
  // three decimals.
  expect(packed).toEqual({ d: 4, a: 0.612, f: '8'.repeat(384) });
  expect(unpack(packed)).toMatchObject({ d: 4, a: 0.612, learned: true });
  // A template packed without `a` gets 0.55.
  expect(unpack({ d: 4, f: packed.f })!.a).toBe(0.55);
  // Refused are a missing template, a digit above 9 and a shape that is one cell short.
  for (const damaged of [null, { ...packed, d: 10 }, { ...packed, f: '8'.repeat(383) }])
    expect(unpack(damaged)).toBeNull();
});
