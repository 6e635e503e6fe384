// The page's road to the host: `zx`.
import type {
  AnyBytes,
  Boot,
  HostApi,
  HostEvents,
  HostNotices,
  HostRequests,
  Lang,
  PluginApi,
} from '../../common/bridge';
import { hostText, type HostText } from '../../common/host-texts';
import { ask } from '../../desktop/page/ask';
import { copyPng, copyText } from '../../desktop/page/clipboard';
import { connect, type Connection } from '../../desktop/page/connection';
import { filePath } from '../../desktop/page/files';
import { asBytes, KAWALEK, readInChunks, writeInChunks } from './chunks';
import { reason } from './failure';
import { underCover } from './window/dialogs/cover';
import { watchDrive } from './window/silent-drive';
import { toast } from './window/toast';

declare global {
  var zx: HostApi;
  var zxBoot: Boot | undefined;
}

/** Most characters and bytes that go onto the clipboard. */
const SCHOWEK_TEKST_MAX = 8 * 1024 * 1024;
const SCHOWEK_OBRAZ_MAX = 96 * 1024 * 1024;
const PNG_START = [0x89, 0x50, 0x4e, 0x47];
const BUTTON_MAX = 40;

/** Without a host (unit tests) every request fails and nothing else happens. */
const nobody: Connection = {
  request: (name) => Promise.reject(new Error(`No host answers "${name}"`)),
  notice: () => {},
  on: () => {},
};
const host = () => (globalThis.zxBoot ? connect() : nobody);

const request = <K extends keyof HostRequests>(name: K) =>
  ((...args: unknown[]) => host().request(name, ...args)) as HostRequests[K];

/** For requests during which the host shows a dialog of the system. A button whose dialog can't come says why. */
const dialog = <K extends keyof HostRequests>(name: K) =>
  ((...args: unknown[]) =>
    underCover(() => host().request(name, ...args)).catch((error: unknown) => {
      toast(reason(error), true);
      throw error;
    })) as HostRequests[K];

/** For requests during which the user waits for the drive of a file. */
const awaited = <K extends keyof HostRequests>(name: K) =>
  ((path: string, ...args: unknown[]) =>
    host()
      .request(name, path, ...args)
      .finally(watchDrive(path, request('isClosed')))) as HostRequests[K];

const notice = <K extends keyof HostNotices>(name: K, ...args: Parameters<HostNotices[K]>) =>
  host().notice(name, ...args);

let lang: Lang = 'pl';
const text = (key: HostText) => hostText(lang, key);

/** The editor has said "asking" and not yet what comes of it. */
let closing = false;

function on<K extends keyof HostEvents>(name: K, f: (payload: HostEvents[K]) => void): void {
  host().on<HostEvents[K]>(name, (payload) => {
    // The close button pressed again while the question stands: one question is enough, but the host must hear us.
    if (name === 'closeRequest' && closing) notice('closeAnswer', { status: 'asking' });
    else f(payload);
  });
}

/** Opens an address in the user's own browser or mail program; the host lets few through. */
export const openExternal = (url: string): void => notice('openExternal', url);

const isCaption = (caption: unknown): caption is string =>
  typeof caption === 'string' && caption.length > 0 && caption.length <= BUTTON_MAX;

const choices = (first?: string, second?: string): string[] =>
  isCaption(first) && isCaption(second) ? [first, second] : [text('yes'), text('no')];

async function writeTemp(ext: string, data: AnyBytes): Promise<string> {
  return writeInChunks(
    data,
    (bytes) => request('writeTempWhole')({ ext, data: bytes }),
    () => request('writeTempBegin')({ ext }),
    (id, bytes) => request('writeTempChunk')({ id, data: bytes }),
    (id) => request('writeTempEnd')({ id }),
  );
}

/** Characters; longer texts cross the bridge as bytes, which don't survive a cut through an emoji. */
const PIECE = 50_000;

/**
 * In pieces, between which the film plays on: a whole project at once would hold it up, although the bridge sends it in
 * slices, by the memory for its bytes.
 */
