// What the shell of the window remembers.
import type { UpdateState } from '../../common/bridge';

export const state = {
  /** The program's version; the host reports the true one. */
  version: '0.7.2',
  /** Edits made in this version of the program. */
  _rev: 0,
  /** Ends the highlight of the version label. */
  _verT: undefined as ReturnType<typeof setTimeout> | undefined,
  /** The user has hidden the update bar, until the next start. */
  _updateDismissed: false,
  _updateState: null as UpdateState | null,
  /** When clips were last pasted, in milliseconds. */
  _pastedClipsAt: 0,

  /** Entries of the recent-projects list; pinned ones may exceed it. */
  RECENTS_MAX: 30,

  /** The open file, when a later version of the program has written it. */
  _laterFile: null as string | null,

  /** Milliseconds between two looks for unsaved changes. */
  AUTOSAVE_MS: 30_000,
  /** `contentSig` of what the recovery file or, after a save, the project's own file holds. */
  _autosavedSig: [] as readonly string[],
  /** The recovery file holds work that the user hasn't decided about: nothing may touch it. */
  _isOffering: false,
  /** How often it could not be written, one time after the other. */
  _autosaveFailures: 0,
  _autosaveT: undefined as ReturnType<typeof setTimeout> | undefined,

  /** The page has subscribed to the course of gathering media. */
  _gatherListener: false,
  /** What the last save has brought into the project's folder, in words; the notice about its end tells it too. */
  _gathered: '',
};
