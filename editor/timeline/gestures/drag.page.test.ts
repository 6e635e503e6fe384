/*
 * Drives the real timeline in a browser page with pointer events and compares the clips' spans,
 * the undo steps and the notices with what is expected. The setup builds four tracks, for text,
 * two for video and one for sound, and starts the preview and the timeline on fresh markup. Tests
 * fill the tracks directly, render, and then press, move and release at places given as track and
 * seconds. Rendering has to come before the press, which looks for the element under the mouse.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import '../../styles/editor.css';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { Clip, MediaItem, TimelineTrack } from '../../model/types';
import { Preview } from '../../preview/preview';
import picture from '../../preview/view/preview.html?raw';
import layout from '../timeline.html?raw';
import { Timeline } from '../timeline';
import { _clipNode } from '../view/block-place';
import { timeToX } from '../view/scale';

/**
 * The last number is measured from the row's upper edge; it picks the part of the block that is
 * hit, or a border between rows.
 */
type Place = [track: number, seconds: number, pixelsDown?: number];

let text: TimelineTrack, upper: TimelineTrack, main: TimelineTrack, sound: TimelineTrack;
const row = (i: number): Element => document.getElementById('tlTracks')!.children[i];

/** Sends the mouse to a time on a track, as far below the row's upper edge as given. */
function send(type: string, [track, seconds, down = 30]: Place, options: PointerEventInit = {}): void {
  // Measured for each event, because rows move when the timeline scrolls or gets another track.
  const { left, top } = row(track).getBoundingClientRect();
  const [clientX, clientY] = [left + timeToX(seconds), top + down];
  // A press goes to whatever really lies at that point, so a covered block is not hit. Later
  // events go to the window, as the mouse may be anywhere by then.
  const target = type === 'pointerdown' ? document.elementFromPoint(clientX, clientY)! : window;
  const buttons = type === 'pointerup' ? 0 : 1;
  target.dispatchEvent(new PointerEvent(type, { bubbles: true, clientX, clientY, buttons, ...options }));
}

function drag(from: Place, to: Place, options: PointerEventInit = {}): void {
  send('pointerdown', from, options);
  send('pointermove', to, options);
  send('pointerup', to, options);
}

/**
 * Takes an end, not a duration, and puts the clip last without sorting or making room; the tests
 * add clips in order of time. Fields in `more` win over those that makeClip sets.
 */
function add(track: TimelineTrack, mediaId: string | null, start: number, end: number, more = {}): Clip {
  const clip = { ...S.makeClip(S.mediaById(mediaId) ?? null, start, end - start), ...more };
  track.clips.push(clip);
  return clip;
}

/** "0-5 6-14": a track's clips. */
const spans = ({ clips }: TimelineTrack): string =>
  clips.map(({ start, duration }) => `${start}-${start + duration}`).join(' ');
const film = (): string[] => S.project.tracks.map(spans);
const notice = (): string | null => document.getElementById('toast')!.textContent;

// Room for the seconds that the mouse goes to.
beforeAll(() => page.viewport(1200, 600));

beforeEach(() => {
  document.body.innerHTML = `${layout}${picture}<div id="toast"></div>`;
  // Otherwise listeners of the test before would go on hearing the model.
  S._listeners = {};
  S.newProject();
  const item = { duration: 60, waveform: new Float32Array(1) } as MediaItem;
  S.media = [
    { ...item, id: 'film', type: 'video' },
    { ...item, id: 'photo', type: 'image' },
    { ...item, id: 'song', type: 'audio' },
  ];
  S.project.tracks = (['text', 'video', 'video', 'audio'] as const).map((type) => S.makeTrack(type, type));
  [text, upper, main, sound] = S.project.tracks;
  // The tracks were put in directly; without this the order rule would take them for new ones and
  // sort them.
  S.knowAllTracks();
  // One second is 40 pixels, and without snapping the clips land exactly where the mouse says.
  Timeline.pxPerSec = 40;
  Timeline.snap = false;
  Preview.init();
  Timeline.init();
});

