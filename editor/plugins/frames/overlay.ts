// The import of animations lies over the frame editor. It joins in when the program starts.
export const overlay = {
  otworz(): void {},
  zamknij(): void {},
  /** False when the user wants to go on with what isn't imported yet. */
  mayClose: async (): Promise<boolean> => true,
  otwarte: (): boolean => false,
  /** True when it was for the import. */
  handleKey: (_press: KeyboardEvent): boolean => false,
};
