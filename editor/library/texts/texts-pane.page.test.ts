import { beforeAll, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Recent } from '../../base/settings/recent';
import { settings } from '../../base/settings/settings';
import { Canvas } from '../../canvas/canvas';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Preview } from '../../preview/preview';
import preview from '../../preview/view/preview.html?raw';
import { TextClips } from '../../text/text-clips';
import { styleGrid } from './style-grid';
import html from './texts-pane.html?raw';
import { TextsPane } from './texts-pane';

const tiles = (root: ParentNode = document): string[] =>
  [...root.querySelectorAll<HTMLElement>('.text-tile')].map(({ dataset }) => dataset.look!);
const tile = (id: string): HTMLElement =>
  [...document.querySelectorAll<HTMLElement>(`[data-look="${id}"]`)].at(-1)!;

/** The clips of all text tracks, from the top. */
const texts = (): Clip[] =>
  S.project.tracks.filter(({ type }) => type === 'text').flatMap(({ clips }) => clips);

const ownStyle = (id: string, base: string): void =>
  settings.setItem('zx-text-custom-styles', JSON.stringify([{ id, base, style: { color: '#123456' } }]));

beforeAll(TextClips.init);
beforeEach(() => {
  document.body.innerHTML = `${html}${preview}<div id="toast"></div>`;
  Recent.clear();
  settings.removeItem('zx-text-custom-styles');
  S._listeners = {};
  S.newProject();
  S.playhead = 2;
  Preview.init();
  TextsPane.renderPresetList();
});

test('a click puts the title into the film with its motion, in one undo step, and lists it as used', () => {
  tile('glitchTitle').click();
  expect(texts()).toHaveLength(1);
  expect(texts()[0]).toMatchObject({
    start: 2,
    duration: 4,
    transform: { scale: 1 },
    text: { content: 'SYSTEM ERROR', _preset: 'glitchTitle' },
    animIn: { type: 'shake', duration: 0.5, ease: 'auto', amount: 1 },
    animOut: { type: 'flash-white', duration: 0.3 },
  });
  expect([S.selection, S._undo.length, tiles()[0]]).toEqual([[texts()[0].id], 1, 'glitchTitle']);
  // The first key replaces its words.
  expect([document.activeElement!.id, String(getSelection())]).toEqual(['typing', 'SYSTEM ERROR']);
});

test('a double click adds one title, and what is typed then are its words', async () => {
  Canvas.initGizmo();
  await userEvent.dblClick(tile('header'));
  await userEvent.keyboard('Big summer days');
  expect(texts().map(({ text }) => text!.content)).toEqual(['Big summer days']);
});

test('what is too wide for the frame comes smaller', () => {
  S.project.ratio = '9:16';
  tile('wipeBanner').click();
  const [{ text, transform }] = texts();
  const width = 2 * TextClips.anchorShift(document.createElement('canvas').getContext('2d')!, text!);
  expect(transform.scale).toBeLessThan(1);
  // Its margins of 0.35 sizes and the ragged ends of the band count too.
  const band = 90 * (0.35 + 0.25 * 1.24);
  expect((width + 2 * band) * transform.scale).toBeCloseTo(0.9 * 1080);
});

test('a pair comes as two texts on two tracks, one below the other', () => {
  const before = S.project.tracks.length;
  tile('pairReview').click();
  const [title, subtitle] = ['pairReview.title', 'pairReview.sub'].map((id) =>
    texts().find(({ text }) => text!._preset === id)!,
  );
  expect([title.text!.y, subtitle.text!.y]).toEqual([
    expect.closeTo(-0.094148, 5),
    expect.closeTo(0.160667, 5),
  ]);
  expect([S.selection, S._undo.length]).toEqual([[title.id], 1]);
  S.undo();
  expect([texts(), S.project.tracks.length]).toEqual([[], before]);
});

test('own styles stand first; a new text has their look and no motion, and a right click removes them', () => {
  ownStyle('u1', 'glitchTitle');
  TextsPane.refresh();
  expect(tiles()[0]).toBe('u1');
  tile('u1').click();
  expect(texts()[0]).toMatchObject({
    animIn: { type: 'none' },
    text: { color: '#123456', _styleId: 'u1', content: 'SYSTEM ERROR' },
  });
  expect(Recent.get('text')).toEqual([]);
  tile('u1').dispatchEvent(new MouseEvent('contextmenu', { cancelable: true }));
  expect([tiles()[0], TextClips.customStyles()]).toEqual(['header', []]);
});

test('the grid for the properties panel marks the look that a text has, and has no pairs', () => {
  ownStyle('u1', 'neon');
  Recent.push('text', 'pairNews');
  Recent.push('text', 'neon');
  const marked = (own?: string): string[] => {
    const grid = styleGrid('neon', () => {}, own);
    expect(tiles(grid)).not.toContain('pairNews');
    return [...grid.querySelectorAll<HTMLElement>('.active')].map(({ dataset }) => dataset.look!);
  };
  expect([marked(), marked('u1')]).toEqual([['neon', 'neon'], ['u1']]);
});
