/*
 * Checks the lookup of presets and their halves by id, the presence of all their translated words,
 * and the places that `_pairLayout` gives to the halves of a pair.
 */
import { expect, test } from 'vitest';
import { I18N } from '../../i18n/i18n';
import { badges } from './badges';
import { _pairLayout, _pairPart } from './pair-layout';
import { _presetById, presets } from './presets';

test('half a pair is found as a copy, and nothing by an id that names none', () => {
  const half = _presetById('pairNews.sub')!;
  expect(half).toMatchObject({ id: 'pairNews.sub', font: 'Segoe UI', size: 46 });
  // Changing the found half must not reach the stored pair, which is looked up afresh on the next
  // line and still has 46.
  half.size = 1;
  expect(_presetById('pairNews')!.parts![1]).toMatchObject({ size: 46 });
  expect(_presetById('pairNews.title')).toMatchObject({ font: 'Arial Black' });
  // Among these are a half of a preset that is no pair, an empty and an unknown half, and a half
  // of an unknown pair.
  for (const id of ['', null, 'plain.title', 'pairNews.', 'pairNews.other', 'none.sub'])
    expect(_presetById(id)).toBeNull();
});

test('all presets and badges have a name and words', () => {
  // A pair has no words of its own, so the keys of its parts are taken in its place.
  const keys = [
    ...presets.map(({ nameKey }) => nameKey!),
    ...presets.flatMap((preset) => preset.parts ?? preset).map(({ textKey }) => textKey!),
    ...badges.flatMap(({ textKey, descKey }) => [textKey, descKey]),
  ];
  // A key that comes back unchanged counts as untranslated; comparing with an empty list makes a
  // failure name the missing ones.
  expect(keys.filter((key) => I18N.t(key) === key)).toEqual([]);
});

// For `pairReview` the title is 124 × 1.07 + 9 + 2 × 6 = 153.68 px high, the gap 124 × 0.16 =
// 19.84 and the subtitle 66 × 1.24 = 81.84. So `yT` is -(19.84 + 81.84) / 1080 = -0.094148 and
// `yS` is (153.68 + 19.84) / 1080 = 0.160667.
test.each([
  ['pairReview', 1080, -0.094148, 0.160667],
  ['pairReview', 1920, -0.052958, 0.090375],
  ['pairNews', 1080, -0.064074, 0.098519],
  ['pairComic', 1080, -0.078148, 0.183704],
])('%s stands around the middle of %i lines', (id, frameHeight, yT, yS) => {
  const pair = _presetById(id)!;
  // `_pairPart` uses only the pair's id and looks each half up again, so this also covers the ids
  // ending in `.title` and `.sub`.
  const places = _pairLayout(_pairPart(pair, 0), _pairPart(pair, 1), frameHeight);
  // Five digits allow a difference below 0.000005, enough for expected values rounded to six
  // decimals.
  expect(places.yT).toBeCloseTo(yT, 5);
  expect(places.yS).toBeCloseTo(yS, 5);
});
