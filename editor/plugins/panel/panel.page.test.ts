import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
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
} from '../../../tests/page/panel';
import { widgetClip } from '../../../tests/plugins/clip';
import { fields, param } from '../../../tests/plugins/widget';
import type { WidgetParam } from '../../../common/bridge';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { Playback } from '../../playback/playback';
import { TextClips } from '../../text/text-clips';
import { _splitClipAt } from '../../timeline/cutting/cut';
import { Plugins } from '../plugins';
import { PWidget } from '../pwidget';

const files = vi.hoisted(() => ({ picked: [] as string[] }));
vi.mock('../../base/bridge', () => ({ zx: { openMedia: async () => files.picked } }));

let clip: Clip;
const stored = (key: string) => clip.pw!.params[key];
const undone = (): unknown => {
  S.undo();
  return S.findClip(clip.id)!.clip.pw!.params;
};

async function open(params: WidgetParam[], settings: Record<string, unknown> = {}, more = {}): Promise<void> {
  clip = widgetClip({ params, ...more }, settings);
  await show('pwidget', clip);
}

beforeAll(() => {
  TextClips.init();
  PWidget.init();
  openPanel();
});
beforeEach(async () => {
  await newClips();
  S.playhead = 3;
});

test('every text of a plugin is shown as it is written', async () => {
  const markup = '<img src=x onerror=alert(1)>';
  const texts_ = { en: markup };
  const one = (type_: string, more = {}) =>
    param('a', type_, { label: texts_, hint: texts_, group: texts_, default: markup, ...more });
  await open(
    [
      one('text'),
      one('choice', { options: [[markup, texts_]] }),
      one('number', { default: 1, unit: markup }),
      one('list', {
        fields: [{ key: 'b', type: 'choice', label: texts_, options: [[markup, texts_]] }],
        max: 5,
        default: [{}],
      }),
    ],
    {},
    { name: texts_, description: texts_, icon: '<b>' },
  );
  for (const button of all('.hint-btn')) button.click();
  expect(all('#propContent img, #hintTip img, #propContent b')).toEqual([]);
  expect(find('#propContent').textContent.split(markup).length).toBeGreaterThan(5);
});

test('a typed word is one undo step, and a choice with "&" stays as it is', async () => {
  await open([
    param('title', 'text', { default: 'x' }),
    param('way', 'choice', {
      options: [
        ['a', { en: 'A' }],
        ['A & B', { en: 'A & B' }],
      ],
      default: 'a',
    }),
  ]);
  await type(control('title'), 'yz');
  control('title').blur();
  expect(stored('title')).toBe('xyz');
  await userEvent.selectOptions(control<HTMLSelectElement>('way'), 'A & B');
  expect(stored('way')).toBe('A & B');
  expect(undone()).toEqual({ title: 'xyz' });
  expect(undone()).toEqual({});
});

test.each([
  [{}, 300, '0 600 1'],
  [{}, 10, '0 100 1'],
  [{ min: 0, max: 1 }, 0.5, '0 1 0.01'],
  [{ default: -200 }, -200, '-400 100 1'],
  [{ default: -200 }, 5, '-400 100 1'],
])('the slider of %j at %s can be set back', async (limits, now, range) => {
  await open([param('n', 'number', { default: 0, ...limits })], { n: now });
  const { min, max, step } = control('n');
  expect([min, max, step].join(' ')).toBe(range);
});

test('a click on a setting’s name leads into its field, where one writes', async () => {
  await open([param('word', 'text'), param('more', 'text', { multiline: true }), param('size', 'number')]);
  const reached = [];
  for (const name of all('#propContent .prop-label')) {
    await userEvent.click(name);
    reached.push(document.activeElement!.ariaLabel);
  }
  expect(reached).toEqual(['word', 'more', null]);
});

