// The templates with which digits are compared: seven-segment ones, those of common fonts, and the user's own.
import { isDigit } from './glyphs';
import { binarize, gray } from './ink';
import { unpack } from './packed';
import { segment } from './segment';
import { SEG, sevenSeg } from './seven-segment';
import type { DigitTemplate, PackedDigitTemplate, Picture, Render } from './types';

const FONT_LIST = [
  'Arial',
  'Arial Black',
  'Segoe UI',
  'Segoe UI Semibold',
  'Bahnschrift',
  'Bahnschrift Condensed',
  'Tahoma',
  'Verdana',
  'Calibri',
  'Consolas',
  'Impact',
  'Franklin Gothic Medium',
  'Trebuchet MS',
  'Arial Narrow',
  'Teko',
  'Russo One',
  'Audiowide',
  'Black Ops One',
  'Bebas Neue',
  'Anton',
  'Montserrat',
  'Racing Sans One',
];
/** The ground of a rendered digit is flat: less means that nothing was drawn. */
const LEAST_CONTRAST = 0.3;

/** Null unless the mask holds exactly one digit. */
function _fromMask(
  mask: Uint8Array,
  w: number,
  h: number,
  d: number,
  extra: Pick<DigitTemplate, 'src' | 'learned'>,
): DigitTemplate | null {
  const digits = segment(mask, w, h).glyphs.filter(isDigit);
  if (digits.length !== 1) return null;
  const [{ f, a }] = digits;
  return { d, f, a, ...extra };
}

let seg: DigitTemplate[] | undefined;

export function segTemplates(): DigitTemplate[] {
  return (seg ??= SEG.flatMap((shapes, d) =>
    shapes.flatMap((segments) =>
      [0.13, 0.19, 0.26].flatMap((th) =>
        [0.5, 2].flatMap((gap) => {
          const { m, w, h } = sevenSeg(d, segments, { w: 40, h: 72, th, gap });
          return _fromMask(m, w, h, d, { src: 'seg' }) ?? [];
        }),
      ),
    ),
  ));
}

function rendered(render: Render, digit: number, font: string): Picture | null {
  try {
    return render(String(digit), font);
  } catch {
    return null;
  }
}

function fontDigit(render: Render, d: number, font: string): DigitTemplate | null {
  const picture = rendered(render, d, font);
  if (!picture) return null;
  const { data, w, h } = picture;
  const { g, thr, eta } = gray(data, w, h);
  return eta < LEAST_CONTRAST ? null : _fromMask(binarize(g, w, h, thr), w, h, d, { src: 'font' });
}

let fonts: DigitTemplate[] = [];

function fontTemplates(render?: Render): DigitTemplate[] {
  if (fonts.length || !render) return fonts;
  const descriptions = FONT_LIST.flatMap((family) => [`64px "${family}"`, `bold 64px "${family}"`]);
  fonts = descriptions.flatMap((font) =>
    Array.from({ length: 10 }, (_, d) => fontDigit(render, d, font) ?? []).flat(),
  );
  return fonts;
}

/** For `read`; `learned` as the project keeps them. */
export const templates = (learned: PackedDigitTemplate[], render?: Render): DigitTemplate[] => [
  ...learned.flatMap((packed) => unpack(packed) ?? []),
  ...segTemplates(),
  ...fontTemplates(render),
];
