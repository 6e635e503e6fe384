import { expect, test } from 'vitest';
import { seekTo } from './seek';
import { surfPx, surfScale, workBuffer } from './surface';

test('a shadow falls equally far on a surface of twice the size', () => {
  const shadowAt = (size: number): number => {
    const ctx = workBuffer({ willReadFrequently: true })(100 * size, 10 * size);
    ctx.scale(size, size);
    ctx.shadowColor = '#000';
    ctx.shadowOffsetX = surfPx(ctx, 50);
    ctx.fillRect(0, 0, 10, 10);
    const { data, width } = ctx.getImageData(0, 5 * size, 100 * size, 1);
    let x = 20 * size;
    while (x < width && data[x * 4 + 3] === 0) x++;
    return x / size;
  };
  expect(shadowAt(1)).toBe(50);
  expect(shadowAt(2)).toBe(50);
});

test('turning and mirroring do not change the scale', () => {
  const ctx = workBuffer()(10, 10);
  ctx.scale(-3, 3);
  ctx.rotate(1);
  expect(surfScale(ctx)).toBeCloseTo(3);
});

test('a work buffer stays one surface and comes back empty and with fresh settings', () => {
  const buffer = workBuffer({ willReadFrequently: true });
  const first = buffer(20, 20);
  first.translate(5, 5);
  first.globalAlpha = 0.5;
  first.fillRect(0, 0, 20, 20);
  const again = buffer(19.2, 20);
  expect(again).toBe(first);
  expect(again.globalAlpha).toBe(1);
  expect(again.getTransform().isIdentity).toBe(true);
  expect(again.getImageData(10, 10, 1, 1).data[3]).toBe(0);
  expect(buffer(30, 0).canvas).toMatchObject({ width: 30, height: 1 });
});

test('a real player lands where it is sent', async () => {
  const seconds = 4;
  const rate = 8000;
  const wav = new DataView(new ArrayBuffer(44 + seconds * rate));
  const header = [0x52494646, 0, 0x57415645, 0x666d7420, 0, 0, 0, 0, 0, 0x64617461, 0];
  header.forEach((word, i) => wav.setUint32(i * 4, word));
  const sizes = [
    [4, 36 + seconds * rate],
    [16, 16],
    [20, 0x00010001],
    [24, rate],
    [28, rate],
    [32, 0x00080001],
    [40, seconds * rate],
  ] as const;
  for (const [at, n] of sizes) wav.setUint32(at, n, true);
  const player = new Audio(URL.createObjectURL(new Blob([wav])));
  await new Promise((loaded) => player.addEventListener('loadeddata', loaded, { once: true }));
  const older = seekTo(player, 3);
  const newer = seekTo(player, 1.5);
  expect(await newer).toBe(true);
  expect(player.currentTime).toBeCloseTo(1.5, 1);
  player.pause();
  await older;
});
