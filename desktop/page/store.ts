// The user's settings in the page: read from memory, kept by the host in one file.
import { connect } from './connection';

const given = (globalThis as { zxBoot?: { settings: Record<string, string> } }).zxBoot?.settings;
const values = new Map(Object.entries(given ?? {}));

function change(key: string, value: string | null): void {
  if (value === null) values.delete(key);
  else values.set(key, value);
  // Without a host (unit tests) they last as long as the page.
  if (given) connect().notice('settingsSet', key, value);
}

/** Used like `localStorage`, which would forget everything when the server's port changes. */
export const settings = {
  getItem: (key: string): string | null => values.get(key) ?? null,
  setItem: (key: string, value: string): void => change(key, String(value)),
  removeItem: (key: string): void => change(key, null),
};
