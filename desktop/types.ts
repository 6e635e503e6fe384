// What the window toolkit offers: the contracts between its files, the host and the tests.

/** The running browser, driven over its DevTools pipe. */
export interface Browser {
  /** Rejects with the protocol's error text, or with "closed" once the browser is gone. */
  send<T = unknown>(method: string, params?: object, session?: string): Promise<T>;
  /** Calls `f` for every protocol event of that name. */
  on(method: string, f: (params: any, session?: string) => void): void;
  /** Whether its windows stand on no screen. */
  readonly isUnseen: boolean;
  /** Settles when the browser process is gone. */
  readonly ended: Promise<void>;
  /** Ends the browser without asking its windows; never fails. */
  end(): Promise<void>;
}

export interface BrowserOptions {
  url: string;
  /** The browser's own profile folder; no other browser may use it. */
  profile: string;
  headless?: boolean;
  /** Colour of the window until its first page is drawn. */
  dark?: boolean;
  /** Opens a DevTools port beside the pipe, for tests and screenshots. */
  debugPort?: boolean;
  extraArgs?: string[];
}

/** The program's main window. */
export interface MainWindow {
  restoreAndFocus(): Promise<void>;
  minimise(): Promise<unknown>;
  /** The window is still open when `f` is called; it closes only by `close`. */
  onCloseRequest(f: () => void): void;
  /** Closes without asking; never fails. */
  close(): Promise<void>;
  /** Paths of the `File`s that the page keeps under these ids; "" where a File has none. */
  filePaths(ids: number[]): Promise<string[]>;
  /** Whether the page counts as focused, and just clicked, even when it isn't; the clipboard needs that. */
  emulateFocus(enabled: boolean): Promise<void>;
  /** Empties the browser's cache of pages, scripts and media. */
  clearCache(): Promise<void>;
  /** Settles when the window has gone, whoever closed it. */
  readonly closed: Promise<void>;
}

/** One request of the page; what it returns or throws goes back to the page. */
export type RequestHandler = (args: unknown[]) => unknown;

/** The loopback server: the editor's files, the media, and the socket to the page. */
export interface LocalServer {
  readonly origin: string;
  readonly port: number;
  /** The value of the cookie that every request must carry. */
  readonly secret: string;
  /** What the shortcut extension sends with `POST /key?<kind>` as "Authorization: Bearer <keySecret>". */
  readonly keySecret: string;
  handle(name: string, f: RequestHandler): void;
  /** Sends an event to the editor's window; dropped when none is connected. */
  push(event: string, payload?: unknown): void;
  /** One listener: the kind of each shortcut that the extension reports. */
  onKey(f: (kind: string) => void): void;
  close(): Promise<void>;
}

export interface FileFilter {
  name: string;
  /** Endings without the dot; "*" stands for every file. */
  extensions: string[];
}

/** The system's file dialogs. Each rejects only when no helper program exists. */
export interface FileDialogs {
  /** An empty list when the user cancelled. */
  open(o: { title: string; filters: FileFilter[]; multiple: boolean }): Promise<string[]>;
  save(o: { title: string; defaultName: string; filters: FileFilter[] }): Promise<string | null>;
  folder(o: { title: string }): Promise<string | null>;
}

/** A key that works while another program has the focus. */
export interface ShortcutWish {
  accel: string;
  kind: string;
}

export interface ShortcutResult {
  accel: string;
  ok: boolean;
  error: string | null;
}

/** The user's own programs: browser, mail, file manager, bin. */
export interface Shell {
  openExternal(url: string): boolean;
  openFolder(path: string): Promise<boolean>;
  showItem(path: string): void;
  trash(path: string): Promise<void>;
}

export type UpdateEvent =
  | { kind: 'checking' | 'none' }
  | { kind: 'available' | 'downloaded'; version: string }
  /** Percent may be missing or broken. */
  | { kind: 'progress'; percent?: number }
  | { kind: 'error'; message: string };

/**
 * Brings new versions of an installed program. It downloads nothing by itself, and installs what was downloaded when
 * the program ends.
 */
export interface UpdateClient {
  /** Its settings, a YAML text with the address of the updates as "url". */
  readonly configFile: string;
  /** One listener. */
  onEvent(f: (event: UpdateEvent) => void): void;
  check(): Promise<unknown>;
  /** Settles with the whole download. Rejects also when no more data come, or the signature is wrong. */
  download(): Promise<unknown>;
  /** Ends the program as its close button does, shows the installer and starts the new version. */
  quitAndInstall(): void;
}

export interface InstanceLock {
  /**
   * `f` answers whether the window that came forward can be seen. When it fails, the second start waits for the release
   * and takes this one's place.
   */
  onSecondStart(f: () => Promise<boolean>): void;
  release(): void;
}

export interface Question {
  message: string;
  detail?: string;
  buttons: string[];
  /** The button that Escape stands for; without one the user has to press a button. */
  cancel?: number;
}