test('a length is read and written as time', async () => {
  await open([param('d', 'duration', { default: 65.97, min: 2 })]);
  const enter = async (text: string): Promise<string> => {
    await userEvent.fill(control('d'), text);
    control('d').blur();
    return control('d').value;
  };
  expect(control('d').value).toBe('1:06');
  expect([await enter('1:05,5'), stored('d')]).toEqual(['1:05.5', 65.5]);
  expect([await enter('soon'), stored('d')]).toEqual(['1:05.5', 65.5]);
  expect([await enter('1'), stored('d')]).toEqual(['0:02', 2]);
  expect(undone()).toEqual({ d: 65.5 });
});

test('events stand in their order, and no more are added than the widget takes', async () => {
  await open([param('hits', 'events', { max: 3, default: [] })], { hits: [10, 5] });
  press('＋ Add here');
  await drawn();
  expect(texts('.pw-event')).toEqual(['#10:03✕', '#20:05✕', '#30:10✕']);
  expect(find<HTMLButtonElement>('.pw-list-head button').disabled).toBe(true);
  const seek = vi.spyOn(Playback, 'seek').mockImplementation(() => {});
  find('.pw-event .btn').click();
  expect(seek).toHaveBeenCalledWith(3);
  find('.pw-event .icon-btn').click();
  expect(stored('hits')).toEqual([5, 10]);
});

test('a moment is set at the playhead, typed and cleared', async () => {
  await open([param('at', 'moment', { default: null })]);
  expect(find('.prop-val').textContent).toBe('—');
  press('📍 Here');
  expect([stored('at'), find('.prop-val').textContent]).toEqual([3, '0:03']);
  find('.prop-val').click();
  await userEvent.fill(find('.prop-val input'), '4,257');
  await userEvent.keyboard('{Enter}');
  expect(stored('at')).toBe(4.26);
  find('.prop-row .icon-btn').click();
  expect(stored('at')).toBeNull();
});

test('the user’s own list items are among the choices', async () => {
  const list = param('own', 'list', { fields: fields('id text', 'name text'), max: 9, default: [] });
  const from = { param: 'own', value: 'id', label: 'name' };
  await open(
    [list, param('do', 'choice', { options: [['run', { en: 'Run' }]], default: 'run', optionsFrom: from })],
    {
      own: [
        { id: 'jump' },
        { id: ' jump ', name: 'x' },
        { id: '' },
        { id: 'x'.repeat(61) },
        { id: 'fly', name: 'Fly' },
        5,
      ],
    },
  );
  const offered = (): string[] => [...control<HTMLSelectElement>('do').options].map(({ text }) => text);
  expect(offered()).toEqual(['Run', '★ jump', '★ Fly']);
  await type(control('name'), 'Hop');
  control('name').blur();
  expect(offered()).toEqual(['Run', '★ Hop', '★ Fly']);
});

test('list items are edited, copied, moved and removed, and keep what a newer plugin has stored', async () => {
  const p = param('stops', 'list', {
    fields: fields('name text', 'at moment', 'n number'),
    max: 3,
    default: [],
  });
  await open([p], { stops: [{ name: 'a', later: 1 }] });
  const row = (i: number, sign: string): void =>
    [...all('.pw-item')[i].querySelectorAll('button')]
      .find(({ textContent }) => textContent === sign)!
      .click();
  await type(control('name'), 'b');
  control('name').blur();
  row(0, '📍');
  await drawn();
  row(0, '⧉');
  await drawn();
  press('＋ Add item');
  await drawn();
  row(2, '▲');
  await drawn();
  const item = { name: 'ab', later: 1, at: 3 };
  expect(stored('stops')).toEqual([item, { name: '', at: null, n: 0 }, item]);
  expect(all('.pw-list-head button:disabled, .pw-item button:disabled')).toHaveLength(5);
  row(0, '✕');
  expect(stored('stops')).toHaveLength(2);
});

