/*
 * Checks how tracks get default names and how these follow the language. A name counts as default
 * only if it fits a pattern for the track's role or type, so names of the user's own must survive.
 */
import { beforeEach, expect, test } from 'vitest';
import type { Lang } from '../../../common/bridge';
import { I18N } from '../../i18n/i18n';
import { S } from '../s';

beforeEach(() => S.newProject());

const names = (): string[] => S.project.tracks.map((track) => track.name);

// "Texto  4" fits despite its two spaces, "Tekst" lacks a number, and "Wideo 2" is no default for
// a text track. The last row leaves the language at English, which the tests below expect.
test.each<[Lang, string[], string[]]>([
  ['en', ['Tekst 3', 'Texto  4', 'Text 5'], ['Text 3', 'Text 4', 'Text 5']],
  ['es', ['Text 3'], ['Texto 3']],
  ['en', ['Tekst', 'Intro 1', 'Wideo 2', '7'], ['Tekst', 'Intro 1', 'Wideo 2', '7']],
])('in "%s" text tracks named %j become %j', (lang, before, after) => {
  S.project.tracks = before.map((name) => S.makeTrack('text', name));
  I18N.lang = lang;
  expect(S.retranslateTrackNames()).toBe(before.join() !== after.join());
  expect(names()).toEqual(after);
});

test('overlays and the background are renamed with the language too', () => {
  const background = S.makeTrack('video', 'Tło');
  S.project.tracks = [
    { ...S.makeTrack('video', 'Nakładka 2'), role: 'overlay' },
    { ...S.makeTrack('video', 'Superposición 1'), role: 'overlay' },
    { ...background, role: 'bg' },
    background,
  ];
  S.retranslateTrackNames();
  expect(names()).toEqual(['Overlay 2', 'Overlay 1', 'Background', 'Tło']);
});

test('a new track has a name of its own, also after others were removed', () => {
  expect(S.nextTrack('video').name).toBe('Video 3');
  // One video track fewer makes the count suggest 2, but "Video 2" is still in use.
  S.project.tracks = S.project.tracks.filter(({ name }) => name !== 'Video 1');
  expect(S.nextTrack('video').name).toBe('Video 3');
});
