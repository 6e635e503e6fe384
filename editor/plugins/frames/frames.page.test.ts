/*
 * Puts a widget clip with made-up frame settings into the page and checks what the frame editor's
 * functions do to it. `edit` must come first in a test: it makes the clip and points the editor's
 * shared state at it, and functions such as `ustawPole` or `przywroc` are told neither clip nor
 * state. Their results are read back from the clip in the model by `stored`, or by `_tempo` and
 * `_stany` with a new context. One test goes through the window itself, and the last checks
 * `frameAt` by numbers alone.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { find, newClips } from '../../../tests/page/panel';
import { widgetClip } from '../../../tests/plugins/clip';
import { fields, param } from '../../../tests/plugins/widget';
import type { ListItem } from '../../../common/bridge';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { PWidget } from '../pwidget';
import { _ctx, _stany } from './context';
import { dodaj, nowyStan, powiel, przenies, przywroc, ustawPole, ustawTempo } from './edits';
import { PWFrames } from './pw-frames';
import { _tempo } from './tempo';
import { frameAt } from './window/sequence';
import { close, open } from './window/window';
import dialog from './window/window.html?raw';

/**
 * Pairs of a value and its label. They become the choices of the state field, so A, B and C exist
 * even when no frame uses them.
 */
const STATES = ['A', 'B', 'C'].map((name) => [name, { en: name }]);
/**
 * Tells the editor which field of the widget plays which role. Only B brings frames of its own, b1
 * and b2, so A and C show what happens without any. `custom` names no loop field, which the tempo
 * test relies on.
 */
const FRAMES = {
  state: 'state',
  image: 'image',
  dx: 'dx',
  custom: { param: 'own', name: 'name', fps: 'fps' },
  speed: { param: 'speeds', state: 'state', fps: 'fps', loop: 'loop' },
  builtin: { B: { fps: 0.5, loop: false, items: [{ image: 'b1' }, { image: 'b2' }] } },
};

/**
 * Replaced by each call of `edit`; `stored` reads the clip of the latest one.
 */
let clip: Clip;
/** Written "A a1 5": state, picture and offset. */
const written = (item: ListItem): string => [item.state, item.image, item.dx].filter(Boolean).join(' ');
const stored = (): string[] => {
  // Looked up by its id on every call, so that the checks see what the model holds now, also after
  // an undo.
  const { frames } = S.findClip(clip.id)!.clip.pw!.params;
  return ((frames as ListItem[] | undefined) ?? []).map(written);
};

/**
 * `settings` are the stored values of the widget, and `max` limits the frames list alone; the
 * lists `own` and `speeds` have limits of 2 and 9.
 */
function edit(state: string, settings: Record<string, unknown> = {}, max = 6): void {
  const state_ = { key: 'state', type: 'choice', label: {}, options: STATES };
  const frameFields = [
    { ...state_, optionsFrom: { param: 'own', value: 'name', label: 'name' } },
    ...fields('image image', 'dx number'),
  ];
  const params = [
    param('frames', 'list', { max, fields: frameFields, frames: FRAMES, default: [] }),
    param('own', 'list', { max: 2, fields: fields('name text', 'fps number'), default: [] }),
    param('speeds', 'list', {
      max: 9,
      fields: fields('state text', 'fps number', 'loop bool'),
      default: [],
    }),
  ];
  clip = widgetClip({ params }, settings);
  // PWFrames is the same object as the editor's `state`, so this sets what the edits read, without
  // opening the window.
  Object.assign(PWFrames, { _clipId: clip.id, _key: 'frames', _stan: state, _sel: 0 });
}

beforeAll(() => {
  PWidget.init();
});
beforeEach(newClips);

const frame = (state: string, image: string): ListItem => ({ state, image });

// A's frames lie at 0 and 2 of the list. Setting dx on A's first frame writes both from place 0
// on, and B's follow in their old order. A single undo brings back the mixed order as well as the
// old dx.
test('the frames of a state gather where its first one lay, in one undo step', () => {
  const frames = [frame('A', 'a1'), frame('B', 'b1'), frame('A', 'a2'), frame('B', 'b2')];
  edit('A', { frames });
  ustawPole(0, 'dx', 5);
  expect(stored()).toEqual(['A a1 5', 'A a2', 'B b1', 'B b2']);
  const steps = S._undo.length;
  // A move to the frame's own place changes nothing, so it must not leave an undo step; otherwise
  // the undo below would take back the wrong thing.
  przenies(1, 1);
  expect(S._undo.length).toBe(steps);
  S.undo();
  expect(stored()).toEqual(['A a1', 'B b1', 'A a2', 'B b2']);
});

