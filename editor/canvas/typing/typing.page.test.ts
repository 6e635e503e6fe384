import { beforeAll, beforeEach, expect, test } from 'vitest';
import { addClip, drag, mouse, openPicture } from '../../../tests/page/on-picture';
import { Keys, type Command } from '../../base/keys/keys';
import { takeTyped } from '../../base/window/elements';
import { S } from '../../model/s';
import type { Clip, TextData } from '../../model/types';
import { Preview } from '../../preview/preview';
import { TextClips } from '../../text/text-clips';
import { _clipBox } from '../boxes/clip-box';
import { Canvas } from '../canvas';
import { handleAt, handlesOf } from '../gizmo/handles';
import { closeTextEdit } from './close';
import { editTextInline } from './typing';

beforeAll(() => {
  openPicture();
  TextClips.init();
});
beforeEach(() => {
  closeTextEdit();
  S.newProject();
  S.playhead = 0;
});

const title = (text: Partial<TextData> = {}, changes: Partial<Clip> = {}): Clip =>
  addClip({}, { type: 'text', text: { ...TextClips.makeTextData({ text: 'Title' }), ...text }, ...changes });

const field = () => document.querySelector<HTMLTextAreaElement>('#typing');
const wordsOf = ({ id }: Clip) => S.findClip(id)!.clip.text!.content;

function type(words: string): void {
  field()!.value = words;
  field()!.dispatchEvent(new InputEvent('input', { bubbles: true }));
}

const press = (key: string, init: KeyboardEventInit = {}): boolean =>
  field()!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true, ...init }));

const nextFrame = () => new Promise(requestAnimationFrame);

test('a double click types into a title, and one undo brings the words before back', () => {
  const clip = title();
  mouse('dblclick', [960, 540]);
  expect([document.activeElement, field()!.value, S.selection]).toEqual([field(), 'Title', [clip.id]]);
  const heard: string[] = [];
  const listen = ({ key }: KeyboardEvent): void => void heard.push(key);
  document.addEventListener('keydown', listen);
  type('A');
  type('A\nB');
  press(' ');
  press('Enter');
  press('Escape');
  document.removeEventListener('keydown', listen);
  expect([field(), wordsOf(clip), S._undo.length, heard]).toEqual([null, 'A\nB', 1, []]);
  S.undo();
  expect(wordsOf(clip)).toBe('Title');
});

test('the handles of a title stay away while its words are typed', () => {
  const clip = title();
  S.select([clip.id]);
  const { x, y } = handlesOf(_clipBox(clip, 0, 1920, 1080)!).knob;
  const isHandle = () => handleAt({ x, y }, 0) !== null;
  expect(isHandle()).toBe(true);
  editTextInline(clip);
  expect(isHandle()).toBe(false);
  drag([
    [x, y],
    [x + 200, y],
  ]);
  expect([field(), clip.transform.rotation]).toEqual([null, 0]);
});

test('looking at the words changes nothing, and neither does typing them back', () => {
  const clip = title();
  editTextInline(clip);
  press('Enter', { ctrlKey: true });
  editTextInline(clip);
  type('Titl');
  type('Title');
  field()!.blur();
  expect([field(), S._undo.length]).toEqual([null, 0]);
});

test('before a letter is typed, undo takes back what was done before the typing', () => {
  const clip = S.edit(() => title());
  const undo = (): boolean => press('z', { ctrlKey: true });
  editTextInline(clip);
  type('A');
  // Now it belongs to the letters.
  expect([undo(), wordsOf(clip)]).toEqual([true, 'A']);
  closeTextEdit();
  S.undo();
  editTextInline(S.findClip(clip.id)!.clip);
  expect([undo(), field(), S.findClip(clip.id)]).toEqual([false, null, null]);
});

test('saving has the words that were typed, and the user types on, also after its questions', () => {
  const save: Command = { id: 'save', desc: 'sc.save', def: ['Ctrl+S'], always: true, run: takeTyped };
  Keys.init([{ cap: 'modalShortcuts.grpProject', items: [save] }], () => false);
  editTextInline(title());
  type('A');
  press('s', { ctrlKey: true });
  expect([document.activeElement, S._undo.length]).toEqual([field(), 1]);
  const question = document.createElement('dialog');
  document.body.append(question);
  question.showModal();
  question.close();
  expect(document.activeElement).toBe(field());
});

test('the wheel ends the typing before it changes the size: these are two steps', () => {
  const clip = title();
  S.select([clip.id]);
  editTextInline(clip);
  type('New');
  field()!.dispatchEvent(new WheelEvent('wheel', { deltaY: -100, cancelable: true }));
  expect(field()).toBeNull();
  S.endGesture();
  expect([S._undo.length, clip.transform.scale]).toEqual([2, 1.05]);
  S.undo();
  expect([wordsOf(clip), S.findClip(clip.id)!.clip.transform.scale]).toEqual(['New', 1]);
  S.undo();
  expect(wordsOf(clip)).toBe('Title');
});

test('Tab goes to the other title of a pair and back, each with its own step', () => {
  const pair = [title({ y: -0.2 }), title({ y: 0.2 })];
  Canvas.typeInto(pair[0], { pair });
  type('One');
  expect(press('Tab')).toBe(false);
  expect(S.selection).toEqual([pair[1].id]);
  type('Two');
  press('Tab', { shiftKey: true });
  expect([field()!.value, S._undo.length, wordsOf(pair[1])]).toEqual(['One', 2, 'Two']);
  S.project.tracks = S.project.tracks.filter(({ clips }) => clips[0]?.id !== pair[1].id);
  press('Tab');
  expect(field()).toBeNull();
});

