// Halves decoded pictures in width and height: a frame that is half as large can't show the rest of their pixels.

type Bytes = Uint8Array<ArrayBuffer>;

/** Of eight bits, and of whole squares of four in all their planes. */
export const canHalve = ({ format, visibleRect }: VideoFrame): boolean =>
  format === 'I420' && visibleRect!.width % 4 === 0 && visibleRect!.height % 4 === 0;

/** Each value becomes the mean of four. */
function halvePlane(
  from: Bytes,
  { offset, stride }: PlaneLayout,
  to: Bytes,
  start: number,
  w: number,
  h: number,
) {
  for (let y = 0, at = start; y < h; y++) {
    let above = offset + 2 * y * stride;
    let below = above + stride;
    for (const end = at + w; at < end; at++, above += 2, below += 2)
      to[at] = (from[above] + from[above + 1] + from[below] + from[below + 1] + 2) >> 2;
  }
}

/** Memory for one picture after the other: fresh memory costs more than the work. */
export class Halver {
  _planes: Bytes = new Uint8Array(0);
  _halved: Bytes = new Uint8Array(0);

  /** Closes the picture at once, and answers the halved one. */
  async halve(frame: VideoFrame): Promise<VideoFrame> {
    const { timestamp, duration, colorSpace, displayWidth, displayHeight } = frame;
    const [codedWidth, codedHeight] = [frame.visibleRect!.width / 2, frame.visibleRect!.height / 2];
    let planes: PlaneLayout[];
    try {
      const size = frame.allocationSize();
      if (this._planes.length !== size) this._planes = new Uint8Array(size);
      planes = await frame.copyTo(this._planes);
    } finally {
      frame.close();
    }
    const pixels = codedWidth * codedHeight;
    if (this._halved.length !== 1.5 * pixels) this._halved = new Uint8Array(1.5 * pixels);
    const [w, h] = [codedWidth / 2, codedHeight / 2];
    halvePlane(this._planes, planes[0]!, this._halved, 0, codedWidth, codedHeight);
    halvePlane(this._planes, planes[1]!, this._halved, pixels, w, h);
    halvePlane(this._planes, planes[2]!, this._halved, 1.25 * pixels, w, h);
    return new VideoFrame(this._halved, {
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
}
