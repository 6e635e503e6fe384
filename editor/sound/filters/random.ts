// Random numbers that depend on a seed only, so that rooms and sound effects always sound the same.

/** FNV-1a over the UTF-16 code units, 32 bits. */
export function _seed(id: string): number {
  let hash = 2166136261;
  for (let i = 0; i < id.length; i++) hash = Math.imul(hash ^ id.charCodeAt(i), 16777619);
  return hash >>> 0;
}

/** Each call draws the next number, in [0, 1). */
export function _rng(seed: number): () => number {
  let state = seed;
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / 2 ** 32;
  };
}
