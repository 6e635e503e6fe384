// What the sound effects remember while the window is open.

export const state = {
  /** Finished renderings by effect id. Everybody gets the same buffer, so nobody may write into it. */
  _cache: new Map<string, AudioBuffer>(),
};
