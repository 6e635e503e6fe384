// Lets the user choose a file whose content the page reads itself.

/** While their dialogs are open: the browser may forget a field that nobody holds, and its choice with it. */
const open = new Set<HTMLInputElement>();

/** `accept` as for file fields; `take` isn't called when nothing was chosen. */
export function pickFile(accept: string, take: (file: File) => unknown): void {
  const input = Object.assign(document.createElement('input'), { type: 'file', accept });
  open.add(input);
  input.addEventListener('cancel', () => open.delete(input));
  input.addEventListener('change', () => {
    open.delete(input);
    const file = input.files?.[0];
    if (file) void take(file);
  });
  input.click();
}
