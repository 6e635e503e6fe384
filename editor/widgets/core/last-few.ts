// Keeps what costs much to make and is needed again in the next frames.

/**
 * The answers for the `most` inputs that were used last. `partsOf` tells what an answer depends on: texts and numbers by
 * their value, pictures and records by being the same ones.
 */
export function lastFew<Input extends unknown[], Made>(
  most: number,
  make: (...input: Input) => Made,
  partsOf: (...input: Input) => readonly unknown[] = (...input) => input,
): (...input: Input) => Made {
  /** The one used last comes first. */
  const known: { parts: readonly unknown[]; made: Made }[] = [];
  return (...input) => {
    const parts = partsOf(...input);
    const i = known.findIndex((entry) => entry.parts.every((part, n) => part === parts[n]));
    const entry = i < 0 ? { parts, made: make(...input) } : known.splice(i, 1)[0];
    known.unshift(entry);
    if (known.length > most) known.pop();
    return entry.made;
  };
}
