// Lets the user choose a file whose content the page reads itself.

/** `accept` as for file fields; `take` isn't called when nothing was chosen. */
export function pickFile(accept: string, take: (file: File) => unknown): void {
  const input = Object.assign(document.createElement('input'), { type: 'file', accept });
  input.addEventListener('change', () => {
    const file = input.files?.[0];
    if (file) void take(file);
  });
  input.click();
}
