/*
 * Drives the settings window in a page as its user would, by clicking tabs and buttons and
 * changing fields, then checks what reached the widget and its layers. Before each test a widget
 * is made from one text clip of 3 seconds, and `def` points to the definition that the window
 * edits, so tests can both prepare and read it directly. The helpers find controls by their
 * visible English words and wait until the page is drawn, because many changes build the tab anew.
 * Elements found before such a change must be looked up again.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { all, drawn, find, type } from '../../../../tests/page/panel';
import type { WidgetParam } from '../../../../common/bridge';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { TextClips } from '../../../text/text-clips';
import { Plugins } from '../../plugins';
import { zbierz } from '../collect';
import { createFromSelection } from '../from-selection';
import { PWidgetEditor } from '../maker';
import { packagePath } from '../package-pictures';
import { markerOf, type MadeWidget } from '../state';
import { openSettings } from './window';
import dialog from './settings-dialog.html?raw';

vi.mock('../../../base/bridge', () => ({ zx: {} }));

TextClips.init();

let def: MadeWidget;
// The order matters: the editor of the previous test is left before its page is replaced, the
// elements exist before `wire`, and the clip is selected before the widget is made from it.
beforeEach(async () => {
  PWidgetEditor.forceExit();
  document.body.innerHTML = `${dialog}<p id="pweBar"></p><select id="previewRatio"></select><p id="toast"></p>`;
  PWidgetEditor.wire();
  S.newProject();
  const clip = { ...S.makeClip(null, 0, 3), text: TextClips.makeTextData({ text: 'Hello' }) };
  S.project.tracks[0].clips = [clip];
  S.select([clip.id]);
  await createFromSelection();
  // Taken only now, as each test gets a new widget and with it a new definition.
  ({ def } = PWidgetEditor._ed!);
  openSettings();
});

/**
 * An unknown name finds nothing and throws, so a wrong label fails the test at once.
 */
const open = (tab: string): void =>
  all('.modal-tab')
    .find(({ textContent }) => textContent === tab)!
    .click();
async function press(text: string): Promise<void> {
  // The whole text must match, including the plus sign where a button has one.
  all('#pweBody .btn')
    .find(({ textContent }) => textContent === text)!
    .click();
  await drawn();
}

/** Types into a field, or chooses from a list, by its label. */
async function enter(label: string, value: string, i = 0): Promise<void> {
  // Several cards have fields with the same label; `i` picks one of them, so 1 is the second card
  // that has it.
  const fields = all('#pweBody .field').filter((one) => one.querySelector('span')!.textContent === label);
  const control = fields[i].querySelector<HTMLInputElement>('input, select')!;
  // Setting the value from code fires no event, so "change" is sent by hand; that is what the
  // controls listen to.
  control.value = value;
  control.dispatchEvent(new Event('change'));
  await drawn();
}

const keys = (): string[] => def.params.map(({ key }) => key);

test('new parameters get the first free number', async () => {
  open('Parameters');
  for (let i = 0; i < 3; i++) await press('Number');
  // The hint above the cards is a paragraph, not a div, so the second div is the card of number2.
  find('.pwe-card:nth-of-type(2) .icon-btn').click();
  await drawn();
  expect(keys()).toEqual(['number1', 'number3']);
  await press('Number');
  expect(keys()).toEqual(['number1', 'number3', 'number2']);
});

test('a parameter with another key is found by what shows it; one that is taken is refused', async () => {
  def.params = [
    { key: 'speed', type: 'events', label: { pl: 'S' }, default: [] },
    { key: 'logo', type: 'image', label: { pl: 'L' }, default: '' },
  ];
  const [layer] = S.project.tracks[0].clips;
  // "param.speedy" only begins like the renamed key and must come through unchanged.
  def.bindings = ['param.speed', 'event.speed.count', 'param.speedy'].map((from) => ({
    layer: layer.id,
    to: 'visible',
    from,
  }));
  // Copied into the state below, since renaming writes into the condition itself.
  const when = { from: 'event.speed.since', op: '>', value: 1 } as const;
  def.states = [{ layer: layer.id, when: { ...when }, set: {}, dur: 0, ease: 'linear' }];
  def.sounds = ['event:speed', 'item:speed.at', 'start'].map((at) => ({ asset: 'a.wav', at, volume: 1 }));
  markerOf(layer).slot = 'logo';
  open('Parameters');
  // Both renames succeed first: speed to tempo, logo to sign. Then the second card asks for
  // "tempo", which is taken, and for "9x", which is no key, so it must still be "sign".
  await enter('Key', 'tempo');
  await enter('Key', 'sign', 1);
  await enter('Key', 'tempo', 1);
  await enter('Key', '9x', 1);
  expect([keys(), markerOf(layer).slot, def.bindings.map(({ from }) => from)]).toEqual([
    ['tempo', 'sign'],
    'sign',
    ['param.tempo', 'event.tempo.count', 'param.speedy'],
  ]);
  expect([def.states[0].when.from, ...def.sounds.map(({ at }) => at)]).toEqual([
    'event.tempo.since',
    'event:tempo',
    'item:tempo.at',
    'start',
  ]);
});

