// How few bits the picture of a film may get.

const MIN = 1_000_000;

/** In bit/s. */
export const atLeastMin = (bitrate: number): number => Math.max(MIN, Math.round(bitrate));
