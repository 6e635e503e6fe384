// Sound files for tests in a page.

const RATE = 8000;

/** The address of a tone with this peak, 0..1. */
export function wave(seconds: number, peak = 0): string {
  const size = seconds * RATE;
  const [riff, wave, fmt, data] = [0x46464952, 0x45564157, 0x20746d66, 0x61746164];
  // One channel of 8 bits, uncompressed.
  const header = [riff, 36 + size, wave, fmt, 16, 0x00010001, RATE, RATE, 0x00080001, data, size];
  const sound = Uint8Array.from({ length: size }, (_, i) => 128 + 127 * peak * Math.sin(i / 4));
  return URL.createObjectURL(new Blob([new Uint32Array(header), sound]));
}
