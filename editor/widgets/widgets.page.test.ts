import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { control, drawn, find, newClips, openPanel, press, texts, type } from '../../tests/page/panel';
import { zx } from '../base/bridge';
import { ZX_LOCALES } from '../i18n/locales';
import { S } from '../model/s';
import type { Clip, TextData } from '../model/types';
import { Playback } from '../playback/playback';
import { box, draw } from '../text/painting/clip';
import { TextClips } from '../text/text-clips';
import { add as addWidget } from './core/insert';
import { defaults, KINDS, register } from './core/kinds';
import { box as widgetBox, paint } from './core/painting';
import { pictureRow } from './core/pictures/row';
import { configOnly, makeTextData } from './core/record';
import type { CustomLook, WidgetClip, WidgetKind } from './core/types';
import { Widgets } from './widgets';

beforeAll(() => {
  openPanel();
  TextClips.init();
  Widgets.init();
  Object.assign(ZX_LOCALES.en, { 'widget.board': 'Board' });
});
beforeEach(newClips);

const add = (id: string, playhead: number): WidgetClip => {
  S.playhead = playhead;
  return addWidget(id)!;
};
const board = (more: Partial<WidgetKind>): void =>
  register('board', {
    ...KINDS.stopwatch,
    defaults: () => ({ rows: 3, title: '' }),
    box: () => ({ w: 400, h: 120 }),
    ...more,
  });

test('a new widget lasts as long as the film under it, in the corner of its kind', () => {
  Object.assign(S.project.tracks[1].clips[0], { start: 5, duration: 35 });
  const lengths = [12, 39.5, 60].map((playhead) => add('stopwatch', playhead).duration);
  expect(lengths).toEqual([28, 10, 10]);
  expect([S._undo.length, find('#toast').textContent]).toEqual([3, 'Widget “Stopwatch” added']);
  // The film inside a trimmed compound clip isn't seen to its end.
  const child = { ...S.makeClip(S.mediaById('film')!, 0, 100) };
  S.project.tracks[1].clips = [{ ...S.makeClip(null, 100, 20), type: 'compound', children: [child] }];
  expect(add('stopwatch', 105).duration).toBe(15);

  board({ dur: 5 });
  const { text, duration } = add('board', 12);
  expect(duration).toBe(5);
  expect([text.x, text.y]).toEqual([expect.closeTo(0.746875), expect.closeTo(-437 / 540)]);
  board({ place: 'c' });
  expect(add('board', 12).text).toMatchObject({ x: 0, y: 0 });
  expect(addWidget('constructor')).toBeNull();
});

test('a kind that fails to fill its new widget leaves it as it is', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  board({
    onAdd({ text }) {
      text.widget.title = 'Results';
      throw new Error('no teams');
    },
  });
  const clip = add('board', 0);
  expect(S.selectedClips()[0].clip).toBe(clip);
  expect(clip.text.widget).toEqual({ kind: 'board', rows: 3, title: 'Results' });
  S.undo();
  expect(S.findClip(clip.id)).toBeNull();
  warn.mockRestore();
});

test('a look is given to new widgets of its own kind only, and holds nothing of a single clip', () => {
  board({ perClip: ['title'] });
  const look: CustomLook = { id: 'mine', kind: 'board', style: { color: '#ff0000' }, widget: { rows: 5 } };
  expect(makeTextData('board', look)).toMatchObject({
    color: '#ff0000',
    _styleId: 'mine',
    widget: { kind: 'board', rows: 5, title: '' },
  });
  const plain = makeTextData('stopwatch', look);
  expect(plain).toMatchObject({ content: 'Stopwatch', color: '#ffffff', _preset: 'widget.stopwatch' });
  expect(plain).not.toHaveProperty('_styleId');
  const settings = { ...defaults('board'), rows: 4, startAt: 2, read: {} };
  expect(configOnly(settings)).toEqual({ rows: 4 });
});

test('a stopwatch is drawn as a title of its time, once', () => {
  const paintText = vi.spyOn(TextClips, 'paint');
  const g = document.createElement('canvas').getContext('2d')!;
  const clip = add('stopwatch', 0);
  Object.assign(clip.text.widget, { label: ' Lap ', labelPos: 'above' });
  for (const options of [{}, { tl: 3, clip }]) paint(g, clip.text, options);
  expect(paintText.mock.calls.map(([, { content }]) => content)).toEqual(['Lap\n00:12:34', 'Lap\n00:00:03']);
  expect(widgetBox(clip.text).h).toBeCloseTo(2 * 84 * 1.2 + 20);
  paintText.mockRestore();
});

