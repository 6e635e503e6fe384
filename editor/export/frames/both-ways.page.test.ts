// Films that fill the frame get round the drawing, and what lies over them is drawn only when it changes. Whatever a clip
// can have, the film must look as if all had been drawn.
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type Row, twoWays } from '../../../tests/page/both-ways';
import { Bg } from '../../image/backgrounds/bg';
import { BgRemove } from '../../image/cut-out/bg-remove';
import { ColorGrade } from '../../image/grading/color-grade';
import { bake } from '../../image/grading/cube-file';
import { Chroma } from '../../image/keying/chroma';
import { ImgBg } from '../../image/keying/img-bg';
import { KF } from '../../model/keyframes';
import { MASK_FIELD } from '../../model/prop-access';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { VIGNETTES } from '../../panels/tabs/picture/light';
import { MASKS } from '../../panels/tabs/picture/mask';
import { ANIM_TYPES } from '../../preview/animations/lists';
import { Effects } from '../../preview/effects/effects';
import { stages } from '../../preview/kinds';
import { Transitions } from '../../preview/transitions/transitions';
import { Frames } from '../../text/frames/frames';
import { presets } from '../../text/presets/presets';
import { BG_SHAPE_ICO, LIGHT_ICO, REVEAL_ICO } from '../../text/record';
import { Shapes } from '../../text/shapes/shapes';
import { TextClips } from '../../text/text-clips';
import type { TextPreset } from '../../text/types';
import { makeTextData } from '../../widgets/core/record';
import { LIST } from '../../widgets/list';
import { Widgets } from '../../widgets/widgets';

vi.mock('../../base/bridge', () => ({ zx: {} }));

let ways: Awaited<ReturnType<typeof twoWays>>;
beforeAll(async () => {
  for (const { init } of [Bg, BgRemove, Chroma, ColorGrade, Effects, ImgBg, Shapes, TextClips, Widgets])
    init();
  // Finding people would take seconds.
  vi.spyOn(stages.people, 'change').mockImplementation((_, { sw, sh }) =>
    Object.assign(document.createElement('canvas'), { width: sw, height: sh }),
  );
  ways = await twoWays();
});
afterAll(() => ways.end());

beforeEach(() => {
  ways.newProject();
  const negative = bake((colour) => colour.map((level) => 1 - level) as typeof colour, 2);
  S.project.luts = [{ ...negative, id: 'negative' }];
});

const clip = (id: string, start = 1, duration = 1): Clip => S.makeClip(S.mediaById(id)!, start, duration);
const made = (fields: Partial<Clip>): Clip => ({ ...S.makeClip(null, 1, 1), ...fields });
const title = (look: Partial<TextPreset>): Clip =>
  made({ text: TextClips.makeTextData({ text: 'Every\nstory', size: 200, ...look }) });
/** Has something of all that letters can have. */
const richTitle = (): Clip =>
  title({
    bg: '#202020',
    gradient: '#ff8000',
    gradMid: '#80ff00',
    extrude: 0.05,
    stroke: '#000000',
    strokeW: 8,
    stroke2: '#ffffff',
    stroke2W: 8,
  });

type Words<Text> = Text extends `${infer Word} ${infer Rest}` ? Word | Words<Rest> : Text;
type Other =
  // They say nothing about how the clip's picture is drawn.
  | Words<'id type mediaId start duration in speed freeze stabilized stab reversed reverse name groupId compType'>
  | Words<'volume _volume audio detached _logo _layer _trackType _trackId _hides _turned'>
  // They have rows of their own below.
  | Words<'shape censor bg children follow transition'>
  // These change how people are cut out, which a double does here.
  | 'bgAI'
  // Plugins' widgets are never taken for standing.
  | 'pw';

const ids = (rows: readonly { id: string }[]): string[] => rows.map(({ id }) => id);
const types = <More>(all: string[], more: More) =>
  all.filter((type) => type !== 'none').map((type) => ({ type, ...more }));
