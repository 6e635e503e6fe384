// Reads a table's file, chosen or dropped, in the encoding in which it was written.
import { reason } from '../../../base/failure';
import { U } from '../../../base/u';
import { MEGABYTE } from '../../../base/values/numbers';
import { I18N } from '../../../i18n/i18n';
import { Media } from '../../../media/media';

const LARGEST = 2 * MEGABYTE;

/** Spreadsheets on Windows save plain CSV files in the encoding of the country, and "Unicode text" in UTF-16. */
function _decode(bytes: Uint8Array): string {
  if (bytes[0] === 0xff && bytes[1] === 0xfe) return new TextDecoder('utf-16le').decode(bytes);
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    const isPolish = [I18N.lang, ...navigator.languages].some((language) => language.startsWith('pl'));
    return new TextDecoder(isPolish ? 'windows-1250' : 'windows-1252').decode(bytes);
  }
}

export const ENDINGS = ['.csv', '.tsv', '.txt'];

/** `onDone` isn't called when the file can't be used. */
export async function readDataFile(file: File, onDone: (text: string) => void): Promise<void> {
  if (file.size > LARGEST) return U.toast(I18N.t('chart.fileTooBig'), true);
  try {
    const bytes = await Media.beforeEdit(file.arrayBuffer());
    if (bytes) onDone(_decode(new Uint8Array(bytes)));
  } catch (error) {
    U.toast(I18N.t('recipes.importError', { msg: reason(error) }), true);
  }
}
