// Everything that the host answers: one table from a request's name to what serves it.
import type { HostNotices, HostRequests } from '../common/bridge';
import type { LocalServer } from '../desktop/types';
import { convert } from './sources/convert';
import { diagInfo } from './diagnostics';
import { openMedia, pickFolder, saveFile, saveText, saveThumb } from './window/dialogs';
import { dvdConvert, dvdTitle } from './sources/dvd';
import { drawnFrame, exportCancel, exportFinish, exportFrame, exportStart } from './export/export';
import { fetchImage } from './files/fetch-image';
import { freeSpace } from './files/free-space';
import { gatherMedia } from './projects/gather-media';
import { indexFile } from './sources/indexed-file';
import { jobCancel } from './ffmpeg/long-job';
import { projectChanged } from './projects/known-projects';
import { listDir } from './files/list-dir';
import { fileSize, isClosed } from './files/paths';
import { pluginRequests } from './plugins/requests';
import { probe } from './sources/probe';
import { openProject, openProjectPath, saveProject } from './projects/project-files';
import { fileExists, readChunk, readWhole } from './files/read-files';
import {
  recoveryBegin,
  recoveryClear,
  recoveryEnd,
  recoveryGet,
  recoveryPiece,
  recoverySetAside,
} from './projects/recovery';
import { recAddSound } from './recording/add-sound';
import { rescueRecordings } from './recording/rescue';
import { recCancel, recData, recFinish, recStart } from './recording/screen-film';
import { tapeBegin, tapeDelete, tapeEnd, tapeWrite } from './recording/tapes';
import { refresh } from './clip-films/refresh';
import { reverse } from './clip-films/reverse';
import { seqCloseAll, seqOpen, seqRead, seqZamknij } from './export/sample-streams';
import { saveRecording } from './projects/save-recording';
import { scenes } from './clip-films/scenes';
import { audioLevels } from './sound/sound-levels';
import { audioPcm } from './sound/sound-pcm';
import { audioPeaks } from './sound/sound-peaks';
import { audioPrepare, audioSegment } from './sound/sound-segment';
import { stabilise } from './clip-films/stabilise';
import { state } from './state';
import {
  tempClean,
  tempInfo,
  writeTempBegin,
  writeTempChunk,
  writeTempEnd,
  writeTempWhole,
} from './files/temp-files';
import { checkPlace } from './files/user-file';
import { fileKeys } from './files/work-file';
import * as updater from './updater';
import { workCopy, workCopySize } from './export/work-copy';

type Served<F> = F extends (...args: infer A) => Promise<infer R> ? (...args: A) => R | Promise<R> : never;

/** The types of arguments are the page's promise only: what could do harm is checked where it is used. */
type Handlers = { [K in keyof HostRequests]: Served<HostRequests[K]> };

const handlers: Handlers = {
  openMedia,
  checkPlace,
  saveFile,
  pickFolder,
  showInFolder: (path) => state.shell!.showItem(path),
  openFolder: (path) => state.shell!.openFolder(path),
  saveText,
  saveThumb,
  recoveryBegin,
  recoveryPiece,
  recoveryEnd,
  recoveryGet,
  recoveryClear,
  recoverySetAside,
  saveProject,
  openProject,
  openProjectPath,
  projectChanged,
  gatherMedia,
  saveRecording,
  writeTempWhole,
  writeTempBegin,
  writeTempChunk,
  writeTempEnd,
  fileSize,
  readWhole,
  readChunk,
  fileExists,
  fileKeys,
  isClosed,
  tempInfo,
  tempClean,
  listDir,
  fetchImage,
  probe,
  convert,
  indexFile,
  dvdTitle,
  dvdConvert,
  reverse,
  stabilise,
  scenes,
  refresh,
  jobCancel,
  audioPrepare,
  audioSegment,
  audioPeaks,
  audioPcm,
  audioLevels,
  filePaths: (ids) => state.window?.filePaths(ids) ?? [],
  focusOn: async () => state.window?.emulateFocus(true),
  // The browser's own picker asks what to capture. It opens in our window, which may be minimised.
  captureSources: async () => {
    await state.window?.restoreAndFocus();
    return [];
  },
  setCaptureSource: () => true,
  minimise: () => state.window?.minimise(),
  diagInfo,
  updateState: updater.state,
  updateCheck: () => updater.check(false),
  updateDownload: updater.download,
  updateInstall: updater.installNow,
  exportStart,
  // Every kind of buffer arrives as this one.
  exportFrame: (data) => exportFrame(data as Uint8Array),
  drawnFrame,
  shareFile: (name, size) => state.shared!.share(name, size),
  exportFinish,
  exportCancel,
  workCopy,
  workCopySize,
  freeSpace,
  seqOpen,
  seqRead,
  seqClose: seqZamknij,
  seqCloseAll,
  recStart,
  recData: (data) => recData(data as Uint8Array),
  recFinish,
  recAddSound,
  recCancel,
  tapeBegin,
  tapeWrite: (path, data) => tapeWrite(path, data as Uint8Array),
  tapeEnd,
  tapeDelete,
  rescueRecordings,
  ...pluginRequests,
};

export function serveRequests(server: LocalServer, notices: HostNotices): void {
  for (const [name, handler] of Object.entries({ ...handlers, ...notices }))
    server.handle(name, (args) => (handler as (...args: unknown[]) => unknown)(...args));
}