async function recoverySave(json: string, projectPath: string | null, name: string): Promise<boolean | null> {
  const id = await request('recoveryBegin')();
  for (let at = 0; at < json.length; at += PIECE)
    await request('recoveryPiece')(id, json.slice(at, at + PIECE));
  return request('recoveryEnd')(id, projectPath, name);
}

/** `await`, JSON, loggers and tests call these in whatever they get. */
const NO_REQUESTS = ['then', 'toJSON', 'hasAttribute', 'asymmetricMatch'];

/** Sends all calls to the host by their names, but for the members that `own` has. */
const withRequests = <Api extends object>(own: Partial<Api>, group = ''): Api =>
  new Proxy(own, {
    has: () => true,
    get: (_, name) =>
      name in own || typeof name === 'symbol' || NO_REQUESTS.includes(name)
        ? Reflect.get(own, name)
        : request(`${group}${name}` as keyof HostRequests),
  }) as Api;

/** What the host doesn't answer, and what takes more than a request. */
const own: Omit<HostApi, keyof HostRequests> & Partial<HostApi> = {
  version: globalThis.zxBoot?.version ?? '',
  on,
  pathOfFile: async (file) => (globalThis.zxBoot ? filePath(file) : ''),

  setLang(code) {
    lang = code;
    notice('setLang', code);
  },
  closeAnswer(answer) {
    closing = answer.status === 'asking';
    notice('closeAnswer', answer);
  },
  async closeChoice(question) {
    const buttons = [text('closeSave'), text('closeDiscard'), text('closeCancel')];
    const chosen = await ask({
      message: question ?? text('closeQuestion'),
      detail: question ? undefined : text('closeDetail'),
      buttons,
      cancel: 2,
    });
    return (['save', 'discard'] as const)[chosen] ?? 'cancel';
  },
  recoverySave,

  openMedia: dialog('openMedia'),
  checkPlace: awaited('checkPlace'),
  saveFile: dialog('saveFile'),
  pickFolder: dialog('pickFolder'),
  ask: async (message, detail, first, second) =>
    (await ask({ message, detail, buttons: choices(first, second), cancel: 1 })) === 0,
  decide: async (message, first, second) => (await ask({ message, buttons: choices(first, second) })) === 0,
  confirmLoss: async (message, doIt, leave = text('closeCancel')) =>
    (await ask({ message, buttons: [leave, doIt], cancel: 0 })) === 1,
  choose: (message, buttons) => ask({ message, buttons, cancel: buttons.length - 1 }),
  clipText: async (content) => content.length <= SCHOWEK_TEKST_MAX && copyText(content),
  async clipImage(png) {
    const bytes = asBytes(png);
    return (
      bytes.length <= SCHOWEK_OBRAZ_MAX &&
      PNG_START.every((byte, i) => bytes[i] === byte) &&
      copyPng(new Uint8Array(bytes))
    );
  },
  saveText: dialog('saveText'),
  saveThumb: dialog('saveThumb'),

  saveProject: (path, json) => (path ? awaited : dialog)('saveProject')(path, json),
  openProject: dialog('openProject'),
  openProjectPath: awaited('openProjectPath'),
  projectChanged: awaited('projectChanged'),
  gatherMedia: awaited('gatherMedia'),
  async saveRecording(o) {
    if (!('data' in o) || o.data.length <= KAWALEK) return request('saveRecording')(o);
    const { data, ...rest } = o;
    return request('saveRecording')({ ...rest, srcPath: await writeTemp(o.ext, data) });
  },

  writeTemp,
  readFile: (path) =>
    readInChunks(
      () => request('fileSize')(path),
      () => request('readWhole')(path),
      (offset, length) => request('readChunk')({ filePath: path, offset, length }),
    ),
  plugins: withRequests<PluginApi>(
    { pick: dialog('plugins.pick'), pack: dialog('plugins.pack') },
    'plugins.',
  ),
};

// Tests may have put their own in place.
export const zx: HostApi = (globalThis.zx ??= withRequests(own));
