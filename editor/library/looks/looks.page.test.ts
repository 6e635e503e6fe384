/*
 * Clicks tiles in the panels of effects and transitions and checks the clips, the message, the
 * undo steps and the tiles used last. Every test begins with two selected clips, a film and one
 * that only sounds, so that each click also shows who must be left alone. The project and the
 * selection are set up before the panels are drawn, because drawing marks the tiles by the
 * selection.
 */
import { beforeEach, expect, test } from 'vitest';
import { Recent } from '../../base/settings/recent';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { followSelection } from './applied-looks';
import effects from './effects-pane.html?raw';
import { EffectsPane } from './effects-pane';
import transitions from './transitions-pane.html?raw';
import { TransitionsPane } from './transitions-pane';

const find = <T extends HTMLElement>(selector: string): T => document.querySelector<T>(selector)!;
const toast = (): string => find('#toast').textContent;
/** The keys of the marked tiles. */
const recent = (): string[] =>
  [...document.querySelectorAll<HTMLElement>('.tile:has(.tile-fav)')].map(({ dataset }) => dataset.look!);

/** The one among all, not the one among those used last. */
const click = (key: string): void => find(`[data-look="${key}"]:not(:has(.tile-fav))`).click();

/**
 * Set anew before each test; both are the very objects in the project, so edits can be read from
 * them.
 */
let film: Clip;
let sound: Clip;

beforeEach(() => {
  document.body.innerHTML = `${effects}${transitions}<div id="toast"></div>`;
  S._listeners = {};
  Recent.clear();
  S.newProject();
  film = S.makeClip({ id: 'film', type: 'video' }, 0, 2);
  sound = S.makeClip({ id: 'film', type: 'video' }, 0, 2);
  // Still of type "video", so the type alone would not keep effects away from it.
  sound.audioOnly = true;
  S.project.tracks.find(({ type }) => type === 'video')!.clips.push(film);
  S.project.tracks.find(({ type }) => type === 'audio')!.clips.push(sound);
  S.select([film.id, sound.id]);
  EffectsPane.renderPresetList();
  TransitionsPane.renderPresetList();
});

test('a click gives an effect to the selected pictures in one step, and keeps what the user had set', () => {
  // Two strengths to be kept: 0.8, and 0, which a careless fallback for empty values would
  // replace.
  Object.assign(film, { fx: { type: 'none', intensity: 0.8 }, overlayFx: { type: 'snow', intensity: 0 } });
  film.effects.hue = 20;
  click('m:shake');
  expect(film.fx).toEqual({ type: 'shake', intensity: 0.8 });
  expect(sound.fx.type).toBe('none');
  expect(toast()).toBe('Motion effect: Camera shake ✔');
  click('o:rain');
  expect(film.overlayFx).toEqual({ type: 'rain', intensity: 0 });
  click('p:noir');
  expect(film.effects).toMatchObject({ preset: 'noir', hue: 20 });
  expect(toast()).toBe('Filter applied: Noir');
  expect(S._undo).toHaveLength(3);
  // The newest comes first.
  expect(recent()).toEqual(['p:noir', 'o:rain', 'm:shake']);

  click('p:');
  expect(film.effects.preset).toBe('');
  // The filter is already gone, so this second click adds no step: three effects and one removal
  // make 4. Removing is not noted among the recent ones either, which stay at 3.
  click('p:');
  expect(toast()).toBe('Filter removed');
  expect(S._undo).toHaveLength(4);
  expect(recent()).toHaveLength(3);
});

test('a transition keeps its length, and drops the colours of the one before', () => {
  film.transition = { type: 'dots', duration: 1.5, colors: ['#fff'] };
  click('t:wipe');
  // The length of 1.5 is carried over, while the colours belonged to the dots.
  expect(film.transition).toEqual({ type: 'wipe', duration: 1.5 });
  expect(sound.transition.type).toBe('none');
  expect(toast()).toBe('Transition added: Wipe');
  expect(recent()).toEqual(['t:wipe']);
  click('t:none');
  expect(toast()).toBe('Transition removed');
  // "none" is not noted as used, though it counts as an undo step of its own.
  expect(recent()).toEqual(['t:wipe']);
  expect(S._undo).toHaveLength(2);
});

test('the tiles show what the selected pictures have', () => {
  // Called after the listeners were emptied; without it the marks would not follow an undo or a
  // new selection.
  followSelection();
  const marked = (): string[] =>
    [...document.querySelectorAll<HTMLElement>('.look-tile.active')].map(({ dataset }) => dataset.look!);
  click('m:shake');
  click('t:wipe');
  // What was used last has a second tile.
  expect(marked()).toEqual(['m:shake', 'm:shake', 'o:none', 'p:', 't:wipe', 't:wipe']);
  S.undo();
  // One undo takes back the transition alone. The recent tile of the wipe may remain, but it is no
  // longer marked.
  expect(marked()).toEqual(['m:shake', 'm:shake', 'o:none', 'p:', 't:none']);
  S.select([sound.id]);
  // Clips on sound tracks are not considered at all, so not even the tiles for "none" are marked.
  expect(marked()).toEqual([]);
});

test('without a picture selected a click explains itself and changes nothing', () => {
  S.select([sound.id]);
  click('m:shake');
  expect(toast()).toContain('First select a video clip');
  click('t:fade');
  expect(toast()).toContain('Select the clip that should be followed');
  // A refused click leaves neither an undo step nor an entry in either recent list.
  expect([S._undo, Recent.get('fx'), Recent.get('trans')]).toEqual([[], [], []]);
});

test('what was used last and no longer exists is left out', () => {
  // Three ways to be invalid: an unknown kind, a known kind with an unknown id, and a word whose
  // first letter names no kind. Only "m:pulse" is left.
  for (const key of ['x:fade', 'm:gone', 'constructor', 'm:pulse']) Recent.push('fx', key);
  EffectsPane.renderPresetList();
  expect(recent()).toEqual(['m:pulse']);
});
