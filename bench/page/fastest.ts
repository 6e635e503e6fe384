// Measures in the editor's page how long something takes that is drawn.

/** The fastest round in ms until the page is laid out, waves included: others share the machine. */
export async function fastest(rounds: number, draw: (round: number) => void): Promise<number> {
  let least = Infinity;
  for (let round = 0; round < rounds; round++) {
    await new Promise(requestAnimationFrame);
    const started = performance.now();
    draw(round);
    await Promise.resolve();
    document.body.getBoundingClientRect();
    least = Math.min(least, performance.now() - started);
  }
  return least;
}