test('a press in the field that goes 4 px away drags the title, after the typing', () => {
  const clip = title();
  editTextInline(clip);
  type('New');
  const { left, top } = field()!.getBoundingClientRect();
  const move = (kind: string, x: number): void => {
    const place = { clientX: left + 1 + x, clientY: top + 1, buttons: 1, altKey: true, bubbles: true };
    (field() ?? Preview.canvas).dispatchEvent(new PointerEvent(kind, place));
  };
  move('pointerdown', 0);
  move('pointermove', 3);
  expect(field()).not.toBeNull();
  move('pointermove', 4);
  expect([field(), clip.transform.x]).toEqual([null, 8]);
  move('pointermove', 50);
  move('pointerup', 50);
  expect([clip.transform.x, S._undo.length]).toEqual([100, 2]);
  S.undo();
  expect([wordsOf(clip), S.findClip(clip.id)!.clip.transform.x]).toEqual(['New', 0]);
});

test('only what can be seen is typed in, and widgets write their own words', async () => {
  const clip = title({}, { start: 1 });
  editTextInline(clip);
  expect(field()).toBeNull();
  editTextInline(title({ widget: {} as TextData['widget'] }));
  expect(field()).toBeNull();
  S.playhead = 1;
  editTextInline(clip);
  type('Gone');
  S.project.tracks = S.project.tracks.filter(({ clips }) => !clips.includes(clip));
  await nextFrame();
  expect(field()).toBeNull();
});

interface Edges {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** Around the white letters of the picture. */
function drawnLetters(): Edges {
  Preview.renderFrame(0, { getFrame: () => null });
  const { width, height } = Preview.canvas;
  const { data } = Preview.ctx.getImageData(0, 0, width, height);
  const white = Array.from({ length: width * height }, (_, i) => i).filter((i) => data[4 * i] > 128);
  const xs = white.map((i) => i % width);
  const { left, top } = Preview.canvas.getBoundingClientRect();
  return {
    left: left + xs.reduce((a, b) => Math.min(a, b)),
    right: left + xs.reduce((a, b) => Math.max(a, b)) + 1,
    top: top + Math.floor(white[0] / width),
    bottom: top + Math.floor(white.at(-1)! / width) + 1,
  };
}

/** Around the first line of the field; a page tells that only of other elements. */
function typedLetters(): Edges {
  const twin = document.createElement('pre');
  const { value, style } = field()!;
  twin.textContent = value;
  twin.style.cssText = `${style.cssText}; position: absolute; top: 0; left: 0; margin: 0; box-sizing: border-box`;
  field()!.after(twin);
  const line = document.createRange();
  line.setStart(twin.firstChild!, 0);
  line.setEnd(twin.firstChild!, value.indexOf('\n'));
  const edges = line.getBoundingClientRect();
  twin.remove();
  return edges;
}

const LONG_BLANK = '\u00a0'.repeat(9);

test.each([
  ['in the middle', {}, {}],
  ['spaced, in the middle', { letterSpacing: 40 }, {}],
  ['on the left', { letterSpacing: 40, align: 'left' }, {}],
  ['on the right', { letterSpacing: 40, align: 'right' }, {}],
  ['hung on its left edge', { anchor: 'left' }, {}],
  [
    'large and stretched',
    { uppercase: true, content: `hh\n${LONG_BLANK}` },
    { scale: 2, scaleX: 0.4, x: 90 },
  ],
  ['turned', { letterSpacing: 40 }, { rotation: 90, x: -300 }],
])('the caret stands between the letters of the picture: %s', (_, text, transform) => {
  const plain = { content: `HH\n${LONG_BLANK}`, size: 100, stroke: '', shadow: false, y: 0 };
  const clip = title({ ...plain, ...text });
  Object.assign(clip.transform, transform);
  editTextInline(clip);
  const [drawn, typed] = [drawnLetters(), typedLetters()];
  const spacing = ((text as Partial<TextData>).letterSpacing ?? 0) / 2;
  const isTurned = 'rotation' in transform;
  // The page leaves the spacing behind the last letter too.
  expect(
    Math.abs((typed.left + typed.right - (isTurned ? 0 : spacing) - drawn.left - drawn.right) / 2),
  ).toBeLessThan(4);
  expect(
    Math.abs((typed.top + typed.bottom - (isTurned ? spacing : 0) - drawn.top - drawn.bottom) / 2),
  ).toBeLessThan(4);
});

test('a title that comes in letter by letter is seen from its first frame while it is typed', () => {
  const clip = title(
    { reveal: { type: 'typewriter', duration: 2, out: false } },
    {
      animIn: { ...S.makeClip(null, 0, 1).animIn, type: 'fade' },
      videoFade: { in: 1, out: 0 },
    },
  );
  const isSeen = (): boolean => {
    Preview.renderFrame(0, { getFrame: () => null });
    const { width, height } = Preview.canvas;
    return Preview.ctx.getImageData(0, 0, width, height).data.some((value, i) => i % 4 === 0 && value > 128);
  };
  expect(isSeen()).toBe(false);
  editTextInline(clip);
  expect(isSeen()).toBe(true);
  closeTextEdit();
  expect(isSeen()).toBe(false);
});
