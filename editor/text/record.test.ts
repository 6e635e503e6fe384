/*
 * Checks how makeTextData turns a sparse preset into a complete record: which zeros survive, that
 * nested settings are copied, and that STYLE_KEYS keeps step with the record's fields.
 */
import { expect, test } from 'vitest';
import { makeTextData, STYLE_KEYS } from './record';

test('a preset’s zero means the default only where nothing can be drawn with it', () => {
  const zeros = { size: 0, font: '', shadowY: 0, lineHeight: 0, shadow: false, extrudeAngle: 0, bgPad: 0 };
  // The fields after the spread override it: size 0 and an empty font fall back, and `x` is
  // dropped although the preset gives 0.5.
  expect(makeTextData({ ...zeros, text: '', x: 0.5, y: 0.5 })).toMatchObject({
    ...zeros,
    size: 60,
    font: 'Arial',
    x: 0,
    y: 0.5,
  });
});

test('a preset may give only the kind of its reveal and light, which stays untouched by its texts', () => {
  const preset = { id: 'p', text: 'Hi', reveal: { type: 'wipe' }, light: { type: 'shine' } };
  const text = makeTextData(preset);
  expect(text).toMatchObject({ reveal: { type: 'wipe' }, light: { type: 'shine', color: '', period: 2.4 } });
  text.reveal.out = true;
  expect(preset.reveal).toEqual({ type: 'wipe' });
});

// Arrays are compared in order, so a new style field must stand at the same place in both lists.
test('a look has every field but the words, their place and what they were made from', () => {
  const others = ['content', 'x', 'y', '_preset'];
  expect(Object.keys(makeTextData({ text: '' })).filter((key) => !others.includes(key))).toEqual([
    ...STYLE_KEYS,
  ]);
});
