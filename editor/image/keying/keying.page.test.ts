import { expect, test, vi } from 'vitest';
import { largestDifference, picture, type Pixel, pixels } from '../../../tests/page/pixels';
import type { ClipChroma } from '../../model/types';
import { S } from '../../model/s';
import { stages } from '../../preview/kinds';
import { Preview } from '../../preview/preview';
import { apply, Chroma } from './chroma';
import { get as cutOutOf, process as cutOut } from './img-bg';

const machine = vi.hoisted(() => ({ hasCard: false }));
vi.mock('../../base/graphics-card', () => ({ hasCard: () => machine.hasCard }));

const keyed = (colour: Pixel, settings: Partial<ClipChroma>): number[] =>
  pixels(
    apply(
      picture(2, 2, () => colour),
      2,
      2,
      settings,
    ),
    1,
    1,
  );

test('a half transparent edge loses the green of its screen, and keeps its other colours', () => {
  const settings = { similarity: 0.35, smoothness: 0.1 };
  for (const color of ['#00ff0080', '#00ff00', 'no colour', '']) {
    const edge = keyed([102, 153, 89, 255], { ...settings, color });
    expect(largestDifference(edge, [102, 137, 89, 184]), `${color}: ${edge}`).toBeLessThanOrEqual(2);
  }
});

test.each<[string, Pixel, Partial<ClipChroma>, Pixel]>([
  ['the screen is gone, in its shadows too', [10, 120, 10, 255], {}, [0, 0, 0, 0]],
  ['skin stays as it is', [224, 172, 140, 255], {}, [224, 172, 140, 255]],
  ['also without any softness', [224, 172, 140, 255], { smoothness: 0 }, [224, 172, 140, 255]],
  ['what was half transparent stays so', [224, 170, 140, 128], {}, [224, 170, 140, 128]],
])('%s', (_, colour, settings, expected) => {
  const result = keyed(colour, settings);
  expect(largestDifference(result, expected), `${result}`).toBeLessThanOrEqual(2);
});

test('a graphics card and the processor key alike, at soft and hard edges and at those of the picture', () => {
  const [width, height] = [400, 720];
  const source = picture(width, height, (x, y) => {
    const inside = 60 + 30 * Math.sin(y / 9) - Math.abs((x % 200) - 100);
    const figure = Math.min(1, Math.max(0, inside / (1 + y / 100)));
    const noise = ((x * 7 + y * 13) % 11) - 5;
    const mixed = (screen: number, own: number) => screen + (own - screen) * figure + noise;
    return [mixed(40, 200 - y / 4), mixed(200, 120 + (x % 50)), mixed(70, x / 2), 255];
  });
  const overGrey = (settings: Partial<ClipChroma>): number[] => {
    const g = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!;
    g.fillStyle = '#808080';
    g.fillRect(0, 0, width, height);
    g.drawImage(apply(source, width, height, settings), 0, 0);
    return pixels(g.canvas, width, height);
  };
  const sharp = { color: '#28c846', similarity: 0.1, smoothness: 0.02 };
  for (const settings of [{}, sharp, { color: '#2040e0', similarity: 0.3 }]) {
    const [card, processor] = [true, false].map((hasCard) => {
      machine.hasCard = hasCard;
      return overGrey(settings);
    });
    expect(largestDifference(card, processor), JSON.stringify(settings)).toBeLessThanOrEqual(2);
  }
});

/** A face before a screen that is unevenly lit. */
const scene = (screen: Pixel): HTMLCanvasElement =>
  picture(160, 90, (x, y) => {
    const light = 0.85 + 0.15 * Math.sin(x / 30 + y / 50);
    if (Math.hypot(x - 80, y - 50) > 25)
      return screen.map((value, i) => (i < 3 ? value * light : 255)) as Pixel;
    return [224, 172, 140, 255];
  });

/** A drawn button on a screen that is perfectly even. */
const button = picture(160, 90, (x, y) =>
  Math.abs(x - 80) < 30 && Math.abs(y - 45) < 18 ? [204, 0, 0, 255] : [0, 255, 0, 255],
);

const chroma = { enabled: true, color: '#00ff00', similarity: 0.35, smoothness: 0.1 };

test('one click finds the screen, bright or dark, and settings that part it from the figure', () => {
  const screens: Pixel[] = [
    [40, 230, 60, 255],
    [30, 90, 40, 255],
    [30, 60, 220, 255],
  ];
  const found = [...screens.map(scene), button].map((source) => {
    const tuning = Chroma.autoTune({ chroma }, true, source)!;
    if (!tuning.ok) throw new Error('found nothing');
    const result = pixels(apply(source, 160, 90, tuning), 160, 90);
    const alpha = result.filter((_, i) => i % 4 === 3);
    // Not a speck is left above the figure.
    const above = Math.max(...alpha.slice(0, 160 * 20));
    expect([above, alpha[80 * 160 + 150], alpha[35 * 160 + 80]], tuning.color).toEqual([0, 0, 255]);
    expect(tuning.bgShare).toBeCloseTo(0.86, 1);
    return tuning;
  });
  expect(found[0].similarity).toBeGreaterThan(found[1].similarity);
});

