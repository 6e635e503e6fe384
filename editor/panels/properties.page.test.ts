/*
 * Drives the properties panel in a browser page and checks what its controls do to the clips, to
 * the undo stack and to the page itself. Each test gets new clips, opens a tab with `show`, finds
 * a control by its label and acts on it, then compares records of the model or the length of
 * `S._undo`. Redraws are waited for with `drawn` before the rebuilt page is read. After an undo
 * the clips are looked up again by id.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import {
  all,
  control,
  drag,
  drawn,
  find,
  newClips,
  openPanel,
  press,
  show,
  texts,
  type,
  value,
} from '../../tests/page/panel';
import { redraw } from '../base/redraw';
import { S } from '../model/s';
import type { Clip, ClipType } from '../model/types';
import { _topW } from './place';

/**
 * Three for each test. The second is a picture, which keeps its duration when its speed changes.
 */
let clips: Clip[];

beforeAll(openPanel);

beforeEach(async () => {
  clips = await newClips();
});

/** The clips as they are now: undo puts new records in their places. */
const now = (): Clip[] => clips.map(({ id }) => S.findClip(id)!.clip);

test('a drag reaches the selected clips of the same kind, and one undo takes it back', async () => {
  const song = S.makeClip(S.mediaById('song')!, 0, 4);
  // The song is selected too, but its kind is "audio" and not "visual", so `_siblings` leaves it
  // out and it keeps 0.5.
  S.project.tracks.at(-1)!.clips = [song];
  await show('anim', ...clips, song);
  const steps = S._undo.length;
  drag(control('Duration'), 1, 2, 3);
  expect([...clips, song].map(({ animIn }) => animIn.duration)).toEqual([3, 3, 3, 0.5]);
  // Without values nothing is written, so the gesture never opens and adds no step: the count
  // stays at one more than before.
  drag(control('Duration'));
  expect(S._undo.length).toBe(steps + 1);
  S.undo();
  expect(now().map(({ animIn }) => animIn.duration)).toEqual([0.5, 0.5, 0.5]);
});

test('a held arrow key is one undo step', async () => {
  await show('anim', clips[0]);
  const steps = S._undo.length;
  const slider = control('Duration');
  slider.focus();
  // This keydown makes `onDrag` ignore the `change` after each `input`. Without it each of the
  // three moves would close its gesture and leave three undo steps.
  slider.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowRight' }));
  for (const moved of [1, 1.5, 2]) {
    slider.value = String(moved);
    for (const event of ['input', 'change']) slider.dispatchEvent(new Event(event));
  }
  // The release of the key closes the gesture.
  slider.dispatchEvent(new KeyboardEvent('keyup', { key: 'ArrowRight' }));
  expect([clips[0].animIn.duration, S._undo.length]).toEqual([2, steps + 1]);
});

test.each([
  ['37', 0.37, ''],
  ['37,4 %', 0.374, ''],
  ['900%', 2, 'Out of range — set to 200% (allowed: 20% – 200%).'],
  ['abc', 1.004, 'That is not a number. Enter a value from 20% to 200%.'],
  ['', 1.004, ''],
  ['100', 1.004, ''],
])('"%s", typed into a percentage, gives %s', async (text, amount, notice) => {
  // Else a notice from an earlier row would still stand there for the rows that expect none.
  find('#toast').textContent = '';
  // Shown as 100%, though it is a little more. Typing "100" must leave 1.004 and not write the
  // rounded 1.
  clips[0].animIn.amount = 1.004;
  await show('anim', clips[0]);
  await type(value('Effect strength'), `{Control>}a{/Control}{Delete}${text}{Enter}`);
  expect([clips[0].animIn.amount, find('#toast').textContent]).toEqual([amount, notice]);
  expect(value('Effect strength').textContent).toBe(`${Math.round(amount * 100)}%`);
});

test('typing goes to the clips for which it began, though others are selected before it ends', async () => {
  await show('anim', clips[0], clips[2]);
  await type(value('Duration'), '2');
  S.select([clips[1].id]);
  // Read right after the selection, before anything is drawn: the first and third clips, for which
  // the panel was built, have the 2, and the newly selected one keeps 0.5.
  expect(clips.map(({ animIn }) => animIn.duration)).toEqual([2, 0.5, 2]);
  await drawn();
  expect(texts('.prop-name')).toEqual(['picture.mp4']);
});

