// Keeps the newest picture of the screen at hand. It never waits for the encoder, or the capture would drop frames.
import { evenSize } from '../capture/options';
import { _dopelnij } from './pump';
import { fault, type Encoding } from './state';
import { addGap } from './track-frames';

/** Pixels by which a picture is drawn too large, lest a rounded size leave a dark edge. */
const ROUNDING = 2;

/** The user may resize the recorded window at any time: it then stands in the middle, undistorted. */
function inSize(s: Encoding, frame: VideoFrame): VideoFrame {
  const { w, h } = s.skaluj;
  const { displayWidth, displayHeight, timestamp } = frame;
  if (displayWidth === w && displayHeight === h) return frame;
  try {
    const even = evenSize({ w: displayWidth, h: displayHeight });
    // A line less is sharper than all of them scaled.
    if (even.w === w && even.h === h)
      return new VideoFrame(frame, { timestamp, visibleRect: { x: 0, y: 0, width: w, height: h } });
    const g = (s.scaler ??= new OffscreenCanvas(w, h).getContext('2d', { alpha: false })!);
    g.imageSmoothingQuality = 'high';
    g.fillRect(0, 0, w, h);
    const scale = Math.min((w + ROUNDING) / displayWidth, (h + ROUNDING) / displayHeight);
    const [width, height] = [displayWidth * scale, displayHeight * scale];
    g.drawImage(frame, (w - width) / 2, (h - height) / 2, width, height);
    s.skalowanych++;
    return new VideoFrame(g.canvas, { timestamp });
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
      if (s.koniec) return value.close();
      keep(s, inSize(s, value));
    }
  } catch (error) {
    fault(s, error);
  }
}
