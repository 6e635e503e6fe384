/*
 * Drives the speedometer's panel on a page as a user would, by its visible labels, and checks what
 * ends up in the clip, the notes and the undo history. Before each test a fresh film and an
 * eight-second speedometer are made, and the speedometer becomes the only clip of the first track.
 * A test first sets the widget's fields directly, then shows the panel, since the sections are
 * built from the state at that moment. After a change that rebuilds the panel it waits for drawing
 * before it looks for controls again.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { control, drag, drawn, newClips, openPanel, press, show, texts } from '../../../../tests/page/panel';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { makeTextData } from '../../core/record';
import type { WidgetClip } from '../../core/types';
import { Widgets } from '../../widgets';
import { newReading } from '../region/region';
import type { SpeedoReading } from '../types';

beforeAll(() => {
  openPanel();
  Widgets.init();
});

let film: Clip;
let clip: WidgetClip;

beforeEach(async () => {
  [film] = (await newClips()) as [Clip];
  clip = { ...S.makeClip(null, 0, 8), text: makeTextData('speedo') };
  S.project.tracks[0].clips = [clip];
  S.playhead = 0;
});

/**
 * A reading of the whole frame, with `changes` winning over the defaults. It uses the film of the
 * current test, so it can only be called inside one.
 */
const read = (changes: Partial<SpeedoReading>): SpeedoReading => ({
  ...newReading({ mediaId: film.mediaId!, variant: '' }, { x: 0, y: 0, w: 1, h: 1, rot: 0 }),
  ...changes,
});
/**
 * The key is the section's fixed Polish name in lower case, so it doesn't depend on the language
 * of the panel.
 */
const notes = (): string[] => texts('#propContent [data-key="odczyt z filmu"] .hint');
/**
 * Setting the value from code fires no event, so `change` is sent by hand.
 */
const choose = async (label: string, value: string): Promise<void> => {
  const list = control<HTMLSelectElement>(label);
  list.value = value;
  list.dispatchEvent(new Event('change'));
  await drawn();
};

test('a new speedometer asks for its digits first', async () => {
  await show('text', clip);
  expect(notes()).toEqual(['⚠️ No digit area has been marked.']);
  expect(texts('#propContent .btn.primary')).toEqual(['📐 Mark area']);
  expect(control('The speedometer shows')).toBeUndefined();
});

test('the panel tells how well the film was read', async () => {
  clip.text.widget.read = read({ stats: { n: 80, ok: 45, max: 87.6 }, dirty: [[0, 1]] });
  await show('text', clip);
  // 45 of 80 is 56.25%, shown as 56 and still a warning; 87.6 is rounded to 88.
  expect(notes()[0]).toBe('⚠️ Read 56% of frames · highest 88 km/h');
  // Nobody has changed it since the project was opened.
  expect(notes()).toContain('⚠️ Area changed — click “Read again” to refresh the reading.');
  // Closed, while another film took the place of that one.
  S.mediaById(film.mediaId)!._key = ':2000:1';
  // The reading was made from 1000 bytes and the film now has another key. That message takes the
  // place of the one about dirty stretches, though there is one here too.
  clip.text.widget.read = read({ bytes: 1000, dirty: [[0, 1]] });
  await show('text', clip);
  expect(notes()).toContain('⚠️ The video was replaced — click “Read again” to refresh the reading.');
  clip.text.widget.read = read({ stats: { n: 10, ok: 6, max: null } });
  await show('text', clip);
  // 60% is enough for the tick. Without a highest value a dash stands in for the number.
  expect(notes()[0]).toBe('✅ Read 60% of frames · highest — km/h');
});

test('a region that moves has its points in the panel', async () => {
  clip.text.widget.read = read({});
  await show('text', clip);
  press('The area moves in the frame (points in time)');
  await drawn();
  expect(notes()).toContain('Area points: 1 · ◆ point at this moment');
  // Switching the movement on must be a single undo step, together with the first point that it
  // sets.
  expect(S._undo.length).toBe(1);
  S.undo();
  // Looked up by id, because after an undo the project need not hold the same clip object.
  expect((S.findClip(clip.id)!.clip as WidgetClip).text.widget.read).toMatchObject({ keys: [] });
});

test('a value set by hand becomes a key once there are some', async () => {
  clip.text.widget.source = 'manual';
  await show('text', clip);
  drag(control('Value'), 120);
  expect(clip.text.widget.manual).toBe(120);
  // With keys at 2 and 6 and the playhead at 4, the slider must add a key between them and leave
  // both in place.
  clip.kf = { gauge: [2, 6].map((t) => ({ t, v: 50 })) };
  S.playhead = 4;
  drag(control('Value'), 90);
  expect(clip.kf.gauge).toMatchObject([{ t: 2 }, { t: 4, v: 90 }, { t: 6 }]);
});

test('a value set by hand reaches all selected speedometers that are set so', async () => {
  const others = ['manual', 'video', 'manual'].map((source, i) => {
    const other = { ...S.makeClip(null, 10 * (i + 1), 4), text: makeTextData('speedo') };
    Object.assign(other.text.widget, { source, manual: 30 });
    return other;
  });
  // This one is set by hand too, but has a key, so its `manual` must stay at 30.
  others[2].kf = { gauge: [{ t: 1, v: 50 }] };
  clip.text.widget.source = 'manual';
  S.project.tracks[0].clips.push(...others);
  await show('text', clip, ...others);
  // Two moves of one drag: the last value counts, and both make up one undo step.
  drag(control('Value'), 90, 120);
  expect([clip, ...others].map(({ text }) => text.widget.manual)).toEqual([120, 120, 30, 30]);
  expect(S._undo.length).toBe(1);
});

test('the scale keeps its ends apart, and offers the numbers that it has room for', async () => {
  Object.assign(clip.text.widget, { max: 180, autoMaxBase: 180, redFrom: null });
  await show('text', clip);
  press('Red zone');
  expect(clip.text.widget.redFrom).toBe(155);
  drag(control('Scale to'), 240);
  await drawn();
  expect(clip.text.widget).not.toHaveProperty('autoMaxBase');
  const steps = [...control<HTMLSelectElement>('Numbers every').options].map(({ value }) => value);
  // Only the 5 is missing: on a scale up to 240 its numbers would stand too close.
  expect(steps).toEqual(['10', '20', '25', '30', '40', '50']);
  drag(control('Scale to'), 200);
  drag(control('Scale from'), 200);
  // Both sliders were taken to 200, and the lower end gives way by 5.
  expect(clip.text.widget.min).toBe(195);
});

test('a style brings its colours and letters along, to all selected speedometers', async () => {
  const other = { ...S.makeClip(null, 9, 4), text: makeTextData('speedo') };
  S.project.tracks[0].clips.push(other);
  await show('text', clip, other);
  await choose('Dial style', 'neon');
  for (const { text } of [clip, other])
    expect([text.font, text.widget.style, text.widget.accent]).toEqual(['Audiowide', 'neon', '#00e5ff']);
  expect(S._undo.length).toBe(1);
});
