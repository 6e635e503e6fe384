import { beforeAll, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { control, drawn, find, newClips, openPanel, show, value } from '../../../tests/page/panel';
import { S } from '../../model/s';
import { Preview } from '../../preview/preview';
import type { Ctx } from '../../preview/types';
import { add } from '../core/insert';
import type { WidgetClip } from '../core/types';
import { TextClips } from '../../text/text-clips';
import { Widgets } from '../widgets';
import { setSource } from './pick';

beforeAll(() => {
  openPanel();
  TextClips.init();
  Widgets.init();
});
beforeEach(newClips);

/** A quiet lens in the middle of the frame. */
function addLens(settings: object): WidgetClip {
  const clip = add('lens')!;
  const quiet = { glass: false, shadow: false, arrow: false, label: '', ringW: 0, showSrc: false };
  Object.assign(clip.text.widget, quiet, settings);
  return clip;
}

/** The frame with a red square, 40 px wide, below the lens. */
function frame(x: number, y: number): Ctx {
  const g = Object.assign(document.createElement('canvas'), { width: 1920, height: 1080 }).getContext('2d')!;
  const square = document.createElement('canvas');
  Object.assign(square, { width: 1920, height: 1080 });
  const h = square.getContext('2d')!;
  h.fillStyle = '#ff0000';
  h.fillRect(x - 20, y - 20, 40, 40);
  S.media = [...S.media, { ...S.mediaById('picture')!, id: 'square', width: 1920, height: 1080 }];
  const below = S.makeClip(S.mediaById('square')!, 0, 10);
  S.project.tracks.find(({ type }) => type === 'video')!.clips = [below];
  Preview.renderFrame(1, { mediaFor: () => S.mediaById('square')!, getFrame: () => square }, g);
  return g;
}

const isRed = (g: Ctx, x: number, y: number): boolean => g.getImageData(x, y, 1, 1).data[0] > 200;

test('a lens enlarges what lies under it, and stays upright when it is turned', () => {
  const clip = addLens({ zoom: 3 });
  const seen = (): boolean[] => {
    const g = frame(960, 540);
    return [isRed(g, 960 + 55, 540 + 55), isRed(g, 960 + 65, 540)];
  };
  expect(seen()).toEqual([true, false]);
  clip.transform.rotation = 45;
  expect(seen()).toEqual([true, false]);
});

test('the spot marked on the picture fills the lens', () => {
  const clip = addLens({});
  setSource(clip.id, { x: 250, y: 260, w: 100, h: 80 });
  const { widget } = (S.findClip(clip.id)!.clip as WidgetClip).text;
  expect(widget).toMatchObject({ source: 'point', zoom: 3.4 });
  const g = frame(300, 300);
  expect([isRed(g, 960 + 60, 540), isRed(g, 960 + 75, 540), isRed(g, 300, 300)]).toEqual([true, false, true]);
});

test('a film is drawn for the lens over it, also where it could go into the exported film as it is', () => {
  const [width, height] = [192, 108];
  const film = new VideoFrame(new Uint8Array((width * height * 3) / 2), {
    format: 'I420',
    codedWidth: width,
    codedHeight: height,
    timestamp: 0,
    colorSpace: { matrix: 'bt709', primaries: 'bt709', transfer: 'bt709', fullRange: false },
  });
  const g = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!;
  S.mediaById('film')!.path = '/film.mp4';
  const apart = () => Preview.renderOverFilm(1, { getFrame: () => film }, g);
  expect(apart()).not.toBeNull();
  addLens({});
  expect(apart()).toBeNull();
  film.close();
});

test('a typed zoom of 1 leaves no spot to choose', async () => {
  await show('text', add('lens')!);
  expect(control('What it magnifies')).toBeDefined();
  value('Zoom').click();
  await userEvent.fill(find('.prop-val input'), '1');
  await userEvent.keyboard('{Enter}');
  await drawn();
  expect(control('What it magnifies')).toBeUndefined();
});
