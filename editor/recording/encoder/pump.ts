// Feeds the encoder exactly as many frames as the clock demands: a screen that stands still sends none.
import { _wyslijPaczke } from './delivery';
import { fault, state, type Encoding } from './state';

export const TICK_MS = 50;
/** A tick this long after the one before tells of a window that was held up. */
const TIK_SPOZNIONY_MS = 150;
const KEYFRAME_SECONDS = 2;
/** After a long standstill the encoder gets at most so many seconds at once. */
const CATCH_UP_SECONDS = 2;
const SECOND = 1_000_000;

/** Frames that the recording should have by now. */
const _docelowo = ({ start, fps }: Encoding): number =>
  Math.floor(((performance.now() - start) / 1000) * fps);

/** Times follow the frame's number, not the clock: the film has no others. */
function _wyslij(s: Encoding, picture: VideoFrame, n: number, keyFrame: boolean): void {
  const frame = new VideoFrame(picture, {
    timestamp: Math.round((n * SECOND) / s.fps),
    duration: Math.round(SECOND / s.fps),
  });
  try {
    s.koder.encode(frame, { keyFrame });
    s.kolejkaMax = Math.max(s.kolejkaMax, s.koder.encodeQueueSize);
  } catch (error) {
    fault(s, error);
  } finally {
    frame.close();
  }
}

/** Encodes the frames that are due; without a new picture the last one is repeated. */
export function _dopelnij(s: Encoding): void {
  if (s.koniec || !s.ostatnia) return;
  const end = Math.min(_docelowo(s), s.wyslanych + Math.max(4, CATCH_UP_SECONDS * s.fps));
  for (; s.wyslanych < end; s.wyslanych++) {
    _wyslij(s, s.ostatnia, s.wyslanych, s.wyslanych % (KEYFRAME_SECONDS * s.fps) === 0);
    if (s.nowa) s.prawdziwych++;
    else s.duplikatow++;
    s.nowa = false;
  }
}

export function _tik(): void {
  const s = state._s;
  if (!s) return;
  const now = performance.now();
  const wait = now - s.ostatniTik;
  s.ostatniTik = now;
  s.tikMax = Math.max(s.tikMax, wait);
  if (wait > TIK_SPOZNIONY_MS) s.tikowSpoznionych++;
  _dopelnij(s);
  if (now - s.ostatniaPaczka >= 2 * TICK_MS) _wyslijPaczke(s);
}
