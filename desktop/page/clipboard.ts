// Writes to the system's clipboard.
import { connect } from './connection';

/** The browser refuses while another window has the focus; then the host lets the page count as focused. */
async function write(put: () => Promise<void>): Promise<boolean> {
  try {
    await put();
    return true;
  } catch (error) {
    if (!(error instanceof DOMException && error.name === 'NotAllowedError')) return false;
  }
  try {
    await connect().request('focusOn');
    try {
      await put();
    } finally {
      connect().notice('focusOff');
    }
    return true;
  } catch {
    return false;
  }
}

/** False when the clipboard refused. */
export const copyText = (text: string): Promise<boolean> => write(() => navigator.clipboard.writeText(text));

/** False when the bytes are no PNG picture or the clipboard refused. */
export const copyPng = (png: Uint8Array<ArrayBuffer>): Promise<boolean> =>
  write(() =>
    navigator.clipboard.write([new ClipboardItem({ 'image/png': new Blob([png], { type: 'image/png' }) })]),
  );
