// What the properties panel costs when another clip is selected and while a slider is dragged, against plain controls.
import { runInEditor } from './page/run-in-editor';
import type * as Page from './page/panel';

export async function run(): Promise<{ name: string; value: string; against: string }[]> {
  const { plain, film, title, drag } = await runInEditor<Awaited<ReturnType<typeof Page.run>>>('panel');
  const line = (name: string, ms: number) => ({
    name: `${name} (${ms.toFixed(2)} ms)`,
    value: `${(ms / plain).toFixed(2)} ×`,
    against: `50 plain sliders with a label (${plain.toFixed(2)} ms)`,
  });
  return [
    line('Another film is selected', film),
    line('Another title is selected', title),
    line('A slider moves, with 20 films selected', drag),
  ];
}
