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

async function sendFrame({ n, picture }: FrameJob): Promise<void> {
  const canvas = new OffscreenCanvas(picture.width, picture.height);
  canvas.getContext('bitmaprenderer')!.transferFromImageBitmap(picture);
  const jpeg = await canvas.convertToBlob({ type: 'image/jpeg', quality: QUALITY });
  await connect().request('jpegFrame', n, await jpeg.arrayBuffer());
}

const answer = (result: FrameResult) => postMessage(result);

addEventListener('message', ({ data }: MessageEvent<FrameJob>) => {
  sendFrame(data).then(
    () => answer({}),
    (error: Error) => answer({ error: error.message }),
  );
});
