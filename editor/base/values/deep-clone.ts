// Copies of clips, presets and other plain records.

/** Fields without a value disappear, and numbers that aren't finite become null. */
export function deepClone<T>(value: T): T {
  const text = JSON.stringify(value) as string | undefined;
  return text === undefined ? value : JSON.parse(text);
}
