import { beforeEach, expect, test, vi } from 'vitest';
import { film } from '../../../tests/films/film';
import { zx } from '../../base/bridge';
import { settings } from '../../base/settings/settings';
import { U } from '../../base/u';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { Playback } from '../../playback/playback';
import { apply as applyIntro, Intro } from './intro';
import { apply, Logo } from './logo';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});
const seek = vi.spyOn(Playback, 'seek').mockImplementation(() => {});
const openMedia = vi.spyOn(zx, 'openMedia');
const importPath = vi.spyOn(Media, 'importPath');

const image = (width: number, height: number): MediaItem =>
  ({ id: 'logo', type: 'image', path: '/logo.png', width, height, duration: 4 }) as MediaItem;
const added = (): Clip => S.selectedClips()[0].clip;
const spans = (): string[] =>
  S.project.tracks.map(({ name, clips }) =>
    [name, ...clips.map((c) => `${c.start}+${c.duration}`)].join(' '),
  );
const notice = (): unknown => toast.mock.lastCall?.[0];

beforeEach(() => {
  settings.removeItem('zx-logo');
  vi.clearAllMocks();
});

test.each([
  ['16:9', 500, 500, { scale: 0.28444, x: 739.2, y: -319.2 }],
  ['9:16', 800, 200, { scale: 0.16, x: 415.8, y: -900.6 }],
])('in a film of %s a logo of %i × %i stands in the upper right corner', (ratio, width, height, place) => {
  film('video 0-5 5-20');
  S.project.ratio = ratio;
  apply(image(width, height));
  expect(added()).toMatchObject({ start: 5, duration: 15, _logo: true });
  for (const [name, value] of Object.entries(place))
    expect(added().transform[name as 'x'], name).toBeCloseTo(value, 2);
});

test('the next logo comes where the user had moved the last one, but whole into the frame', () => {
  film('video 0-5 5-20');
  Logo.init();
  apply(image(500, 500));
  S.edit(() => Object.assign(added().transform, { x: -600, y: 200 }));
  apply(image(500, 500));
  expect(added().transform).toMatchObject({ x: -600, y: 200 });
  expect(notice()).toContain('remembered');
  S.project.ratio = '9:16';
  apply(image(500, 500));
  const { x, scale } = added().transform;
  expect(x - (1080 * scale) / 2).toBeGreaterThanOrEqual(-540);
});

test('a second logo lies above the first one at the same time; a track with room must be seen', () => {
  film('text 0-2', 'video 0-5 5-20', 'audio');
  S.project.tracks.unshift({ ...S.makeTrack('video', 'Logo'), hidden: true });
  apply(image(500, 500));
  apply(image(500, 500));
  expect(spans()).toEqual(['Text 1 0+2', 'Logo 2+18', 'Logo 2+18', 'Logo', 'Video 1 0+5 5+15', 'Audio 1']);
});

test.each([
  [[], 'First add'],
  [['video 0-20'], 'Not enough'],
])('a film of %j has no place for a logo, and no file is asked for', async (tracks, reason) => {
  film(...tracks);
  apply(image(500, 500));
  await Logo.pick();
  expect(openMedia).not.toHaveBeenCalled();
  expect(notice()).toContain(reason);
  expect(S._undo).toEqual([]);
});

test('an intro moves everything, and stands where it is seen', () => {
  film('video', 'video', 'video 0-5', 'audio 1-4');
  S.project.tracks[0].hidden = true;
  S.project.tracks[1].locked = true;
  S.project.tracks[3].locked = true;
  applyIntro({ id: 'video', type: 'video', duration: 6.5 } as MediaItem);
  expect(spans()).toEqual(['Video 1', 'Video 2', 'Video 3 0+6.5 6.5+5', 'Audio 1 7.5+3']);
  expect(notice()).toMatch(/0:06$/);
  expect(seek).toHaveBeenCalledWith(0);
  S.undo();
  expect(spans()).toEqual(['Video 1', 'Video 2', 'Video 3 0+5', 'Audio 1 1+3']);
});

test('a file that is in the library already can be used again; one that can’t be read is told', async () => {
  film('video 0-5 5-20');
  S.media.push(image(500, 500));
  openMedia.mockResolvedValue(['/logo.png']);
  await Logo.pick();
  await Logo.pick();
  expect(S.project.tracks.filter(S.isLogoTrack)).toHaveLength(2);
  expect(importPath).not.toHaveBeenCalled();

  openMedia.mockResolvedValue(['/broken.png']);
  importPath.mockRejectedValue(new Error('no picture'));
  await Intro.pick();
  expect(toast).toHaveBeenLastCalledWith('no picture', true);
  expect(S._undo).toHaveLength(2);
});
