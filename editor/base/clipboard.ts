// Puts texts on the system clipboard.
import { zx } from './bridge';

/** True once the text really is on the clipboard. */
export async function copyText(value: unknown): Promise<boolean> {
  const text = String(value ?? '');
  try {
    if (await zx.clipText(text)) return true;
  } catch {
    // The page may still be allowed to.
  }
  try {
    await navigator.clipboard.writeText(text);
    return true;
  } catch {
    return copyByCommand(text);
  }
}

function copyByCommand(text: string): boolean {
  const focused = document.activeElement;
  const field = document.createElement('textarea');
  field.value = text;
  field.style.cssText = 'position:fixed;opacity:0';
  document.body.append(field);
  field.select();
  try {
    return document.execCommand('copy');
  } catch {
    return false;
  } finally {
    field.remove();
    if (focused instanceof HTMLElement) focused.focus();
  }
}
