import { afterEach, expect, test, vi } from 'vitest';
import { BgRemove } from '../../image/cut-out/bg-remove';
import { stages } from '../../preview/kinds';
import { state } from '../state';
import { drawCutOut } from './cut-outs';

vi.mock('../../base/bridge', () => ({ zx: {} }));

afterEach(() => {
  Object.assign(state, { running: false, _uncut: 0 });
  BgRemove.uncut = null;
  delete stages.people.prepare;
});

test.each([
  ['a frame that lacks nothing is drawn once', [], { drawn: 1, asked: 0, uncut: 0 }],
  ['one that lacks a cut-out is drawn again with it', [true], { drawn: 2, asked: 1, uncut: 0 }],
  ['a failure is followed by another try', [false, true], { drawn: 2, asked: 2, uncut: 0 }],
  ['what fails again is told', [false, false], { drawn: 1, asked: 2, uncut: 1 }],
])('%s', async (_, answers, expected) => {
  Object.assign(state, { running: true, _cancel: false });
  BgRemove.uncut = new Map();
  let isMissing = answers.length > 0;
  const count = { drawn: 0, asked: 0 };
  stages.people.prepare = async () => {
    if (!answers[count.asked++]) throw new Error('no results');
    isMissing = false;
    return 'cut out';
  };
  await drawCutOut(async () => {
    count.drawn++;
    if (isMissing) BgRemove.uncut!.set('clip', {} as never);
  });
  expect({ ...count, uncut: state._uncut }).toEqual(expected);
});
