// Turns pictures into JPEGs and sends them to the host, beside the page's own work.
import { connect } from './connection';

export interface FrameJob {
  n: number;
  picture: ImageBitmap;
}

export interface FrameResult {
  error?: string;
}

const QUALITY = 0.95;

/** One for all pictures: it lets go of each when the next comes, and not only when memory is cleaned up. */
const canvas = new OffscreenCanvas(1, 1);
const holder = canvas.getContext('bitmaprenderer')!;

function encode(picture: ImageBitmap): Promise<Blob> {
  const { width, height } = picture;
  if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height });
  holder.transferFromImageBitmap(picture);
  return canvas.convertToBlob({ type: 'image/jpeg', quality: QUALITY });
}

async function sendFrame({ n, picture }: FrameJob): Promise<void> {
  const jpeg = await encode(picture);
  await connect().request('jpegFrame', n, await jpeg.arrayBuffer());
}

const answer = (result: FrameResult) => postMessage(result);

addEventListener('message', ({ data }: MessageEvent<FrameJob>) => {
  sendFrame(data).then(
    () => answer({}),
    (error: Error) => answer({ error: error.message }),
  );
});
