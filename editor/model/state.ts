// What the editor has open: the project, its media, the selection, the playhead and the history.
import type { Snapshot } from './texts';
import type { Clip, MediaItem, Project, TimelineTrack } from './types';

export interface ModelEvents {
  /** Another project, or its name, ratio or frame rate. */
  project: undefined;
  /** The content, after every edit, undo and redo: from that state of the film, `to` one that was there before. */
  change: { from: Snapshot; to?: Snapshot } | undefined;
  /** An edit has changed something; what has to follow it is changed now, within the same undo step. */
  edit: { before: Snapshot; after: Snapshot; held: readonly Clip[] };
  selection: undefined;
  /** A media file is about to be loaded: `i` counts from 0. */
  loadProgress: { i: number; n: number; name: string };
}

/** A project with all that belongs to its being open. */
interface Aside {
  project: Project;
  _undo: Snapshot[];
  _redo: Snapshot[];
  selection: string[];
  playhead: number;
}

type ModelListeners = { [Name in keyof ModelEvents]?: ((data: ModelEvents[Name]) => void)[] };

export const state = {
  /** Always set once the start-up has called `newProject`, before anything draws. */
  project: null as unknown as Project,
  /** In the order of import. */
  media: [] as MediaItem[],
  /** Ids in the order of selecting; some may belong to clips that are gone. */
  selection: [] as string[],
  /** Seconds on the timeline. */
  playhead: 0,
  /** Null while the project was never saved. */
  projectPath: null as string | null,
  /** A project is being opened: its media come in one by one, and nothing may be saved or edited until then. */
  _loading: false,
  /** Set by the export: meanwhile the film must not change, and the decoders and players are in use. */
  isExporting: (): boolean => false,

  /** Open projects in whose place another one stands, the user's film first; see `setAside`. */
  _aside: [] as Aside[],

  _listeners: {} as ModelListeners,
  /** Oldest first. */
  _undo: [] as Snapshot[],
  _redo: [] as Snapshot[],
  /** The state before the open edit. */
  _pending: null as Snapshot | null,
  /** The state before the gesture that the user is making. */
  _gesture: null as Snapshot | null,
  /** An edit of somebody else has ended since it began. */
  _isGestureShared: false,
  /** Tracks whose place in the list is settled. */
  _trkZnane: new WeakSet<TimelineTrack>(),
  /** `contentSig` when the project was last saved, loaded or new. */
  _savedSig: [] as readonly string[],
};
