import { expect, test } from 'vitest';
import { colourTags, type ColourInfo } from './colour-tags';

test.each<[string, number, string, Partial<ColourInfo>?]>([
  ['', 576, 'smpte170m'],
  ['bt470bg', 1080, 'smpte170m'],
  ['', 1080, 'bt709'],
  ['bt709', 480, 'bt709'],
  ['bt2020nc', 2160, 'bt709'],
  ['', 1080, 'smpte170m', { codec: 'vp9' }],
  ['', 1080, 'smpte170m', { colorRange: 'pc' }],
])('colours "%s" of a film %d pixels high are those of %s %j', (colorSpace, height, expected, more = {}) => {
  const tags = colourTags({ codec: 'h264', colorRange: '', colorSpace, height, ...more });
  expect(tags[tags.indexOf('-colorspace') + 1]).toBe(expected);
});
