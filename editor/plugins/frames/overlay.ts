// The import of animations lies over the frame editor. It joins in when the program starts.
export const overlay = {
  otworz(): void {},
  zamknij(): void {},
  otwarte: (): boolean => false,
  /** True when it was for the import. */
  handleKey: (_press: KeyboardEvent): boolean => false,
};