// Results list the tracks from top to bottom. Over the start of a clip: 0-1 is held at 0.5 and
// released at 6, so it lands at 5.5-6.5; that covers half a second of 6-10, which moves to
// 6.5-10.5 and pushes 10-12 to 10.5-12.5. In the middle of 6-10 the clip would lie at 8-9, so it
// goes behind, to 10-11, and the next one gives way to 11-13.
test.each<[what: string, from: Place, to: Place, result: string[]]>([
  ['to a free place', [2, 7], [2, 4], ['1-3', '2-4', '0-1 3-7 10-12', '0-9']],
  ['into the middle of a clip', [2, 0.5], [2, 8.5], ['1-3', '2-4', '6-10 10-11 11-13', '0-9']],
  ['over the start of a clip', [2, 0.5], [2, 6], ['1-3', '2-4', '5.5-6.5 6.5-10.5 10.5-12.5', '0-9']],
  ['before the beginning', [2, 7], [2, 0.1], ['1-3', '2-4', '0-4 4-5 14-16', '0-9']],
  ['straight up', [2, 11], [1, 11], ['1-3', '2-4 10-12', '0-1 6-10', '0-9']],
  ['to a track of another kind', [0, 2], [2, 4], ['3-5', '2-4', '0-1 6-10 10-12', '0-9']],
  ['by less than a click moves', [2, 7], [2, 7.07, 34], ['1-3', '2-4', '0-1 6-10 10-12', '0-9']],
])('a clip is dragged %s', (_what, from, to, result) => {
  add(text, null, 1, 3);
  add(upper, 'photo', 2, 4);
  add(main, 'film', 0, 1);
  add(main, 'film', 6, 10);
  add(main, 'film', 10, 12);
  add(sound, 'song', 0, 9);
  Timeline.render();
  const before = film();
  drag(from, to);
  expect(film()).toEqual(result);
  // The last case moves 2.8 pixels sideways and 4 down; that is still a click and must leave no
  // undo step.
  expect(S._undo).toHaveLength(String(before) === String(result) ? 0 : 1);
  expect(document.querySelector('.clip-ghost, .tl-insert, .tl-cover, .tl-snapline')).toBeNull();
  S.undo();
  expect(film()).toEqual(before);
});

test('a drag names what the user holds, not what gives way to it', () => {
  const clip = add(text, null, 1, 3);
  add(text, null, 5, 7);
  Timeline.render();
  const listener = vi.fn();
  S.on('edit', listener);
  drag([0, 2], [0, 6]);
  expect(spans(text)).toBe('5-7 7-9');
  // Both clips changed, the second from 5-7 to 7-9, yet only the dragged one counts as held.
  expect(listener.mock.lastCall![0].held).toEqual([clip]);
});

test('on the border between two tracks the clip gets a track of its own, in one undo step', () => {
  const clip = add(main, 'film', 1, 3);
  Timeline.render();
  send('pointerdown', [2, 2]);
  // 53 pixels down is close to the lower border of the upper video track, so the new track goes
  // between the two video tracks.
  send('pointermove', [1, 3, 53]);
  expect(document.querySelector('.tl-insert')!.textContent).toBe(`➕ ${I18N.t('tl.insertTrackHere')}`);
  send('pointerup', [1, 3, 53]);
  expect(film()).toEqual(['', '', '2-4', '', '']);
  expect(S.project.tracks[2].clips).toEqual([clip]);
  expect(notice()).toBe(I18N.t('tl.trackInserted', { name: S.defaultTrackName('video', 3) }));
  // One undo has to take back both the new track and the clip's move.
  S.undo();
  expect(film()).toEqual(['', '', '1-3', '']);
});

test('a clip held at the lower edge comes to tracks out of view, and time stands still meanwhile', async () => {
  S.project.tracks = Array.from({ length: 12 }, (_, i) => S.makeTrack('video', `${i}`));
  const clip = add(S.project.tracks[0], 'film', 0, 60);
  Timeline.render();
  const scroll = document.getElementById('tlScroll')!;
  const { right, top, height } = scroll.getBoundingClientRect();
  // The press is 20 pixels inside the right edge of the view; the clip of 60 seconds is 2400
  // pixels long and reaches that far.
  const seconds = (right - row(0).getBoundingClientRect().left - 20) / Timeline.pxPerSec;
  send('pointerdown', [0, seconds]);
  send('pointermove', [0, seconds, top + height - row(0).getBoundingClientRect().top]);
  // No more events are sent: scrolling alone has to bring the last of the twelve tracks under the
  // resting mouse.
  await expect.poll(() => S.project.tracks.at(-1)!.clips).toEqual([clip]);
  send('pointerup', [11, seconds]);
  // Though the mouse is near the right edge too, the view must not scroll sideways and the clip
  // must keep its start.
  expect([scroll.scrollLeft, clip.start]).toEqual([0, 0]);
});

