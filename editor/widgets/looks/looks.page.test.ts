/*
 * Exercises the looks of widgets in a real browser page: how changes by hand become looks, how
 * looks are applied and removed, how old records are taken over, and what the tiles show. All
 * tests share one page, one project and one settings store, so the stored looks are cleared and
 * the clips renewed before each of them. Changes go through S.edit, where the watcher started by
 * Widgets.rememberLooks notices them. Results are read back from the stored list, from the clip
 * itself or from the pixels of a tile.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { all, control, drawn, find, newClips, openPanel, show, texts } from '../../../tests/page/panel';
import { settings } from '../../base/settings/settings';
import { I18N, setLang } from '../../i18n/i18n';
import pane from '../../library/widgets-pane.html?raw';
import { S } from '../../model/s';
import { add as addWidget } from '../core/insert';
import { KINDS, register } from '../core/kinds';
import { box } from '../core/painting';
import { _txt } from '../core/parts';
import type { WidgetClip, WidgetKind } from '../core/types';
import { setSource } from '../lens/pick';
import { Widgets } from '../widgets';
import { applyLook } from './apply';
import { customLooks, removeLook } from './store';

beforeAll(() => {
  openPanel();
  document.body.insertAdjacentHTML('beforeend', pane);
  Widgets.init();
  Widgets.rememberLooks();
});
beforeEach(async () => {
  // customLooks reads this key afresh on each call, so looks left by one test would be counted in
  // the next.
  settings.removeItem('zx-widget-custom-styles');
  await newClips();
});

const add = (kind: string): WidgetClip => addWidget(kind)!;

/** As the record stands in the project now. */
const textOf = ({ id }: WidgetClip) => (S.findClip(id)!.clip as WidgetClip).text;

/**
 * The first object goes onto the text record, the second onto its widget settings, both in one
 * undo step. The record is looked up by id because after S.undo the clip held by a test may no
 * longer be the one in the project.
 */
function edit(clip: WidgetClip, change: object, settings: object = {}): void {
  const text = textOf(clip);
  S.edit(() => {
    Object.assign(text, change);
    Object.assign(text.widget, settings);
  });
}

/**
 * Newest first, like the list itself, so one comparison checks both the number of looks and their
 * order.
 */
const sizes = (): unknown[] => customLooks().map(({ style }) => style.size);

test('each series of changes to a widget makes one look, which follows the hand', () => {
  const [stopwatch, bar] = [add('stopwatch'), add('progress')];
  S.select([stopwatch.id]);
  // Ten changes under one selection are one series: the running look is rewritten under its own
  // id, so only the last size, 100, is left.
  for (let size = 91; size <= 100; size++) edit(stopwatch, { size });
  expect(sizes()).toEqual([100]);
  expect(textOf(stopwatch)._styleId).toBe(customLooks()[0].id);
  // Undo doesn't end the series. The next change still replaces the running look, hence [50] and
  // not [50, 100].
  S.undo();
  edit(stopwatch, { size: 50 });
  expect(sizes()).toEqual([50]);
  // Selecting another clip and coming back does end the series, so the new format makes a second
  // look in front of the first.
  S.select([bar.id]);
  S.select([stopwatch.id]);
  edit(stopwatch, {}, { format: 'mm:ss' });
  expect(customLooks().map(({ widget }) => widget.format)).toEqual(['mm:ss', 'hh:mm:ss']);
});

test('what gives a widget no new look makes none', () => {
  const [clip, twin] = [add('progress'), add('progress')];
  S.select([clip.id]);
  // Position, times and label belong to the clip and are no part of the signature of a look.
  edit(clip, { x: 0.5 }, { startAt: 2, stopAt: 3, label: 'Lap 1' });
  // Back at the look of new ones, though the record has lost a field on the way.
  edit(clip, {}, { glow: undefined });
  expect(sizes()).toEqual([]);
  edit(clip, { size: 50 });
  // The look of size 50 outlives the step to 70. The twin then arrives at that known look, so it
  // adds no entry and gets no id.
  edit(clip, { size: 70 });
  S.select([twin.id]);
  edit(twin, { size: 50 });
  expect(sizes()).toEqual([50]);
  expect(twin.text._styleId).toBeUndefined();
});