const anims = types(ANIM_TYPES, { duration: 0.7, ease: 'linear', amount: 2 });
const keys = (from: number, to: number) => [from, to].map((v, i) => ({ t: 0.1 + 0.4 * i, v }));

/** What each field of a clip can make of its picture. */
const looks = (): { [Field in Exclude<keyof Clip, Other>]: Partial<Clip[Field]>[] } => ({
  effects: [
    ...ids(Effects.presets).map((preset) => ({ preset })),
    { brightness: 1.3 },
    { contrast: 0.7 },
    { saturate: 2 },
    { hue: 40 },
    { blur: 20 },
    { sharpen: true },
    { enhance: true },
  ].slice(1),
  grade: [
    { enabled: true, temp: 0.6 },
    { enabled: true, tint: 0.6 },
    { enabled: true, curves: { g: [{ x: 0, y: 1 }] } },
    { lutId: 'negative', lutMix: 0.5 },
  ],
  chroma: [{ enabled: true, color: '#3050a0', similarity: 0.1, smoothness: 0.2 }],
  bgRemove: [true],
  imgBg: [{ enabled: true, color: '#ff4080', tolerance: 0.2 }],
  mask: [
    ...types(Object.keys(MASKS), { strokes: [{ x: 0.4, y: 0.5, r: 0.2 }] }),
    { type: 'rect', invert: true, cx: 0.3, cy: 0.4, w: 0.6, h: 0.5, feather: 0, radius: 0.5 },
  ],
  blend: ids(Effects.blends).slice(1),
  fx: types(ids(Effects.motion), { intensity: 1 }),
  overlayFx: types(ids(Effects.overlays), { intensity: 1 }),
  vignette: types(Object.keys(VIGNETTES), { strength: 1 }),
  shadow: [{ enabled: true, color: '#ffffff', blur: 0, x: -60, y: 30 }],
  animIn: anims,
  animOut: anims,
  videoFade: [{ in: 0.5 }, { out: 0.5 }],
  text: [
    { content: 'Each\nstory' },
    { font: 'serif' },
    { size: 150 },
    { bold: true },
    { italic: true },
    { uppercase: true },
    { align: 'left' },
    { x: 0.2 },
    { y: 0.2 },
    { letterSpacing: 30 },
    { lineHeight: 1.5 },
    { skew: 20 },
    { color: '#0000ff' },
    { gradMid: '#0000ff' },
    { gradient: '#0000ff' },
    { stroke: '#ff0000' },
    { strokeW: 30 },
    { stroke2: '#ff0000' },
    { stroke2W: 30 },
    { extrude: 0.1 },
    { extrudeColor: '#ff0000' },
    { extrudeAngle: 180 },
    { shadow: false },
    { shadowColor: '#ff0000' },
    { shadowBlur: 0.6 },
    { shadowY: 0.4 },
    { bg: '#ff0000' },
    { bgShape: 'tag' },
    { bgPad: 1 },
    { reveal: { type: 'drop', duration: 0.6, out: true } },
    { light: { type: 'glow', color: '#ff0000', period: 1 } },
  ],
  audioOnly: [true],
  transform: [
    { x: 99 },
    { y: 99 },
    { scale: 0.6 },
    { scaleX: 0.6 },
    { scaleY: 0.6 },
    { rotation: 20 },
    { opacity: 0.4 },
    { flipH: true },
    { flipV: true },
  ],
  kf: [
    ...KF.props.map((property) => ({ [property]: keys(0.5, property.length > 1 ? 0.9 : 300) })),
    ...Object.keys(MASK_FIELD).map((property) => ({ [property]: keys(0.2, 0.7) })),
  ],
});

/** The clip with each of the looks. */
function dressed(make: () => Clip): Row[] {
  return Object.entries(looks()).flatMap(([field, values]) =>
    values.map((value) => {
      const changed = make();
      const name = `${field} ${JSON.stringify(value)}`;
      if (name.startsWith('kf {"mask')) changed.mask.type = 'rect';
      const old = changed[field as keyof Clip];
      Object.assign(changed, { [field]: typeof value === 'object' ? { ...Object(old), ...value } : value });
      return { name, clips: [changed] };
    }),
  );
}

