/*
 * Runs the styles against the real settings and the real project model, with nothing mocked but
 * the timers. The watcher is wired once, and each test then selects clips and edits them through
 * S, so that the model's own events make the styles. What came of it is read back from the
 * settings, mostly as a list of sizes. The order of selecting, editing and undoing is what the
 * tests are about, since a selection decides where a series begins.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { settings } from '../../base/settings/settings';
import { S } from '../../model/s';
import type { TextData } from '../../model/types';
import { _presetById } from '../presets/presets';
import { makeTextData } from '../record';
import { applyStyle } from './apply';
import { _customText, customName, customStyles, removeCustom } from './custom';
import { migrateRemembered } from './migrate';
import { rememberStyles } from './remember';

// No test moves the clock on, so a redraw that waits for a timer doesn't run here.
vi.useFakeTimers();

// Once for all tests: wired before each of them, the listeners would pile up and handle every edit
// several times.
beforeAll(rememberStyles);

beforeEach(() => {
  // Only this key is emptied; other settings, such as the mark of the migration, outlast a test.
  settings.removeItem('zx-text-custom-styles');
  S.newProject();
});

/** A text on its track, with the look of a preset. */
function addText(preset: string, change: Partial<TextData> = {}) {
  const text = { ...makeTextData(_presetById(preset)!), ...change };
  const clip = { ...S.makeClip(null, S.totalDuration(), 4), text };
  // Pushed without S.edit, so that adding the clip isn't taken for a change by hand.
  S.project.tracks.find(({ type }) => type === 'text')!.clips.push(clip);
  return clip;
}

function edit(change: () => unknown): void {
  S.edit(change);
}

const sizes = (): unknown[] => customStyles().map(({ style }) => style.size);

test('each series of changes makes one style, which follows the hand', () => {
  const [title, other] = [addText('plain'), addText('plain')];
  S.select([title.id, other.id]);
  // Sixty edits, from 61 to 120, overwrite one entry, which ends at 120.
  for (let size = 61; size <= 120; size++) edit(() => (title.text.size = size));
  expect(sizes()).toEqual([120]);
  expect(title.text._styleId).toBe(customStyles()[0].id);
  // Only the first selected clip is followed, so the second one's 30 makes no entry.
  edit(() => (other.text.size = 30));
  expect(sizes()).toEqual([120]);

  // Other ids are selected now, which ends the series: 130 gets an entry of its own before 120.
  S.select([title.id]);
  edit(() => (title.text.size = 130));
  expect(sizes()).toEqual([130, 120]);
  removeCustom(customStyles()[0].id);
  edit(() => (title.text.size = 140));
  expect(sizes()).toEqual([140, 120]);
  // An undo doesn't end it: who tries one size after the other wants one style of it.
  S.undo();
  const { text } = S.findClip(title.id)!.clip;
  // The undo kept the series of the 140 entry, so 150 replaces that entry.
  edit(() => (text!.size = 150));
  expect(sizes()).toEqual([150, 120]);
});

test('what gives no new look makes no style', () => {
  const [title, twin, emoji] = [
    addText('gold'),
    addText('gold'),
    addText('plain', { font: 'Segoe UI Emoji' }),
  ];
  S.select([title.id]);
  // Words and position aren't part of a look, so this edit leaves it equal to the preset's.
  edit(() => Object.assign(title.text, { content: 'Hi', x: 0.5 }));
  // Back at the preset's look, though the record has gained fields on the way.
  edit(() => (title.text.reveal = { type: 'none' }));
  expect(customStyles()).toEqual([]);

  edit(() => (title.text.size = 50));
  S.undo();
  S.redo();
  S.select([twin.id]);
  // The first clip has already made this look, so the twin adds no second entry.
  edit(() => (twin.text.size = 50));
  S.select([emoji.id]);
  // canRestyle turns the emoji font away, so the clip has no look to follow.
  edit(() => (emoji.text.size = 40));
  expect(sizes()).toEqual([50]);
});

