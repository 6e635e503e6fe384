import { expect, test } from 'vitest';
import { Halver } from './halve';

/** Of a whole number of squares, but not of whole steps. */
const [width, height] = [44, 12];

test('each value of a halved picture is the mean of four, up to the edges', async () => {
  const planes = Uint8Array.from({ length: width * height * 1.5 }, (_, i) => (i * i * 31 + i * 7) % 256);
  const picture = (timestamp: number) =>
    new VideoFrame(planes, { format: 'I420', codedWidth: width, codedHeight: height, timestamp });
  const halver = new Halver();
  const halved = await halver.halve(picture(5));
  const values = new Uint8Array(halved.allocationSize());
  await halved.copyTo(values);

  const means: number[] = [];
  let start = 0;
  for (const [w, h] of [
    [width, height],
    [width / 2, height / 2],
    [width / 2, height / 2],
  ] as const) {
    for (let y = 0; y < h; y += 2) {
      for (let x = 0; x < w; x += 2) {
        const at = start + y * w + x;
        means.push((planes[at] + planes[at + 1] + planes[at + w] + planes[at + w + 1] + 2) >> 2);
      }
    }
    start += w * h;
  }
  expect([...values]).toEqual(means);
  expect([halved.timestamp, halved.codedWidth]).toEqual([5, width / 2]);
  halved.close();
});
