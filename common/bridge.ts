// The bridge between the editor's page and the host: every operation's name, arguments and result.
import type { AnyBytes, Bytes } from './bytes';
import type * as Export from './export-records';
import type * as Media from './media-records';
import type { PluginApi } from './plugins/records';
import type * as System from './system-records';

export type * from './bytes';
export type * from './export-records';
export type * from './media-records';
export type * from './plugins/records';
export type * from './plugins/definition';
export type * from './system-records';

export type Lang = 'pl' | 'en' | 'es';

/** What the host puts into the page before its first script runs. */
export interface Boot {
  version: string;
  /** The settings store: all "zx-" keys. */
  settings: Record<string, string>;
}

/**
 * The requests that take long. One cancel ends all that run under the same name:
 * - "conversion": `convert` and `dvdConvert`
 * - "clip": `reverse`, `stabilise` and `scenes`
 * - "refresh": `refresh`
 * - "exportSource": `workCopy`, and `audioSegment` for an export
 * - "sound": every other `audioSegment`
 */
export type LongJob = 'conversion' | 'clip' | 'refresh' | 'exportSource' | 'sound';

/** Events that the host pushes, with their payloads. */
export interface HostEvents {
  closeRequest: undefined;
  recordShortcut: 'screen' | 'voice';
  updateState: System.UpdateState;
  /**
   * How far a job is with its source, a base name. Whole percent from 0 to 99: it is finished when its request returns.
   */
  jobProgress: { job: LongJob; file: string; pct: number };
  /** File `i` of `n`, from 1, is being gathered. */
  gatherProgress: { i: number; n: number; name: string };
  /** A piece of ffmpeg's log, not split into lines. */
  exportLog: string;
  pluginsChanged: undefined;
  /** One hasn't answered for so long that its files count as gone, or answers again. */
  drivesChanged: undefined;
}

/**
 * The page's only road to files and programs, as the global `zx`. A failed operation rejects with the host's own
 * message, which may be shown to the user as it is.
 */
export interface HostApi {
  readonly version: string;
  /** Subscriptions last as long as the page. */
  on<K extends keyof HostEvents>(name: K, f: (payload: HostEvents[K]) => void): void;
  /** The path on disk of a dropped, pasted or picked file; "" when it has none. Never rejects. */
  pathOfFile(file: File): Promise<string>;

  setLang(lang: Lang): void;
  /** After "asking" the host waits for as long as the user needs; without any answer the window closes. */
  closeAnswer(answer: { status: System.CloseStatus }): void;
  /** Asks whether to save before closing, or before what the question names. */
  closeChoice(question?: string): Promise<System.CloseChoice>;
  /** False when nothing could be written; null when a clear has overtaken it. */
  recoverySave(json: string, projectPath: string | null, name: string): Promise<boolean | null>;
  recoveryGet(): Promise<System.RecoveryFile | null>;
  recoveryClear(): Promise<true>;
  /** For work that could not be opened: no later save or clear touches it, and it is offered again at a later start. */
  recoverySetAside(): Promise<true>;

  /** An empty list when the user cancelled. */
  openMedia(): Promise<string[]>;
  /** Rejects with a sentence for the user where they can't have a file. */
  checkPlace(path: string): Promise<void>;
  /** Only asks for the place; null when the user cancelled. */
  saveFile(o: System.SaveDialogOptions): Promise<string | null>;
  pickFolder(): Promise<string | null>;
  /** Shows a question; true when the first button was chosen. Without two buttons they read Yes and No. */
  ask(message: string, detail?: string, first?: string, second?: string): Promise<boolean>;
  /** Like `ask`, where Escape must not decide. */
  decide(question: string, first?: string, second?: string): Promise<boolean>;
  /**
   * For what can't be taken back, and for questions that come by themselves while the user may be typing: true only when
   * the button `doIt` was pressed; Enter, Space and Escape leave all as it is.
   */
  confirmLoss(question: string, doIt: string, leave?: string): Promise<boolean>;
  /** For more than two answers: the number of the chosen button. Escape chooses the last. */
  choose(question: string, buttons: string[]): Promise<number>;
  showInFolder(path: string): Promise<void>;
  /** Opens folders only; false for anything else. */
  openFolder(path: string): Promise<boolean>;
  /** False when the text is too long or the clipboard refused. */
  clipText(text: string): Promise<boolean>;
  /** Takes a PNG; false when it isn't one, is too large, or the clipboard refused. */
  clipImage(png: AnyBytes): Promise<boolean>;
  /** Asks for the place of a JSON file and writes the text there; null when the user cancelled. */
  saveText(o: { defaultName: string; text: string }): Promise<string | null>;
  /** Asks for the place and writes the picture there; null when the user cancelled. */
  saveThumb(o: System.ThumbToSave): Promise<string | null>;

