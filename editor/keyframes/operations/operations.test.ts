/*
 * Checks the operations on selected keys against the model, without any drawn editor. Each test
 * starts from a film with two clips of ten seconds and a reset editor state, since that state is
 * shared by the whole module. Keys are written as short strings, which `choose` puts into the clip
 * and selects, and `written` turns the result back into such a string. Undo puts other objects
 * into the project, so tests fetch the clip again before they read it afterwards.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { film } from '../../../tests/films/film';
import { U } from '../../base/u';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip, Keyframe } from '../../model/types';
import { propsFor } from '../properties';
import { state } from '../state';
import { snapT } from '../time';
import { copySel, paste } from './clipboard';
import { addKey, clearProp, deleteSel, keyAll, offsetSelValue, setEase, setNow, toggleKey } from './keys';
import { selectAll } from './selection';
import { distributeSel, moveSel, moveSelFrames, reverseSel, scaleSel, setSelTime, snapSel } from './timing';

vi.spyOn(U, 'toast').mockImplementation(() => {});

let clip: Clip;

beforeEach(() => {
  clip = film('video 0-10 10-20').A;
  Object.assign(state, { clipId: clip.id, sel: [], focus: 'x', snap: true, clipboard: [] });
});

/** "0:1in 0.5:2hold": times, values, and how it goes on from there. */
const read = (list: string): Keyframe[] =>
  list.split(' ').map((key) => {
    // Without a name for the movement `e` is an empty string, and spreading that adds no field to
    // the key.
    const [, t, v, e] = /^([\d.]+):([-\d.]+)(\w*)$/.exec(key)!;
    return { t: Number(t), v: Number(v), ...(e && { e: e as 'in' }) };
  });
const written = (p: string): string =>
  (clip.kf[p] ?? []).map(({ t, v, e = '' }) => `${Number(t.toFixed(4))}:${v}${e}`).join(' ');

function choose(kf: Record<string, string>): void {
  // Written past `S.edit`, so that the preparation doesn't count as an undo step.
  clip.kf = Object.fromEntries(Object.entries(kf).map(([p, list]) => [p, read(list)]));
  selectAll();
}

// In the first row the times 0, 0.5 and 2 turn into 2, 1.5 and 0. Each stretch takes its movement
// along, with in and out exchanged, and the last key's "out" goes to the new last key. In the row
// past the end, 2 + 8 and 5 + 8 both end at 10, where the later key stays.
test.each<[string, () => boolean, string, string]>([
  ['reversed', reverseSel, '0:1in 0.5:2hold 2:3out', '0:3hold 1.5:2out 2:1out'],
  ['reversed again', reverseSel, '0:1in 1:2out 2:3', '0:3in 1:2out 2:1'],
  ['spread', distributeSel, '0:1in 0.5:2hold 2:3out', '0:1in 1:2hold 2:3out'],
  ['faster', () => scaleSel(50), '1:1 2:2 3:3', '1:1 1.5:2 2:3'],
  ['moved past the end', () => moveSel(8), '1:1 2:2 5:3', '9:1 10:3'],
  ['to a typed time', () => setSelTime(4), '1:1 2:2', '4:1 5:2'],
  ['by frames', () => moveSelFrames(-10), '1:1 2:2', '0.6667:1 1.6667:2'],
  ['onto frames', snapSel, '0.51:1 1.99:2', '0.5:1 2:2'],
  ['raised', () => offsetSelValue(19_999), '1:-5 2:2', '1:19994 2:20000'],
  ['smooth', () => setEase('smooth'), '1:1in 2:2', '1:1 2:2'],
])('%s keys, in one undo step', (_, run, before, after) => {
  choose({ x: before });
  expect(run()).toBe(true);
  expect(written('x')).toBe(after);
  const times = state.sel.map(({ t }) => t);
  // The selection has to follow the keys to their new times; its own order doesn't matter.
  expect(times.toSorted((a, b) => a - b)).toEqual(clip.kf.x.map(({ t }) => t));
  expect(S._undo).toHaveLength(1);
  S.undo();
  clip = S.findClip(clip.id)!.clip;
  expect(written('x')).toBe(before);
});

test('a key moved onto another replaces it, of its own property only', () => {
  choose({ x: '1:1 2:2 3:3', y: '2:5' });
  state.sel = [{ p: 'x', t: 1 }];
  // 1 + 1.01 is 2.01, which goes onto the frame at 2 s and so hits the second key of x.
  moveSel(1.01);
  expect([written('x'), written('y')]).toEqual(['2:1 3:3', '2:5']);
});

