/*
 * Checks the chapter list made for a video's description and the reading of stored chapters,
 * including entries out of order, without a name or damaged.
 */
import { expect, test } from 'vitest';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { WidgetClip } from '../core/types';
import { at, readChapters, ytList } from './list';

const chaptersAt = (start: number, items: unknown): WidgetClip =>
  Object.assign(S.makeClip(null, start, 60), { text: { widget: { kind: 'chapters', items } } }) as WidgetClip;

test('the list for the description begins at 0:00 and names every chapter', () => {
  I18N.lang = 'en';
  // Times count from the clip's start: 3590 − 5 is 59:45. That is well after zero, so an opening
  // entry is added, and the blank name takes its number from the sorted order.
  const late = chaptersAt(3590, [
    { t: 20, name: 'C' },
    { t: -5, name: 'A' },
    { t: 15, name: '  ' },
  ]);
  expect(ytList(late)).toBe('0:00 Start\n59:45 A\n1:00:05 Chapter 2\n1:00:10 C');
  // Both begin within the first half second, so the later one takes 0:00.
  const early = chaptersAt(0, [
    { t: 0, name: 'Old' },
    { t: 0.4, name: 'Intro' },
    { t: 9, name: 'B' },
  ]);
  expect(ytList(early)).toBe('0:00 Intro\n0:09 B');
});

test('a damaged list keeps what can be read', () => {
  const { items } = readChapters(chaptersAt(0, [null, { t: 'x' }, { t: 4, name: 'B' }]).text.widget);
  expect([at(items, 3.9), at(items, 4)]).toEqual([-1, items.length - 1]);
  expect(readChapters(chaptersAt(0, 'nothing').text.widget).items).toEqual([]);
});