  /** Without a path the user is asked for one; null when they cancelled. */
  saveProject(path: string | null, json: string): Promise<string | null>;
  openProject(): Promise<System.OpenedProject | null>;
  /** Null when the file is gone or is no project. */
  openProjectPath(path: string): Promise<System.OpenedProject | null>;
  /** Whether the file is no longer what was last read or written here. */
  projectChanged(path: string): Promise<boolean>;
  /** Files that could not be gathered are missing from the answer. */
  gatherMedia(projectPath: string, items: System.GatherItem[]): Promise<System.GatheredFile[]>;
  /** Answers the path of the stored file. */
  saveRecording(o: System.RecordingToSave): Promise<string>;

  /** Answers the new file's path. Endings that the host doesn't know become ".bin". */
  writeTemp(ext: string, data: AnyBytes): Promise<string>;
  readFile(path: string): Promise<Bytes>;
  /** True for a regular file that isn't empty. */
  fileExists(path: string): Promise<boolean>;
  /**
   * One for each path: it differs once the file holds something else, and is "" where `fileExists` is false. After the
   * path and a colon come the file's bytes.
   */
  fileKeys(paths: string[]): Promise<string[]>;
  /** True where the system doesn't let us read the file or folder. Rejects when its drive doesn't answer. */
  isClosed(path: string): Promise<boolean>;
  tempInfo(): Promise<System.TempInfo>;
  /** Deletes what can be made again but for the `played` files; answers what was deleted. */
  tempClean(played?: string[]): Promise<System.FolderUse>;
  /** Rejects when its drive doesn't answer. */
  listDir(o: System.ListDirOptions): Promise<System.DirListing>;
  fetchImage(o: { url: string }): Promise<System.FetchedImage>;

  /** Empty where the browser's own picker asks what to capture. */
  captureSources(): Promise<System.CaptureSource[]>;
  /** Serves the next capture only. */
  setCaptureSource(id: string | null): Promise<true>;
  /** Gives the screen back to the program that was in front of the editor. */
  minimise(): Promise<unknown>;
  diagInfo(): Promise<System.HostDiagnostics>;
  updateState(): Promise<System.UpdateState>;
  updateCheck(): Promise<boolean>;
  /** Answers when the download has begun; its course comes as "updateState". */
  updateDownload(): Promise<boolean>;
  updateInstall(): Promise<System.UpdateRefusal>;

  /** Null when the file can't be read as media. */
  probe(path: string): Promise<Media.MediaInfo | null>;
  /** Answers the path of a copy that the page can play. */
  convert(path: string, o?: Media.ConvertOptions): Promise<string>;
  /** Answers the path of a copy, encoded the same, that begins at 0 and in which players find every second. */
  indexFile(path: string): Promise<string>;
  dvdTitle(path: string): Promise<Media.DvdTitle | null>;
  dvdConvert(o: Media.DvdConvertOptions): Promise<string>;
  reverse(o: Media.ReverseOptions): Promise<string>;
  stabilise(o: Media.StabiliseOptions): Promise<string>;
  /** Cut times in seconds from `start`. */
  scenes(o: Media.SceneOptions): Promise<number[]>;
  refresh(o: Media.RefreshOptions): Promise<Media.RefreshResult>;
  /** The requests that it ends reject with "cancelled"; `workCopy` answers null. */
  jobCancel(job: LongJob): Promise<true>;

  /** Answers the path of a 48 kHz stereo WAV of the whole file. */
  audioPrepare(o: Media.AudioPrepareOptions): Promise<string>;
  audioSegment(o: Media.AudioSegmentOptions): Promise<Media.SoundSegment>;
  /** The loudest sample of each hundredth of a second, from 0 to 128. */
  audioPeaks(path: string): Promise<Bytes | null>;
  /** 32-bit float mono samples: lay a `Float32Array` over the buffer. */
  audioPcm(path: string, o: Media.PcmOptions): Promise<Bytes | null>;
  /** Of the whole file, or of `t` seconds from `ss`. */
  audioLevels(path: string, o?: { ss: number; t: number }): Promise<Media.SoundLevels | null>;

