import { expect, test } from 'vitest';
import { wave } from '../../tests/wave';
import { AudioEng } from './audio-eng';

/** A sound of one channel is as loud on both sides. */
const level = () => Math.min(AudioEng.peak(AudioEng.anL), AudioEng.peak(AudioEng.anR));

test('a player is heard at its own loudness, in silence while the film is muted, and not once it is taken out', async () => {
  expect(AudioEng.peak(AudioEng.anL)).toBe(0);
  const player = new Audio(wave(60, 0.8));
  AudioEng.attach(player);
  AudioEng.setElementGain(player, 0.5);
  // Attached again it must not sound twice.
  AudioEng.attach(player);
  await player.play();
  await expect.poll(level).toBeCloseTo(0.4, 1);
  AudioEng.setElementGain(player, 1);
  await expect.poll(level).toBeCloseTo(0.8, 1);
  AudioEng.setMasterMute(true);
  await expect.poll(level).toBeLessThan(0.01);
  AudioEng.setMasterMute(false);
  await expect.poll(level).toBeCloseTo(0.8, 1);
  AudioEng.detach(player);
  await expect.poll(level).toBe(0);
  AudioEng.attach(player);
  await expect.poll(level).toBeCloseTo(0.8, 1);
  AudioEng.detach(player);
});
