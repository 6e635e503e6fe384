/** Milliseconds that tests wait for what is on its way: other programs may keep every processor busy. */
export const PATIENCE_MS = 120_000;
/** Milliseconds that a whole test, or a film in it, may take then. */
export const TEST_MS = 480_000;
