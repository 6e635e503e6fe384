/*
 * Uses the text tab as a person would, in a browser page, and checks what its controls write into
 * the titles of the project. Three new titles go on the first track before each test; a test then
 * shows some of them in a tab and works the controls with clicks, keys, drags or events. Results
 * are read from the model, from the undo list and from the page itself. What appears only with a
 * later redraw is awaited first.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { all, control, drag, drawn, find, newClips, openPanel, show } from '../../../../tests/page/panel';
import { Canvas } from '../../../canvas/canvas';
import { S } from '../../../model/s';
import type { Clip, TextData } from '../../../model/types';
import { Preview } from '../../../preview/preview';
import preview from '../../../preview/view/preview.html?raw';
import { TextClips } from '../../../text/text-clips';
import timeline from '../../../timeline/timeline.html?raw';
import { Timeline } from '../../../timeline/timeline';
import { editText } from '../../edit-text';

/**
 * The same objects as on the track, so what a test writes here before `show` is already in the
 * project.
 */
let titles: Clip[];

beforeAll(openPanel);

beforeEach(async () => {
  await newClips();
  titles = [1, 2, 3].map((n) => {
    // Only the third title begins with a `stroke2` colour. One set thus holds both cases: an empty
    // colour to be filled in and a chosen one to be kept.
    const text = TextClips.makeTextData({ text: `Title ${n}`, stroke2: n === 3 ? '#ff0000' : '' });
    return { ...S.makeClip(null, 10 * n, 5), text };
  });
  S.project.tracks[0].clips = titles;
});

/**
 * Reads the project anew at each call, in the order of the track, so it doesn't depend on whether
 * an undo put other objects there.
 */
const fields = <Field extends keyof TextData>(field: Field): TextData[Field][] =>
  S.project.tracks[0].clips.map(({ text }) => text![field]);
const button = (title: string): void => find(`.fmt-bar [title="${title}"]`).click();

async function pick(label: string, colour: string): Promise<void> {
  await userEvent.click(control(label));
  await userEvent.fill(find('#colorPick [data-key="hex"]'), colour);
  await userEvent.keyboard('{Enter}');
}

// Typing must give “Good morning” and not “Title 2Good morning”, so the old words have to be
// selected when the field gets the focus.
test('a double click leads into the words, and a typed sentence is one undo step', async () => {
  await show('text', titles[0]);
  all('.sec-head')[0].click();
  editText(titles[1]);
  await drawn();
  await drawn();
  expect(document.activeElement).toBe(find('#propTextArea'));
  await userEvent.keyboard('Good morning');
  // The field is left before undo steps are counted: twelve typed characters must make one step.
  find('#propTextArea').blur();
  expect(fields('content')).toEqual(['Title 1', 'Good morning', 'Title 3']);
  expect(S._undo).toHaveLength(1);
  S.undo();
  expect(fields('content')[1]).toBe('Title 2');
});

test('a look from the grid goes to all selected titles, in one undo step', async () => {
  await show('text', ...titles);
  find('.text-styles .tile[title="Neon"]').click();
  await drawn();
  expect([fields('_preset'), S._undo.length]).toEqual([['neon', 'neon', 'neon'], 1]);
  expect(find('#toast').textContent).toBe('Applied style “Neon” — texts: 3');
  expect(fields('content')).toEqual(['Title 1', 'Title 2', 'Title 3']);
});

test('bold reaches all selected titles, the gradient only the shown one', async () => {
  await show('text', ...titles);
  button('Bold');
  button('Align lines right');
  expect([fields('bold'), fields('align')]).toEqual([
    [true, true, true],
    ['right', 'right', 'right'],
  ]);
  // The shown title is the first one given to `show`; the other two keep their empty gradient.
  await pick('Gradient ↓', '#123456');
  expect(fields('gradient')).toEqual(['#123456', '', '']);
});

// A middle colour needs a gradient: titles 1 and 3 have none and get white, while title 2 keeps
// its green. In the same way a width of 4 for the outer outline gives white to titles 1 and 2, and
// title 3 keeps its red.
test('a colour that another setting needs is given only where there is none', async () => {
  titles[1].text!.gradient = '#00ff00';
  await show('text', ...titles);
  await pick('Gradient middle', '#ffff00');
  expect(fields('gradient')).toEqual(['#ffffff', '#00ff00', '#ffffff']);
  drag(control('Outer outline width'), 4);
  expect([fields('stroke2'), fields('stroke2W')]).toEqual([
    ['#ffffff', '#ffffff', '#ff0000'],
    [4, 4, 4],
  ]);
  drag(control('Outline thickness'), 6);
  expect(fields('stroke')).toEqual(['#000000', '#000000', '#000000']);
});

test('titles of old projects lack fields: looking adds none, and a change reaches them', async () => {
  // Apart from `content` each field is missing, which the cast hides from the type check.
  titles[1].text = { content: 'Old' } as TextData;
  const before = S.contentSig();
  await show('text', titles[1], titles[0]);
  await show('video', titles[1]);
  expect(S.contentSig()).toEqual(before);
  // The old title now comes second, so the changes must reach it as one of the selected titles and
  // not as the shown one.
  await show('text', titles[0], titles[1]);
  drag(control('Letter spacing'), 8);
  const list = control<HTMLSelectElement>('Animation');
  list.value = 'wave';
  // A value set by script fires no `change` event, so the list would not notice it.
  list.dispatchEvent(new Event('change'));
  expect(titles[1].text).toMatchObject({ content: 'Old', letterSpacing: 8, reveal: { type: 'wave' } });
});

test('a font that the computer lacks stays chosen', async () => {
  titles[0].text!.font = 'Somebody’s “Own”';
  await show('text', titles[0]);
  // A select whose value matches none of its options reads as an empty string, so this also proves
  // that the missing font has an option.
  expect(control<HTMLSelectElement>('Font').value).toBe('Somebody’s “Own”');
});

test('what is typed on the picture shows on the timeline and in the panel, and undo takes it back from all three', async () => {
  document.body.insertAdjacentHTML('beforeend', preview + timeline);
  TextClips.init();
  Preview.init();
  Timeline.init();
  S.project.tracks[1].clips = [];
  const [{ id }] = titles;
  // One text in three places. The clip and its label are looked up by id at each call, and the
  // label has a sign before the words.
  const shown = (): (string | null)[] => [
    S.findClip(id)!.clip.text!.content,
    find(`[data-clip="${id}"] .clip-label`).textContent,
    find<HTMLTextAreaElement>('#propTextArea').value,
  ];
  titles[0].start = 0;
  await show('text', titles[0]);
  Timeline.render();
  Canvas.typeInto(titles[0]);
  await drawn();
  await userEvent.keyboard('Good morning');
  await expect.poll(shown).toEqual(['Good morning', '🅃 Good morning', 'Good morning']);
  await userEvent.keyboard('{Escape}');
  S.undo();
  await drawn();
  expect(shown()).toEqual(['Title 1', '🅃 Title 1', 'Title 1']);
});

// A name written in a font without letters could not be read, so the list and its chosen option
// must both have the font family of the element around them.
test.each(['Segoe UI Emoji', 'Noto Color Emoji'])(
  '%s, which has no letters, is named in those of the page',
  async (font) => {
    titles[0].text!.font = font;
    await show('text', titles[0]);
    const list = control<HTMLSelectElement>('Font');
    expect([list, list.selectedOptions[0]].map((shown) => getComputedStyle(shown).fontFamily)).toEqual(
      Array(2).fill(getComputedStyle(list.parentElement!).fontFamily),
    );
  },
);
