// Numbers that look random and are the same in the preview and in the film: they depend on their seeds only.

const fraction = (x: number): number => x - Math.floor(x);

/** In [0, 1). */
export const rnd = (t: number, k: number): number => fraction(Math.sin(127.1 * t + 311.7 * k) * 43758.5453);

/** The same by one seed. */
export const _rnd = (seed: number): number => rnd(seed, 1);

/** Back and forth in −1..1, slow at both turns: −1 at whole phases, 1 at half ones. */
export function pingpong(phase: number): number {
  const tri = 1 - Math.abs(2 * fraction(phase) - 1);
  return 2 * tri ** 3 * (tri * (6 * tri - 15) + 10) - 1;
}
