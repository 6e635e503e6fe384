/*
 * Checks that a film's named colour space decides its tags, and that the height counts only when
 * none is named.
 */
import { expect, test } from 'vitest';
import { colourTags } from './colour-tags';

test.each([
  ['', 576, 'smpte170m'],
  ['bt470bg', 1080, 'smpte170m'],
  ['', 1080, 'bt709'],
  ['bt709', 480, 'bt709'],
  ['bt2020nc', 2160, 'bt709'],
])('colours "%s" of a film %d pixels high are those of %s', (colorSpace, height, expected) => {
  const tags = colourTags({ colorSpace, height });
  expect(tags[tags.indexOf('-colorspace') + 1]).toBe(expected);
});
