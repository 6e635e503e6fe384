// What the shell of the window remembers.
export const state = {
  /** The program's version, as the host reports it. */
  version: '',
  /** When clips were last pasted, in milliseconds. */
  _pastedClipsAt: 0,

  /** Entries of the recent-projects list; pinned ones may exceed it. */
  RECENTS_MAX: 30,

  /** Milliseconds between two looks for unsaved changes. */
  AUTOSAVE_MS: 30_000,
  /** `contentSig` of what the recovery file or, after a save, the project's own file holds. */
  _autosavedSig: '',
  _autosaveT: undefined as ReturnType<typeof setTimeout> | undefined,

  /** The page has subscribed to the course of gathering media. */
  _gatherListener: false,
};