test('frames count from the start of the film', () => {
  clip.start = 0.51;
  // The clip starts at 0.51, so its time 1 is 1.51 in the film. The nearest frame there is 1.5,
  // which is 0.99 in the clip.
  expect(snapT(clip, 1)).toBeCloseTo(0.99);
  expect(snapT(clip, 1, true)).toBe(1);
});

test('what has nothing to do leaves undo and redo as they are', () => {
  choose({ x: '1:1 2:2' });
  setEase('in');
  // Leaves one step to redo, which any edit recorded by mistake would show up against.
  S.undo();
  clip = S.findClip(clip.id)!.clip;
  const idle = [
    distributeSel,
    () => scaleSel(100),
    () => moveSel(0),
    () => clearProp('y'),
    () => setNow('x', Number.NaN),
    paste,
  ];
  expect(idle.map((run) => run())).toEqual(idle.map(() => false));
  state.sel = [];
  expect([deleteSel(), reverseSel(), snapSel(), copySel()]).toEqual([false, false, false, 0]);
  expect([S._undo.length, S._redo.length]).toEqual([0, 1]);
});

test('keys of a clip on a locked track stay as they are', () => {
  choose({ x: '1:1 2:2' });
  S.findClip(clip.id)!.track.locked = true;
  // Fills the clipboard, so that `paste` fails because of the lock and not for want of keys.
  copySel();
  expect([reverseSel(), deleteSel(), keyAll(), paste()]).toEqual([false, false, false, false]);
  expect(written('x')).toBe('1:1 2:2');
});

test('a change that fails half way leaves nothing behind', () => {
  choose({ x: '1:1 2:2' });
  // The first key is already changed when writing to this one throws, so the whole step has to be
  // rolled back.
  Object.freeze(clip.kf.x[1]);
  expect(() => offsetSelValue(1)).toThrow();
  clip = S.findClip(clip.id)!.clip;
  expect(written('x')).toBe('1:1 2:2');
  expect(S._undo).toEqual([]);
});

test('keys are pasted at the playhead, also into another clip, as far as it has such properties', () => {
  choose({ x: '1:1in 2:2', maskCx: '1:0.5' });
  expect(copySel()).toBe(3);
  clip = S.project.tracks.flatMap(({ clips }) => clips)[1];
  state.clipId = clip.id;
  // The second clip starts at 10, so this is 9.5 in its own time, right on the key set below. That
  // key is replaced, movement included.
  S.playhead = 19.5;
  clip.kf.x = read('9.5:7hold');
  expect(paste()).toBe(true);
  expect([written('x'), written('maskCx')]).toEqual(['9.5:1in 10:2', '']);
  expect(state.sel).toHaveLength(2);
});

test('the playhead sets and takes away keys, and what is seen there stays', () => {
  S.playhead = 1;
  toggleKey('x');
  addKey('x', 3.001, 100);
  expect(written('x')).toBe('1:0 3:100');
  // Halfway between the keys at 1 and 3 s x is 50, and this value stays in the transform once the
  // keys are gone.
  S.playhead = 2;
  clearProp('x');
  expect([written('x'), clip.transform.x]).toEqual(['', 50]);
  // Opacity has no keys, so the clip's own value is written, limited from 7 to 1.
  setNow('opacity', 7);
  expect(clip.transform.opacity).toBe(1);
  // Nothing is animated at this point, so the fixed set of five properties gets keys.
  keyAll();
  expect(Object.keys(clip.kf)).toEqual(['x', 'y', 'scale', 'rotation', 'opacity']);
  toggleKey('x');
  expect(KF.has(clip, 'x')).toBe(false);
});

test('a property without its keys leaves those of the others selected', () => {
  choose({ x: '1:1 2:2', y: '2:5' });
  clearProp('x');
  expect(state.sel).toEqual([{ p: 'y', t: 2 }]);
});

test.each([
  ['rect', 13],
  ['linear', 11],
  ['brush', 7],
])('a mask "%s" leaves %i properties', (type, count) => {
  clip.mask.type = type;
  expect(propsFor(clip)).toHaveLength(count);
  // Left over from another mask, and from a newer version.
  clip.kf = { future: read('1:1'), maskCx: read('1:1') };
  // Properties that still have keys are offered even if the mask doesn't use them or the name is
  // unknown; otherwise those keys couldn't be reached.
  expect(propsFor(clip).at(-1)).toBe('future');
  expect(propsFor(clip)).toContain('maskCx');
});
