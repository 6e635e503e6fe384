// Puts decoded pictures on a canvas of their own: drawing them as they are takes fresh memory every time.
import { type Planes, toRgba } from './to-rgba';

export class CopiedPicture {
  readonly _surface = new OffscreenCanvas(1, 1);
  readonly _pencil = this._surface.getContext('2d', { alpha: false })!;
  _planes: Planes = new Uint8Array(0);
  _pixels = new ImageData(1, 1);
  _frame: VideoFrame | null = null;

  /** Keeps the frame until the next. Kinds that are drawn rightly only by the browser are left alone. */
  async keep(frame: VideoFrame): Promise<void> {
    if (this._frame === frame || !isPlain(frame)) return;
    const { displayWidth: width, displayHeight: height } = frame;
    if (this._pixels.width !== width || this._pixels.height !== height) {
      this._planes = new Uint8Array(frame.allocationSize());
      this._pixels = new ImageData(width, height);
      Object.assign(this._surface, { width, height });
    }
    await frame.copyTo(this._planes);
    toRgba(this._planes, new Int32Array(this._pixels.data.buffer), width, frame.colorSpace);
    this._pencil.putImageData(this._pixels, 0, 0);
    this._frame = frame;
  }

  /** The quickest way to draw the frame. */
  of(frame: VideoFrame): OffscreenCanvas | VideoFrame {
    return this._frame === frame ? this._surface : frame;
  }
}

const MATRICES = ['bt709', 'smpte170m', 'bt470bg'];

/** Of eight bits, with square pixels and the colours of television. */
function isPlain({ format, colorSpace, visibleRect, displayWidth, displayHeight }: VideoFrame): boolean {
  const { width, height } = visibleRect!;
  const isEven = width % 2 === 0 && height % 2 === 0;
  return (
    format === 'I420' &&
    isEven &&
    width === displayWidth &&
    height === displayHeight &&
    MATRICES.includes(colorSpace.matrix!)
  );
}