test('with a colour given, the tuning keeps it, or says that the picture has no such screen', () => {
  expect(Chroma.autoTune({ chroma }, false, scene([40, 230, 60, 255]))).toMatchObject({
    ok: true,
    color: '#00ff00',
  });
  const halves = picture(160, 90, (x) => (x < 80 ? [255, 0, 0, 255] : [0, 0, 255, 255]));
  expect(Chroma.autoTune({ chroma }, false, halves)).toEqual({ ok: false });
  expect(Chroma.autoTune({ chroma }, false, null)).toBeNull();
  expect(Chroma.autoTune({ chroma }, false, document.createElement('video'))).toBeNull();
});

const WHITE: Pixel = [255, 255, 255, 255];
const BLACK: Pixel = [0, 0, 0, 255];
const alphas = (rows: string[], settings = {}): string[] | undefined => {
  const colours: Record<string, Pixel> = { '.': WHITE, '#': BLACK, ' ': [0, 0, 0, 0] };
  const [w, h] = [rows[0].length, rows.length];
  const result = cutOut(
    picture(w, h, (x, y) => colours[rows[y][x]]),
    w,
    h,
    settings,
  );
  if (!result) return undefined;
  const { data } = result.getContext('2d')!.getImageData(0, 0, w, h);
  const marks: Record<number, string> = { 0: ' ', 115: '+', 255: '#' };
  return rows.map((row, y) => [...row].map((_, x) => marks[data[(y * w + x) * 4 + 3]] ?? '?').join(''));
};

test('a plain background is cleared from the edges on, and holes in the graphic stay', () => {
  expect(alphas(['.....', '.....', '..#..', '.....', '.....'])!.join()).toBe('     ,     ,  +  ,     ,     ');
  const letter = ['.........', '.........', '..#####..', '..##.##..', '..#####..', '.........', '.........'];
  const cut = ['         ', '         ', '  +++++  ', '  +###+  ', '  +++++  ', '         ', '         '];
  expect(alphas(letter)).toEqual(cut);
  expect(alphas(letter, { color: '#ffffff80', feather: false })![2]).toBe('  #####  ');
});

test('a black logo that is cut out already stays, unless its colour is chosen', () => {
  const logo = ['       ', '       ', '  ###  ', '       ', '       '];
  expect(alphas(logo)).toBeUndefined();
  expect(alphas(logo, { color: '#000000' })!.join('').trim()).toBe('');
});

test('a cut-out is made once for each clip and its settings', () => {
  const source = picture(4, 4, () => WHITE);
  const clip = (id: string, tolerance: number) => ({
    id,
    mediaId: 'm',
    imgBg: { enabled: true, color: '', tolerance },
  });
  const first = cutOutOf(clip('a', 0.1), source, 4, 4);
  expect(cutOutOf(clip('b', 0.2), source, 4, 4)).not.toBe(first);
  expect(cutOutOf(clip('a', 0.1), source, 4, 4)).toBe(first);
  expect(cutOutOf(clip('a', 0.2), source, 4, 4)).not.toBe(first);
});

test('no more pixels are keyed than are shown', () => {
  Chroma.init();
  const film = picture(640, 360, (x) => (x < 320 ? [0, 255, 0, 255] : [224, 172, 140, 255]));
  const clip = { ...S.makeClip({ id: 'film', type: 'video' }, 0, 9), chroma };
  const provider = {
    mediaFor: () => ({ id: 'film', type: 'video' as const, width: 640, height: 360 }),
    getFrame: () => film,
  };
  const keys = vi.spyOn(stages.keying, 'change');
  const sizes = [
    [640, 1],
    [320, 1],
    [300, 1],
    [100, 1],
    [100, 4],
  ].map(([width, scale]) => {
    const g = Object.assign(document.createElement('canvas'), {
      width,
      height: (width * 9) / 16,
    }).getContext('2d')!;
    g.scale(width / 1920, width / 1920);
    clip.transform.scale = scale!;
    Preview._drawClip(g, clip, S.makeTrack('video', ''), 1, provider, 1920, 1080);
    const { data } = g.getImageData(0, 0, width, 9);
    expect([data[3], data[width * 4 - 1]]).toEqual([0, 255]);
    return (
      (keys.mock.lastCall![0] as HTMLCanvasElement) &&
      (keys.mock.results.at(-1)!.value as HTMLCanvasElement).width
    );
  });
  expect(sizes).toEqual([640, 320, 320, 160, 640]);
});
