// Reads settings that are kept as JSON.
import { settings } from './settings';

/** Null when nothing is stored or the text is damaged; the caller checks the shape. */
export function storedJson(key: string): unknown {
  try {
    return JSON.parse(settings.getItem(key) ?? 'null');
  } catch {
    return null;
  }
}
