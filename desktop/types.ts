// What the window toolkit offers: the contracts between its files, the host and the tests.

/** The running browser, driven over its DevTools pipe. */
export interface Browser {
  /** Rejects with the protocol's error text, or with "closed" once the browser is gone. */
  send<T = unknown>(method: string, params?: object, session?: string): Promise<T>;
  /** Calls `f` for every protocol event of that name; the result takes the listener off again. */
  on(method: string, f: (params: any, session?: string) => void): () => void;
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
  /** The look of what the browser itself draws: the window before its first page, tooltips, menus. Only on Linux. */
  theme?: 'dark' | 'light';
  /** Opens a DevTools port beside the pipe, for tests and screenshots. */
  debugPort?: boolean;
  /** Path of the browser; else the setting TAVELO_BROWSER, else the first one installed. */
  program?: string;
  extraArgs?: string[];
}

export interface WindowBounds {
  left: number;
  top: number;
  width: number;
  height: number;
  state: string;
}

/** The program's main window. */
export interface MainWindow {
  maximise(): Promise<void>;
  restoreAndFocus(): Promise<void>;
  bounds(): Promise<WindowBounds>;
  /** The window is still open when `f` is called; it closes only by `close`. */
  onCloseRequest(f: () => void): void;
  /** Closes without asking; never fails. */
  close(): Promise<void>;
  /** Paths of the `File`s that the page keeps under these ids; "" where a File has none. */
  filePaths(ids: number[]): Promise<string[]>;
  /** Runs `f` while the page counts as focused (the clipboard needs that). */
  withFocus<T>(f: () => Promise<T>): Promise<T>;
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

export interface ShortcutWish {
  accel: string;
  kind: string;
}

export interface ShortcutResult {
  accel: string;
  ok: boolean;
  error: string | null;
}

/** Keys that work while another program has the focus. */
export interface Shortcuts {
  register(list: ShortcutWish[], f: (kind: string) => void): Promise<ShortcutResult[]>;
  release(): void;
}

/** The user's own programs: browser, mail, file manager, bin. */
export interface Shell {
  openExternal(url: string): boolean;
  openFolder(path: string): Promise<boolean>;
  showItem(path: string): void;
  trash(path: string): Promise<void>;
}

export interface InstanceLock {
  /** False: another one runs already and has been told; this process should end. */
  first: boolean;
  onSecondStart(f: () => void): void;
  release(): void;
}

export interface Question {
  message: string;
  detail?: string;
  buttons: string[];
  /** The button that Escape stands for. */
  cancel: number;
}