test('only the last sixteen looks stay, and damaged ones are left out', () => {
  const clip = add('stopwatch');
  for (let size = 1; size <= 17; size++) {
    // Dropping the selection each time ends the series, so 17 sizes make 17 looks. The list keeps
    // 16 of them, from 17 down to 2, and size 1 falls off the end.
    S.select([]);
    S.select([clip.id]);
    edit(clip, { size });
  }
  expect([sizes().length, sizes()[0], sizes()[15]]).toEqual([16, 17, 2]);
  // The first entry is no record and w1 has no widget settings, so both fail the check of shape.
  // The shape of w2 is right, so it stays in the list, but its kind is unknown and it gets no
  // tile.
  const stored = [
    null,
    { id: 'w1', kind: 'stopwatch', style: {} },
    { id: 'w2', kind: 'gone', style: {}, widget: {} },
  ];
  settings.setItem('zx-widget-custom-styles', JSON.stringify(stored));
  expect(customLooks().map(({ id }) => id)).toEqual(['w2']);
  Widgets.renderList();
  expect(all('#widgetList [data-look="w2"]')).toEqual([]);
});

test('the spot of a magnifier, the type of a chart and a bar in another frame are no looks', async () => {
  add('chapters');
  S.edit(() => Widgets.turnFrame('9:16'));
  setSource(add('lens').id, { x: 250, y: 260, w: 100, h: 80 });
  add('chartRace');
  await drawn();
  await userEvent.selectOptions(control<HTMLSelectElement>('Chart type'), 'chartTour');
  expect(customLooks()).toEqual([]);
});

test('a bar of chapters runs across the frame in its first look, and is as long as one of the user’s says', () => {
  const clip = add('chapters');
  const { len } = clip.text.widget;
  // Null stands for the look of new widgets and has to bring back the length the bar had when it
  // was added.
  const lengthIn = (own: number | null): unknown => {
    const look = own && { id: 'mine', kind: 'chapters', style: {}, widget: { len: own } };
    applyLook([clip], 'chapters', look || null);
    return clip.text.widget.len;
  };
  expect([lengthIn(12), lengthIn(null)]).toEqual([12, len]);
});

test('a look changes all selected widgets of its kind, and nothing that belongs to a clip', () => {
  const clips = [add('speedo'), add('speedo'), add('stopwatch')];
  const read = { mediaId: 'film', keys: [] };
  // The reading and the label must survive a look. The setting "old" is in neither the look nor
  // the defaults, so it must go.
  Object.assign(clips[0].text.widget, { read, label: 'Lap 1', old: true });
  // The copy and the undo count are taken before the look is applied. They show later that the
  // stopwatch is untouched, that two restyled clips cost one undo step, and that an applied look
  // isn't stored again as a change by hand.
  const [before, steps] = [structuredClone(clips[2]), S._undo.length];
  const look = {
    id: 'mine',
    kind: 'speedo',
    style: { color: '#ff0000' },
    widget: { style: 'neon', face: '#000000' },
  };
  expect(applyLook(clips, 'speedo', look)).toBe(2);
  expect(clips[0].text).toMatchObject({
    color: '#ff0000',
    _styleId: 'mine',
    widget: { kind: 'speedo', style: 'neon', read, label: 'Lap 1' },
  });
  expect(clips[0].text.widget).not.toHaveProperty('old');
  expect([clips[2], S._undo.length, customLooks()]).toEqual([before, steps + 1, []]);
  applyLook(clips, 'speedo', null);
  expect([clips[1].text.widget.style, clips[1].text._styleId]).toEqual(['sport', undefined]);
});

test('the dial of a look still shows the highest speed that was read', () => {
  const clip = add('speedo');
  const read = { mediaId: 'film', x: 0, y: 0, w: 1, h: 1, keys: [], segs: [], dirty: [] };
  Object.assign(clip.text.widget, {
    read: { ...read, stats: { n: 20, ok: 20, max: 250 } },
    autoMaxBase: 120,
  });
  // The highest reading is 250, so a look that asks for 240 ends at 280, while 400 is enough and
  // stays. The array below is evaluated from left to right, so autoMaxBase is read after both
  // looks.
  const max = (look: number): unknown => {
    applyLook([clip], 'speedo', { id: 'w1', kind: 'speedo', style: {}, widget: { max: look } });
    return clip.text.widget.max;
  };
  expect([max(240), max(400), clip.text.widget.autoMaxBase]).toEqual([280, 400, undefined]);
});

