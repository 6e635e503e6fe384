/*
 * Drives the panel of a video clip through its visible controls and reads the result from the
 * clips, the undo list and the page. Each test gets three new clips in `clips`. `show` takes the
 * clip on display first and the other selected ones after it, which is how the tests tell changes
 * that reach the whole selection from those meant for one clip. Where the panel rebuilds itself,
 * `drawn` has to be awaited before it is read again.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import {
  all,
  control,
  drag,
  drawn,
  find,
  newClips,
  openPanel,
  press,
  show,
  texts,
  type,
  value,
} from '../../../../tests/page/panel';
import { KF } from '../../../model/keyframes';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';

let clips: Clip[];

beforeAll(openPanel);

beforeEach(async () => {
  clips = await newClips();
});

const labels = (): string[] => texts('#propContent .prop-label');

test('all that is on shows as a chip, and each is switched off for this clip alone, in one step', async () => {
  // The markup in the name has to come out as plain text in the chip.
  S.project.luts = [{ id: 'lut', name: 'Warm <b>', size: 17, data: '' }];
  for (const clip of clips) {
    Object.assign(clip, { fx: { type: 'shake', intensity: 1 }, overlayFx: { type: 'snow', intensity: 1 } });
    Object.assign(clip, { blend: 'screen', bgRemove: true, follow: clips[1].id });
    Object.assign(clip.effects, { preset: 'vintage', enhance: true });
    Object.assign(clip.grade, { enabled: true, lutId: 'lut' });
    for (const part of [clip.chroma, clip.imgBg, clip.shadow]) part.enabled = true;
    for (const part of [clip.mask, clip.vignette, clip.transition]) part.type = 'circle';
    KF.set(clip, 'maskCx', 0, 1);
  }
  clips[0].transition.type = 'fade';
  await show('video', clips[0], clips[2]);
  // Motion, overlay, blend, cut-out, following, preset, enhancement, grading, LUT, green screen,
  // flat background, shadow, mask, vignette, transition and keyframes make 16.
  expect(all('.chip')).toHaveLength(16);
  expect(texts('.chip').join()).toContain('LUT: Warm <b>');
  // The third clip is selected along with the first, so a chip that spread its change would show
  // up in this copy.
  const others = JSON.stringify(clips.slice(1));
  const steps = S._undo.length;
  // The first chip is pressed each time, and the next is looked up only after the redraw, when one
  // fewer has to be left.
  for (let left = 16; left > 0; left--) {
    expect(all('.chip')).toHaveLength(left);
    find('.chip > button').click();
    await drawn();
  }
  expect([S._undo.length - steps, KF.hasAny(clips[0])]).toEqual([16, false]);
  expect(JSON.stringify(clips.slice(1))).toBe(others);
});

test('the overview follows what is set elsewhere', async () => {
  await show('video', clips[0]);
  expect(texts('.sec:first-of-type p.hint')[0]).toContain('No active effects');
  // A change made past the panel, between `beginChange` and `commitAfter`, has to reach the chips
  // as well.
  S.beginChange();
  KF.set(clips[0], 'x', 1, 5);
  S.commitAfter();
  await drawn();
  press('Enable object shadow');
  await drawn();
  expect(texts('.chip > span')).toEqual(['⬛ Shadow', '◆ Keyframes']);
});

test('the strength of an effect is there while the effect is on, and keeps its value', async () => {
  clips[0].fx = { type: 'shake', intensity: 0.9 };
  await show('video', clips[0]);
  for (const [effect, there] of [
    ['none', false],
    ['pulse', true],
  ] as const) {
    const list = control<HTMLSelectElement>('Motion effect');
    list.value = effect;
    list.dispatchEvent(new Event('change', { bubbles: true }));
    await drawn();
    expect(labels().includes('Intensity')).toBe(there);
  }
  // The 0.9 outlived the turn through 'none', where its slider was gone.
  expect(clips[0].fx).toEqual({ type: 'pulse', intensity: 0.9 });
});

test('temperature acts at once, in each clip', async () => {
  // Grading is switched on here for the first clip only, but expected in both: the slider itself
  // has to do it for the third.
  clips[0].grade.enabled = true;
  await show('video', clips[0], clips[2]);
  drag(control('Temperature'), 0.5);
  for (const { grade } of [clips[0], clips[2]]) expect(grade).toMatchObject({ enabled: true, temp: 0.5 });
});

test('a value with keyframes changes at the playhead, the others for the whole clip', async () => {
  KF.set(clips[0], 'x', 0, 0);
  KF.set(clips[0], 'x', 4, 400);
  // Halfway between 0 at second 0 and 400 at second 4, hence the 200 shown below.
  S.playhead = 2;
  await show('video', clips[0], clips[2]);
  expect(value('Position X').textContent).toBe('200');
  drag(control('Position X'), 50, 60);
  drag(control('Position Y'), 70);
  // The drag ends in one new keyframe at the playhead with its last value, 60. The position stored
  // in the transform stays 0, whereas Y, which has no keyframes, is written there in both selected
  // clips.
  expect([KF.at(clips[0], 'x', 2)?.v, KF.times(clips[0])]).toEqual([60, [0, 2, 4]]);
  expect(clips.map(({ transform }) => [transform.x, transform.y])).toEqual([
    [0, 70],
    [0, 0],
    [0, 70],
  ]);
});

test('the button for keyframes sets one and takes it out, for the shown clip alone', async () => {
  S.playhead = 1;
  await show('video', clips[0], clips[2]);
  // Looked up anew at each use, so the class that is read belongs to the button now on the page.
  const button = (): HTMLElement => find('.kf-btn');
  button().click();
  expect([KF.at(clips[0], 'scale', 1)?.v, KF.hasAny(clips[2])]).toEqual([1, false]);
  expect(button().className).toBe('kf-btn on animated');
  button().click();
  expect([KF.hasAny(clips[0]), button().className]).toEqual([false, 'kf-btn']);
});

test('resetting the correction reaches all selected clips, resetting the transform one', async () => {
  for (const { effects, transform } of clips) {
    // The preset lives in the same record as the correction but isn't part of it, so it has to
    // survive the reset.
    Object.assign(effects, { brightness: 2, hue: 30, preset: 'vintage' });
    Object.assign(transform, { scale: 3, flipH: true });
  }
  await show('video', ...clips);
  press('↺ Reset correction');
  press('↺ Reset');
  expect(clips.map(({ effects }) => [effects.brightness, effects.hue, effects.preset])).toEqual(
    clips.map(() => [1, 0, 'vintage']),
  );
  expect(clips.map(({ transform }) => [transform.scale, transform.flipH])).toEqual([
    [1, false],
    [3, true],
    [3, true],
  ]);
  // Others still reach it.
  await show('video', clips[1], clips[0]);
  // The first clip is only selected this time, not shown, and is flipped nevertheless.
  press('↕ Flip vertical');
  expect(clips[0].transform.flipV).toBe(true);
});

test('a clip follows what is seen at the same time', async () => {
  const title = S.makeClip(null, 2, 20);
  title.text = { content: '<i>A title that is far too long' } as Clip['text'];
  S.project.tracks[0].clips = [title];
  // The song overlaps the clip in time too, but is missing from the list below, since audio tracks
  // have nothing to follow.
  S.project.tracks.at(-1)!.clips = [S.makeClip(S.mediaById('song')!, 0, 40)];
  await show('video', clips[1]);
  const list = control<HTMLSelectElement>('Follow');
  expect([...list.options].map(({ text }) => text)).toEqual(['— none —', '🅃 <i>A title that is far too']);
  list.value = title.id;
  list.dispatchEvent(new Event('change', { bubbles: true }));
  expect(clips[1].follow).toBe(title.id);
});

test('a rotation beyond two turns is held there', async () => {
  await show('video', clips[0]);
  await type(value('Rotation'), '800{Enter}');
  expect([clips[0].transform.rotation, find('#toast').textContent]).toEqual([
    720,
    'Out of range — set to 720° (allowed: -720° – 720°).',
  ]);
});

// Labels are compared in their order on the page, so a row too many or in another place fails as
// well.
test.each([
  ['none', ['Mask type']],
  ['brush', ['Mask type', 'Brush size', 'Soft edge']],
  ['linear', ['Mask type', 'Center Y', 'Transition height', 'Mask rotation', 'Soft edge']],
])('a mask of the type "%s" shows what shapes it', async (maskType, rows) => {
  clips[0].mask.type = maskType;
  await show('video', clips[0]);
  const sections = all('#propContent .sec');
  // The key is the title 'Maska' that `mask` hands to `_section`, in lower case, and doesn't
  // change with the language shown.
  const mask = sections.find((section) => section.dataset.key === 'maska')!;
  expect([...mask.querySelectorAll('.prop-label')].map(({ textContent }) => textContent)).toEqual(rows);
});

test('a mask is turned in all selected clips, though none was turned before', async () => {
  for (const { mask } of clips) mask.type = 'rect';
  await show('video', ...clips);
  drag(control('Mask rotation'), 30);
  // The slider works on `maskRot`, which is read back here as `rotation` of the mask.
  expect(clips.map(({ mask }) => mask.rotation)).toEqual([30, 30, 30]);
});

test('a key colour has no transparency', async () => {
  await show('video', clips[0]);
  control('Key color').click();
  expect(find('#colorPick').classList).toContain('no-alpha');
  control('Key color').click();
});
