// What a full redraw of a large timeline costs, against laying out as many plain boxes.
import { runInEditor } from './page/run-in-editor';
import type { Result } from './page/timeline';

export async function run(): Promise<{ name: string; value: string; against: string }[]> {
  const { boxes, redraw, wholeFilm } = await runInEditor<Result>('timeline');
  const line = (name: string, ms: number) => ({
    name: `${name} (${ms.toFixed(1)} ms)`,
    value: `${(ms / boxes).toFixed(2)} ×`,
    against: `1000 plain boxes with a text (${boxes.toFixed(1)} ms)`,
  });
  return [line('Timeline of 1000 clips', redraw), line('… with all of them in view', wholeFilm)];
}
