// Builds and uses the properties panel in the editor's page.
import { S } from '../../editor/model/s';
import type { Clip, MediaItem } from '../../editor/model/types';
import { render } from '../../editor/panels/render';
import { TextClips } from '../../editor/text/text-clips';
import { fastest } from './fastest';

const ROUNDS = 40;
const CLIPS = 20;

/**
 * The yardstick for the other figures. Every call builds its fifty rows anew and puts them in
 * place of the holder's former children, so the page does not grow from round to round.
 */
function drawPlain(holder: HTMLElement): void {
  const rows = Array.from({ length: 50 }, (_, i) => {
    const row = document.createElement('label');
    const slider = Object.assign(document.createElement('input'), { type: 'range' });
    row.append(`Label ${i}`, slider, '100%');
    return row;
  });
  holder.replaceChildren(...rows);
}

const film = { id: 'film', type: 'video', name: 'Holiday.mp4', duration: 600, fps: 30 } as MediaItem;

const select = (clips: Clip[]): void => {
  S.selection = clips.map(({ id }) => id);
  render();
};

export async function run(): Promise<Record<'plain' | 'film' | 'title' | 'drag', number>> {
  const holder = document.querySelector<HTMLElement>('#propContent')!;
  const plain = await fastest(ROUNDS, () => drawPlain(holder));

  S.newProject();
  S.media = [film];
  const places = Array.from({ length: CLIPS }, (_, i) => 5 * i);
  const films = places.map((start) => S.makeClip(film, start, 5));
  const titles = places.map((start) => ({
    ...S.makeClip(null, start, 5),
    text: TextClips.makeTextData({ text: `Title ${start}` }),
  }));
  S.project.tracks[0].clips = titles;
  S.project.tracks[1].clips = films;
  // Round 0 selects clip 0, round 19 clip 19 and round 20 clip 0 again. Two rounds in a row thus
  // select different clips, and the 40 rounds go through the 20 clips twice.
  const another = (clips: Clip[]): Promise<number> =>
    fastest(ROUNDS, (round) => select([clips[round % CLIPS]]));
  const [filmMs, title] = [await another(films), await another(titles)];

  select(films);
  render('video');
  const slider = holder.querySelector<HTMLInputElement>('input[type="range"]')!;
  const drag = await fastest(ROUNDS, (round) => {
    // The value goes 0, 1, 0, 1, so that a round asks for another value than the one before. A
    // value set by a script fires no event, hence the one dispatched by hand.
    slider.value = String(round % 2);
    slider.dispatchEvent(new Event('input'));
  });
  return { plain, film: filmMs, title, drag };
}
