import { expect, test } from 'vitest';
import { _bitrate, _effectiveBitrate, CRF, faststartFor } from './bitrate';

test.each([
  [3840, 2160, 60, CRF, 87_750_000],
  [720, 1280, 30, CRF, 10_400_000],
  [1920, 1080, 30, 23, 7_800_000],
  [2560, 1440, 25, 18, 20_000_000],
])('%i×%i at %i fps and quality %i gets %i bit/s', (width, height, fps, crf, bitrate) =>
  expect(_bitrate(width, height, fps, crf)).toBe(bitrate),
);

test('AV1 gets a smaller share, but never less than a megabit', () => {
  expect(_effectiveBitrate(87_750_000, 'av1')).toBe(52_650_000);
  expect(_effectiveBitrate(1_200_000, 'av1')).toBe(1_000_000);
  expect(_effectiveBitrate(1_200_000, 'h264')).toBe(1_200_000);
});

test('the index of films up to a gigabyte is moved to the front', () => {
  expect(faststartFor(15_600_000, 543)).toBe(true);
  expect(faststartFor(15_600_000, 545)).toBe(false);
});
