/*
 * Checks the filter for each field order: case doesn't matter, and unknown orders touch marked
 * pictures only.
 */
import { expect, test } from 'vitest';
import { deinterlaceFilter } from './deinterlace';

test.each([
  ['progressive', ''],
  ['TT', 'yadif=mode=0:parity=-1:deint=0'],
  ['unknown', 'yadif=mode=0:parity=-1:deint=1'],
  ['', 'yadif=mode=0:parity=-1:deint=1'],
])('field order "%s" asks for "%s"', (order, filter) => expect(deinterlaceFilter(order)).toBe(filter));
