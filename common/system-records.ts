// Records of the bridge for files, dialogs, recovery, updates and diagnostics.
import type { FileFilter } from '../desktop/types';
import type { Bytes } from './bytes';

export type CloseStatus = 'asking' | 'close' | 'cancel';
export type CloseChoice = 'save' | 'discard' | 'cancel';

/** The unsaved project that is offered again after a crash. */
export interface RecoveryFile {
  /** The project's text as it would stand in a project file. */
  json: string;
  projectPath: string | null;
  name: string;
  /** Milliseconds since 1970; 0 when unknown. */
  savedAt: number;
}

export interface SaveDialogOptions {
  title?: string;
  defaultName?: string;
  filters?: FileFilter[];
}

export interface ThumbToSave {
  /** The picture as a data address. */
  dataURL: string;
  defaultName?: string;
  /** Paths of the project's media, which it must not replace. */
  used: string[];
}

export interface OpenedProject {
  filePath: string;
  json: string;
}

export interface GatherItem {
  /** Id of the media item. */
  id: string;
  path: string;
  /** Copies the file and leaves the source; otherwise the file is moved, from the program's own folders only. */
  copy: boolean;
}

export interface GatheredFile {
  id: string;
  from: string;
  to: string;
  copied: boolean;
}

/** A recording to be kept for good: its bytes, or its file in the temporary folder. */
export type RecordingToSave = ({ data: Uint8Array } | { srcPath: string }) & {
  /** With its dot, like ".webm". */
  ext: string;
  base?: string;
  /** Without one the recording waits in the user's "recordings" folder until the project is saved. */
  projectPath: string | null;
};

export interface FolderUse {
  files: number;
  bytes: number;
}

export interface TempInfo extends FolderUse {
  dir: string;
}

export interface ListDirOptions {
  dirPath: string;
  /** Endings without the dot; none admits every file. */
  exts?: string[];
  /** Levels of sub-folders to descend: 0 to 4, 2 when missing. */
  depth?: number;
}

export interface ListedFile {
  path: string;
  name: string;
  /** Without its dot, in lower case. */
  ext: string;
  /** Relative to the listed folder, with the system's separators. */
  rel: string;
}

export interface DirListing {
  files: ListedFile[];
  /** The listing stopped at its limit. */
  truncated: boolean;
  exists: boolean;
}

export interface FetchedImage {
  data: Bytes;
  /** What the server called it; often wrong, so look at the first bytes. */
  type: string;
  name: string;
}

export interface CaptureSource {
  id: string;
  name: string;
  isScreen: boolean;
  /** A data address; "" when there is no picture. */
  thumbnail: string;
}

export type UpdateStatus =
  | 'idle'
  | 'disabled'
  | 'checking'
  | 'current'
  | 'available'
  | 'downloading'
  | 'downloaded'
  | 'downloadFailed'
  | 'error';

export interface UpdateState {
  status: UpdateStatus;
  /** The version on offer. */
  version: string | null;
  percent: number;
  error: string | null;
  /** The latest check was started by the program, not by the user. */
  silent?: boolean;
  /** Number of the running download attempt, from 1. */
  attempt?: number;
  maxAttempts?: number;
  /** Seconds until the next attempt; 0 while data flow. */
  retryIn?: number;
}

/** Why a downloaded update isn't installed now; null when it will be. */
export type UpdateRefusal = 'notReady' | 'busy' | null;

export interface ShortcutState {
  accel: string;
  /** What it records. */
  co: 'screen' | 'voice';
  ok: boolean;
  blad: string | null;
}

export interface FfmpegInfo {
  /** Path of the program. */
  sciezka: string;
  wersja: string;
  h264mf: boolean;
  svtav1: boolean;
  /** Missing, like the three below, when there is no ffmpeg or it could not be asked. */
  aacmf?: boolean;
  aacNative?: boolean;
  /** What does the work of "h264_mf" and "aac_mf" where they are missing. */
  zamiast?: Record<string, string>;
  filtry?: {
    n: number;
    /** Filters that the program needs and this ffmpeg lacks. */
    brak: string[];
    /** How they were found out. */
    zrodlo: '' | '-filters' | '-h filter=';
    /** The beginning of a list that wasn't understood. */
    naglowek: string;
  };
  blad: string | null;
}

/** What only the host can tell the diagnostics window. */
export interface HostDiagnostics {
  /** Version of the program. */
  wersjaApp: string;
  /** The installed browser, like "Chrome/156.0.8078.159". */
  shell: string;
  /** Version of its script engine, V8. */
  engine: string;
  /** Version of Node.js. */
  runtime: string;
  platforma: string;
  arch: string;
  system: string;
  /** Memory in GB. */
  pamiecGB: number;
  /** Processor cores. */
  rdzeni: number;
  procesor: string;
  /** Temporary folder. */
  katalogTymczasowy: string;
  /** Flags that the browser was started with. */
  flagi: string;
  /** State by feature name; the single entry `blad` when it could not be read. */
  gpu: Record<string, string>;
  ffmpeg: FfmpegInfo;
  /** Global shortcuts. */
  skroty: ShortcutState[];
}
