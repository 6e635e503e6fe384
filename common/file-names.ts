// What all file systems take as names.

/** Signs that at least one system refuses in a name. */
// oxlint-disable-next-line no-control-regex
export const FORBIDDEN = /[<>:"/\\|?*\u0000-\u001f]/g;

/** A cut through a character of two halves would leave one that no file system takes. */
export const shortened = (name: string, length: number): string =>
  name.slice(0, length).replace(/[\ud800-\udbff]$/, '');

/** Whether both name the same file where systems take "A" and "a" for the same. */
export const samePath = (a: string | null | undefined, b: string | null | undefined): boolean =>
  Boolean(a && b) && comparable(a!) === comparable(b!);

const comparable = (path: string): string =>
  path
    .replace(/[/\\]+/g, '/')
    .replace(/\/$/, '')
    .normalize()
    .toLowerCase();
