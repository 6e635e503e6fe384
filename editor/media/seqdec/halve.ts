// Halves decoded pictures in width and height: a frame that is half as large can't show the rest of their pixels.
import { Program, type Run, times } from '../../base/vectors';

/** Of eight bits, and of whole squares of four in all their planes. */
export const canHalve = ({ format, visibleRect }: VideoFrame): boolean =>
  format === 'I420' && visibleRect!.width % 4 === 0 && visibleRect!.height % 4 === 0;

const PAGE = 65_536;
/** No step goes further beyond the end of a plane. */
const BEYOND = 8;

/** Each value becomes the mean of four: `stride` is the distance of two rows. */
function meansOf(memory: WebAssembly.Memory, stride: number): Run {
  const program = new Program();
  program.writeShort(0, times(program.readSquares(stride), program.all(1 / 4)));
  return program.made(memory);
}

/** Memory for one picture after the other: fresh memory costs more than the work. */
export class Halver {
  /** The room for the picture; the halved one lies behind it. */
  _size = 0;
  _memory!: WebAssembly.Memory;
  /** By the stride. */
  readonly _runs = new Map<number, Run>();

  /** Closes the picture at once, and answers the halved one. */
  async halve(frame: VideoFrame): Promise<VideoFrame> {
    const { timestamp, duration, colorSpace, displayWidth, displayHeight } = frame;
    const [codedWidth, codedHeight] = [frame.visibleRect!.width / 2, frame.visibleRect!.height / 2];
    const pixels = codedWidth * codedHeight;
    let planes: PlaneLayout[];
    try {
      const size = frame.allocationSize();
      if (this._size < size) this._take(size);
      planes = await frame.copyTo(new Uint8Array(this._memory.buffer, 0, size));
    } finally {
      frame.close();
    }
    const start = this._size + BEYOND;
    const [w, h] = [codedWidth / 2, codedHeight / 2];
    // From the first row to the last: what the last step of one writes beyond its end belongs to the next.
    this._halvePlane(planes[0], start, codedWidth, codedHeight);
    this._halvePlane(planes[1], start + pixels, w, h);
    this._halvePlane(planes[2], start + 1.25 * pixels, w, h);
    return new VideoFrame(new Uint8Array(this._memory.buffer, start, 1.5 * pixels), {
      format: 'I420',
      codedWidth,
      codedHeight,
      displayWidth: displayWidth / 2,
      displayHeight: displayHeight / 2,
      timestamp,
      duration: duration ?? undefined,
      colorSpace,
    });
  }

  _take(size: number): void {
    this._size = size;
    this._memory = new WebAssembly.Memory({ initial: Math.ceil((size * 1.25 + 2 * BEYOND) / PAGE) });
    this._runs.clear();
  }

  _halvePlane({ offset, stride }: PlaneLayout, start: number, w: number, h: number): void {
    const run = this._runs.get(stride) ?? meansOf(this._memory, stride);
    this._runs.set(stride, run);
    for (let y = 0; y < h; y++) {
      const row = offset + 2 * y * stride;
      run(row, start + y * w, row + 2 * w, 0);
    }
  }
}
