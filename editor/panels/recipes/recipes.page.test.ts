import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { all, drawn, find, newClips, openPanel, texts } from '../../../tests/page/panel';
import { settings } from '../../base/settings/settings';
import promptDialog from '../../base/window/dialogs/prompt.html?raw';
import { snapshot } from '../../model/history';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { CleanSound } from '../../jobs/clean-sound/clean-sound';
import { StabFx } from '../../jobs/stab-fx';
import { open } from './dialog';
import { Recipes } from './recipes';
import dialog from './recipes.html?raw';
import { cancel, run } from './run';
import { fileText, takeFile } from './store';
import type { RecipeStep } from './types';

let clips: Clip[];
const notice = (): string => find('#toast').textContent;

beforeAll(() => {
  // The markup has to be there before wire, which looks up the button and the dialog's elements at
  // once. The prompt is added because renaming asks through it.
  openPanel();
  document.body.insertAdjacentHTML('beforeend', `<button id="btnRecipes"></button>${dialog}${promptDialog}`);
  Recipes.wire();
});

beforeEach(async () => {
  clips = await newClips();
  // Cleared before open, because open loads what is stored; otherwise recipes saved by one test
  // would turn up in the next.
  settings.removeItem('zx-recipes');
  open();
});

/**
 * Sets the list and the active id directly, past the store, so steps that an import would refuse
 * can be run as well.
 */
const runSteps = async (...steps: RecipeStep[]): Promise<void> => {
  Recipes.list = [{ id: 'a', name: 'Mine', steps }];
  Recipes.activeId = 'a';
  await run();
};

const select = (...chosen: Clip[]): void => S.select(chosen.map(({ id }) => id));
/**
 * Looks the clips up at each call, so that checks after an undo read the project and not objects
 * held from before.
 */
const now = (): Clip[] => S.project.tracks[1].clips;

test('a recipe changes all selected clips in one undo step, and says which clips it passed by', async () => {
  // The history holds 60 entries before the run and 60 after it, so its length can't tell whether
  // a step was added. The single undo further down shows that.
  S._undo = Array.from({ length: 60 }, () => snapshot());
  // A key on scale makes the third clip one that tr.scale passes by, so its scale stays 1. That
  // leaves two changes of scale and three of speed, the 5 in the notice.
  KF.set(clips[2], 'scale', 0, 1);
  select(...clips);
  await runSteps(
    { op: 'tr.scale', v: 2 },
    { op: 'later', v: 1 },
    { op: 'do.speed', v: '2' },
    { op: 'cg.lutId', v: 'of another project' },
  );
  expect(now().map(({ transform, speed, duration }) => [transform.scale, speed, duration])).toEqual([
    [2, 2, 2],
    [2, 2, 4],
    [1, 2, 2],
  ]);
  expect(notice()).toContain('5 changes applied across 3 clips · 4 skipped');
  expect([S._undo.length, S.selection.length]).toEqual([60, 3]);
  S.undo();
  expect(now().map(({ transform, speed }) => [transform.scale, speed])).toEqual([
    [1, 1],
    [1, 1],
    [1, 1],
  ]);
});

test('a recipe is chosen, and its steps are moved, without losing the keyboard', () => {
  for (const control of ['#rcList button:last-child', '.rc-step [title="Move down"]']) {
    const before = find(control);
    // Focus is set by hand, since a scripted click doesn't move it. The old element must be gone
    // afterwards, which proves that the list was drawn anew, and its successor must have the
    // focus.
    before.focus();
    before.click();
    expect(before.isConnected).toBe(false);
    expect(document.activeElement).toBe(find(control));
  }
});

test('the last notice says what a job has done to the picture, and that censors lie over it', async () => {
  const [clip] = clips;
  Object.assign(S.mediaById('film')!, { _key: ':100:1', isTransparent: true });
  clip._hides = [{ by: 'censor', of: ['100 '], isRound: false, at: [[0, 1, 0, 0, 1, 0, 0]] }];
  // Stands in for the real job and writes the fields of a finished one, so that the step counts as
  // one of the 2 changes. It applies once.
  vi.spyOn(StabFx, 'setStrength').mockImplementationOnce(async () => {
    Object.assign(clip, { stabilized: true, stab: { path: '/steady.mp4', srcIn: 0, srcDur: 4 } });
  });
  select(clip);
  await runSteps({ op: 'do.stabilize', v: 'std' }, { op: 'tr.scale', v: 2 });
  expect(notice()).toMatch(
    /2 changes .* · See-through parts are solid now · ⚠ The picture under a censor has changed/,
  );
  // A second run without a job shows that both remarks belong to the run that caused them and
  // don't linger.
  await runSteps({ op: 'tr.scale', v: 1 });
  expect(notice()).not.toMatch(/censor|solid/);
});

test('sounds take no colours, pictures no sound, and compound clips only its volume', async () => {
  // Built by hand around the third clip, which the track then holds inside the compound and no
  // longer by itself.
  const compound = { ...S.makeClip(null, 30, 4), type: 'compound' as const, children: [clips[2]] };
  const sound = S.makeClip(S.mediaById('song')!, 20, 4);
  clips = S.project.tracks[1].clips = [clips[0], clips[1], sound, compound];
  select(...clips);
  // One step for the picture and two for the sound, so each kind of clip meets something it can't
  // take. The second picture has no sound and keeps volume 1; the compound takes 0.5 but its fade
  // stays 0.
  await runSteps({ op: 'cg.temp', v: 0.2 }, { op: 'volume', v: 0.5 }, { op: 'af.fadeIn', v: 1 });
  expect(now().map(({ grade, volume, audio }) => [grade.temp, volume, audio.fadeIn])).toEqual([
    [0.2, 0.5, 1],
    [0.2, 1, 0],
    [0, 0.5, 1],
    [0.2, 0.5, 0],
  ]);
  // Without it the temperature couldn't be seen.
  expect(now().map(({ grade }) => grade.enabled)).toEqual([true, true, false, true]);
});

