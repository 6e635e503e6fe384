// Keeps the newest picture of the screen at hand. It never waits for the encoder, or the capture would drop frames.
import { _dopelnij } from './pump';
import { fault, type Encoding } from './state';
import { addGap } from './track-frames';

/** The user may resize the recorded window at any time. */
async function inSize(s: Encoding, frame: VideoFrame): Promise<VideoFrame> {
  const { w, h } = s.skaluj;
  if (frame.displayWidth === w && frame.displayHeight === h) return frame;
  try {
    const picture = await createImageBitmap(frame, {
      resizeWidth: w,
      resizeHeight: h,
      resizeQuality: 'high',
    });
    const scaled = new VideoFrame(picture, { timestamp: frame.timestamp });
    picture.close();
    s.skalowanych++;
    return scaled;
  } finally {
    frame.close();
  }
}

function keep(s: Encoding, frame: VideoFrame): void {
  // What is due by now shows the picture before. Left to the clock, all but its 20 a second would be lost.
  _dopelnij(s);
  s.ostatnia?.close();
  s.ostatnia = frame;
  s.nowa = true;
  s.odebranych++;
  const now = performance.now();
  if (s.ostatniOdbior) addGap(s.luki, now - s.ostatniOdbior);
  s.ostatniOdbior = now;
}

export async function _petla(s: Encoding): Promise<void> {
  try {
    while (!s.blad) {
      const { value, done } = await s.czytnik.read();
      if (done) return;
      const frame = s.koniec ? value : await inSize(s, value);
      // The recording may have ended while the frame was scaled.
      if (s.koniec) return frame.close();
      keep(s, frame);
    }
  } catch (error) {
    fault(s, error);
  }
}
