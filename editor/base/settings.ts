// The user's settings: texts under "zx-" keys, kept by the host in one file.

const values = new Map<string, string>();

/** Used like `localStorage`, which would forget everything when the server's port changes. */
export const settings = {
  getItem: (key: string): string | null => values.get(key) ?? null,
  setItem: (key: string, value: string): void => void values.set(key, value),
  removeItem: (key: string): void => void values.delete(key),
};