test('a job that did nothing counts as failed, and the steps after it run', async () => {
  vi.spyOn(CleanSound, 'setDenoise').mockRejectedValueOnce(new Error('ffmpeg'));
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Two steps on two clips make four cases. The second clip has no sound and is skipped twice, the
  // job fails on the first, and the volume of the first is the 1 change.
  select(clips[0], clips[1]);
  await runSteps({ op: 'do.denoise', v: 'voice' }, { op: 'volume', v: 0.5 });
  expect(notice()).toContain('1 changes applied across 2 clips · 2 skipped');
  expect(notice()).toContain('1 failed');
  expect(clips[0].volume).toBe(0.5);
});

test('stopping keeps what is done, as one step to undo', async () => {
  select(...clips);
  // Not awaited, so that cancel comes while the run is under way. By then the volume step has been
  // carried out; it changes the first clip alone, as the other two have no sound.
  const running = runSteps({ op: 'volume', v: 0.5 }, { op: 'tr.x', v: 9 });
  cancel();
  await running;
  expect(now().map(({ volume }) => volume)).toEqual([0.5, 1, 1]);
  S.undo();
  expect(now()[0].volume).toBe(1);
});

test('recipes from a file are held to what their operations can take', () => {
  // Just the scale and the hum survive. The others fail on an unknown id, a speed that isn't
  // offered, a value of the wrong type, text that isn't a colour, or on not being a step at all.
  const steps = [
    { op: 'tr.scale', v: 2 },
    { op: 'nope', v: 1 },
    { op: 'do.speed', v: '-3' },
    { op: 'fx.hue', v: '1e9' },
    { op: 'fx.blur', v: null },
    { op: 'sh.color', v: 'red;}' },
    { op: 'fx.sharpen', v: 'true' },
    { op: 'af.hum', v: 50 },
    { op: '__proto__', v: 1 },
    null,
  ];
  const file = [{ id: 'a', name: '', steps }, { name: 'x' }, { name: 'n'.repeat(80), steps: [] }];
  // Three entries go in and two are taken: the one without steps is left out, while an empty list
  // of steps is fine.
  expect(takeFile(JSON.stringify(file))).toBe(2);
  // Imported recipes come after those already in the list, which are the two passed over here.
  const [, , first, second] = Recipes.list;
  expect(first).toMatchObject({
    name: 'New recipe',
    steps: [
      { op: 'tr.scale', v: 2 },
      { op: 'af.hum', v: 50 },
    ],
  });
  // An imported recipe gets an id of its own, so it can't clash with one in the list, and a name
  // of 80 letters is cut to 60.
  expect([first.id === 'a', second.name.length]).toEqual([false, 60]);
  expect(() => takeFile('{"recipes":1}')).toThrow('this is not a recipes file');

  Recipes.list = [{ id: 'a', name: 'N', steps: [{ op: 'af.hp', v: 100 }] }];
  // Pins the exact text of an export, down to the order of its fields and the indent of one space.
  const written = { type: 'tavelo-recipes', version: 1, recipes: Recipes.list };
  expect(fileText()).toBe(JSON.stringify(written, null, 1));
});

test('what was set on a clip becomes steps, as it is seen now', async () => {
  const button = (action: string): void => find(`[data-recipes="${action}"]`).click();
  clips[0].effects.brightness = 1.2;
  KF.set(clips[0], 'scale', 0, 1.5);
  // Neither is seen elsewhere: the grading is off, and what is painted belongs to one picture.
  clips[0].grade.temp = 0.5;
  clips[0].mask.type = 'brush';
  select(clips[0]);
  // The clip has no preset, so grabbing finds the default and leaves this step alone, although its
  // value is unknown here.
  const later = { op: 'fx.preset', v: 'of a later version' };
  Recipes.list = [{ id: 'a', name: 'Mine', steps: [{ op: 'tr.scale', v: 0.8 }, later] }];
  Recipes.activeId = 'a';
  const before = snapshot();
  button('grabFromClip');
  // The scale step keeps its first place and goes from 0.8 to the keyed 1.5; brightness had no
  // step and is added at the end.
  expect(Recipes.list[0].steps).toEqual([
    { op: 'tr.scale', v: 1.5 },
    { op: 'fx.preset', v: 'of a later version' },
    { op: 'fx.brightness', v: 1.2 },
  ]);
  // Grabbing works on a copy, so the project has to be the same before and after.
  expect(snapshot()).toEqual(before);
  expect(texts('#rcSteps .rc-op')).toEqual(['Scale', 'Image filter', 'Brightness']);

  button('rename');
  expect(find<HTMLInputElement>('#promptText').value).toBe('Mine');
  // Spaces at the ends are to be dropped, and the tags must show up as text: the name reads with
  // them, and the list holds no b element.
  find<HTMLInputElement>('#promptText').value = ' <b>Ours</b> ';
  find('#promptOk').click();
  // Renaming goes on after the click, so the name is checked once the page has been drawn.
  await drawn();
  expect([texts('#rcName'), all('#rcList b')]).toEqual([['<b>Ours</b>'], []]);
  expect(settings.getItem('zx-recipes')).toContain('Ours');
});
