import { beforeEach, expect, test } from 'vitest';
import { S } from './s';
import type { Clip } from './types';

const clipOf = (stored: unknown): Clip => S.sanitizeClip(stored)!;
const fresh = (): Clip => S.makeClip(null, 0, 1);

beforeEach(() => S.newProject());

test('a clip gets the types that the program expects, field by field', () => {
  const clip = clipOf({
    start: '-5',
    duration: 0,
    speed: '100',
    mediaId: 7,
    audio: { gain: '2', filters: { hum: '50' } },
    transform: null,
    effects: { hue: 'blue', sharpen: 'false', own: [1, null] },
    follow: { id: 1 },
    text: 'title',
    name: 'n'.repeat(100),
  });
  expect(clip).toMatchObject({ start: 0, duration: 0.001, speed: 16, mediaId: '7', type: 'video' });
  expect(clip.audio).toEqual({
    ...fresh().audio,
    gain: 2,
    filters: { ...fresh().audio.filters, hum: 50 },
  });
  expect(clip.transform).toEqual(fresh().transform);
  expect(clip.effects).toEqual({ ...fresh().effects, sharpen: true, own: [1, null] });
  expect([clip.follow, clip.text, clip.name!.length]).toEqual([null, null, 80]);
  expect(clip.id).not.toBe('');
  expect([clipOf({ speed: '<b>' }).speed, clipOf({ speed: 0 }).speed, clipOf({}).type]).toEqual([
    1,
    1,
    'text',
  ]);
  expect(['pw', { widget: 'a', params: 5 }].map((pw) => clipOf({ type: 'pwidget', pw }).pw)).toEqual([
    { params: {} },
    { widget: 'a', params: {} },
  ]);
  const at = [0, 1, 0, 0, 1, 0, 0];
  const places = [
    { by: 'a', of: [5, '9 '], at: [[2, 'x'], at, at.with(0, null as never)] },
    { by: 'b', at: [null] },
    5,
  ];
  expect(clipOf({ _hides: places })._hides).toEqual([{ by: 'a', of: ['9 '], isRound: false, at: [at] }]);
  expect([S.sanitizeClip(null), S.sanitizeClip([]), S.sanitizeClip('clip')]).toEqual([null, null, null]);
});

test('what the program writes comes back unchanged', () => {
  const inner: Clip = { ...fresh(), kf: { x: [{ t: 0, v: 1, e: 'hold' }] } };
  const clip = { ...fresh(), children: [inner], pw: { klucz: 'a', list: [{ b: 1 }] } as never, name: 'Trip' };
  expect(JSON.stringify(clipOf(clip))).toBe(JSON.stringify(clip));
  S.project.tracks[1].clips.push(clip);
  const text = JSON.stringify(S.project);
  expect(JSON.stringify(S.sanitizeProject(JSON.parse(text)))).toBe(text);
});

test('keyframes and children of any shape can be drawn', () => {
  const clip = clipOf({
    kf: {
      x: 'ab',
      y: [{ t: '1', v: 2 }, null, { t: null, v: 3 }],
      scale: [{ t: 2, v: 1, e: 'bounce' }, { t: 1, v: 0, e: 'in' }, 5],
    },
    children: [null, 3, { speed: 'x', children: {} }],
  });
  expect(clip.kf).toEqual({
    scale: [
      { t: 1, v: 0, e: 'in' },
      { t: 2, v: 1 },
    ],
  });
  expect(clip.children).toMatchObject([{ speed: 1, children: null }]);
  expect(clipOf({ children: { length: 1 } }).children).toBeNull();
});

test('no key of a file reaches what all records share', () => {
  const bad = '{"__proto__": {"bad": 1}, "constructor": {"prototype": {"bad": 1}}, "ok": 1}';
  const text = `{"id": {"toString": 1}, "duration": {"valueOf": 1}, "transform": ${bad},
    "shape": {"deep": [${bad}]}, "children": [${bad}], "__proto__": {"bad": 1}}`;
  const clip = clipOf(JSON.parse(text));
  expect(JSON.stringify(clip)).not.toMatch(/bad|__proto__|constructor|prototype/);
  expect((clip as { bad?: number }).bad).toBeUndefined();
  expect([clip.shape, clip.duration]).toEqual([{ deep: [{ ok: 1 }] }, 1]);
});

test('a project keeps its own fields; its tracks are mended or left out', () => {
  const project = S.sanitizeProject({
    fps: 'fast',
    luts: 'none',
    author: 'me',
    tracks: [
      5,
      { type: 'widgets', name: 3, clips: {} },
      { id: 'a', type: 'text', clips: [{ id: 'c' }, 1, { id: 'c' }] },
    ],
  });
  expect(project).toMatchObject({ name: '', ratio: '16:9', fps: 30, luts: [], author: 'me' });
  expect(project.tracks).toMatchObject([
    { type: 'video', name: '3', clips: [], locked: false },
    { id: 'a', type: 'text', clips: [{ id: 'c', type: 'text' }, {}] },
  ]);
  expect(project.tracks[1].clips[1].id).not.toBe('c');
  expect(project.tracks[0].id).not.toBe('');
  const rates = [1e-9, 1e9, 12.5].map((fps) => S.sanitizeProject({ fps }).fps);
  expect(rates).toEqual([30, 30, 12.5]);
});
