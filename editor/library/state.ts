// What the media panel remembers between redraws.

export const state = {
  /** The sound being listened to, and its item in the library. */
  _audEl: null as HTMLAudioElement | null,
  _audId: null as string | null,

  /** What the large preview shows. */
  _viewEl: null as HTMLElement | null,
  _viewId: null as string | null,

  /** Set by the plugins: takes the package files that are dropped onto the window. */
  installFromPath: async (_path: string): Promise<unknown> => undefined,

  /** Set by the shell: opens the project file that is dropped onto the window. */
  openProjectPath: async (_path: string): Promise<unknown> => undefined,
};
