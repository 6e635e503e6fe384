import { beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../styles/editor.css';
import { initTooltips } from '../base/window/tooltips';
import { S } from '../model/s';
import type { MediaItem } from '../model/types';
import { Playback } from '../playback/playback';
import { Preview } from '../preview/preview';
import picture from '../preview/view/preview.html?raw';
import { dragMedia, dragOntoClip, dragOntoCut, dragOntoTrack } from './gestures/drop';
import layout from './timeline.html?raw';
import { Timeline } from './timeline';
import { _clipNode } from './view/block-place';
import { timeToX, xToTimeRaw } from './view/scale';
import { setZoom, zoomIn, zoomOut } from './view/zoom';

const find = (id: string): HTMLElement => document.getElementById(id)!;
const scroll = (): HTMLElement => find('tlScroll');
const ruler = (): (string | null)[] =>
  [...document.querySelectorAll('.tick.major')].map((mark) => mark.textContent);

beforeEach(() => {
  document.body.innerHTML = picture + layout;
  S._listeners = {};
  S.newProject();
  S.project.tracks[1].clips = [S.makeClip(null, 0, 3600)];
  Timeline.pxPerSec = 40;
  Preview.init();
  Timeline.init();
  Timeline.render();
});

test('the ruler labels what is in view, at any zoom and place', async () => {
  expect(ruler().slice(0, 4)).toEqual(['00:00', '00:02', '00:04', '00:06']);
  setZoom(350);
  scroll().scrollLeft = 0;
  await new Promise(requestAnimationFrame);
  expect(ruler().slice(0, 5)).toEqual(['00:00', '00:00.3', '00:00.5', '00:00.8', '00:01']);
  scroll().scrollLeft = timeToX(3000);
  await new Promise(requestAnimationFrame);
  expect(ruler()).toContain('50:00.5');
  expect(ruler().length).toBeLessThan(100);
});

test('zooming with the wheel keeps the time under the mouse, and stays within the limits', () => {
  const wheel = (deltaY: number): void => {
    const clientX = scroll().getBoundingClientRect().left + 200;
    scroll().dispatchEvent(new WheelEvent('wheel', { clientX, deltaY, ctrlKey: true }));
  };
  const underMouse = (): number => xToTimeRaw(scroll().scrollLeft + 200);
  scroll().scrollLeft = timeToX(1000);
  const time = underMouse();
  wheel(-1);
  expect([Timeline.pxPerSec, find('zoomVal').textContent]).toEqual([40 * 1.18, '47']);
  expect(underMouse()).toBeCloseTo(time, 1);
  zoomIn();
  expect(Timeline.pxPerSec).toBe(61);
  for (let i = 0; i < 30; i++) wheel(-1);
  expect(Timeline.pxPerSec).toBe(350);
  for (let i = 0; i < 60; i++) wheel(1);
  zoomOut();
  expect(Timeline.pxPerSec).toBe(1);
  zoomIn();
  expect(Timeline.pxPerSec).toBe(2);
  zoomOut();
  expect(Timeline.pxPerSec).toBe(1);
  // Two fingers that part by a half on a touchpad.
  for (let i = 0; i < 10; i++) wheel(-4.05);
  expect(Timeline.pxPerSec).toBeCloseTo(1.5, 1);
});

test('the buttons of a header switch its track without an undo step', async () => {
  const track = S.project.tracks.at(-1)!;
  track.name = '<b>Music</b>';
  Timeline.render();
  const head = (): HTMLElement => document.querySelector(`.track-head[data-track="${track.id}"]`)!;
  const buttons = (): HTMLElement[] => [...head().querySelectorAll('button')];
  expect(head().textContent).toBe('<b>Music</b>');
  expect(buttons()).toHaveLength(2);
  buttons()[0].click();
  buttons()[1].focus();
  buttons()[1].click();
  await Promise.resolve();
  expect(document.activeElement).toBe(buttons()[1]);
  expect(track).toMatchObject({ locked: true, hidden: false, muted: true });
  expect(buttons().map((button) => button.classList.contains('on'))).toEqual([true, true]);
  expect(S._undo).toEqual([]);
});

test('a header stays under the mouse that presses its buttons', async () => {
  initTooltips();
  const lock = document.querySelector('.track-head button')!;
  await userEvent.click(lock);
  expect([lock.isConnected, S.project.tracks[0].locked]).toEqual([true, true]);
});

/** Presses the element, moves on and releases; places are pixels from its upper left corner. */
function drag(element: Element, path: [x: number, y: number][], options: PointerEventInit = {}): void {
  const { left, top } = element.getBoundingClientRect();
  const send = (target: EventTarget, type: string, [x, y]: [number, number], buttons: number) =>
    target.dispatchEvent(
      new PointerEvent(type, { bubbles: true, clientX: left + x, clientY: top + y, buttons, ...options }),
    );
  send(element, 'pointerdown', path[0], 1);
  for (const place of path.slice(1)) send(window, 'pointermove', place, 1);
  send(window, 'pointerup', path.at(-1)!, 0);
}

const row = (i: number): Element => find('tlTracks').children[i];
const header = (i: number): Element => find('trackHeaders').children[i];

/** Top row first: a text, a video and an audio track, each with a clip of 2 s at the given second. */
function clipsAt(...starts: number[]): string[] {
  S.project.tracks = (['text', 'video', 'audio'] as const).map((type) => S.makeTrack(type, type));
  S.knowAllTracks();
  S.project.tracks.forEach((track, i) => track.clips.push(S.makeClip(null, starts[i], 2)));
  Timeline.render();
  return S.project.tracks.map(({ clips }) => clips[0].id);
}

test('a band selects what it meets on unlocked tracks, a click moves the playhead to the nearest edge', () => {
  const [, film, song] = clipsAt(1, 2, 3);
  S.project.tracks[0].locked = true;
  drag(row(0), [
    [20, 10],
    [100, 20],
    [100, 70],
  ]);
  expect(S.selection).toEqual([film]);
  // Its right edge only touches the last clip.
  drag(
    row(2),
    [
      [10, 10],
      [120, 30],
    ],
    { shiftKey: true },
  );
  expect(S.selection).toEqual([film]);
  drag(
    row(2),
    [
      [10, 10],
      [121, 30],
    ],
    { shiftKey: true },
  );
  expect(S.selection).toEqual([film, song]);
  expect(S.playhead).toBe(0);
  drag(row(1), [
    [37, 10],
    [35, 10],
  ]);
  expect([S.selection, S.playhead]).toEqual([[], 1]);
});

test('blocks stand in and near the view, wherever it scrolls and whatever is selected', async () => {
  S.project.tracks[1].clips = Array.from({ length: 900 }, (_, i) => S.makeClip(null, i * 2, 2));
  S.select(S.project.tracks[1].clips.map(({ id }) => id));
  Timeline.render();
  const inView = () => {
    const { left, right } = scroll().getBoundingClientRect();
    return [...document.querySelectorAll('.clip')].filter((block) => {
      const box = block.getBoundingClientRect();
      return box.right > left && box.left < right;
    }).length;
  };
  const expected = inView();
  expect(expected).toBeGreaterThan(2);
  expect(document.querySelectorAll('.clip').length).toBeLessThan(expected * 4);
  for (const time of [1000, 1040, 20]) {
    scroll().scrollLeft = timeToX(time);
    await new Promise(requestAnimationFrame);
    expect(inView()).toBeGreaterThanOrEqual(expected);
    expect(document.querySelectorAll('.clip').length).toBeLessThan(expected * 4);
  }
});

test('a clip that is added out of sight comes into view', async () => {
  const film = { id: 'film', type: 'video', duration: 1 } as MediaItem;
  S.media = [film];
  S.project.tracks[2].clips = [S.makeClip(null, 0, 3600)];
  Timeline.appendMedia(film);
  await new Promise(requestAnimationFrame);
  const block = document.querySelector('.clip.selected')!.getBoundingClientRect();
  const view = scroll().getBoundingClientRect();
  expect(block.left).toBeGreaterThan(view.left);
  expect(block.left).toBeLessThan(view.right);

  const before = scroll().scrollLeft;
  Timeline.appendMedia(film);
  await new Promise(requestAnimationFrame);
  expect(scroll().scrollLeft).toBe(before);
});

test('a track out of sight comes into view when it is new or gets a clip', async () => {
  scroll().style.height = '120px';
  const isSeen = (row: number): boolean => {
    const { top, bottom } = document.querySelectorAll('.track-row')[row].getBoundingClientRect();
    const view = scroll().getBoundingClientRect();
    return (
      top >= find('tlRuler').getBoundingClientRect().bottom && bottom <= view.top + scroll().clientHeight
    );
  };
  S.emit('change');
  await new Promise(requestAnimationFrame);
  Timeline.addTrack('audio');
  await new Promise(requestAnimationFrame);
  expect([isSeen(0), isSeen(5)]).toEqual([false, true]);
  const film = { id: 'film', type: 'video', duration: 1 } as MediaItem;
  S.media = [film];
  Timeline.insertMedia(film, S.project.tracks[1], 0);
  await new Promise(requestAnimationFrame);
  expect([isSeen(1), isSeen(5)]).toEqual([true, false]);
});

test('while playing the view turns like a page, but not while the mouse holds something in it', () => {
  const view = scroll().clientWidth;
  const playTo = (x: number): number => {
    Playback.seek(x / Timeline.pxPerSec);
    return scroll().scrollLeft;
  };
  Playback.playing = true;
  expect(playTo(view - 41)).toBe(0);
  expect(playTo(view - 39)).toBe(view - 79);
  expect(playTo(view + 10)).toBe(view - 79);
  // Back to the beginning, which is shown whole.
  expect(playTo(50)).toBe(0);
  scroll().scrollLeft = 5000;
  drag(find('tlRuler'), [
    [5010, 5],
    [5012, 5],
  ]);
  expect([scroll().scrollLeft, S.playhead]).toEqual([5000, Playback.toFrame(5012 / 40)]);
  find('tlTracks').dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
  expect(playTo(5000 + view)).toBe(5000);
  window.dispatchEvent(new PointerEvent('pointerup'));
  expect(playTo(5000 + view)).toBe(4960 + view);
  Playback.playing = false;
});

test('what is being typed counts where the playhead was before a press on the ruler', () => {
  S.playhead = 1;
  const field = document.body.appendChild(document.createElement('input'));
  field.focus();
  let moment = Number.NaN;
  field.addEventListener('blur', () => (moment = S.playhead), { once: true });
  drag(find('tlRuler'), [
    [400, 5],
    [400, 5],
  ]);
  expect([moment, S.playhead]).toEqual([1, 10]);
});

test('a track is named in its header: one undo step for a new name, none for an empty or escaped one', async () => {
  clipsAt(0, 0, 0);
  const type = async (text: string, key: string): Promise<void> => {
    header(1).querySelector('.track-name')!.dispatchEvent(new MouseEvent('dblclick'));
    const field = header(1).querySelector('input')!;
    field.value = text;
    // A thumbnail that arrives meanwhile redraws the timeline.
    Timeline.render();
    field.dispatchEvent(new KeyboardEvent('keydown', { key }));
    await Promise.resolve();
    expect(header(1).querySelector('input')).toBeNull();
  };
  await type('  ', 'Enter');
  await type('Other', 'Escape');
  expect([S.project.tracks[1].name, S._undo.length]).toEqual(['video', 0]);
  await type(' Main ', 'Enter');
  expect([header(1).textContent, S._undo.length]).toEqual(['Main', 1]);
});

test('a track moves among its kind only, by dragging its header and by its menu', async () => {
  S.project.tracks = (['text', 'video', 'video', 'audio'] as const).map((type, i) =>
    S.makeTrack(type, `${i}`),
  );
  S.project.tracks.splice(3, 0, { ...S.makeTrack('video', 'Background'), role: 'bg' });
  S.knowAllTracks();
  Timeline.render();
  const names = (): string => S.project.tracks.map(({ name }) => name[0]).join('');
  drag(header(0), [
    [10, 20],
    [10, 24],
  ]);
  expect([names(), S._undo.length]).toEqual(['012B3', 0]);
  drag(header(0), [
    [10, 20],
    [10, 90],
    [10, 900],
  ]);
  expect([names(), S._undo.length]).toEqual(['120B3', 1]);
  await Promise.resolve();
  drag(header(3), [
    [10, 20],
    [10, -100],
  ]);
  expect(names()).toBe('120B3');

  header(2).dispatchEvent(new MouseEvent('contextmenu', { clientX: innerWidth, clientY: innerHeight }));
  const menu = find('ctxMenu');
  const { right, bottom } = menu.getBoundingClientRect();
  expect([innerWidth - right, innerHeight - bottom]).toEqual([10, 10]);
  const items = [...menu.querySelectorAll<HTMLElement>('.menu-item')];
  expect(items.map((item) => item.classList.contains('dim'))).toEqual([false, true, false, true]);
  items[2].click();
  expect([names(), menu.classList.contains('open')]).toEqual(['012B3', false]);
  S.undo();
  S.undo();
  expect(names()).toBe('012B3');
});

test('media from the library is taken by the row it is dropped on, an unknown id is not', () => {
  clipsAt(50, 50, 50);
  const drop = (id: string): boolean => {
    const dataTransfer = new DataTransfer();
    dataTransfer.setData('zx/media', id);
    const { left } = row(1).getBoundingClientRect();
    const send = (type: string) =>
      row(1).dispatchEvent(
        new DragEvent(type, { bubbles: true, cancelable: true, dataTransfer, clientX: left + 80 }),
      );
    // The browser goes by the answer to "dragenter" when the hand lets go before the next event.
    expect([send('dragenter'), send('dragover')]).toEqual([false, false]);
    expect(row(1).classList.contains('drop')).toBe(true);
    const isTaken = !send('drop');
    expect(document.querySelector('.drop')).toBeNull();
    return isTaken;
  };
  S.media = [{ ...({} as MediaItem), id: 'film', type: 'video', duration: 3 }];
  expect([drop('film'), drop('gone')]).toEqual([true, false]);
});

test('media is shown where it will lie before it is dropped', () => {
  const film = { ...({} as MediaItem), id: 'film', type: 'video' as const, duration: 2 };
  S.media = [film];
  const tile = document.createElement('div');
  dragMedia(tile, film);
  const dropAt = (time: number, altKey: boolean): number[] => {
    S.project.tracks[1].clips = [0, 8].map((start) => S.makeClip(null, start, 4));
    Timeline.render();
    const clientX = row(1).getBoundingClientRect().left + timeToX(time);
    const event = { bubbles: true, clientX, altKey, dataTransfer: new DataTransfer() };
    tile.dispatchEvent(new DragEvent('dragstart', event));
    row(1).dispatchEvent(new DragEvent('dragover', event));
    const { offsetLeft } = document.querySelector<HTMLElement>('.clip-ghost')!;
    row(1).dispatchEvent(new DragEvent('drop', event));
    expect(document.querySelector('.clip-ghost')).toBeNull();
    return [xToTimeRaw(offsetLeft), S.selectedClips()[0].clip.start];
  };
  // Into a gap, into a clip, across the beginning of one, and behind all.
  expect([5, 9, 7, 30].map((time) => dropAt(time, false))).toEqual([
    [5, 5],
    [12, 12],
    [7, 7],
    [12, 12],
  ]);
  expect(dropAt(7, true)).toEqual([12, 12]);
});

test('tiles of other panels fall on a track, near an edge exactly there, or on a clip', () => {
  const [, film, song] = clipsAt(1, 1, 4);
  const clientX = row(0).getBoundingClientRect().left + 43;
  const send = (element: Element, type: string): boolean =>
    element.dispatchEvent(
      new DragEvent(type, { bubbles: true, cancelable: true, dataTransfer: new DataTransfer(), clientX }),
    );
  const drag = (tile: HTMLElement, target: Element): void => {
    send(tile, 'dragstart');
    send(target, 'dragenter');
    send(target, 'drop');
    send(tile, 'dragend');
  };

  const sound = document.createElement('div');
  const spots: unknown[] = [];
  dragOntoTrack(sound, (spot) => spots.push(spot));
  drag(sound, row(2));
  expect(spots).toEqual([{ trackId: S.project.tracks[2].id, time: 1 }]);

  const effect = document.createElement('div');
  const selections: string[][] = [];
  dragOntoClip(effect, () => selections.push(S.selection));
  drag(effect, row(1));
  drag(effect, document.querySelector(`[data-clip="${film}"]`)!);
  S.select([film, song]);
  drag(effect, document.querySelector(`[data-clip="${song}"]`)!);
  expect(selections).toEqual([[film], [film, song]]);
});

test('a transition falls on the cut nearest to the mouse: the clip before it gets it', () => {
  const clips = [0, 4, 9].map((start) => S.makeClip(null, start, 4));
  S.project.tracks[1].clips = clips;
  Timeline.render();
  const tile = document.createElement('div');
  const given: number[] = [];
  dragOntoCut(tile, () => given.push(clips.findIndex(({ id }) => S.selection.includes(id))));
  const { left } = row(1).getBoundingClientRect();
  for (const time of [1, 3, 4.5, 7, 9.5]) {
    const over = clips.findLast(({ start }) => start <= time)!;
    const event = { bubbles: true, clientX: left + timeToX(time), dataTransfer: new DataTransfer() };
    tile.dispatchEvent(new DragEvent('dragstart', event));
    for (const type of ['dragover', 'drop']) _clipNode(over)!.dispatchEvent(new DragEvent(type, event));
  }
  expect(given).toEqual([0, 0, 0, 1, 2]);
});

test('a redraw makes only those blocks anew that look different', () => {
  const blocks = () => [...document.querySelectorAll<HTMLElement>('.clip')];
  S.media = [{ ...({} as MediaItem), id: 'song', type: 'audio', waveform: new Float32Array(900).fill(0.5) }];
  S.project.tracks[2].clips = [0, 3, 6].map((start) => S.makeClip(S.media[0], start, 3));
  const [song, , last] = S.project.tracks[2].clips;
  Timeline.render();
  const before = blocks();
  expect(before).toHaveLength(4);
  song.volume = 0.3;
  last.name = 'Last';
  Timeline.render();
  expect(
    blocks()
      .filter((block) => !before.includes(block))
      .map((block) => block.dataset.clip),
  ).toEqual([song.id, last.id]);
});
