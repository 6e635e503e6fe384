// Runs steps that must not depend on each other's success.

/** A step that fails is logged, and the next ones run all the same. */
export function runAll(label: string, steps: readonly (() => unknown)[]): void {
  for (const step of steps) {
    try {
      step();
    } catch (error) {
      console.warn(`${label}:`, error);
    }
  }
}
