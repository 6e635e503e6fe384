import { expect, test, vi } from 'vitest';
import { captureFrame } from './thumbnails';

const pause = (ms: number): Promise<void> => new Promise((later) => setTimeout(later, ms));

/** Black at first, then white for a second. */
async function film(): Promise<string> {
  const canvas = document.createElement('canvas');
  const g = canvas.getContext('2d')!;
  const recorder = new MediaRecorder(canvas.captureStream());
  const data = new Promise<Blob>((done) => (recorder.ondataavailable = (event) => done(event.data)));
  recorder.start();
  for (const [colour, frames] of [
    ['#000', 2],
    ['#fff', 20],
  ] as const) {
    g.fillStyle = colour;
    for (let i = 0; i < frames; i++) {
      g.fillRect(0, 0, canvas.width, canvas.height);
      await pause(50);
    }
  }
  recorder.stop();
  return URL.createObjectURL(await data);
}

test('a film that takes long to get there does not show its first frame instead', async () => {
  const url = await film();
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
