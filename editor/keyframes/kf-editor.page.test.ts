/*
 * Drives the keyframe editor in a real page, with synthetic pointer, wheel and key events on the
 * elements it draws. The page and the dialog are set up once, while each test gets a new project
 * with one clip, keys for x at 1 and 2 s and for y at 2 s, and the editor opened on it. Drawing is
 * delayed, so tests wait for `drawn` or call `render` before they look at elements that a change
 * affects. Results are read from the model, the editor's state and the DOM.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { addClip, openPicture } from '../../tests/page/on-picture';
import { redraw } from '../base/redraw';
import { Media } from '../media/media';
import { KF } from '../model/keyframes';
import { S } from '../model/s';
import dialog from './kf-dialog.html?raw';
import { isOpen, KfEditor } from './kf-editor';
import { moveSelFrames } from './operations/timing';
import { render } from './view/render';
import { open } from './window/open';
import './keyframes.css';

beforeAll(() => {
  openPicture();
  // The markup has to be in the page before `init`, which looks up the box by its id.
  document.body.insertAdjacentHTML('beforeend', dialog);
  KfEditor.init();
});

let id: string;
/**
 * Looked up anew at each call, because an undo can put another object in the place of the clip.
 */
const clip = () => S.findClip(id)!.clip;
const find = <T extends Element = HTMLInputElement>(selector: string): T =>
  document.querySelector<T>(selector)!;
/** The editor is drawn once the running code has ended. */
const drawn = () => new Promise((done) => setTimeout(done));

beforeEach(async () => {
  S.newProject();
  S.project.fps = 30;
  const made = addClip();
  id = made.id;
  KF.set(made, 'x', 1, 10);
  KF.set(made, 'x', 2, 20);
  KF.set(made, 'y', 2, 5);
  open(id);
  await drawn();
});

/**
 * Rounded to milliseconds, so that sums of fractions compare as equal.
 */
const times = (p: string): number[] => clip().kf[p].map(({ t }) => Number(t.toFixed(3)));

/** So many pixels from the middle of an element. */
function mouse(type: string, on: Element, x = 0, init: PointerEventInit = {}): void {
  const { left, top, width, height } = on.getBoundingClientRect();
  const place = { clientX: left + width / 2 + x, clientY: top + height / 2 };
  // No button is down any more on release. `init` is spread last and can override this and the
  // place.
  const buttons = type === 'pointerup' ? 0 : 1;
  on.dispatchEvent(new PointerEvent(type, { bubbles: true, buttons, ...place, ...init }));
}

const press = (key: string, init: KeyboardEventInit = {}, on: Element = document.body): boolean =>
  on.dispatchEvent(
    new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true, view: window, ...init }),
  );

/** A second on the lanes, in pixels. */
const second = (): number => find('#kfeTracks').clientWidth / 5;
/**
 * Ask again after each drawing: an element found earlier may no longer be in the page.
 */
const mark = (p: string): Element => find(`.kfe-key[data-p="${p}"]`);

test('a drag moves the selected keys onto frames, and Escape takes it back', async () => {
  KfEditor.sel = [
    { p: 'x', t: 1 },
    { p: 'y', t: 2 },
  ];
  const key = mark('x');
  mouse('pointerdown', key);
  // Key x goes from 1 to 1.51 s, which is frame 45.3 at 30 fps, and so lands on frame 45 at 1.5 s.
  // Key y keeps its distance of one second.
  mouse('pointermove', key, second() * 0.51);
  expect([times('x'), times('y')]).toEqual([[1.5, 2], [2.5]]);
  // In the middle of a drag Delete removes nothing, and the Escape after it ends the drag instead
  // of closing the editor.
  press('Delete');
  press('Escape');
  expect([times('x'), times('y')]).toEqual([[1, 2], [2]]);
  expect([isOpen(), S._undo.length]).toEqual([true, 0]);

  await drawn();
  const again = mark('x');
  mouse('pointerdown', again);
  // A whole second brings the x key from 1 onto the unselected one at 2. The moved key replaces
  // it, so a single key with the value 10 remains.
  mouse('pointermove', again, second());
  mouse('pointerup', again, second());
  expect([times('x'), clip().kf.x[0].v, times('y'), S._undo.length]).toEqual([[2], 10, [3], 1]);
});

test('a click selects a key and goes there; with Ctrl it leaves the selection', async () => {
  const key = mark('y');
  mouse('pointerdown', key);
  mouse('pointerup', key);
  expect([KfEditor.sel, S.playhead]).toEqual([[{ p: 'y', t: 2 }], 2]);
  await drawn();
  mouse('pointerdown', mark('y'), 0, { ctrlKey: true });
  expect(KfEditor.sel).toEqual([]);
});

test('a box drawn beyond the lanes leaves keys alone that are scrolled out of sight', () => {
  // Of the x keys, the one at 1 s now lies left of the view, and the one at 2 s inside it.
  KfEditor.view = { t0: 1.5, t1: 3 };
  render();
  const lane = find('[data-lane="x"]');
  mouse('pointerdown', lane);
  // Far beyond the left edge, where the time under the pointer would be well before 1 s.
  mouse('pointermove', lane, -5000);
  mouse('pointerup', lane, -5000);
  expect(KfEditor.sel).toEqual([{ p: 'x', t: 2 }]);
});

