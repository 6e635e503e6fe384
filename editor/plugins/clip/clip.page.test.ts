import { beforeEach, expect, test, vi } from 'vitest';
import { film } from '../../../tests/films/film';
import { widgetClip } from '../../../tests/plugins/clip';
import { fields, layer, param } from '../../../tests/plugins/widget';
import { _maskGeom } from '../../canvas/masks/geometry';
import { ColorGrade } from '../../image/grading/color-grade';
import { bake } from '../../image/grading/cube-file';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { _activeAV } from '../../playback/active';
import { Playback } from '../../playback/playback';
import { Preview } from '../../preview/preview';
import { rasters } from '../../text/raster-cache';
import { Shapes } from '../../text/shapes/shapes';
import { TextClips } from '../../text/text-clips';
import { Timeline } from '../../timeline/timeline';
import { _splitClipAt } from '../../timeline/cutting/cut';
import { removeGaps } from '../../timeline/cutting/gaps';
import { Plugins } from '../plugins';
import { clipBox } from './box';
import { block, markers, removeMarker } from './marks';
import { PWidget } from '../pwidget';
import { mediaIds, replaceMedia, slotChildren } from './media';
import { thumbnail } from './thumbnail';
import { toCompound } from './to-compound';

vi.mock('../../base/bridge', () => ({ zx: {} }));

Shapes.init();
TextClips.init();
PWidget.init();

const square = (id: string, colour: string, transform = {}) =>
  layer(id, 'shape', {
    clip: { type: 'shape', shape: { kind: 'rect', w: 100, h: 100, fill: 'solid', c1: colour }, transform },
  });

beforeEach(() => {
  document.body.innerHTML = '<p id="toast"></p>';
  film('text', 'video');
  const canvas = Object.assign(document.createElement('canvas'), { width: 192, height: 108 });
  Preview.canvas = canvas;
  Preview.ctx = canvas.getContext('2d', { alpha: false })!;
  Playback.playing = false;
});

/** The preview's pixel at a place in project pixels, as "r g b". */
function colourAt(x: number, y: number, time = 1): string {
  Preview.renderFrame(time, { getFrame: () => null });
  return [...Preview.ctx.getImageData(x / 10, y / 10, 1, 1).data.subarray(0, 3)].join(' ');
}

test('a widget is one picture: where its layers overlap, a faded one shows no seam', () => {
  const layers = [square('a', '#ffffff'), square('b', '#ffffff', { scale: 0.5 })];
  const clip = widgetClip({ layers }, {}, {});
  clip.transform.opacity = 0.5;
  const [inner, outer, beside] = [colourAt(960, 540), colourAt(960, 100), colourAt(100, 540)];
  expect([inner === outer, beside]).toEqual([true, '0 0 0']);
  expect(Number(inner.split(' ')[0])).toBeCloseTo(128, -1);
});

test('a layer blends with those of its widget, not with the film below', () => {
  const { clip: below } = square('below', '#0000ff');
  S.project.tracks[1].clips = [{ ...S.makeClip(null, 0, 10), ...below }];
  const red = square('a', '#ff0000');
  widgetClip({ layers: [red] });
  expect(colourAt(960, 540)).toBe('255 0 0');
  widgetClip({ layers: [{ ...red, clip: { ...red.clip, blend: 'multiply' } }] });
  expect(colourAt(960, 540)).toBe('255 0 0');
});

test('a panel that stood still changes at once when it must', () => {
  const bindings = [
    { layer: 'a', to: 'shape.c1', from: 'param.c1' },
    { layer: 'a', to: 'transform.x', from: 'param.x' },
  ];
  const params = [param('c1', 'color', { default: '#ff0000' }), param('x', 'number', { default: 0 })];
  const clip = widgetClip({ params, layers: [square('a', '#ffffff', { scale: 0.1 })], bindings });
  const red = [1, 1.1, 1.2].map((time) => colourAt(960, 540, time));
  clip.pw!.params.c1 = '#00ff00';
  const green = colourAt(960, 540, 1.3);
  clip.pw!.params.x = 480;
  const moved = [colourAt(960, 540, 1.4), colourAt(1440, 540, 1.5)];
  clip.transform.x = -480;
  expect([...red, green, ...moved, colourAt(960, 540, 1.6)]).toEqual([
    ...Array(3).fill('255 0 0'),
    '0 255 0',
    '0 0 0',
    '0 255 0',
    '0 255 0',
  ]);
});

test('a missing plugin leaves a placard and the settings as they were', () => {
  const clip = widgetClip({}, { mine: { mediaId: 'image' } });
  clip.pw!.plugin = 'pl.gone';
  const before = JSON.stringify(clip.pw);
  expect(colourAt(960, 480)).not.toBe('0 0 0');
  expect([PWidget.name(clip), slotChildren(clip), mediaIds(clip)]).toEqual(['test', [], ['image']]);
  expect(JSON.stringify(clip.pw)).toBe(before);
  S.project.ratio = '9:16';
  const { w, h } = clipBox(clip, 1, Preview.ctx);
  expect([w, h]).toEqual([585, 123.75]);
});

