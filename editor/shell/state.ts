// What the shell of the window remembers.
export const state = {
  /** The program's version, as the host reports it. */
  version: '',
  /** When clips were last pasted, in milliseconds. */
  _pastedClipsAt: 0,
};