test('a picture is chosen from the library or the disk, and nothing else is', async () => {
  const [film, picture] = S.media;
  Object.assign(film, { path: '/film.mp4' });
  Object.assign(picture, { path: '/cat.png' });
  board({
    props: (box, _clip, w) =>
      void pictureRow(
        box,
        'Front',
        () => (w.front as string | null) ?? null,
        (id) => (w.front = id),
      ),
  });
  const { text } = add('board', 0);
  await drawn();
  const list = control<HTMLSelectElement>('Front');
  expect([...list.options].map(({ textContent }) => textContent)).toEqual(['— no image —', 'picture.mp4']);
  expect(control('Remove the image from the widget: Front').hidden).toBe(true);
  const openMedia = vi.spyOn(zx, 'openMedia').mockResolvedValueOnce(['/film.mp4']);
  control('Choose an image from disk (it also goes to the library): Front').click();
  await expect.poll(() => find('#toast').textContent).toBe('Choose an image file (PNG, JPG, WEBP)');
  openMedia.mockResolvedValueOnce(['/cat.png']);
  control('Choose an image from disk (it also goes to the library): Front').click();
  await expect.poll(() => text.widget.front).toBe('picture');
  await drawn();
  control('Remove the image from the widget: Front').click();
  expect([text.widget.front, S._undo.length]).toEqual([null, 3]);
});

test('start and stop are set at the playhead, for the shown stopwatch alone', async () => {
  const clips = [10, 0].map((at) => add('stopwatch', at));
  const settings = (): unknown[] => clips.map(({ text }) => [text.widget.startAt, text.widget.stopAt]);
  S.select(clips.map(({ id }: Clip) => id).toReversed());
  await drawn();
  const pressAt = (playhead: number, button: string): void => {
    S.playhead = playhead;
    press(button);
  };
  pressAt(2.5, '⏸ Stop here');
  expect(settings()).toEqual([
    [0, null],
    [0, 2.5],
  ]);
  expect(texts('#propContent p.num')).toEqual(['start: 0:00.0 · stop: 0:02.5']);
  pressAt(3, '⏵ Start here');
  const steps = S._undo.length;
  pressAt(1, '⏸ Stop here');
  expect([settings()[1], S._undo.length]).toEqual([[3, null], steps]);
  expect(find('#toast').textContent).toBe('The stop must come after the stopwatch start.');

  // Enter leaves the line, so that Ctrl+Z is the film's again, also when the panel is built anew.
  await type(control('Label'), 'Lap{Enter}');
  await drawn();
  expect(document.activeElement).toBe(document.body);
  expect(clips.map(({ text }) => text.widget.label)).toEqual(['Lap', 'Lap']);
  expect([S._undo.length, Playback.playing]).toEqual([steps + 1, false]);
});

test('a widget whose record lacks or spoils fields is drawn and can be grasped', () => {
  const spoilt = { face: '?', rim: '?', ringColor: '?', handle: true, handleColor: '?' };
  const [width, height] = [960, 540];
  const seen = Object.keys(KINDS).filter((kind) => {
    const text = { widget: { ...defaults(kind), ...spoilt } } as unknown as TextData;
    const clip = { ...S.makeClip(null, 0, 5), type: 'text' as const, text };
    const g = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!;
    draw(g, clip, width, height, 1, clip.transform);
    const { w, h } = box(clip, 1, width, height, g)!;
    return w > 0 && h > 0 && g.getImageData(0, 0, width, height).data.some(Boolean);
  });
  expect(seen).toEqual(Object.keys(KINDS));
});

test.each([
  ['trip', ','],
  ['stopwatch', '.'],
])('a new %s offers its own decimal separator first', async (kind, own) => {
  add(kind, 60).text.widget.format = 'mm:ss.cc';
  await drawn();
  expect(control<HTMLSelectElement>('Decimal separator').options[0].value).toBe(own);
});

test('the figures of a trip tell where the speedometer is', async () => {
  add('speedo', 80).text.widget.source = 'manual';
  add('trip', 60);
  await drawn();
  expect(texts('#propContent p.num')[0]).toContain('Lay the card over the speedometer');
});

test('the longest title of a trip stays on its card', () => {
  const { text } = add('trip', 0);
  Object.assign(text, { shadow: false, uppercase: false });
  text.widget.title = 'W'.repeat(30);
  const [width, height] = [1600, 600];
  const g = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!;
  g.translate(width / 2, height / 2);
  paint(g, text);
  const right = Math.ceil((width + widgetBox(text).w) / 2);
  expect(g.getImageData(right, 0, width - right, height).data.some(Boolean)).toBe(false);
});