// B has nothing stored, so index 1 means b2 of the plugin's frames. Both are written to the clip,
// not just the changed one, and `przywroc` takes them out again. The two undos then take back the
// restoring and the change.
test('the first change of a state copies the frames that the plugin brings', () => {
  edit('B', { frames: [frame('A', 'a1')] });
  ustawPole(1, 'dx', 5);
  expect(stored()).toEqual(['A a1', 'B b1', 'B b2 5']);
  przywroc();
  expect(stored()).toEqual(['A a1']);
  S.undo();
  S.undo();
  expect(stored()).toEqual(['A a1']);
});

test('a full list refuses frames, and loses none', () => {
  edit('B', { frames: ['1', '2', '3'].map((n) => frame('A', n)) }, 4);
  dodaj('new');
  powiel(0);
  expect(stored()).toEqual(['A 1', 'A 2', 'A 3', 'B b1']);
  // A newer version of the plugin may allow fewer.
  edit('A', { frames: ['1', '2', '3'].map((n) => frame('A', n)) }, 2);
  // Three frames are stored where two are allowed. Setting a field adds none, so all three must
  // remain.
  ustawPole(0, 'dx', 1);
  expect(stored()).toEqual(['A 1 1', 'A 2', 'A 3']);
});

// For "mine" the 12 of its own item wins over the 6 in `speeds`, but its loop comes from `speeds`,
// as `custom` names no field for it. B's 0.5 is raised to the lowest tempo, 1, and C gets the
// usual 8 with looping.
test('a state has its own tempo, that of the list, that of the plugin, or the usual one', () => {
  edit('B', { own: [{ name: 'mine', fps: 12 }], speeds: [{ state: 'mine', fps: 6, loop: false }] });
  const tempo = (state: string): unknown[] => {
    const { fps, loop, source } = _tempo(_ctx()!, state);
    return [fps, loop, source];
  };
  expect(['mine', 'B', 'C'].map(tempo)).toEqual([
    [12, false, 'custom'],
    [1, false, 'builtin'],
    [8, true, 'default'],
  ]);
  // B has no item in `speeds` yet, so the change adds one. The tempo reads as 30, the highest
  // allowed, and the source remains "builtin", as it tells whose state it is and not where the
  // number was found.
  ustawTempo('fps', 45);
  expect(tempo('B')).toEqual([30, false, 'builtin']);
});

// An empty field counts as 0, which the bar takes for "keep the tempo", so the 6 has to come back.
test('an emptied field leaves the tempo as it is', async () => {
  edit('B', { speeds: [{ state: 'B', fps: 6 }] });
  // The window draws into elements that it finds by id, such as pwfBar, so they must be in the
  // page before it opens.
  document.body.insertAdjacentHTML('beforeend', dialog);
  PWFrames.wire();
  open(clip.id, 'frames', 'B');
  // Searched for anew each time, as drawing the bar replaces the field.
  const field = (): HTMLInputElement => find('#pwfBar [type="number"]');
  field().value = '';
  field().dispatchEvent(new Event('change'));
  await vi.waitFor(() => expect(field().value).toBe('6'));
  close();
});

// A state that only a frame mentions is listed last, with a warning sign and without its outer
// spaces. A new name is refused when such a state has it already or when only spaces were given; "
// fly " is trimmed and comes before the stray ones.
test('states can be made and keep apart', async () => {
  edit('A', { frames: [frame('A', 'a'), frame(' lost ', 'x')] });
  const states = (): string[] => _stany(_ctx()!).map(({ label }) => label);
  expect(states()).toEqual(['A', 'B', 'C', '⚠ lost']);
  expect([nowyStan('lost'), nowyStan(' '), nowyStan(' fly ')]).toEqual([false, false, true]);
  expect(states()).toEqual(['A', 'B', 'C', '★ fly', '⚠ lost']);
});

// With counts 1, 2 and 1 the animation takes four beats of 1/8 s. Frame 1 fills beats 1 and 2; at
// beat 4 a loop is back at frame 0, while the other stays at frame 2.
test('held frames last longer, and an animation that doesn’t loop stays at its end', () => {
  const shown = (loop: boolean): number[] =>
    [0, 1, 2, 3, 4].map((beat) => frameAt([1, 2, 1], beat / 8, 8, loop));
  expect([shown(true), shown(false)]).toEqual([
    [0, 1, 1, 2, 0],
    [0, 1, 1, 2, 2],
  ]);
});
