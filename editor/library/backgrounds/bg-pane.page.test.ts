import { beforeEach, expect, test } from 'vitest';
import { Recent } from '../../base/settings/recent';
import { field } from '../../base/window/elements';
import { S } from '../../model/s';
import type { Clip, TimelineTrack } from '../../model/types';
import html from './bg-pane.html?raw';
import { BgPane } from './bg-pane';

const FILM = 40;

const bgTracks = (): TimelineTrack[] => S.project.tracks.filter(S.isBgTrack);
const spans = (): number[][] => bgTracks().map(({ clips }) => clips.flatMap((c) => [c.start, c.duration]));
const added = (): Clip => S.selectedClips()[0].clip;

function click(id: string): void {
  document.querySelector<HTMLElement>(`[data-look="b:${id}"]`)!.click();
}

beforeEach(() => {
  document.body.innerHTML = `${html}<div id="toast"></div>`;
  document.getElementById('pane-bg')!.classList.add('active');
  S._listeners = {};
  Recent.clear();
  S.newProject();
  S.project.tracks
    .find(({ type }) => type === 'video')!
    .clips.push(S.makeClip({ id: 'film', type: 'video' }, 0, FILM));
  BgPane.init();
  BgPane.renderPresets();
});

test('a background lies below the film from the playhead to its end, and is undone with its track', () => {
  S.playhead = 12;
  click('planet');
  expect(spans()).toEqual([[12, 28]]);
  expect(bgTracks()[0]).toBe(S.project.tracks.findLast(({ type }) => type === 'video'));
  expect(added()).toMatchObject({ type: 'bg', mediaId: null, bg: { kind: 'split', shape: 'arc' } });
  S.undo();
  expect(bgTracks()).toEqual([]);
});

test('further clicks fill what is free, and don’t double the film', () => {
  const places: [playhead: number, start: number, duration: number][] = [
    [20, 20, 20],
    [5, 5, 15],
    [4.8, 40, 5],
    [0, 0, 5],
    [0, 45, 5],
  ];
  for (const [playhead, start, duration] of places) {
    S.playhead = playhead;
    click('mint');
    expect([added().start, added().duration], `at ${playhead}`).toEqual([start, duration]);
  }
  expect(bgTracks()).toHaveLength(1);
});

test('a background is seen: a hidden track is passed over, a locked one is used', () => {
  click('mint');
  bgTracks()[0].locked = true;
  click('mint');
  expect(bgTracks()).toHaveLength(1);
  bgTracks()[0].hidden = true;
  click('mint');
  expect(bgTracks().map(({ hidden, clips }) => [hidden, clips.length])).toEqual([
    [true, 2],
    [false, 1],
  ]);
});

test('the tiles used last come first, each once', () => {
  Recent.push('bg', 'gone');
  for (const id of ['mint', 'storm', 'mint']) click(id);
  const recent = [...document.querySelectorAll<HTMLElement>('.tile:has(.tile-fav)')];
  expect(recent.map(({ dataset }) => dataset.look)).toEqual(['b:mint', 'b:storm']);
  expect(document.querySelectorAll('.tile')).toHaveLength(37 + 2);
});

test.each([
  ['gradient', '45', { kind: 'gradient', angle: 45, c1: '#00d5b0', c2: '#00204a' }],
  ['solid', '180', { kind: 'solid', c1: '#00d5b0' }],
  ['split', '90', { kind: 'split', vertical: true, top: { grad: false, edge: '#00d5b0' } }],
])('the colours of the panel as "%s"', (kind, direction, record) => {
  field('bgKind').value = kind;
  field('bgAngle').value = direction;
  document.getElementById('bgAdd')!.click();
  expect(added().bg).toMatchObject(record);
});
