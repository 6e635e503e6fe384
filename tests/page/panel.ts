// Opens the properties panel in a page test, and finds its controls as a user does.
import { userEvent } from 'vitest/browser';
import { redraw } from '../../editor/base/redraw';
import { settings } from '../../editor/base/settings/settings';
import { S } from '../../editor/model/s';
import type { Clip, MediaItem } from '../../editor/model/types';
import { ColorPick } from '../../editor/panels/colour-picker/colour-picker';
import { Properties } from '../../editor/panels/properties';
import panel from '../../editor/panels/properties.html?raw';
import { render } from '../../editor/panels/render';
import '../../editor/styles/editor.css';

export const find = <T extends HTMLElement>(selector: string): T => document.querySelector<T>(selector)!;
export const all = (selector: string): HTMLElement[] => [...document.querySelectorAll<HTMLElement>(selector)];
export const texts = (selector: string): string[] => all(selector).map(({ textContent }) => textContent);

/** A control by its label; several sections may have one of that name. */
export const control = <T extends HTMLElement = HTMLInputElement>(label: string, i = 0): T =>
  all(`#propContent [aria-label="${label}"]:not(section, .prop-val)`)[i] as T;

/** The number beside a slider. */
export const value = (label: string, i = 0): HTMLElement =>
  control(label, i).nextElementSibling as HTMLElement;

/** A button, or a box to tick, by its text. */
export const press = (text: string): void =>
  all('#propContent :is(.btn, .check)')
    .find(({ textContent }) => textContent === text)!
    .click();

export const drawn = (): Promise<void> => new Promise((resolve) => void setTimeout(resolve));

export function openPanel(): void {
  document.body.innerHTML = `${panel}<div id="toast"></div>`;
  find('#rightPanel').style.height = '600px';
  ColorPick.wire();
  Properties.init();
  S.on('selection', () => redraw('panel'));
}

const media = (id: string, type: MediaItem['type']): MediaItem =>
  ({
    id,
    type,
    name: `${id}.mp4`,
    hasAudio: type !== 'image',
    fps: 30,
    width: 320,
    height: 180,
  }) as MediaItem;

/** A new project with a film, a picture and the film once more, 4 seconds each; nothing is selected. */
export async function newClips(): Promise<Clip[]> {
  settings.removeItem('zx-prop-collapsed');
  S.newProject();
  S.media = [media('film', 'video'), media('picture', 'image'), media('song', 'audio')];
  const clips = ['film', 'picture', 'film'].map((id, i) => S.makeClip(S.mediaById(id)!, 10 * i, 4));
  S.project.tracks[1].clips = clips;
  S.select([]);
  await drawn();
  return clips;
}

export async function show(tab: string, ...shown: Clip[]): Promise<void> {
  S.select(shown.map(({ id }) => id));
  render(tab);
  await drawn();
}

export function drag(slider: HTMLInputElement, ...values: number[]): void {
  slider.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
  for (const moved of values) {
    slider.value = String(moved);
    slider.dispatchEvent(new InputEvent('input', { bubbles: true }));
  }
  slider.dispatchEvent(new PointerEvent('pointerup', { bubbles: true }));
  slider.dispatchEvent(new Event('change', { bubbles: true }));
}

export async function type(field: HTMLElement, text: string): Promise<void> {
  await userEvent.click(field);
  await userEvent.keyboard(text);
}
