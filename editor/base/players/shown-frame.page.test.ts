import { expect, test } from 'vitest';
import { blackThenWhite } from '../../../tests/films/black-then-white';
import { releasePlayer } from './release-player';
import { shownFrame } from './shown-frame';

/** Asks without a pause, in which the player might become ready. */
function showsFrame(player: HTMLVideoElement): boolean {
  const end = performance.now() + 20;
  while (performance.now() < end) if (shownFrame(player)) return true;
  return false;
}

test('the first frame that a player shows can be drawn', async () => {
  const src = await blackThenWhite();
  const g = new OffscreenCanvas(1, 1).getContext('2d', { willReadFrequently: true })!;
  // Not every one is caught at that moment.
  for (let i = 0; i < 20; i++) {
    const player = Object.assign(document.createElement('video'), { muted: true, preload: 'auto', src });
    await new Promise((opened) => player.addEventListener('loadedmetadata', opened));
    while (!showsFrame(player)) await new Promise((later) => setTimeout(later));
    g.clearRect(0, 0, 1, 1);
    g.drawImage(player, 0, 0, 1, 1);
    expect(g.getImageData(0, 0, 1, 1).data[3]).toBe(255);
    releasePlayer(player);
  }
});
