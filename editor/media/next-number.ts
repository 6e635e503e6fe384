// Numbers for what the program itself brings into the library: "Voiceover 3" after "Voiceover 2".
import { withoutEnding } from '../base/values/paths';
import { S } from '../model/s';

/** One more than the highest that the library has behind this name. */
export function nextNumber(name: string): number {
  const numbers = S.media.map((item) => {
    const title = withoutEnding(item.name);
    // "Screenshot 2026-12-31" has none.
    return title.startsWith(`${name} `) ? Number(title.slice(name.length)) || 0 : 0;
  });
  return Math.max(0, ...numbers) + 1;
}
