// A film for tests in a page.

const pause = (ms: number): Promise<void> => new Promise((later) => setTimeout(later, ms));

/** The address of a film that is black at first, then white for a second. */
export async function blackThenWhite(): Promise<string> {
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
