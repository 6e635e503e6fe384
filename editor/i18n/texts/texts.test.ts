import { expect, test } from 'vitest';
import { LANGUAGES, ZX_LOCALES, type TextKey } from '../locales';
import type { Texts } from './entry';

const areas = import.meta.glob<Record<string, Texts>>('./*.ts', { eager: true });
const layouts = import.meta.glob<string>('../../**/*.html', {
  eager: true,
  query: '?raw',
  import: 'default',
});

const entries = Object.values(areas)
  .flatMap((area) => Object.values(area))
  .flatMap((texts) => Object.entries(texts));
const keys = entries.map(([key]) => key);

/** The texts that are put into the page as markup; all others are shown as they stand. */
const MARKUP = [
  'media.dropHint',
  'media.noAudioFiles',
  'panelMedia.emptyHtml',
  'prop.emptyState',
  'properties.emptyHtml',
  'widget.pickHint',
];
/** These speak of "<name>" and are shown as plain text. */
const ANGLE_BRACKETS = ['diag.seqFallback', 'pwe.logicHint'];

/** Words that Polish or Spanish share with English; a text of other words that equals the English one was forgotten. */
const SAME = new Set(
  `
   alt audio aurora auto backspace bitrate burns chorus chroma clip clips color cosmos ctrl cyber cyberpunk del
   diagonal echo element emoji end enter error extras ffmpeg flanger flash folder format fps full game
   gaming general glitch gradient hashtag home horizontal horror ins intro język ken key language lava
   lifestyle logo manual matrix mbit metal minimal moment neon noir norm normal ocean orange original
   over pastel pgdn pgup phaser plugin plugins polaroid ranking rec retro shift shorts spoiler sport
   stab start stop synthwave system tavelo teal test tiktok top turbo tutorial vaporwave variable vbr
   vertical vhs vintage viral vlog widget widgets wow youtube zero zigzag zoom`.split(/\s+/),
);

/** What must be the same in every language of a key. */
const fixedParts = (key: string, text: string) => ({
  key,
  placeholders: [...new Set(text.match(/\{\w+\}/g))].sort(),
  spaceBefore: /^\s*/.exec(text)?.[0],
  spaceAfter: /\s*$/.exec(text)?.[0],
  tags: ANGLE_BRACKETS.includes(key) ? [] : (text.match(/<[^>]*>/g) ?? []).sort(),
});

test('every area is in the dictionaries, and no key stands in two places', () => {
  const known = new Set(LANGUAGES.flatMap((lang) => Object.keys(ZX_LOCALES[lang])));
  expect(keys.filter((key) => !known.has(key))).toEqual([]);
  expect(keys.filter((key, i) => keys.indexOf(key) !== i)).toEqual([]);
});

test('translations keep placeholders, markup and the spaces that callers rely on', () => {
  for (const [key, entry] of entries) {
    const [first, ...others] = entry.filter((text) => text !== '');
    for (const other of others) expect(fixedParts(key, other)).toEqual(fixedParts(key, first ?? ''));
  }
});

test('only the plural endings may be empty', () => {
  const empty = entries.filter(([, entry]) => entry.includes('')).map(([key]) => key);
  expect(empty).toEqual(['tl.gapsSuffixMany', 'tl.gapsSuffixOne']);
});

test('only the texts that are inserted as markup hold any', () => {
  const withTags = entries.filter(([, entry]) => entry.some((text) => /<\/?\w/.test(text)));
  expect(
    withTags
      .map(([key]) => key)
      .filter((key) => !ANGLE_BRACKETS.includes(key))
      .sort(),
  ).toEqual(MARKUP);
});

test('every key that the layout names exists', () => {
  const named = Object.entries(layouts).flatMap(([file, html]) =>
    [...html.matchAll(/data-i18n(?:-\w+)?="([^"]*)"/g)].map(([, key]) => `${file}: ${key}`),
  );
  expect(named.filter((name) => !keys.includes(name.split(': ')[1] as TextKey))).toEqual([]);
});

test('every button that shows only an icon has a tooltip', () => {
  const buttons = Object.values(layouts).flatMap(
    (html) => html.match(/<button[^>]*class="icon-btn[^>]*>/g) ?? [],
  );
  expect(buttons.length).toBeGreaterThan(0);
  expect(buttons.filter((button) => !button.includes('data-i18n-title='))).toEqual([]);
});

test('nothing was left in English', () => {
  const words = (text: string): string[] => text.replace(/\{\w+\}/g, ' ').match(/\p{L}{3,}/gu) ?? [];
  const left = entries.flatMap(([key, [polish, english, spanish]]) =>
    [polish, spanish].includes(english)
      ? words(english)
          .filter((word) => !SAME.has(word.toLowerCase()))
          .map((word) => `${key}: ${word}`)
      : [],
  );
  expect(left).toEqual([]);
});
