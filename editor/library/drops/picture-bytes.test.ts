import { expect, test } from 'vitest';
import { _nazwaObrazu, sniffImage } from './picture-bytes';

test.each([
  ['RIFF1234WEBP', 'webp'],
  ['RIFF1234WAVE', ''],
  ['GIF89a123456', 'gif'],
  ['GIF89a', ''],
])('%s is a picture of the kind "%s"', (content, kind) => {
  expect(sniffImage(new TextEncoder().encode(content))).toBe(kind);
});

test.each([
  ['a/b?.png', 'a_b_'],
  ['v1.2 of it.webp', 'v1.2 of it'],
  ['x.original', 'x.original'],
  [' .png', 'image-from-browser'],
  ['x'.repeat(60), 'x'.repeat(50)],
])('the picture "%s" is stored as "%s"', (name, base) => {
  expect(_nazwaObrazu(name)).toBe(base);
});
