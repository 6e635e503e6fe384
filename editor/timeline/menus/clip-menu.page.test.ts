import { beforeEach, expect, test, vi } from 'vitest';
import '../../styles/editor.css';
import { film } from '../../../tests/films/film';
import { U } from '../../base/u';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import layout from '../timeline.html?raw';
import { Timeline } from '../timeline';

const toast = vi.spyOn(U, 'toast').mockImplementation(() => {});

let clips: Record<string, Clip>;
const menu = (): HTMLElement => document.getElementById('ctxMenu')!;
const rows = (): HTMLElement[] => [...menu().querySelectorAll<HTMLElement>('.menu-item')];
const row = (text: string): HTMLElement | undefined =>
  rows().find((item) => item.textContent?.includes(text));
const heads = (): (string | null)[] =>
  [...menu().querySelectorAll('.menu-head')].map((head) => head.textContent);

function rightClick(clip: Clip): void {
  const block = document.querySelector(`.clip[data-clip="${clip.id}"]`)!;
  block.dispatchEvent(new MouseEvent('contextmenu', { bubbles: true, cancelable: true }));
}

beforeEach(() => {
  document.body.innerHTML = layout;
  clips = film('text 0-2', 'video 0-5 5-9', 'video 0-4', 'audio 0-9');
  S.media = S.media.map((item) => ({ ...item, waveform: new Float32Array() }));
  clips.D.mediaId = 'image';
  clips.D.type = 'image';
  clips.A.mediaId = null;
  Timeline._clipboard = [];
  Timeline.init();
  Timeline.render();
  toast.mockClear();
});

test('a right click keeps a selection that holds the clip, else selects it alone', () => {
  const { A, B, C } = clips;
  S.select([B.id, C.id]);
  rightClick(B);
  expect(S.selection).toEqual([B.id, C.id]);
  expect(row('Rename')).toBeUndefined();
  expect(row('Group')!.classList.contains('dim')).toBe(false);
  rightClick(A);
  expect(S.selection).toEqual([A.id]);
  expect(row('Rename')).toBeDefined();
  expect(row('Group')!.classList.contains('dim')).toBe(true);
});

test('the menu offers what suits the clip', () => {
  const { B, E } = clips;
  rightClick(E);
  expect([row('Layer up'), row('Paste'), heads().includes('Keyframes')]).toEqual([
    undefined,
    undefined,
    false,
  ]);
  E.kf = { x: [{ t: 1, v: 1 }] };
  Timeline.copySelected();
  rightClick(E);
  expect(row('Paste')).toBeDefined();
  row('Remove all keyframes')!.click();
  expect(E.kf).toEqual({});
  rightClick(B);
  expect(row('Layer up')).toBeDefined();
  B.groupId = 'g';
  B.children = [];
  rightClick(B);
  expect([row('Ungroup'), row('Split compound')]).not.toContain(undefined);
  expect(row('Convert into')).toBeUndefined();
});

test('the flat background of a picture goes and comes back, also after an undo behind the open menu', () => {
  const { D } = clips;
  for (const [enabled, notice] of [
    [true, 'Image background removed'],
    [false, 'Image background restored'],
  ]) {
    rightClick(D);
    row('Remove image background')!.click();
    expect(D.imgBg.enabled).toBe(enabled);
    expect(toast).toHaveBeenLastCalledWith(expect.stringContaining(String(notice)));
  }
  rightClick(D);
  S.undo();
  row('Remove image background')!.click();
  expect([D.imgBg.enabled, S.findClip(D.id)!.clip.imgBg.enabled]).toEqual([false, false]);
});
