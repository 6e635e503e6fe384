import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { seekTo } from './seek';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** A player whose seeks end only when the test says so; `asked` lists the times set. */
class FakePlayer extends EventTarget {
  position = 0;
  duration = 10;
  seeking = false;
  readyState = 4;
  error: MediaError | null = null;
  asked: number[] = [];
  get currentTime(): number {
    return this.position;
  }
  set currentTime(time: number) {
    this.asked.push(time);
  }
  land(at: number): void {
    this.position = at;
    this.dispatchEvent(new Event('seeked'));
  }
}

test('the end of an older seek is not taken for success', async () => {
  const player = new FakePlayer();
  const result = seekTo(player, 5);
  player.land(2);
  player.land(5.01);
  expect(await result).toBe(true);
  expect(player.asked).toEqual([5, 5]);
});

test('a player that never lands is asked again three times and reported at the time-out', async () => {
  const player = new FakePlayer();
  const result = seekTo(player, 5, 400);
  for (let i = 0; i < 9; i++) player.land(2);
  await vi.advanceTimersByTimeAsync(400);
  expect(await result).toBe(false);
  expect(player.asked).toEqual([5, 5, 5, 5]);
  player.land(2);
  expect(player.asked).toHaveLength(4);
  expect(vi.getTimerCount()).toBe(0);
});

test('a picture that is not decoded yet does not count', async () => {
  const player = new FakePlayer();
  player.readyState = 1;
  const result = seekTo(player, 0, 400);
  await vi.advanceTimersByTimeAsync(400);
  expect(await result).toBe(false);
});

test('a player already there is left alone; a time beyond the end means its last frame', async () => {
  const player = new FakePlayer();
  player.position = 9.99;
  expect(await seekTo(player, 12)).toBe(true);
  expect(await seekTo(player, Number.NaN)).toBe(true);
  expect(player.asked).toEqual([]);
  void seekTo(player, 12, 400, 0.001);
  expect(player.asked).toEqual([9.999]);
});

test('giving up ends the wait at once, and so does a player that refuses or breaks down', async () => {
  const player = new FakePlayer();
  let stop = false;
  const result = seekTo(player, 5, 60_000, 0, () => stop);
  await vi.advanceTimersByTimeAsync(300);
  stop = true;
  await vi.advanceTimersByTimeAsync(100);
  expect(await result).toBe(false);

  Object.defineProperty(player, 'currentTime', {
    get: () => 0,
    set: () => {
      throw new Error('no source');
    },
  });
  expect(await seekTo(player, 5)).toBe(false);

  const damaged = new FakePlayer();
  const seeking = seekTo(damaged, 5, 60_000);
  damaged.error = {} as MediaError;
  damaged.dispatchEvent(new Event('error'));
  expect([await seeking, await seekTo(damaged, 6, 60_000)]).toEqual([false, false]);
  expect(vi.getTimerCount()).toBe(0);
});
