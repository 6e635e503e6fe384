// Makes names of files out of texts that anybody may have written.

const LENGTH_MAX = 80;

/** A file name without folder and ending, for every system. */
export function bezpiecznaNazwaPliku(text: unknown): string {
  const name = String(text ?? '')
    // oxlint-disable-next-line no-control-regex
    .replaceAll(/[<>:"/\\|?*\u0000-\u001f]/g, ' ')
    .replaceAll(/\s+/g, ' ')
    .replace(/[ .]+$/, '')
    .trim();
  // A cut through a character of two halves leaves one that no file system takes.
  return (name || 'DVD').slice(0, LENGTH_MAX).replace(/[\ud800-\udbff]$/, '');
}