test('picture files become items like the last one, as many as there is room for, on both sides of a cut', async () => {
  const picture = (id: string, type_: string) => ({ id, path: `/${id}`, type: type_, name: id }) as MediaItem;
  S.media = [picture('a', 'image'), picture('b', 'video'), picture('c', 'image'), picture('d', 'image')];
  files.picked = ['/a', '/b', '/c', '/d'];
  const p = param('frames', 'list', {
    fields: fields('pic image', 'state text', 'at moment'),
    max: 4,
    default: [],
  });
  await open([p], { frames: [{}, { pic: '', state: 'run', at: 2 }] });
  press('📁 From files…');
  const right = S.edit(() => _splitClipAt(clip, S.findClip(clip.id)!.track, clip.start + 1));
  const added = ['a', 'c'].map((mediaId) => ({ pic: { mediaId }, state: 'run', at: null }));
  await vi.waitFor(() => expect((stored('frames') as unknown[]).slice(2)).toEqual(added));
  expect((right.pw!.params.frames as unknown[]).slice(2)).toEqual(added);
  expect(find('#toast').textContent).toBe('Items added from files: 2');
});

test('a linked widget stands at the other one and follows it until the link ends', async () => {
  await open([param('rides', 'link', { accept: ['test'], default: null })]);
  const vehicle = { ...structuredClone(clip), id: 'vehicle' };
  vehicle.transform.x = 120.4;
  S.project.tracks[1].clips = [vehicle];
  await show('pwidget', clip);
  await userEvent.selectOptions(control<HTMLSelectElement>('rides'), 'vehicle');
  expect([stored('rides'), clip.follow, clip.transform.x]).toEqual(['vehicle', 'vehicle', 120]);
  press('↺ Default settings');
  expect([stored('rides'), clip.follow]).toEqual([null, null]);
});

test('a film begins where the user says', async () => {
  S.media[0].duration = 8;
  await open([param('film', 'media', { accept: 'video', default: null })]);
  await userEvent.selectOptions(control<HTMLSelectElement>('film'), 'film');
  await drawn();
  drag(control('Start in the video at'), 2, 3);
  expect([stored('film'), value('Start in the video at').textContent]).toEqual([
    { mediaId: 'film', in: 3 },
    '0:03',
  ]);
  expect(undone()).toEqual({ film: { mediaId: 'film', in: 0 } });
});

test('a line on a picture sets a height and its ends', async () => {
  const canvas = Object.assign(document.createElement('canvas'), { width: 200, height: 100 });
  S.media[1].url = canvas.toDataURL();
  const seg = (key: string) => param(key, 'number', { hidden: true, default: 0.4 });
  await open(
    [
      param('face', 'image', { default: '' }),
      param('mouth', 'number', { lineOn: 'face', lineSeg: { x: 'x', w: 'w' }, min: 0, max: 1, default: 0.5 }),
      seg('x'),
      seg('w'),
    ],
    { face: { mediaId: 'picture' } },
  );
  const picture = find<HTMLImageElement>('.pw-line img');
  await picture.decode();
  const { left, top, width, height } = picture.getBoundingClientRect();
  const point = (type_: string, x: number, y: number): void =>
    void picture.dispatchEvent(
      new PointerEvent(type_, {
        clientX: left + x * width,
        clientY: top + y * height,
        buttons: 1,
        bubbles: true,
      }),
    );
  point('pointerdown', 0.2, 0.5);
  point('pointermove', 0.9, 0.9);
  point('pointerup', 0.9, 0.9);
  expect(clip.pw!.params).toMatchObject({ x: 0.58, w: 0.04 });
  point('pointerdown', 0.3, 0.25);
  point('pointerup', 0.3, 0.25);
  expect(clip.pw!.params).toMatchObject({ mouth: 0.25, x: 0.3, w: 0.04 });
  expect(undone()).toMatchObject({ x: 0.58 });
});

test('a missing plugin changes nothing', async () => {
  await open([], { a: 1 });
  clip.pw!.plugin = 'pl.gone';
  await show('pwidget', clip);
  expect(find('#propContent').textContent).toContain('pl.gone 1.0.0 (widget: test), which is not on this');
  expect(clip.pw!.params).toEqual({ a: 1 });
  clip.pw!.plugin = 'pl.x';
  Plugins.list[0].wlaczony = false;
  await show('pwidget', clip);
  expect(find('#propContent').textContent).toContain('pl.x 1.0.0 (widget: test). The plugin is on this');
});