test('many small movements of a pinch zoom as far as a notch of the wheel', () => {
  const zoomed = (...movements: number[]): number => {
    KfEditor.view = { t0: 0, t1: 4 };
    for (const deltaY of movements)
      find('#kfeTracks').dispatchEvent(new WheelEvent('wheel', { deltaY, ctrlKey: true }));
    return KfEditor.view.t1 - KfEditor.view.t0;
  };
  // Twenty movements of -2.5 add up to -50, yet come out where a single -120 does.
  expect(zoomed(...Array.from({ length: 20 }, () => -2.5))).toBeCloseTo(zoomed(-120));
  expect(zoomed(-120)).toBeCloseTo(4 / 1.25);
});

test('a field that the user hurries through doesn’t take the focus back', async () => {
  find('#kfeProps input').focus();
  const next = find('#kfeProps [data-row="y"] button');
  // The focus moves on before the delayed drawing runs, which is when it could be pulled back.
  next.focus();
  await drawn();
  expect(document.activeElement).toBe(next);
});

test('the list of graphs, used with the mouse, leaves the keys to the editor', async () => {
  await userEvent.click(find('#kfeFocus'));
  await userEvent.click(find('#kfeFocus option:last-child'));
  expect([KfEditor.focus, document.activeElement?.tagName]).toEqual(['opacity', 'BODY']);
});

test('in a narrow window the note in an empty graph is whole', () => {
  const graph = find('#kfeGraph');
  graph.parentElement!.style.width = '300px';
  KfEditor.focus = 'rotation';
  render();
  const [note, room] = [find('#kfeGraph .note'), graph].map((part) => part.getBoundingClientRect());
  expect([note.left >= room.left, note.right <= room.right]).toEqual([true, true]);
  // The page is shared by the tests, so the width must not stay narrow.
  graph.parentElement!.style.width = '';
});

test('values of several keys', async () => {
  KfEditor.sel = [
    { p: 'x', t: 1 },
    { p: 'x', t: 2 },
  ];
  render();
  const value = find('#kfeValue');
  // The keys hold 10 and 20, so the field stays empty and its placeholder tells why.
  expect([value.value, value.placeholder, find('#kfeMixed').hidden]).toEqual(['', 'mixed', true]);
  // The unit is dropped in reading: both keys get 7, and the field then shows the bare number.
  value.value = '7 px';
  value.dispatchEvent(new Event('change', { bubbles: true }));
  await drawn();
  expect([clip().kf.x.map(({ v }) => v), value.value]).toEqual([[7, 7], '7']);
  // With keys of two properties there is no common value to type, so the note takes the place of
  // the fields.
  KfEditor.sel.push({ p: 'y', t: 2 });
  render();
  expect([find('#kfeValues').hidden, find('#kfeMixed').hidden]).toEqual([true, false]);
});

test('what is being typed goes to the keys and the moment that were chosen before the next press', async () => {
  const typeInto = (selector: string, text: string): void => {
    const field = find(selector);
    field.focus();
    document.execCommand('insertText', false, text);
  };
  KfEditor.sel = [{ p: 'x', t: 2 }];
  render();
  find('#kfeValue').select();
  typeInto('#kfeValue', '7');
  // This press selects the y key while the 7 is still uncommitted. It has to reach the x key
  // first, and y keeps its 5.
  mouse('pointerdown', mark('y'));
  mouse('pointerup', mark('y'));
  expect([clip().kf.x[1].v, clip().kf.y[0].v, S.playhead]).toEqual([7, 5, 2]);

  await drawn();
  find('[data-row="y"] input').select();
  typeInto('[data-row="y"] input', '9');
  // The press moves the playhead, but the 9 belongs to the old moment: it goes into the key at 2
  // s, and no second key appears.
  mouse('pointerdown', find('#kfeRuler'), second());
  expect([times('y'), clip().kf.y[0].v]).toEqual([[2], 9]);
});

test('a held arrow key is one undo step', () => {
  const field = find('[data-row="opacity"] input');
  field.focus();
  // One press and two repeats take 0.01 each, from 1 to 0.97. The release of the key ends the
  // step.
  for (const repeat of [false, true, true]) press('ArrowDown', { repeat }, field);
  field.dispatchEvent(new KeyboardEvent('keyup', { bubbles: true }));
  expect([clip().transform.opacity.toFixed(2), S._undo.length]).toEqual(['0.97', 1]);
  expect(KfEditor.handleKey(new KeyboardEvent('keydown', { key: 'Delete' }))).toBe(false);
});

test('the editor rests during an export, whose dialog doesn’t cover a window of its own', async () => {
  const exporting = vi.spyOn(Media, 'isExportOpen').mockReturnValue(true);
  for (const rests of [true, false]) {
    redraw('keyframes');
    await drawn();
    expect(find('#kfeBox').inert).toBe(rests);
    // Restored at the end of the first pass, so the second one sees the editor wake up again.
    exporting.mockRestore();
  }
});

test('after an undo no other keys are selected that lie at the same times', async () => {
  KF.set(clip(), 'y', 3, 5);
  KfEditor.sel = [
    { p: 'x', t: 2 },
    { p: 'y', t: 2 },
  ];
  // Thirty frames are one second: both keys go from 2 to 3 s, and the moved y key replaces the one
  // set there above.
  moveSelFrames(30);
  S.undo();
  await drawn();
  // After the undo y has its old key at 3 s again. A selection remembered as times would now point
  // to that key, which nobody chose.
  expect(KfEditor.sel).toEqual([]);
});

test('the editor closes when its clip is gone', async () => {
  S.project.tracks = [];
  // The tracks were replaced directly, so the change has to be announced by hand.
  S.emit('change');
  await drawn();
  expect([isOpen(), find('#kfModal').className]).toEqual([false, 'modal']);
});
