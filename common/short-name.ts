// Cuts names to a length that file systems take.

/** A cut through a character of two halves would leave one that no file system takes. */
export const shortened = (name: string, length: number): string =>
  name.slice(0, length).replace(/[\ud800-\udbff]$/, '');
