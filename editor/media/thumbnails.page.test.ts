import { expect, test, vi } from 'vitest';
import { blackThenWhite } from '../../tests/films/black-then-white';
import { captureFrame } from './thumbnails';

test('a film that takes long to get there does not show its first frame instead', async () => {
  const url = await blackThenWhite();
  const time = Object.getOwnPropertyDescriptor(HTMLMediaElement.prototype, 'currentTime')!;
  vi.spyOn(HTMLMediaElement.prototype, 'currentTime', 'set').mockImplementation(function (
    this: HTMLMediaElement,
    second,
  ) {
    setTimeout(() => time.set!.call(this, second), 2000);
  });
  const picture = new Image();
  picture.src = await captureFrame(url, 0.8);
  await picture.decode();
  const g = new OffscreenCanvas(1, 1).getContext('2d')!;
  g.drawImage(picture, 0, 0);
  expect(g.getImageData(0, 0, 1, 1).data[0]).toBeGreaterThan(200);
});
