/*
 * Runs the media panel in a real page and checks search, tiles, marks of use, undo, sound and the
 * preview window. Each test starts from fresh markup, a new project and a new `Library.init`,
 * which needs the markup to be there already. The tests then put items straight into `S.media`,
 * draw, and read the outcome from the page. Since `S` and `Library` are shared by all tests,
 * whatever a test leaves in them has to be reset or overwritten.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { S } from '../model/s';
import type { MediaItem, MediaType } from '../model/types';
import { Library } from './library';
import pane from './media/media-pane.html?raw';
import { previewStep, showPreview } from './media/media-viewer';
import viewer from './media/media-viewer.html?raw';
import { renderLibrary } from './media/panel';
import { remove } from './media/usage';

/** A tenth of a second of silence. */
const SOUND = `data:audio/wav;base64,UklGRkQDAABXQVZFZm10IBAAAAABAAEAQB8AAEAfAAABAAgAZGF0YSADAACA${'gICA'.repeat(266)}`;

/**
 * The `!` only quiets the type check: a selector that finds nothing yields null, and the test
 * fails where the result is used.
 */
const find = <T extends HTMLElement>(selector: string): T => document.querySelector<T>(selector)!;
const texts = (selector: string): string[] =>
  [...document.querySelectorAll(selector)].map((element) => element.textContent);
const tile = (name: string): HTMLElement => find(`[data-id="${name}"]`);

/**
 * The name doubles as the id, so tiles can be found by file name. `facts` is spread last and
 * overrides any default; sounds get real audio data, because a test plays them.
 */
const item = (name: string, type: MediaType, facts: Partial<MediaItem> = {}): MediaItem => ({
  id: name,
  path: `/${name}`,
  name,
  type,
  duration: 5,
  width: 0,
  height: 0,
  fps: 30,
  hasAudio: false,
  url: type === 'audio' ? SOUND : '',
  thumb: null,
  waveform: null,
  ...facts,
});

/**
 * Replaces the whole library instead of adding to it, and draws directly.
 */
function show(...items: MediaItem[]): void {
  S.media = items;
  renderLibrary();
}

/**
 * No input event is sent, so the delay of the search field plays no part and the result is there
 * at once.
 */
function search(text: string): void {
  find<HTMLInputElement>('#mediaSearch').value = text;
  renderLibrary();
}

beforeEach(() => {
  document.body.innerHTML = `${pane}${viewer}<div id="toast"></div>`;
  // Listeners from the previous test's `init` would otherwise still answer to events of this one.
  S._listeners = {};
  S.newProject();
  Library.init();
});

test('the search narrows both lists; without media there are hints', () => {
  show();
  expect(texts('.empty')[0]).toContain('Drop files or a whole folder here');
  show(item('Beach.mp4', 'video'), item('song.mp3', 'audio'));
  expect(texts('.sec-count')).toEqual(['(1)', '(1)', '']);
  // The blank is ignored and so is the case: " B" finds "Beach.mp4" but not "song.mp3".
  search(' B');
  expect(texts('.tile-name')).toEqual(['Beach.mp4']);
  // The films have a match, so the single hint belongs to the sounds.
  expect(texts('.empty')).toEqual(['No results.']);
  search('<i>');
  expect(texts('.empty')).toEqual(['No results for "<i>"', 'No results.']);
});

test('a file name is never markup', () => {
  const name = '<img src=x onerror="document.title=1">.mp4';
  show(item(name, 'video'), item(`2${name}`, 'video', { missing: true }));
  expect(texts('.tile-name')).toEqual([name, `⚠ 2${name}`]);
  // Both are shown in turn and the second one stays, its title without the warning sign that the
  // tile carries.
  for (const media of S.media) showPreview(media);
  expect(find('#mediaViewName').textContent).toBe(`2${name}`);
  expect(document.querySelector('img')).toBeNull();
});

test('a drawing is no part of the page, but a picture of it that fills the room', async () => {
  const url =
    'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="30" height="15"><path d="M0 0h30v15H0z"/></svg>';
  // The room and the 30 × 15 drawing are both twice as wide as high, so the picture can fill the
  // room to its edges.
  find('#mediaViewBody').style.cssText = 'width: 1600px; height: 800px';
  showPreview(item('a.svg', 'image', { url }));
  const canvas = find<HTMLCanvasElement>('#mediaViewBody > [role="img"][aria-label="a.svg"]');
  await expect.poll(() => canvas.width).toBe(1600 * devicePixelRatio);
  // The pixel in the lower right corner is opaque black only if the drawing reaches that far.
  const last = canvas.getContext('2d')!.getImageData(canvas.width - 1, canvas.height - 1, 1, 1);
  expect([...last.data]).toEqual([0, 0, 0, 255]);
});

