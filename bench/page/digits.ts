// Runs in the editor's page: draws displays with numbers, and reads these in films of them.
import type { MediaItem } from '../../editor/model/types';
import { TextClips } from '../../editor/text/text-clips';
import { DigitOCR } from '../../editor/widgets/digits/digit-ocr';
import { SEG } from '../../editor/widgets/digits/seven-segment';
import { crop } from '../../editor/widgets/speedometer/reading/crop';
import { _renderDigit } from '../../editor/widgets/speedometer/reading/font-digits';
import { _frames, type Film } from '../../editor/widgets/speedometer/reading/frames';

export interface Display {
  ink: string;
  ground: string;
  /** A font in place of seven segments. */
  font?: string;
  /** Columns for each row. */
  slant?: number;
  /** Pixels. */
  height: number;
  /** How much of the ink's colour segments have that aren't lit. */
  unlit?: number;
  /** Pixels around the ink that it lights up. */
  glow?: number;
}

const WIDTH = 340;
const HEIGHT = 200;
const DIGITS = 3;
/** From digit to digit, in their height. */
const PITCH = 0.84;

/** In a box one high, from its middle. */
const ENDS: Record<string, [number, number, number, number]> = {
  a: [-0.25, -0.45, 0.25, -0.45],
  b: [0.25, -0.45, 0.25, 0],
  c: [0.25, 0, 0.25, 0.45],
  d: [-0.25, 0.45, 0.25, 0.45],
  e: [-0.25, 0, -0.25, 0.45],
  f: [-0.25, -0.45, -0.25, 0],
  g: [-0.25, 0, 0.25, 0],
};

function drawSegments(g: CanvasRenderingContext2D, segments: string, height: number): void {
  for (const [x0, y0, x1, y1] of [...segments].map((letter) => ENDS[letter])) {
    const [dx, dy] = [Math.sign(x1 - x0) * 0.035, Math.sign(y1 - y0) * 0.035];
    g.beginPath();
    g.moveTo((x0 + dx) * height, (y0 + dy) * height);
    g.lineTo((x1 - dx) * height, (y1 - dy) * height);
    g.stroke();
  }
}

/** Answers a PNG file in Base64. */
export async function draw(text: string, display: Display): Promise<string> {
  await TextClips.loadBundledFonts();
  const { ink, ground, font, slant = 0, height, unlit = 0, glow = 0 } = display;
  const canvas = Object.assign(document.createElement('canvas'), { width: WIDTH, height: HEIGHT });
  const g = canvas.getContext('2d')!;
  g.fillStyle = ground;
  g.fillRect(0, 0, WIDTH, HEIGHT);
  g.translate(WIDTH / 2, HEIGHT / 2);
  g.transform(1, 0, -slant, 1, 0, 0);
  Object.assign(g, { fillStyle: ink, strokeStyle: ink, lineWidth: 0.1 * height });
  Object.assign(g, { shadowColor: ink, shadowBlur: glow });
  if (font) {
    Object.assign(g, { font: `600 ${1.35 * height}px ${font}`, textAlign: 'center', textBaseline: 'middle' });
    g.fillText(text, 0, 0);
  } else {
    const digits = [...text.replace('.', '').padStart(DIGITS)];
    g.translate(-PITCH * height * (DIGITS / 2 + 0.5), 0);
    for (const [i, digit] of digits.entries()) {
      g.translate(PITCH * height, 0);
      g.globalAlpha = unlit;
      drawSegments(g, 'abcdefg', height);
      g.globalAlpha = 1;
      if (digit !== ' ') drawSegments(g, SEG[Number(digit)][0], height);
      if (text.includes('.') && i === DIGITS - 2)
        g.fillRect(0.37 * height, 0.4 * height, 0.1 * height, 0.1 * height);
    }
  }
  return canvas.toDataURL().split(',')[1];
}

const filmOf = (path: string): Film => ({ path, media: {} as MediaItem, isOver: () => false });

/** What is read at these seconds; null where nothing is sure. The digits are marked tightly. */
export async function read(path: string, seconds: number[], height: number): Promise<(number | null)[]> {
  const templates = DigitOCR.templates([], _renderDigit);
  const values = seconds.map((): number | null => null);
  await _frames(filmOf(path), seconds, (frame, width, frameHeight, i) => {
    const [w, h] = [(3.3 * height) / width, (1.4 * height) / frameHeight];
    const digits = crop(frame, width, frameHeight, { x: 0.5 - w / 2, y: 0.5 - h / 2, w, h, rot: 0 })!;
    const result = DigitOCR.read(digits.data, digits.w, digits.h, templates, digits.wide);
    if (result.ok) values[i] = result.value;
  });
  return values;
}

/** Milliseconds for reading the film, and for decoding it only. */
export async function times(path: string, seconds: number[], height: number): Promise<[number, number]> {
  await read(path, seconds.slice(0, 1), height);
  const began = performance.now();
  await read(path, seconds, height);
  const between = performance.now();
  await _frames(filmOf(path), seconds, () => {});
  return [between - began, performance.now() - between];
}
