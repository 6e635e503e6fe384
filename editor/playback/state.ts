// What playback remembers: the clock and the clips' players.
import type { Clip, MediaItem, Project } from '../model/types';

/** The players of one clip and what they were opened for; when one of the keys changes they are made anew. */
export interface PlaybackEntry {
  mediaId: string;
  /** Path of the clip's sound without noise, "dn" while it isn't made yet, empty when it isn't wanted. */
  denoiseKey: string;
  /** Path of the reversed file, else empty. */
  revKey: string;
  /** Path of the stabilised file, else empty. */
  stabKey: string;
  /** Path of the export's working copy, else empty. */
  proxyKey: string;
  /** Source second that the player of the picture shows at its time 0; below 0 when its file begins later. */
  off: number;
  /** The same for the player of the sound, whose file without noise may hold only a stretch. */
  aOff: number;
  img?: HTMLImageElement;
  video: HTMLVideoElement | null;
  /** Sound without a picture, or the one that is heard in the video's place. */
  audioEl: HTMLAudioElement | null;
  /** The clip was active when the players were last steered. */
  _live: boolean;
  /** Milliseconds of the clock at which the clip last became active. */
  _onAt: number;
  /** Milliseconds of the clock at which the players were made. */
  _openedAt: number;
  /** Milliseconds of the clock at which somebody last asked for the players. */
  _usedAt: number;
  /** The last frame of the preview that showed the clip. */
  _seenIn: number;
  /** The player has arrived at some time since the clip is seen. */
  _hasPicture: boolean;
  /** Where in its file the player was last sent because it showed another picture. */
  _putRight: number;
}

/** A copy of source seconds `a` to `b`, made for an export. */
interface WorkingCopy {
  a: number;
  b: number;
  path: string;
}

export const state = {
  playing: false,
  /** Called after every move of the playhead, while playing and by seeking. */
  onMove: [] as (() => void)[],

  /** The film's time and the clock's milliseconds when it last started or jumped. */
  _clockPos: 0,
  _clockStart: 0,
  _request: 0,

  /** How many frames the preview has drawn. */
  _frame: 0,
  /** Ids of the clips in the frame that is being drawn whose pictures are still on their way. */
  _awaited: new Set<string>(),

  /** The one that is played. */
  _project: null as Project | null,
  /** By clip id; clips inside compound clips and widgets have players of their own. */
  _elements: new Map<string, PlaybackEntry>(),

  /** Set by who shows clips whose media aren't in the library. */
  mediaFor: undefined as ((clip: Clip) => MediaItem | null) | undefined,
  /** Set by the export while it runs: the copy that holds all that it shows of the clip. */
  workingCopy: (_clip: Clip, _media: MediaItem): WorkingCopy | null => null,
};
