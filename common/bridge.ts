// The bridge between the editor's page and the host: every operation's name, arguments and result.

export type Lang = 'pl' | 'en' | 'es';

/** What the host puts into the page before its first script runs. */
export interface Boot {
  version: string;
  /** The settings store: all "zx-" keys. */
  settings: Record<string, string>;
}

/** Events that the host pushes, with their payloads. */
export interface HostEvents {
  closeRequest: undefined;
  recordShortcut: 'screen' | 'voice';
}

export interface HostApi {
  readonly version: string;
  /** Shows a question; true when the first button was chosen. Without buttons they read Yes and No. */
  ask(message: string, detail?: string, first?: string, second?: string): Promise<boolean>;
  /** False when the text is too long or the clipboard refused. */
  clipText(text: string): Promise<boolean>;
  setLang(lang: Lang): void;
  closeAnswer(answer: { status: 'asking' | 'close' | 'cancel' }): void;
  /** The path on disk of a dropped, pasted or picked file; "" when it has none. Never rejects. */
  pathOfFile(file: File): Promise<string>;
  on<K extends keyof HostEvents>(name: K, f: (payload: HostEvents[K]) => void): void;
}
