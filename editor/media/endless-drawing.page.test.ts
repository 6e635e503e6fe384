import { expect, test } from 'vitest';
import { isEndless } from './endless-drawing';

const svg = (content: string): string => `<svg xmlns="http://www.w3.org/2000/svg">${content}</svg>`;

/** Eight levels, each of which shows the one below it ten times. */
const repeated = (first: string, level: (below: number) => string, shown: string): string =>
  svg(first + Array.from({ length: 8 }, (_, i) => level(i)).join('') + shown);

const embedded = (levels: number): string =>
  levels === 0
    ? svg('<path/>')
    : svg(
        `<image id="a" href="data:image/svg+xml;base64,${btoa(embedded(levels - 1))}"/>` +
          '<use href="#a"/>'.repeat(10),
      );

test.each([
  [
    'groups',
    repeated(
      '<g id="a0"/>',
      (i) => `<g id="a${i + 1}">${`<use href="#a${i}"/>`.repeat(10)}</g>`,
      '<use href="#a8"/>',
    ),
  ],
  [
    'masks',
    repeated(
      '<mask id="a0"/>',
      (i) => `<mask id="a${i + 1}">${`<path style="mask: url('#a${i}')"/>`.repeat(10)}</mask>`,
      '<path mask="url(#a8)"/>',
    ),
  ],
  ['drawings within it', embedded(6)],
])('a drawing that repeats %s without end is found', (_, markup) => {
  expect(isEndless(markup)).toBe(true);
});

test('letters, colours and what refers to itself are no reason to refuse a drawing', () => {
  const letter = '<g id="A" clip-path="url(#frame)"><path/></g><clipPath id="frame"><path/></clipPath>';
  const colour = `<linearGradient id="b">${'<stop/>'.repeat(20)}</linearGradient>`;
  const letters = '<use href="#A" fill="url(#b)"/>'.repeat(20_000);
  const circle = '<g id="c"><use href="#c"/><use href="#c"/></g>';
  expect(isEndless(svg(letter + colour + letters + circle))).toBe(false);
  expect(isEndless('no drawing')).toBe(false);
});