test('the panel is not built anew under a field that is typed in, and gives the focus back', async () => {
  await show('anim', clips[0]);
  await type(value('Duration', 1), '3');
  // Comes in the middle of the number. If the field were replaced now, ".5" couldn't join the "3"
  // to make 3.5.
  redraw('panel');
  await drawn();
  await userEvent.keyboard('.5{Enter}');
  expect(clips[0].animOut.duration).toBe(3.5);
  const list = control('Timing curve', 1);
  list.focus();
  redraw('panel');
  await drawn();
  // The old list is gone from the page, so the focus must be on its successor, found again by
  // section, label and position.
  expect([document.activeElement === control('Timing curve', 1), list.isConnected]).toEqual([true, false]);
});

test('what was in hand during an undo is dropped', async () => {
  await show('anim', clips[0]);
  drag(control('Duration'), 3);
  await type(value('Duration'), '2');
  // Takes back the drag, from 3 to 0.5. Had the unfinished 2 become a step of its own, the undo
  // would have stopped at 3 with one step left.
  S.undo();
  await drawn();
  expect([now()[0].animIn.duration, value('Duration').textContent, S._undo.length]).toEqual([
    0.5,
    '0.50 s',
    0,
  ]);
});

test('a picked colour of a transition leaves the others of each clip; Escape gives all theirs back', async () => {
  for (const clip of clips) clip.transition.type = 'bars3';
  clips[1].transition = { type: 'comicBurst', duration: 1, colors: ['#111111', '#222222', '#333333'] };
  // A deep copy, since the pick changes the transitions while it is still open.
  const before = structuredClone(clips.map(({ transition }) => transition));
  await show('transition', ...clips);
  const steps = S._undo.length;

  await userEvent.click(control('Colour 2'));
  await userEvent.fill(find('#colorPick [data-key="hex"]'), '#123456');
  // Only the middle colour is copied across. The second clip keeps its own first and third.
  expect(clips.map(({ transition }) => transition.colors)).toEqual([
    ['#ff2d55', '#123456', '#00d5b0'],
    ['#111111', '#123456', '#333333'],
    ['#ff2d55', '#123456', '#00d5b0'],
  ]);
  await userEvent.keyboard('{Escape}');
  expect(clips.map(({ transition }) => transition)).toEqual(before);
  // A cancelled pick leaves no undo step; the one confirmed with Enter below leaves exactly one.
  expect(S._undo.length).toBe(steps);

  await userEvent.click(control('Colour 2'));
  await userEvent.fill(find('#colorPick [data-key="hex"]'), '#123456');
  await userEvent.keyboard('{Enter}');
  expect(S._undo.length).toBe(steps + 1);
  S.undo();
  expect(now().map(({ transition }) => transition)).toEqual(before);
});

test('the panel waits while a colour is picked, and another selection ends the pick', async () => {
  clips[0].transition.type = 'bars3';
  await show('transition', clips[0]);
  const field = control('Colour 1');
  await userEvent.click(field);
  await userEvent.fill(find('#colorPick [data-key="hex"]'), '#123456');
  redraw('panel');
  await drawn();
  // The very same element, so the redraw has not rebuilt the panel under the open picker.
  expect(control('Colour 1')).toBe(field);
  S.select([clips[2].id]);
  await drawn();
  // Ending the pick this way keeps the colour, as one step, unlike Escape.
  expect([clips[0].transition.colors?.[0], S._undo.length]).toEqual(['#123456', 1]);
  expect([find('#colorPick').hidden, field.isConnected]).toEqual([true, false]);
});

test('a clip on a locked track can be looked at, but not changed', async () => {
  S.project.tracks[1].locked = true;
  await show('anim', clips[0]);
  expect(texts('.prop-locked')[0]).toContain('The track is locked');
  // `targets` checks the lock of the other clips but not of the shown one, so this click tests the
  // lock for the shown clip. `force` clicks without waiting for the control to be ready.
  await userEvent.click(control('Duration'), { force: true });
  expect(clips[0].animIn.duration).toBe(0.5);
  all('.sec-head')[0].click();
  expect(all('.sec')[0].classList).toContain('closed');
});