test('a widget that holds up the preview is left out of it until its settings change, but not of a film', () => {
  const clip = widgetClip({ layers: [square('a', '#ff0000')], params: [param('n', 'number')] }, { n: 1 });
  const isSeen = () => colourAt(960, 540) === '255 0 0';
  let [now, step] = [performance.now(), 300];
  const clock = vi.spyOn(performance, 'now').mockImplementation(() => (now += step));
  expect(isSeen()).toBe(true);
  for (let i = 0; i < 3; i++) isSeen();
  step = 0;
  expect([isSeen(), block.fault(clip)]).toEqual([false, 'logic']);
  const isExporting = vi.spyOn(S, 'isExporting').mockReturnValue(true);
  expect(isSeen()).toBe(true);
  isExporting.mockRestore();
  expect(isSeen()).toBe(false);
  clip.pw!.params.n = 2;
  // A slider may still be moving.
  expect(isSeen()).toBe(false);
  now += 1000;
  expect([isSeen(), isSeen(), block.fault(clip)]).toEqual([true, true, null]);
  clock.mockRestore();
});

test('the selection box lies around what is seen, also of a turned and mirrored widget', () => {
  const clip = widgetClip({ layers: [square('a', '#ff0000', { x: 480, scale: 0.1 })] });
  const box = () => {
    const { cx, cy, w, h, rot } = clipBox(clip, 1, Preview.ctx);
    return [cx, cy, w, h, rot].map(Math.round);
  };
  expect(box()).toEqual([1440, 540, 108, 108, 0]);
  Object.assign(clip.transform, { rotation: 90, scale: 0.5 });
  expect(box()).toEqual([960, 780, 54, 54, 90]);
  Object.assign(clip.transform, { rotation: 0, scale: 1, flipH: true });
  expect(box()).toEqual([480, 540, 108, 108, 0]);
  expect(colourAt(480, 540)).toBe('255 0 0');
  clip.transform.scale = 0.01;
  expect(box().slice(2, 4)).toEqual([8, 8]);
});

test('the particles of a burst share one picture, also while the selection box is measured', () => {
  const burst = { ...square('a', '#ff0000'), behaviors: [{ type: 'particles' as const }] };
  const clip = widgetClip({ layers: [burst] });
  rasters.clear();
  colourAt(960, 540);
  clipBox(clip, 1, Preview.ctx);
  expect(rasters.size).toBe(1);
});

test('the mask of a widget lies in the frame where it is edited', () => {
  const clip = widgetClip({ canvas: [800, 450], layers: [square('a', '#ff0000')] });
  Object.assign(clip.transform, { scale: 0.5, rotation: 90 });
  Object.assign(clip.mask, { type: 'rect', cx: 0.5, cy: 0.25, w: 0.2, h: 0.2, feather: 0 });
  const { e, f } = _maskGeom(clip, 1)!.shape;
  expect([e, f].map(Math.round)).toEqual([1095, 540]);
  expect([colourAt(e, f), colourAt(960, f)]).toEqual(['255 0 0', '0 0 0']);
});

test('the film in a widget is a hidden clip, and goes on after a cut', () => {
  const def = {
    params: [param('film', 'media', { default: null }), param('hit', 'events')],
    layers: [layer('f', 'video', { slot: 'film' })],
  };
  const clip = widgetClip(def, { film: { mediaId: 'video', in: 3 }, hit: [2, 6] });
  const child = () => slotChildren(clip)[0];
  expect(child()).toMatchObject({
    id: `${clip.id}~f`,
    mediaId: 'video',
    start: 0,
    duration: 10,
    in: 3,
    volume: 0,
  });
  expect(_activeAV(1).map(({ clip: { id } }) => id)).toEqual([clip.id, `${clip.id}~f`]);
  const right = _splitClipAt(clip, S.project.tracks[0], 4);
  expect(slotChildren(right)[0]).toMatchObject({ start: 4, duration: 6, in: 7 });
  expect([markers(clip).map(({ t }) => t), right.pw!.params.hit]).toEqual([
    [2, 6],
    [-2, 2],
  ]);
  expect(replaceMedia(clip, 'video', 'new')).toBe(1);
  expect([child().mediaId, slotChildren(right)[0].mediaId]).toEqual(['new', 'video']);
});

