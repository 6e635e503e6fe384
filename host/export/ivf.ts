// Wraps AV1 frames in IVF, which tells ffmpeg where each begins and when it is shown.

const FILE_HEADER_BYTES = 32;
const FRAME_HEADER_BYTES = 12;

interface Film {
  width: number;
  height: number;
  fps: number;
}

/** Answers a function that takes the frames in their order and gives what stands for them in the file. */
export function ivfWriter(film: Film): (frame: Uint8Array) => Buffer {
  let n = 0;
  return (frame) =>
    Buffer.concat([...(n === 0 ? [fileHeader(film)] : []), frameHeader(frame.length, n++), frame]);
}

function fileHeader({ width, height, fps }: Film): Buffer {
  const header = Buffer.alloc(FILE_HEADER_BYTES);
  header.write('DKIF');
  header.writeUInt16LE(FILE_HEADER_BYTES, 6);
  header.write('AV01', 8);
  header.writeUInt16LE(width, 12);
  header.writeUInt16LE(height, 14);
  // Times count in units of 1 / fps.
  header.writeUInt32LE(fps, 16);
  header.writeUInt32LE(1, 20);
  return header;
}

function frameHeader(bytes: number, n: number): Buffer {
  const header = Buffer.alloc(FRAME_HEADER_BYTES);
  header.writeUInt32LE(bytes, 0);
  header.writeBigUInt64LE(BigInt(n), 4);
  return header;
}