test('a tile under the mouse stays the same one while others come and go', () => {
  const [a, b, c] = ['a.mp4', 'b.mp4', 'c.mp4'].map((name) => item(name, 'video'));
  show(a, b);
  const before = tile('b.mp4');
  show(b, c);
  // `toBe` compares identity: an equal tile built anew would fail here.
  expect(tile('b.mp4')).toBe(before);
  // The id stays "b.mp4" while the name changes, so a kept tile must still take over new facts and
  // a new place in the order.
  b.name = 'renamed.mp4';
  show(c, b);
  expect(texts('.tile-name')).toEqual(['c.mp4', 'renamed.mp4']);
});

test('what is on the timeline is marked and stays in the library', () => {
  show(item('a.mp4', 'video'), item('b.mp4', 'video'));
  const clip = S.makeClip(S.media[0], 0, 5);
  // The clips are set without an edit, so the change has to be announced by hand before the marks
  // can follow.
  S.project.tracks[1].clips = [clip];
  S.emit('change');
  expect(tile('a.mp4').classList).toContain('used');
  expect(tile('b.mp4').classList).not.toContain('used');
  remove('a.mp4');
  expect(find('#toast').textContent).toBe('This file is used on the timeline — remove the clips first');
  tile('b.mp4').querySelector<HTMLElement>('.remove')!.click();
  expect(S.media.map(({ id }) => id)).toEqual(['a.mp4']);
});

test('an undo that brings back a clip brings back its media too', () => {
  show(item('a.mp4', 'video'), item('b.mp4', 'video'));
  const [film] = S.media;
  // Set outside `S.edit`, so that emptying the track is the only undo step.
  S.project.tracks[1].clips = [S.makeClip(film, 0, 5)];
  S.edit(() => (S.project.tracks[1].clips = []));
  remove('a.mp4');
  remove('b.mp4');
  expect(S.media).toEqual([]);
  S.undo();
  // Only the film that the restored clip uses returns; "b.mp4", used by no clip, stays removed.
  expect(S.media).toEqual([film]);
});

test('one sound plays at a time, until it is clicked again or removed', () => {
  show(item('a.mp3', 'audio'), item('b.mp3', 'audio'));
  const playing = (): string[] =>
    S.media.map(({ id }) => id).filter((id) => tile(id).querySelector('.playing'));
  const click = (id: string): void => tile(id).querySelector<HTMLElement>('.play')!.click();
  click('a.mp3');
  // Kept in a variable, because `_audEl` refers to the next sound after the following click.
  const first = Library._audEl!;
  click('b.mp3');
  expect(first.paused).toBe(true);
  expect(playing()).toEqual(['b.mp3']);
  // Drawing the library anew stops nothing.
  renderLibrary();
  expect(playing()).toEqual(['b.mp3']);
  click('b.mp3');
  expect(playing()).toEqual([]);
  // Played once more, so that the removal has something to stop.
  click('b.mp3');
  const second = Library._audEl!;
  remove('b.mp3');
  expect(second.paused).toBe(true);
});

test('the arrows step through what the panel shows, in a circle; a film with the focus keeps them', () => {
  const press = (key: string): boolean => Library.previewKey(new KeyboardEvent('keydown', { key }));
  show(...['a.png', 'film.mp4', 'b.png', 'c.png'].map((n) => item(n, n.endsWith('png') ? 'image' : 'video')));
  // "b.png" is the fourth-list's third item but the second of three pictures: the film is not
  // counted.
  showPreview(S.media[2]);
  expect(find('#mediaViewPos').textContent).toBe('2 / 3');
  // From "b.png" the first step leads to "c.png", the second around the end to "a.png".
  press('ArrowRight');
  press('ArrowRight');
  expect(find('#mediaViewName').textContent).toBe('a.png');
  find('#mediaViewPrev').click();
  expect(find('#mediaViewName').textContent).toBe('c.png');
  // With a single match, a step in the circle ends where it began.
  search('c.');
  previewStep(1);
  expect(find('#mediaViewName').textContent).toBe('c.png');
  expect(press('Home')).toBe(false);

  search('');
  showPreview(S.media[1]);
  const player = find<HTMLVideoElement>('video');
  const pause = vi.spyOn(player, 'pause');
  player.focus();
  // False tells the caller that the key was not used, which leaves it to the focused player.
  expect(press('ArrowLeft')).toBe(false);
  find('#mediaViewModal').click();
  expect(Library.isPreviewOpen()).toBe(false);
  expect(pause).toHaveBeenCalled();
});
