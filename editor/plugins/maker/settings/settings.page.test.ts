import { beforeEach, expect, test, vi } from 'vitest';
import { all, find } from '../../../../tests/page/panel';
import type { WidgetParam } from '../../../../common/bridge';
import { S } from '../../../model/s';
import { TextClips } from '../../../text/text-clips';
import { PWidgetEditor } from '../maker';
import { markerOf, type MadeWidget } from '../state';
import dialog from './settings-dialog.html?raw';

vi.mock('../../../base/bridge', () => ({ zx: {} }));

TextClips.init();

let def: MadeWidget;
beforeEach(async () => {
  PWidgetEditor.forceExit();
  document.body.innerHTML = `${dialog}<p id="pweBar"></p><select id="previewRatio"></select><p id="toast"></p>`;
  PWidgetEditor.wire();
  S.newProject();
  const clip = { ...S.makeClip(null, 0, 3), text: TextClips.makeTextData({ text: 'Hello' }) };
  S.project.tracks[0].clips = [clip];
  S.select([clip.id]);
  await PWidgetEditor.createFromSelection();
  ({ def } = PWidgetEditor._ed!);
  PWidgetEditor.openSettings();
});

const open = (tab: string): void =>
  all('.modal-tab')
    .find(({ textContent }) => textContent === tab)!
    .click();
const press = (text: string): void =>
  all('#pweBody .btn')
    .find(({ textContent }) => textContent === text)!
    .click();

/** Types into a field, or chooses from a list, by its label. */
function enter(label: string, value: string, i = 0): void {
  const fields = all('#pweBody .field').filter((one) => one.querySelector('span')!.textContent === label);
  const control = fields[i].querySelector<HTMLInputElement>('input, select')!;
  control.value = value;
  control.dispatchEvent(new Event('change'));
}

const keys = (): string[] => def.params.map(({ key }) => key);

test('new parameters get the first free number', () => {
  open('Parameters');
  for (let i = 0; i < 3; i++) press('Number');
  find('.pwe-card:nth-of-type(2) .icon-btn').click();
  expect(keys()).toEqual(['number1', 'number3']);
  press('Number');
  expect(keys()).toEqual(['number1', 'number3', 'number2']);
});

test('a parameter with another key is found by what shows it; one that is taken is refused', () => {
  def.params = [
    { key: 'speed', type: 'events', label: { pl: 'S' }, default: [] },
    { key: 'logo', type: 'image', label: { pl: 'L' }, default: '' },
  ];
  const [layer] = S.project.tracks[0].clips;
  def.bindings = ['param.speed', 'event.speed.count', 'param.speedy'].map((from) => ({
    layer: layer.id,
    to: 'visible',
    from,
  }));
  markerOf(layer).slot = 'logo';
  open('Parameters');
  enter('Key', 'tempo');
  enter('Key', 'sign', 1);
  enter('Key', 'tempo', 1);
  enter('Key', '9x', 1);
  expect([keys(), markerOf(layer).slot, def.bindings.map(({ from }) => from)]).toEqual([
    ['tempo', 'sign'],
    'sign',
    ['param.tempo', 'event.tempo.count', 'param.speedy'],
  ]);
});

test('choices and fields of lists are written in one line, and keep what didn’t change', () => {
  open('Parameters');
  press('Choice');
  enter('Options', 's=Small; m; l=Large=X');
  press('List');
  const list = def.params[1] as Extract<WidgetParam, { type: 'list' }>;
  enter('Fields', 'tekst:text, 9x:number, when:moment, col:colour');
  const maxima = ['0', '500', '7.9'].map((most) => {
    enter('max', most);
    return list.max;
  });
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

test('the beginning fits into the widget, and an icon is never empty', () => {
  open('General');
  enter('Intro (s)', '10');
  enter('Icon (emoji)', '');
  expect([def.time.in, def.icon]).toEqual([3, '🧩']);
});

test('a field that isn’t offered stays; a list repeats the layer with room between the copies', () => {
  const [layer] = S.project.tracks[0].clips;
  def.bindings = [{ layer: layer.id, to: 'blend', from: 'progress' }];
  open('Bindings');
  expect(all('#pweBody .field select')[1]).toHaveProperty('value', 'blend');
  open('Parameters');
  press('List');
  press('List');
  open('Layers');
  enter('Repeat for list', 'list1');
  enter('spacing Y', '90');
  enter('columns', '-3');
  enter('Repeat for list', 'list2');
  expect(markerOf(layer).repeat).toEqual({ param: 'list2', dx: 0, dy: 90, cols: 1 });
});