const differing = (rows: { name: string; differs: boolean }[]): string[] =>
  rows.flatMap(({ name, differs }) => (differs ? [name] : []));

test('whatever is done to a clip', async () => {
  const unseen: string[][] = [];
  for (const make of [() => clip('film'), () => clip('sticker'), richTitle]) {
    const [plain, ...rows] = await ways.compare([{ name: 'plain', clips: [make()] }, ...dressed(make)]);
    expect(differing([plain, ...rows])).toEqual([]);
    const isPlain = (planes: Uint8Array, i: number) =>
      planes.every((level, at) => level === plain.planes[i][at]);
    unseen.push(rows.filter(({ planes }) => planes.every(isPlain)).map(({ name }) => name));
  }
  // What is never seen compares nothing.
  const [first, ...others] = unseen;
  expect(first.filter((name) => others.every((other) => other.includes(name)))).toEqual([]);
});

test('each part of a look is tried', () => {
  const untried = Object.entries(looks()).flatMap(([field, values]) => {
    const tried = Object.assign({}, ...values) as object;
    const parts = Object.keys(Object(richTitle()[field as keyof Clip]));
    return parts.filter((part) => !(part in tried || part.startsWith('_'))).map((part) => `${field}.${part}`);
  });
  expect(untried).toEqual([]);
});

const rowsOf = (kind: string, all: string[], make: (id: string) => Clip): Row[] =>
  all.map((id) => ({ name: `${kind} ${id}`, clips: [make(id)] }));

test('whatever lies over a film', async () => {
  const moving = richTitle();
  moving.kf.x = keys(-300, 300);
  const follow = moving.id;
  const nested = { ...richTitle(), start: 0.5, duration: 0.4 };
  const rows: Row[] = [
    { name: 'a film that follows a title', clips: [{ ...clip('film'), follow }, moving] },
    { name: 'a title that follows another', clips: [{ ...richTitle(), follow }, moving] },
    { name: 'a compound clip', clips: [made({ type: 'compound', children: [nested] })] },
    { name: 'a censor', clips: [made({ type: 'censor' })] },
    ...presets.map((preset) => ({ name: `title ${preset.id}`, clips: [title(preset)] })),
    ...rowsOf('reveal', Object.keys(REVEAL_ICO), (type) =>
      title({ reveal: { type, duration: 0.6, out: true } }),
    ),
    ...rowsOf('light', Object.keys(LIGHT_ICO), (type) => title({ light: { type, period: 1 } })),
    ...rowsOf('background', Object.keys(BG_SHAPE_ICO), (bgShape) => title({ bg: '#c2185b80', bgShape })),
    ...rowsOf('shape', ids(Shapes.LIST), (id) => made({ type: 'shape', shape: Shapes.defaults(id) })),
    ...rowsOf('frame', ids(Frames.LIST), (id) =>
      made({ type: 'shape', shape: { ...Frames.defaults(id), draw: 0.6 } }),
    ),
    ...rowsOf('widget', Object.keys(LIST), (id) => made({ text: makeTextData(id) })),
  ];
  expect(differing(await ways.compare(rows))).toEqual([]);
});

test('whichever way one clip gives way to the next', async () => {
  const clips = {
    film: clip('film', 1.2),
    'film in other colours': { ...clip('film', 1.2), grade: { ...clip('film').grade, lutId: 'negative' } },
    sticker: clip('sticker', 1.2),
  };
  const rows = Transitions.list.flatMap(({ id: type }) =>
    Object.entries(clips).map(([name, second]) => ({
      name: `${type} into a ${name}`,
      clips: [{ ...clip(second.mediaId!, 0, 1.2), transition: { type, duration: 0.5 } }, second],
    })),
  );
  expect(differing(await ways.compare(rows))).toEqual([]);
});