test('a widget that grows stays inside the frame', () => {
  const clip = add('progress');
  const look = { id: 'wide', kind: 'progress', style: {}, widget: { style: 'barH', len: 12 } };
  applyLook([clip], 'progress', look);
  // Zero in x is the middle of a frame 1920 px wide: (1 + 0) * 960 = 960. Taking off half the
  // width of the box gives its left edge, which must not be negative.
  const left = (1 + clip.text.x) * 960 - box(clip.text).w / 2;
  expect(left).toBeCloseTo(43);
});

test('the panel begins with the looks of the kind; a click gives one, the right button removes it', async () => {
  settings.setItem(
    'zx-widget-custom-styles',
    JSON.stringify([
      { id: 'w1', kind: 'stopwatch', style: { size: 50 }, widget: {} },
      { id: 'w2', kind: 'progress', style: {}, widget: {} },
    ]),
  );
  const clip = add('stopwatch');
  await show('text', clip);
  const tiles = (): HTMLElement[] => all('#propContent .widget-tile');
  const active = (): boolean[] => tiles().map(({ classList }) => classList.contains('active'));
  // Two tiles: the default look, active because the clip has no look of its own yet, and w1. The
  // look w2 is of another kind and isn't offered here.
  expect(active()).toEqual([true, false]);
  tiles()[1].click();
  await drawn();
  expect([clip.text.size, ...active()]).toEqual([50, false, true]);
  expect(find('#toast').textContent).toBe('Your look applied');
  tiles()[1].dispatchEvent(new MouseEvent('contextmenu', { cancelable: true }));
  expect([tiles().length, customLooks().map(({ id }) => id)]).toEqual([1, ['w2']]);
});

test('what an earlier version remembered of widgets becomes looks, once', () => {
  // Only the stopwatch becomes a look, and the kind in its key wins over the one in its settings.
  // The speedo's size is that of a new one, "constructor" is a name that plain objects inherit but
  // no kind, and "gold" lacks the prefix.
  const old = {
    'widget.stopwatch': { size: 50, widget: { format: 'mm:ss', kind: 'speedo' } },
    'widget.speedo': { size: 80 },
    'widget.constructor': { size: 1 },
    gold: { size: 2 },
  };
  settings.setItem('zx-text-styles', JSON.stringify(old));
  Widgets.migrateRemembered();
  expect(customLooks()).toMatchObject([
    { kind: 'stopwatch', style: { size: 50 }, widget: { format: 'mm:ss' } },
  ]);
  // A look the user has removed must not come back when the migration is called again.
  removeLook(customLooks()[0].id);
  Widgets.migrateRemembered();
  expect(customLooks()).toEqual([]);
});

test('each tile shows its own widget, with the words of the language, and puts it into the film', async () => {
  find('#pane-widgets').style.display = 'block';
  const { stopwatch } = KINDS;
  const paint: WidgetKind['paint'] = (g, t) => void _txt(g, t, I18N.t('widget.stopwatch'), 0, 0, 40);
  register('stopwatch', { ...stopwatch, paint });
  const seen = (): string[] =>
    ['stopwatch', 'progress', 'speedo'].map((id) =>
      find<HTMLCanvasElement>(`#widgetList [data-look="${id}"] canvas`).toDataURL(),
    );
  const pictures = async (): Promise<string[]> => {
    Widgets.renderList();
    // They are drawn once they are in view, all but the last one, which lies further down.
    await expect.poll(() => new Set(seen()).size).toBe(3);
    return seen();
  };
  const english = await pictures();
  expect(texts('#widgetList h3')[0]).toBe('⏱️ Time');
  setLang('pl');
  const polish = await pictures();
  expect([polish.map((one, i) => one === english[i]), texts('#widgetList h3')[0]]).toEqual([
    [false, true, true],
    '⏱️ Czas',
  ]);
  // The registry is shared by the whole page, so the real kind goes back in.
  register('stopwatch', stopwatch);
  find('#widgetList [data-look="progress"]').click();
  expect(S.selectedClips()[0].clip.text!.widget!.kind).toBe('progress');
});
