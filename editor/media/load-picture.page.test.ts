import { expect, test } from 'vitest';
import { loadDrawing, loadPicture } from './load-picture';

/** Half black, but where it is wide. */
function drawing(attributes: string): string {
  const style = '<style>@media (min-width: 1025px) { rect { fill: red } }</style>';
  const whole = `<svg xmlns="http://www.w3.org/2000/svg" ${attributes}>${style}<rect width="512" height="512"/></svg>`;
  return `data:image/svg+xml,${encodeURIComponent(whole)}`;
}

/** How much of the canvas is black. */
function blackPart(picture: HTMLImageElement, side: number): number {
  const g = new OffscreenCanvas(side, side).getContext('2d')!;
  g.drawImage(picture, 0, 0, side, side);
  const { data } = g.getImageData(0, 0, side, side);
  return data.filter((value, i) => i % 4 === 3 && value === 255 && data[i - 3] === 0).length / side ** 2;
}

test('a drawing has pixels enough for every effect, and one without a size looks the same on each canvas', async () => {
  const whole = 'width="100%" height="100%" viewBox="0 0 1024 512"';
  for (const attributes of ['', whole, 'width="64" height="32" viewBox="0 0 1024 512"']) {
    const url = drawing(attributes);
    const [plain, sized] = [await loadPicture(url), await loadDrawing(url)];
    expect(sized.naturalWidth).toBeGreaterThanOrEqual(2048);
    expect(sized.naturalWidth / sized.naturalHeight).toBe(plain.naturalWidth / plain.naturalHeight);
    for (const side of [200, 2000]) expect(blackPart(sized, side)).toBeCloseTo(0.5, 2);
  }
  const url = drawing('width="3000" height="2000"');
  expect((await loadDrawing(url)).src).toBe(url);
});
