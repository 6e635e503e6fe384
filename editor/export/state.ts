// What a running export remembers.
import type { ExportMode, ProxyPiece, SourceRange } from '../../common/export-records';
import type { SeqDec } from '../media/seqdec/seqdec';
import type { MediaItem, Project } from '../model/types';
import type { ExportReport, SlowFrame, SourceRecord } from './report';

/** The decoding stream of a clip. */
export interface ClipSource {
  source: InstanceType<typeof SeqDec.Source>;
  /** Source second at which the file begins that it reads. */
  _off: number;
  /** The opening while it lasts. */
  _otwieranie: Promise<boolean> | null;
}

export const state = {
  /** Told of every export that ended, well or not. */
  onReport: [] as ((report: ExportReport) => void)[],

  /** Deletes the temporary files that the project doesn't play, and tells the user. Comes from the diagnostics. */
  cleanTemp: async (): Promise<boolean> => false,

  /** The film's name as last taken from the project; one that the user typed differs and stays. */
  _nameSuggested: '',
  /** The open project, once the dialog was open for it: its range is kept until another project comes. */
  _rangeKnown: new WeakSet<Project>(),
  /** The custom range's end as last taken from the timeline. */
  _endSuggested: '',
  /** The dialog's choices are stored as they are made. */
  _prefsWired: false,

  /** From the first shown progress to the last question. */
  running: false,
  /** The user wants it to stop; every wait watches this. */
  _cancel: false,
  /** Whether hardware encodes the format that was asked for. */
  _hwEnc: false,
  /** The way the pictures take into the film; null until it is chosen. */
  _tor: null as ExportMode | null,
  /** Seconds of the timeline. */
  _zakres: { t0: 0, t1: Infinity },
  _expFps: 30,
  /** Pixels of the film for one of the project. */
  _unit: 1,
  _zrodla: [] as SourceRecord[],
  /** The slowest frames, the worst first. */
  _wolne: [] as SlowFrame[],

  /** Ids of the clips that stay empty, because the film that they play is gone and couldn't be made anew. */
  _filmless: new Set<string>(),

  /** Files that were still being written when the export began, which the user has accepted. */
  _unfinished: new Set<MediaItem>(),

  /** Frames in which people kept their background, because nothing could remove it. */
  _uncut: 0,

  /** Number of the frame that is being made, from 0. */
  _frame: 0,
  /** Frames are drawn from copies of the players' pictures while the players seek the next ones. */
  _fast: false,
  /** Those copies, by clip id. */
  _snap: new Map<string, ImageBitmap>(),
  /** The last frame in which a clip was needed, by its id. */
  _lru: new Map<string, number>(),

  /** Working copies by media id. */
  _proxies: new Map<string, ProxyPiece[]>(),

  /** Sequential decoders by clip id. */
  _seq: new Map<string, ClipSource>(),
  /** Clips that play from their player for the rest of the export. */
  _seqFailed: new Set<string>(),
  /** Clips whose hardware decoder failed. */
  _seqSw: new Set<string>(),
};

/** A video file that the exported range shows. */
export interface VideoSource {
  id: string;
  name: string;
  /** The file that the players play. */
  src: string;
  /** 0 when unknown. */
  fps: number;
  /** Seconds of the source, one range for each clip. */
  zakresy: SourceRange[];
}