test('each clip goes on showing its stretch at another speed; pictures and locked tracks stay', async () => {
  // At speed 2 these 6 seconds show 12 seconds of the film, which take 24 at half speed.
  Object.assign(clips[2], { speed: 2, duration: 6 });
  const locked = S.makeClip(S.mediaById('film')!, 0, 4);
  Object.assign(S.project.tracks[2], { clips: [locked], locked: true });
  await show('speed', ...clips, locked);
  press('0.5x');
  expect([...clips, locked].map(({ speed, duration }) => [speed, duration])).toEqual([
    [0.5, 8],
    [0.5, 4],
    [0.5, 24],
    [1, 4],
  ]);
});

test('a drag of the exact speed changes the clip once, at its end', async () => {
  await show('speed', clips[0]);
  drag(control('Exact'), 1.5, 3, 2);
  // Only the last value counts: 4 seconds at speed 2 last 2. Passing through 1.5 and 3 must leave
  // no trace in the duration.
  expect([clips[0].speed, clips[0].duration, S._undo.length]).toEqual([2, 2, 1]);
});

test.each<[string, ClipType | 'film' | 'picture' | 'song', string[]]>([
  ['a film', 'film', ['Speed', 'Animation', 'Transition']],
  ['a sound', 'song', ['Speed', 'Animation']],
  ['a title', 'text', ['Animation', 'Transition']],
  ['a background', 'bg', ['Animation', 'Transition']],
])('%s has its tabs', async (_, kind, tabs) => {
  const clip = S.makeClip(S.mediaById(kind) ?? null, 40, 1);
  // Titles and backgrounds have no media, so their type is set by hand.
  if (!clip.mediaId) clip.type = kind as ClipType;
  S.project.tracks[kind === 'song' ? 3 : 1].clips.push(clip);
  await show('', clip);
  expect(texts('.prop-tab')).toEqual(expect.arrayContaining(tabs));
  // The last tabs must be exactly these, in this order; others may stand before them.
  expect(texts('.prop-tab').slice(-tabs.length)).toEqual(tabs);
});

test('the next clip of the same kind opens where the last one was', async () => {
  find('#rightPanel').style.height = '200px';
  await show('anim', clips[0]);
  const box = find('#propContent');
  // Twenty pixels into the second section, so that the offset within a section is tested as well
  // as its key.
  box.scrollTop = _topW(box, all('.sec')[1]) + 20;
  // Read back, as the browser may limit what was set.
  const { scrollTop } = box;
  S.select([clips[2].id]);
  await drawn();
  expect([texts('.prop-tab.active'), box.scrollTop]).toEqual([['Animation'], scrollTop]);
  S.project.tracks[0].clips = [S.makeClip(null, 0, 1)];
  S.select([S.project.tracks[0].clips[0].id]);
  await drawn();
  find('#rightPanel').style.height = '600px';
  expect(box.scrollTop).toBe(0);
});

test('sections fold for every clip; with Ctrl all others do', async () => {
  const closed = (): boolean[] => all('.sec').map((section) => section.classList.contains('closed'));
  await show('speed', clips[0]);
  all('.sec-head')[0].click();
  expect(closed()).toEqual([true, false, false]);
  await show('speed', clips[2]);
  expect(closed()).toEqual([true, false, false]);
  // The first section is folded at this point. With Ctrl all keys are added to the folded ones and
  // its own is then removed, so it opens while the others close.
  all('.sec-head')[0].dispatchEvent(new MouseEvent('click', { ctrlKey: true }));
  expect(closed()).toEqual([false, true, true]);
});

test('looking changes nothing', async () => {
  const before = S.contentSig();
  // Building a tab must not fill in missing fields of a clip, or the signature would differ.
  for (const clip of clips) for (const tab of ['speed', 'anim', 'transition', 'video']) await show(tab, clip);
  expect(S.contentSig()).toEqual(before);
});

test('names of files and titles are texts', async () => {
  S.mediaById('film')!.name = '<img src=x onerror=alert(1)>';
  await show('speed', clips[0]);
  // Taken as markup, the name would put an image into the panel and leave no text to read.
  expect([texts('.prop-name'), all('#propContent img')]).toEqual([['<img src=x onerror=alert(1)>'], []]);
});