test('an undone restyling brings no removed style back', () => {
  const title = addText('plain');
  S.select([title.id]);
  edit(() => (title.text.size = 50));
  removeCustom(customStyles()[0].id);
  applyStyle([title], _presetById('gold'));
  // The undo raises an event that takes the clip's look, size 50, as the new starting point. It
  // therefore doesn't count as a change that would make the style again.
  S.undo();
  expect(S.findClip(title.id)!.clip.text!.size).toBe(50);
  expect(customStyles()).toEqual([]);
});

test('only the last twelve styles stay, and damaged ones are left out', () => {
  const title = addText('plain');
  for (let size = 1; size <= 14; size++) {
    // Without the empty selection the ids would stay the same, and all 14 sizes would go into one
    // entry.
    S.select([]);
    S.select([title.id]);
    edit(() => (title.text.size = size));
  }
  expect(sizes()).toEqual([14, 13, 12, 11, 10, 9, 8, 7, 6, 5, 4, 3]);
  // The first three lack a record, a string id and a style in turn. The fourth stays, its base 7
  // read as null, which gives it the words and preset of "plain".
  const stored = [null, { id: 1, style: {} }, { id: 'u1' }, { id: 'u2', base: 7, style: { size: 5 } }];
  settings.setItem('zx-text-custom-styles', JSON.stringify(stored));
  expect(sizes()).toEqual([5]);
  expect(_customText(customStyles()[0])).toMatchObject({ _preset: 'plain', _styleId: 'u2', size: 5 });
});

test('a style changes the look, not the words and their place, in one step for all texts', () => {
  const texts = [addText('gold', { content: 'A', x: 0.5 }), addText('plain', { content: 'B' })];
  texts[0].animOut.type = 'fade';
  S.select([texts[0].id]);
  const steps = S._undo.length;
  // A pair has parts and no look of its own, so nothing is applied.
  expect(applyStyle(texts, _presetById('pairNews'))).toBe(0);
  expect(applyStyle([{ ...texts[0], type: 'shape' }], _presetById('neon'))).toBe(0);
  expect(S._undo.length).toBe(steps);

  expect(applyStyle(texts, { id: 'u1', base: 'neon', style: { size: 7, reveal: { type: 'wave' } } })).toBe(2);
  expect(S._undo.length).toBe(steps + 1);
  expect(texts[0]).toMatchObject({
    animOut: { type: 'fade' },
    text: { content: 'A', x: 0.5, size: 7, _preset: 'neon', _styleId: 'u1' },
  });
  // Each text needs its own copy of the reveal, or editing one would change the other.
  expect(texts[0].text.reveal).not.toBe(texts[1].text.reveal);

  applyStyle(texts, _presetById('riseWords'));
  // This preset names an exit animation, so the fade goes; the user's own style above had left it
  // alone.
  expect(texts[0]).toMatchObject({ animOut: { type: 'none', duration: 0.5, ease: 'auto' } });
  expect(texts[0].text._styleId).toBeUndefined();
  // The first text is selected all along, yet applyStyle notes the new look within the edit, so
  // the watcher sees no difference.
  expect(customStyles()).toEqual([]);
});

test('changes to presets that an earlier version remembered become styles, once', () => {
  // Only gold gives a style: neon's 100 is no change from its preset, the next two ids belong to
  // no text preset, and 3 isn't a record.
  const old = {
    gold: { size: 50 },
    neon: { size: 100 },
    none: { size: 1 },
    'widget.clock': { size: 2 },
    plain: 3,
  };
  settings.setItem('zx-text-styles', JSON.stringify(old));
  migrateRemembered();
  expect(sizes()).toEqual([50]);
  expect(customName(customStyles()[0])).toMatch(/Gold/);
  // If the second run weren't stopped by the mark, it would bring the removed style back.
  removeCustom(customStyles()[0].id);
  migrateRemembered();
  expect(sizes()).toEqual([]);
});