test('the picture that a setting begins with is the one that its layer shows', async () => {
  const sciezki = { 'assets/a.png': '/a.png', 'assets/b.png': '/b.png' };
  // The plugin and the target share the folder, which ties the edited widget to these files.
  Plugins.list = [{ klucz: 'pl.x', zrodlo: 'dev', folder: 'Mine', sciezki } as never];
  PWidgetEditor._ed!.target = { folder: 'Mine', widgetId: 'mine' };
  def.params = [{ key: 'logo', type: 'image', label: { pl: 'L' }, default: '' }];
  const layer: Clip = { ...S.makeClip(null, 0, 3), type: 'image', mediaId: null };
  S.project.tracks[0].clips.push(layer);
  markerOf(layer).slot = 'logo';
  open('Parameters');
  for (const asset of ['assets/a.png', 'assets/b.png']) {
    await enter('Default value', asset);
    expect(packagePath(layer.mediaId)).toBe(asset);
  }
  // Takes back only the second choice, so the collected widget must name the first picture again.
  S.undo();
  await drawn();
  expect(zbierz().widget.params[0].default).toBe('assets/a.png');
});

test('choices and fields of lists are written in one line, and keep what didn’t change', async () => {
  open('Parameters');
  await press('Choice');
  // Covers a label, a missing label and a second "=", whose rest is dropped.
  await enter('Options', 's=Small; m; l=Large=X');
  await press('List');
  const list = def.params[1] as Extract<WidgetParam, { type: 'list' }>;
  // Only the first and third are valid; the first must keep the label it had, "Tekst", instead of
  // getting its key as one.
  await enter('Fields', 'tekst:text, 9x:number, when:moment, col:colour');
  const maxima: number[] = [];
  // Below the range, above it, and not whole: expected are 1, 200 and 7.
  for (const most of ['0', '500', '7.9']) {
    await enter('max', most);
    maxima.push(list.max);
  }
  expect(def.params[0]).toMatchObject({
    default: 's',
    options: [
      ['s', { pl: 'Small' }],
      ['m', { pl: 'm' }],
      ['l', { pl: 'Large' }],
    ],
  });
  expect([list.fields, maxima]).toEqual([
    [
      { key: 'tekst', type: 'text', label: { pl: 'Tekst' } },
      { key: 'when', type: 'moment', label: { pl: 'when' } },
    ],
    [1, 200, 7],
  ]);
});

test('the beginning fits into the widget, and an icon is never empty', async () => {
  open('General');
  // The widget lasts 3 seconds, so the 10 is cut to 3.
  await enter('Intro (s)', '10');
  await enter('Icon (emoji)', '');
  expect([def.time.in, def.icon]).toEqual([3, '🧩']);
});

test('a field that isn’t offered stays; a list repeats the layer with room between the copies', async () => {
  const [layer] = S.project.tracks[0].clips;
  // "blend" isn't among the fields offered for a text. The second select of the card, after the
  // layer, must show it all the same.
  def.bindings = [{ layer: layer.id, to: 'blend', from: 'progress' }];
  open('Bindings');
  expect(all('#pweBody .field select')[1]).toHaveProperty('value', 'blend');
  open('Parameters');
  await press('List');
  await press('List');
  open('Layers');
  // Choosing the first list brings the other fields; the spacing of 90 must outlast the change to
  // the second list, and -3 columns become 1.
  await enter('Repeat for list', 'list1');
  await enter('spacing Y', '90');
  await enter('columns', '-3');
  await enter('Repeat for list', 'list2');
  expect(markerOf(layer).repeat).toEqual({ param: 'list2', dx: 0, dy: 90, cols: 1 });
});

test('Tab leads on from a field whose change builds the others anew', async () => {
  open('General');
  const [, icon] = all('#pweBody input');
  await type(icon, '⭐{Tab}');
  await drawn();
  // Leaving the icon builds the tab anew, so the third input is looked up again; comparing with
  // one found earlier would miss the new element.
  const isNext = document.activeElement === all('#pweBody input')[2];
  expect([def.icon, isNext]).toEqual(['🧩⭐', true]);
});

test('a title whose words can be set keeps those that it has, until others are typed', async () => {
  open('Parameters');
  await press('Text');
  await press('Text');
  open('Bindings');
  await press('＋ Add binding');
  // The new binding already goes to "text.content", as the only layer is a text. That is the case
  // in which an empty parameter takes over "Hello".
  await enter('← Source', 'param.text1');
  // Set before the parameter becomes the source, so its own words must win over those of the
  // layer.
  def.params[1].default = 'Other';
  await enter('← Source', 'param.text2');
  expect(def.params.map((param) => param.default)).toEqual(['Hello', 'Other']);
});