const file = { path: '/w.mp4', srcIn: 0, srcDur: 6 };
test.each<
  [what: string, clip: Partial<Clip>, from: number, to: number, result: Partial<Clip>, told?: boolean]
>([
  ['no further than the source', { in: 1.5, speed: 2 }, 10, 5, { start: 9.25, duration: 5.75, in: 0 }],
  ['no further than the neighbour', { in: 30 }, 10, 1, { start: 4, duration: 11, in: 24 }],
  ['to its shortest', {}, 10, 20, { start: 14.95, in: 4.95 }],
  ['a still picture', { freeze: true, in: 7 }, 10, 12, { start: 12, duration: 3, in: 7 }],
  ['at its end', { in: 54 }, 15, 30, { start: 10, duration: 6, in: 54 }],
  ['at the end of a photo', { type: 'image', mediaId: 'photo' }, 15, 30, { duration: 10 }],
  ['a reversed clip', { in: 0.5, reversed: true, reverse: file }, 15, 19, { duration: 5.5 }, true],
  ['a compound clip', { in: 1, children: [S.makeClip(null, 2, 6)] }, 15, 19, { duration: 7 }],
])('a clip is trimmed: %s', (_what, fields, from, to, result, told = false) => {
  add(main, 'film', 0, 4);
  const clip = add(main, 'film', 10, 15, fields);
  add(main, 'film', 20, 22);
  Timeline.render();
  // Two pixels inside the trimmed edge, so that the press meets this clip. Press and release are
  // shifted alike, which leaves the distance unchanged.
  const inside = from === 10 ? 0.05 : -0.05;
  drag([2, from + inside, 45], [2, to + inside, 45]);
  for (const [field, value] of Object.entries(result))
    expect(clip[field as 'start']).toBeCloseTo(value as number, 6);
  expect([film()[2].slice(0, 3), film()[2].slice(-5), S._undo.length]).toEqual(['0-4', '20-22', 1]);
  expect(notice()).toBe(told ? I18N.t('tl.workFileLimit') : '');
});

test('keyframes stay in their place of the material when the start is trimmed', () => {
  const clip = add(main, 'film', 10, 15, { in: 5, kf: { x: [{ t: 3, v: 1 }] } });
  Timeline.render();
  send('pointerdown', [2, 10.05, 45]);
  send('pointermove', [2, 12.05, 45]);
  // The start went from 10 to 12, so the keyframe at 3 is now at 1, and a new one at 0 holds the
  // value there.
  expect(clip.kf.x).toEqual([
    { t: 0, v: 1 },
    { t: 1, v: 1 },
  ]);
  send('pointermove', [2, 9.05, 45]);
  send('pointerup', [2, 9.05, 45]);
  // One second before the old start, the keyframe is at 3 + 1 = 4. The one added at 0 is gone,
  // because each step begins from the clip as it was at the press.
  expect(clip.kf.x).toEqual([{ t: 4, v: 1 }]);
});

test('a group moves as one, until one of its clips meets another', () => {
  const [photo, first, second] = [
    add(upper, 'photo', 2, 4),
    add(main, 'film', 6, 8),
    add(sound, 'song', 5, 6),
  ];
  add(main, 'film', 11, 13);
  Timeline.render();
  S.select([photo.id, first.id, second.id]);
  Timeline.groupSelected();
  // A locked track doesn't hold its clip back when the group is dragged from an unlocked one.
  sound.locked = true;
  S.select([]);
  Timeline.render();
  send('pointerdown', [2, 7]);
  send('pointermove', [2, 5]);
  const lefts = (): number[] =>
    [photo, first, second].map((clip) => _clipNode(clip)!.getBoundingClientRect().left);
  const inHand = lefts();
  // The picture of some clip has arrived.
  Timeline.render();
  // The redraw made new blocks in the middle of the drag; they must lie where the old ones were,
  // and the next movement must carry them on.
  expect(lefts()).toEqual(inHand);
  send('pointermove', [2, 5]);
  expect(lefts()).toEqual(inHand);
  send('pointermove', [2, 1]);
  // The mouse asks for 6 seconds to the left, but the photo starts at 2, so the whole group moves
  // by 2.
  send('pointerup', [2, 1]);
  expect(film()).toEqual(['', '0-2', '4-6 11-13', '3-4']);
  expect(S.selection).toHaveLength(3);
  Timeline.render();
  // Asks for 18 seconds to the right. The clip at 4-6 meets the stranger at 11 after 5, and all
  // three stop there.
  drag([1, 1], [1, 19]);
  expect(film()).toEqual(['', '5-7', '9-11 11-13', '8-9']);
  // One step for the grouping and one for each of the two drags.
  expect(S._undo).toHaveLength(3);

  // Selecting one member is enough to dissolve the group for the others.
  S.select([photo.id]);
  Timeline.ungroupSelected();
  expect(first).not.toHaveProperty('groupId');
});