  exportStart(o: Export.ExportOptions): Promise<true>;
  /** Frames must be sent in their order; see `ExportMode` for what one holds. */
  exportFrame(data: AnyBytes): Promise<true>;
  /** False when no export ran. */
  exportFinish(): Promise<boolean>;
  exportCancel(): Promise<true>;
  workCopy(path: string, o: Export.WorkCopyOptions): Promise<Export.WorkCopy>;
  /** Bytes that the copy would add to the temporary folder. */
  workCopySize(path: string, o: Export.WorkCopyOptions): Promise<number>;
  freeSpace(outPath: string): Promise<Export.FreeSpace>;
  seqOpen(o: { src: string; start: number }): Promise<Export.SeqHandle | null>;
  /** Null at the end. One read at a time for each stream. */
  seqRead(id: number): Promise<Bytes | null>;
  seqClose(id: number): Promise<true>;
  seqCloseAll(): Promise<true>;

  recStart(o: Export.RecordingStart): Promise<true>;
  /** Whole chunks of an H.264 stream (Annex B), one request at a time. */
  recData(data: AnyBytes): Promise<true>;
  /** The MP4 file's path; "" when no recording ran. */
  recFinish(): Promise<string>;
  /** Answers the path to go on with: a new file, or `videoPath` when there is no sound. */
  recAddSound(o: Export.RecordingSound): Promise<string>;
  recCancel(): Promise<true>;
  /** Begins a WebM file that grows while the page records. Answers its path, which `saveRecording` takes. */
  tapeBegin(part: Export.RecordingPart): Promise<string>;
  /** Rejects when the disk is nearly full; what is on the tape stays. */
  tapeWrite(path: string, data: AnyBytes): Promise<true>;
  tapeEnd(path: string): Promise<true>;
  tapeDelete(path: string): Promise<true>;
  /** Paths of the recordings that a crash cut short, stored for good now. Each is told once. */
  rescueRecordings(): Promise<string[]>;

  readonly plugins: PluginApi;
}

/** Members of `HostApi` that the page answers itself or builds from smaller requests. */
type PageSide =
  | 'version'
  | 'on'
  | 'pathOfFile'
  | 'setLang'
  | 'closeAnswer'
  | 'closeChoice'
  | 'ask'
  | 'decide'
  | 'confirmLoss'
  | 'choose'
  | 'clipText'
  | 'clipImage'
  | 'recoverySave'
  | 'writeTemp'
  | 'readFile'
  | 'plugins';

/**
 * The small requests behind `recoverySave`, `writeTemp`, `readFile`, `pathOfFile`, the clipboard and an export's drawn
 * frames.
 */
interface HelperRequests {
  /** Answers a number for the text that comes in pieces. */
  recoveryBegin(): Promise<number>;
  recoveryPiece(id: number, piece: string): Promise<void>;
  recoveryEnd(id: number, projectPath: string | null, name: string): Promise<boolean | null>;
  writeTempWhole(o: { ext: string; data: Uint8Array }): Promise<string>;
  /** Answers the upload's id, which is the new file's path. */
  writeTempBegin(o: { ext: string }): Promise<string>;
  writeTempChunk(o: { id: string; data: Uint8Array }): Promise<true>;
  writeTempEnd(o: { id: string }): Promise<string>;
  fileSize(path: string): Promise<number>;
  readWhole(path: string): Promise<Bytes>;
  /** Fewer bytes than asked for at the end of the file. */
  readChunk(o: { filePath: string; offset: number; length: number }): Promise<Bytes>;
  filePaths(ids: number[]): Promise<string[]>;
  /** Like `exportFrame`, but frames may come in any order, numbered from 0. */
  drawnFrame(n: number, frame: Export.DrawnFrame): Promise<void>;
  /** Finds the file of this size in the browser's own storage that begins with `name`. */
  shareFile(name: string, size: number): Promise<boolean>;
  /** From here to the notice `focusOff` the page counts as focused; the clipboard refuses it otherwise. */
  focusOn(): Promise<void>;
}

/** Everything that the host answers over the socket; the plugin group's names begin with "plugins.". */
export type HostRequests = Omit<HostApi, PageSide> &
  HelperRequests & { [K in keyof PluginApi as `plugins.${K}`]: PluginApi[K] };

/** What the page tells the host without waiting for an answer. */
export interface HostNotices {
  setLang(lang: Lang): void;
  closeAnswer(answer: { status: System.CloseStatus }): void;
  focusOff(): void;
  /** A changed setting; null removes it. */
  settingsSet(key: string, value: string | null): void;
  /** Opens an address in the user's own browser or mail program, when it is one of the few allowed. */
  openExternal(url: string): void;
}
