import { beforeAll, expect, test, vi } from 'vitest';
import { film, written } from '../../../tests/films/film';
import { U } from '../../base/u';
import { registerClipTimes } from '../../model/clips/clip-times';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { _splitClipAt, trimStart } from '../../timeline/cutting/cut';
import { removeGaps } from '../../timeline/cutting/gaps';
import { eventMarkers, removeEventAtLocal, widgetTimes } from './events';
import { register } from './kinds';
import type { WidgetClip, WidgetKind } from './types';

interface Lap {
  t: number;
}
const laps = ({ text }: WidgetClip): Lap[] => text.widget.laps as Lap[];

const lapTimer: Partial<WidgetKind> = {
  timeLists: ['laps'],
  markers: (clip) => laps(clip).map(({ t }) => ({ t, title: 'Lap' })),
  removeAt(clip, t) {
    const left = laps(clip).filter((lap) => lap.t !== t);
    const isFound = left.length < laps(clip).length;
    clip.text.widget.laps = left;
    return isFound;
  },
};

beforeAll(() => {
  registerClipTimes(widgetTimes);
  register('laps', lapTimer as WidgetKind);
  register('button', { ...lapTimer, dur: 5 } as WidgetKind);
});

function lapsOver(...times: number[]): WidgetClip {
  const { A } = film('text 10-20', 'video', 'audio');
  const widget = { kind: 'laps', startAt: 1, laps: times.map((t) => ({ t })) };
  return Object.assign(A, { type: 'text', text: { widget } }) as Clip as WidgetClip;
}
const timesOf = (clip: WidgetClip): number[] => laps(clip).map(({ t }) => t);
const marked = (clip: WidgetClip): number[] => eventMarkers(clip).map(({ t }) => t);

test('events keep their moment of the film when the widget is trimmed or cut', () => {
  const clip = lapsOver(5);
  trimStart(clip, 12);
  expect([timesOf(clip), clip.text.widget.startAt]).toEqual([[3], 1]);
  trimStart(clip, 9);
  expect(timesOf(clip)).toEqual([6]);

  const left = lapsOver(0, 3, 6);
  const right = _splitClipAt(left, S.project.tracks[0], 14) as WidgetClip;
  expect([timesOf(left), timesOf(right)]).toEqual([
    [0, 3, 6],
    [-4, -1, 2],
  ]);
  expect([marked(left), marked(right)]).toEqual([[0, 3], [2]]);
});

test.each([
  ['laps', 'text 10-18', [1, 4, 6]],
  ['button', 'text 10-20', [1, 5, 8]],
  ['of a later version', 'text 10-20', [1, 5, 8]],
])('when a gap closes, a widget gets shorter if it is as long as the film: %s', (kind, after, times) => {
  vi.spyOn(U, 'toast').mockImplementation(() => {});
  const clip = lapsOver(1, 5, 8);
  clip.text.widget.kind = kind;
  S.project.tracks[1].clips = [0, 16].map((start) => S.makeClip(S.mediaById('video')!, start, 14));
  removeGaps();
  expect([written()[0], timesOf(clip)]).toEqual([after, times]);
});

test('an event is removed in one undo step, and where none is nothing happens', () => {
  const clip = lapsOver(0, 3);
  expect([removeEventAtLocal(clip, 1), S._undo.length]).toEqual([false, 0]);
  expect([removeEventAtLocal(clip, 3), S._undo.length, timesOf(clip)]).toEqual([true, 1, [0]]);
});

test('damaged settings and unknown kinds leave a clip without markers', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const clip = lapsOver();
  clip.text.widget.laps = 'none';
  expect(marked(clip)).toEqual([]);
  trimStart(clip, 12);
  clip.text.widget.kind = 'constructor';
  expect([marked(clip), removeEventAtLocal(clip, 0)]).toEqual([[], false]);
  warn.mockRestore();
});
