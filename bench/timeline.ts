// What redrawing a large timeline costs, against laying out as many plain boxes.
import { runInEditor } from './page/run-in-editor';
import type * as Page from './page/timeline';

export async function run(): Promise<{ name: string; value: string; against: string }[]> {
  const { boxes, edit, everything, wholeFilm, allSelected } =
    await runInEditor<Awaited<ReturnType<typeof Page.run>>>('timeline');
  const line = (name: string, ms: number) => ({
    name: `${name} (${ms.toFixed(1)} ms)`,
    value: `${(ms / boxes).toFixed(2)} ×`,
    against: `1000 plain boxes with a text (${boxes.toFixed(1)} ms)`,
  });
  return [
    line('Timeline of 1000 clips after an edit', edit),
    line('… at another zoom', everything),
    line('… with all clips in view, at another zoom', wholeFilm),
    line('… then with all selected, and few in view', allSelected),
  ];
}
