// Everything that the host answers: one table from a request's name to what serves it.
import type { HostNotices, HostRequests } from '../common/bridge';
import type { LocalServer } from '../desktop/types';
import { convert } from './convert';
import { convertCancel } from './convert-run';
import { openMedia, pickFolder, saveFile } from './dialogs';
import { dvdConvert, dvdTitle } from './dvd';
import { gatherMedia } from './gather-media';
import { fileSize } from './paths';
import { probe } from './probe';
import { openProject, openProjectPath, saveProject } from './project-files';
import { fileExists, readChunk, readWhole } from './read-files';
import { recoveryClear, recoveryGet, recoverySave } from './recovery';
import { saveRecording } from './save-recording';
import { audioRaw } from './sound-samples';
import { state } from './state';
import {
  tempClean,
  tempInfo,
  writeTempBegin,
  writeTempChunk,
  writeTempEnd,
  writeTempWhole,
} from './temp-files';

type Served<F> = F extends (...args: infer A) => Promise<infer R> ? (...args: A) => R | Promise<R> : never;

/** The types of arguments are the page's promise only: what could do harm is checked where it is used. */
type Handlers = { [K in keyof HostRequests]: Served<HostRequests[K]> };

const built = {
  openMedia,
  saveFile,
  pickFolder,
  recoverySave,
  recoveryGet,
  recoveryClear,
  saveProject,
  openProject,
  openProjectPath,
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
  tempInfo,
  tempClean,
  probe,
  convert,
  convertCancel,
  dvdTitle,
  dvdConvert,
  audioRaw,
  filePaths: (ids) => state.window?.filePaths(ids) ?? [],
  focusOn: async () => state.window?.emulateFocus(true),
  // The browser's own picker asks what to capture.
  captureSources: () => [],
  setCaptureSource: () => true,
} satisfies Partial<Handlers>;

/** Each of these rejects with a sentence that names it. */
const missing: Record<Exclude<keyof HostRequests, keyof typeof built>, true> = {
  showInFolder: true, // not built yet
  openFolder: true, // not built yet
  saveThumb: true, // not built yet
  listDir: true, // not built yet
  fetchImage: true, // not built yet
  diagInfo: true, // not built yet
  updateState: true, // not built yet
  updateCheck: true, // not built yet
  updateDownload: true, // not built yet
  updateInstall: true, // not built yet
  reverse: true, // not built yet
  stabilise: true, // not built yet
  scenes: true, // not built yet
  refresh: true, // not built yet
  refreshCancel: true, // not built yet
  audioPrepare: true, // not built yet
  audioSegment: true, // not built yet
  audioPcm: true, // not built yet
  audioLevels: true, // not built yet
  exportStart: true, // not built yet
  exportFrame: true, // not built yet
  exportFinish: true, // not built yet
  exportCancel: true, // not built yet
  workCopy: true, // not built yet
  workCopySize: true, // not built yet
  workCopyCancel: true, // not built yet
  freeSpace: true, // not built yet
  seqOpen: true, // not built yet
  seqRead: true, // not built yet
  seqClose: true, // not built yet
  seqCloseAll: true, // not built yet
  recStart: true, // not built yet
  recData: true, // not built yet
  recFinish: true, // not built yet
  recAddSound: true, // not built yet
  recCancel: true, // not built yet
  'plugins.list': true, // not built yet
  'plugins.pick': true, // not built yet
  'plugins.inspect': true, // not built yet
  'plugins.install': true, // not built yet
  'plugins.cancelInstall': true, // not built yet
  'plugins.remove': true, // not built yet
  'plugins.setEnabled': true, // not built yet
  'plugins.setCreatorMode': true, // not built yet
  'plugins.create': true, // not built yet
  'plugins.saveWidget': true, // not built yet
  'plugins.deleteWidget': true, // not built yet
  'plugins.removeCreated': true, // not built yet
  'plugins.createLogic': true, // not built yet
  'plugins.setManifest': true, // not built yet
  'plugins.pack': true, // not built yet
  'plugins.openFolder': true, // not built yet
  'plugins.embed': true, // not built yet
  'plugins.soundFile': true, // not built yet
};

export function serveRequests(server: LocalServer, notices: HostNotices): void {
  for (const [name, handler] of Object.entries({ ...built, ...notices }))
    server.handle(name, (args) => (handler as (...args: unknown[]) => unknown)(...args));
  for (const name of Object.keys(missing))
    server.handle(name, () => {
      throw new Error(`The operation "${name}" is not built yet`);
    });
}
