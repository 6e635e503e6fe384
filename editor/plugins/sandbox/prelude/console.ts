// Keeps what logic writes to its console until the program fetches it.

const MOST_LINES = 200;
const LONGEST = 500;
let lines: string[] = [];

function textOf(value: unknown): string {
  if (typeof value === 'string') return value;
  try {
    // A function or undefined has no JSON, so it becomes an empty text.
    return JSON.stringify(value) ?? '';
  } catch {
    return String(value);
  }
}

const writer =
  (sign: string) =>
  (...values: unknown[]): void => {
    // Lines beyond the limit are dropped, not the older ones; the sign counts towards the length.
    if (lines.length < MOST_LINES) lines.push((sign + values.map(textOf).join(' ')).slice(0, LONGEST));
  };

export const console = { log: writer(''), warn: writer('⚠ '), error: writer('✖ ') };

export function takeLines(): string[] {
  const taken = lines;
  // A new list, so later lines don't get into the one handed out.
  lines = [];
  return taken;
}