// Moving a group never changes tracks, so a group of one has to be dragged as a single clip.
test('the last clip of a group goes to other tracks like any other', () => {
  add(main, 'film', 0, 4).groupId = 'g';
  Timeline.render();
  drag([2, 1], [1, 1]);
  expect(film()).toEqual(['', '0-4', '', '']);
});

test('presses select as Ctrl and Shift say, and the right button drags nothing', () => {
  const [a, b] = [add(main, 'film', 0, 4), add(main, 'film', 6, 10)];
  Timeline.render();
  const press = (seconds: number, options?: PointerEventInit): string[] => {
    // The mouse always moves on by a second, so an unchanged track shows that the press began no
    // drag.
    drag([2, seconds], [2, seconds + 1], options);
    return S.selection;
  };
  expect(press(1, { button: 2 })).toEqual([a.id]);
  expect([press(7, { ctrlKey: true, button: 2 }), film()[2]]).toEqual([[a.id, b.id], '0-4 6-10']);
  // Ctrl on a selected clip takes it out of the selection, and the left button then drags nothing.
  expect([press(1, { ctrlKey: true }), film()[2]]).toEqual([[b.id], '0-4 6-10']);
  main.locked = true;
  expect([press(1), film()[2], notice()]).toEqual([[b.id], '0-4 6-10', I18N.t('tl.trackLocked')]);
});

test('a right click on one of many selected clips leaves them selected, also when it is in a group', () => {
  const all = [add(main, 'film', 0, 4), add(sound, 'song', 0, 4), add(main, 'film', 6, 10)];
  all[0].groupId = all[1].groupId = 'g';
  Timeline.render();
  S.select(all.map(({ id }) => id));
  // The selection must not shrink to the two clips of the pressed group.
  drag([2, 1], [2, 1], { button: 2 });
  expect(S.selection).toHaveLength(3);
});

test('a redraw during the drag loses nothing, and an undo ends it', () => {
  const clip = add(main, 'film', 0, 4);
  Timeline.render();
  drag([2, 1], [2, 3]);
  send('pointerdown', [2, 3]);
  send('pointermove', [1, 6]);
  Timeline.render();
  // Far out of view.
  send('pointermove', [1, 200]);
  Timeline.render();
  send('pointermove', [1, 7]);
  const block = row(1).querySelector<HTMLElement>('.clip.dragging')!;
  // Held at 3 while the clip began at 2, and now at 7: the start is 2 + 4 = 6 seconds, or 240
  // pixels.
  expect([block.dataset.clip, block.style.left]).toEqual([clip.id, '240px']);

  // Ends the running drag and takes back the finished one before it, so the clip is at 0-4 again
  // and no step is left. The events that follow must change nothing.
  S.undo();
  send('pointermove', [1, 9]);
  send('pointerup', [1, 9, 54]);
  expect(film()).toEqual(['', '', '0-4', '']);
  expect([S._undo.length, S._gesture]).toEqual([0, null]);
});

test('Escape puts the clip back, and what was undone before can still come again', () => {
  add(main, 'film', 0, 4);
  Timeline.render();
  drag([2, 1], [2, 3]);
  // Leaves a step to redo, which the drag given up with Escape must not throw away.
  S.undo();
  send('pointerdown', [2, 1]);
  send('pointermove', [1, 6]);
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  send('pointermove', [1, 9]);
  send('pointerup', [1, 9]);
  expect(film()).toEqual(['', '', '0-4', '']);
  S.redo();
  expect(film()).toEqual(['', '', '2-6', '']);
});