test('a film in a widget begins with its layer, also in the second piece of a cut widget', () => {
  const def = {
    params: [param('film', 'media', { default: null })],
    layers: [layer('f', 'video', { slot: 'film', clip: { type: 'video', start: 3, duration: 2 } })],
    time: { dur: 10, in: 0, out: 0, mode: 'hold' as const },
  };
  const clip = widgetClip(def, { film: { mediaId: 'video', in: 1 } });
  const child = (of = clip) => slotChildren(of)[0];
  expect(child()).toMatchObject({ start: 3, duration: 7, in: 1 });
  const right = _splitClipAt(clip, S.project.tracks[0], 4);
  expect([child(), child(right)]).toMatchObject([
    { start: 3, duration: 1, in: 1 },
    { start: 4, duration: 6, in: 2 },
  ]);
});

test('a widget that is as long as the film gets shorter when a gap closes, and its events come earlier', () => {
  const clip = widgetClip({ fitDuration: 'video', params: [param('hit', 'events')] }, { hit: [2, 6] });
  S.project.tracks[1].clips = [0, 5].map((start) => S.makeClip(S.mediaById('video')!, start, 4));
  removeGaps();
  expect([clip.duration, markers(clip).map(({ t }) => t)]).toEqual([9, [2, 5]]);
});

test('taking out a mark takes out its own moment, whatever the order of the stored ones', () => {
  const clip = widgetClip(
    { params: [param('hit', 'events'), param('rows', 'list', { fields: fields('at moment') })] },
    {
      hit: [5, 10, 3],
      rows: [{ at: 4 }],
    },
  );
  const [first, , , item] = markers(clip);
  removeMarker(clip, first);
  removeMarker(clip, item);
  expect(clip.pw!.params).toEqual({ hit: [5, 10], rows: [{ at: null }] });
  S.undo();
  expect(S.project.tracks[0].clips[0].pw!.params).toMatchObject({ rows: [{ at: 4 }] });
});

test('pictures of the library are drawn as soon as they are loaded', async () => {
  const surface = Object.assign(document.createElement('canvas'), { width: 16, height: 9 });
  surface.getContext('2d')!.fillStyle = '#00ff00';
  surface.getContext('2d')!.fillRect(0, 0, 16, 9);
  const picture = { id: 'green', type: 'image', url: surface.toDataURL(), width: 16, height: 9 } as MediaItem;
  S.media.push(picture);
  widgetClip(
    { params: [param('pic', 'image', { default: '' })], layers: [layer('p', 'image', { slot: 'pic' })] },
    { pic: { mediaId: 'green' } },
  );
  await PWidget.preloadMedia();
  expect(colourAt(960, 540)).toBe('0 255 0');
});

test('a widget becomes ordinary clips that look the same, in a film of other proportions too', () => {
  Timeline.els ??= {} as never;
  const clip = widgetClip({
    layers: [
      square('a', '#ff0000', { x: 400, y: 200, scale: 0.5 }),
      layer('t', 'text', { clip: { type: 'text', text: { content: '▮', size: 60, y: 0.7 } } }),
    ],
  });
  S.project.ratio = '9:16';
  Object.assign(Preview.canvas, { width: 108, height: 192 });
  clip.transform.rotation = 10;
  const picture = () => {
    Preview.renderFrame(1, { getFrame: () => null });
    return Preview.ctx.getImageData(0, 0, 108, 192).data;
  };
  const before = picture();
  toCompound({ clip, track: S.project.tracks[0] });
  const compound = S.project.tracks.flatMap(({ clips }) => clips)[0];
  expect([compound.type, compound.id, compound.pw, compound.children!.length]).toEqual([
    'compound',
    clip.id,
    undefined,
    2,
  ]);
  expect(compound.children![1].text!.size).toBeCloseTo(33.75, 4);
  const after = picture();
  const off = before.reduce((sum, value, i) => sum + Math.abs(value - after[i]), 0) / before.length;
  expect(off).toBeLessThan(0.5);
});

test('a tile shows what is seen of the widget, with some room around it', () => {
  widgetClip({ layers: [square('a', '#ff0000', { x: 480, scale: 0.1 })] });
  const g = Object.assign(document.createElement('canvas'), { width: 168, height: 96 }).getContext('2d')!;
  const [plugin] = Plugins.list;
  thumbnail(g, plugin, plugin.widgets.test, 168, 96);
  const alpha = (x: number, y: number) => g.getImageData(x, y, 1, 1).data[3];
  expect([alpha(84, 48), alpha(84, 5), alpha(84, 1), alpha(30, 48)]).toEqual([255, 255, 0, 0]);
});

test('a widget has the colours of its look, also while curves are off', () => {
  ColorGrade.init();
  const negative = bake((colour) => colour.map((level) => 1 - level) as typeof colour, 2);
  const clip = widgetClip({ layers: [square('a', '#ff0000')] });
  clip.grade.lutId = ColorGrade.addLut(negative);
  expect(colourAt(960, 540)).toBe('0 255 255');
});
