/*
 * Runs the level meter on a fake clock with made-up peaks, and reads its levels and the pixels of
 * its canvas. `hear` sets the peaks and lets time pass, in which the loop begun by `init` takes
 * its looks. The meter keeps its state in one shared object, so levels and lamp are reset before
 * each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AudioEng } from '../sound/audio-eng';
import { Meter } from './meter';

const { dark, light } = Meter.PALETTE;
const FRAME_MS = 16;

let peaks = [0, 0];

beforeEach(() => {
  // The loop waits by frames or by timeouts and compares times of `performance`, so all three must
  // run on one clock, and before `init` starts the loop.
  vi.useFakeTimers({ toFake: ['requestAnimationFrame', 'setTimeout', 'performance'] });
  // The meter takes 26 off the 126 pixels of the pane; the 100 left are above its least height of
  // 60.
  document.body.innerHTML = '<div style="height: 126px"><canvas id="audioMeter"></canvas></div>';
  vi.spyOn(AudioEng, 'peak').mockImplementation((analyser) => peaks[analyser === AudioEng.anL ? 0 : 1]);
  Object.assign(AudioEng, { anL: {}, anR: {} });
  Object.assign(Meter, { lvl: [0, 0], hold: [0, 0], clipUntil: 0 });
  peaks = [0, 0];
  Meter.init();
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  Object.assign(AudioEng, { anL: null, anR: null });
});

function hear(left: number, right: number, ms = FRAME_MS): void {
  peaks = [left, right];
  vi.advanceTimersByTime(ms);
}

/** The colour at a place of the meter in CSS pixels. */
function colorAt(x: number, y: number): string {
  const k = Meter.canvas!.width / 34;
  const { data } = Meter.ctx!.getImageData(x * k, y * k, 1, 1);
  return `#${Array.from(data.slice(0, 3), (part) => part.toString(16).padStart(2, '0')).join('')}`;
}

test('a peak at full scale lights the lamp, leaves its mark and falls', () => {
  hear(0, 0);
  // The second place is the top of the left bar, at 0 dB, where a mark for full scale is drawn.
  const [lamp, peakMark] = [() => colorAt(10, 4), () => colorAt(6, 12)];
  expect([lamp(), peakMark()]).toEqual([dark.lampOff, dark.trackBg]);
  hear(0.98, 0);
  expect(lamp()).toBe(dark.lampOff);
  hear(1, 0);
  expect([lamp(), peakMark()]).toEqual([dark.lampOn, dark.holdHot]);
  hear(0, 0);
  expect(Meter.lvl[0]).toBeCloseTo(0.9);
  // The lamp stays lit for 1500 ms after the loud look: 16 + 1400 is still within that, and
  // another 100 is past it. The mark outlasts the lamp.
  hear(0, 0, 1400);
  expect([lamp(), peakMark()]).toEqual([dark.lampOn, dark.holdHot]);
  hear(0, 0, 100);
  expect([lamp(), peakMark()]).toEqual([dark.lampOff, dark.holdHot]);
  hear(0, 0, 200);
  expect(peakMark()).toBe(dark.trackBg);
});

test('a silent window asks for no frames of the screen, and still shows the next sound', () => {
  hear(0, 0, 3000);
  const frame = vi.spyOn(window, 'requestAnimationFrame');
  hear(0, 0, 1000);
  expect(frame).not.toHaveBeenCalled();
  // In silence the looks are 100 ms apart, so this span has room for one.
  hear(0.5, 0, 100);
  expect(Meter.lvl[0]).toBe(0.5);
});

test('the theme and the language are followed; a pane that is too low rests', () => {
  document.documentElement.dataset.theme = 'light';
  hear(0, 0);
  expect(colorAt(10, 4)).toBe(light.lampOff);
  delete document.documentElement.dataset.theme;
  expect(Meter.canvas!.title).toMatch(/^Sound level/);
  // 80 less 26 leaves 54, under the least height of 60: the loop returns before it measures, and
  // the levels stay at 0.
  Meter.canvas!.parentElement!.style.height = '80px';
  hear(1, 1);
  expect(Meter.lvl).toEqual([0, 0]);
});
