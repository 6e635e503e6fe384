/*
 * Checks the search for a green screen: how it waits for a picture, what it stores and when it
 * gives up. The player is replaced by spies, so each test decides when a picture exists, and fake
 * timers run through the waiting without delay. Every test starts without a picture and with the
 * playhead outside the shown clip, which makes the search move it first.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { find, newClips, openPanel, press, show } from '../../../../tests/page/panel';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { Playback } from '../../../playback/playback';

const ownPicture = vi.spyOn(Playback, 'ownPicture');
vi.spyOn(Playback, 'pause').mockImplementation(() => {});
// Moving the playhead is all that the search needs of a seek here.
vi.spyOn(Playback, 'seek').mockImplementation((time) => void (S.playhead = time));

const said = () => find('#toast').textContent;
/**
 * Looked up by id each time, as an undo can put a new record in the clip's place.
 */
const chromaOf = ({ id }: Clip) => S.findClip(id)!.clip.chroma;

let clips: Clip[];

beforeAll(openPanel);

/** Nothing of the film can be seen yet, and the playhead stands behind the first clip. */
beforeEach(async () => {
  clips = await newClips();
  S.playhead = 8;
  await show('video', clips[0], clips[2]);
  ownPicture.mockReset().mockReturnValue(null);
  // Switched on after the panel is shown, so that its own waiting still runs on real time. The
  // function returned below is run by Vitest after each test.
  vi.useFakeTimers();
  return () => vi.useRealTimers();
});

/** A ball before a green screen. */
function screen(): HTMLCanvasElement {
  const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 360 });
  const g = canvas.getContext('2d')!;
  g.fillStyle = '#20c040';
  g.fillRect(0, 0, 640, 360);
  g.fillStyle = '#c02020';
  // 7 is a little more than a full turn of about 6.28, so the circle closes.
  g.arc(320, 180, 100, 0, 7);
  g.fill();
  return canvas;
}

test('a green screen is found once its picture is there, for the shown clip alone and in one step', () => {
  press('✨ Auto-tune');
  expect(S.playhead).toBe(0.5);
  // The looks at 0 and 150 ms find nothing, and the one at 300 ms gets the canvas.
  vi.advanceTimersByTime(150);
  ownPicture.mockReturnValue(screen());
  vi.advanceTimersByTime(150);
  expect(chromaOf(clips[0])).toMatchObject({ enabled: true, color: '#20c040' });
  // The other selected clip stays off, and the undo list has grown by one entry.
  expect([chromaOf(clips[2]).enabled, S._undo.length]).toEqual([false, 1]);
  expect(said()).toContain('color #20c040');
});

test('a picture that never comes is given up after nine looks', () => {
  press('✨ Auto-tune');
  // The first look comes at once and seven more follow, which makes eight. The ninth, at 1200 ms,
  // gives up, and the time after it brings no further call.
  vi.advanceTimersByTime(7 * 150);
  expect(said()).not.toContain('Could not analyze');
  vi.advanceTimersByTime(10 * 150);
  expect(said()).toContain('Could not analyze');
  expect([ownPicture.mock.calls.length, S._undo.length]).toEqual([9, 0]);
});

test('the colour goes to the clip that an undo has put in its place', () => {
  // Gives the undo below something to take back while the search is still waiting.
  S.edit(() => (clips[0].volume = 0.5));
  press('✨ Auto-tune');
  S.undo();
  ownPicture.mockReturnValue(screen());
  vi.advanceTimersByTime(150);
  expect(chromaOf(clips[0]).enabled).toBe(true);
});
