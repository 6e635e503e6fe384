/** Milliseconds that tests wait for what is on its way: other programs may keep every processor busy. */
export const PATIENCE_MS = 20_000;
