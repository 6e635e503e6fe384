// What all file systems take as names.

/** Signs that at least one system refuses in a name. */
// oxlint-disable-next-line no-control-regex
export const FORBIDDEN = /[<>:"/\\|?*\u0000-\u001f]/g;

/** A cut through a character of two halves would leave one that no file system takes. */
export const shortened = (name: string, length: number): string =>
  name.slice(0, length).replace(/[\ud800-\udbff]$/, '');
