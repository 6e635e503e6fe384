// Random numbers that depend on a seed only, so that rooms and sound effects always sound the same.

/** Each call draws the next number, in [0, 1). */
export function _rng(seed: number): () => number {
  let state = seed;
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / 2 ** 32;
  };
}
