/*
 * Plays one sample per channel through toStereo in an offline graph and compares what reaches the
 * left and right side.
 */
import { expect, test } from 'vitest';
import { toStereo } from './surround';

// Layout, channel levels, expected sides. For 5.1 the left side hears 0.5 + 0.5 * 0.707 = 0.854;
// the 0.9 in 4.1 and 7.1 is the low-effects channel, which must not be heard.
test.each([
  ['', [0.5, 0.1], [0.5, 0.1]],
  ['5.1', [0.5, 0, 0.5, 0, 0, 0], [0.854, 0.354]],
  ['quad', [0, 0, 0.5, 0.2], [0.354, 0.141]],
  ['4.1', [0, 0, 0.5, 0.9, 0.5], [0.604, 0.604]],
  ['7.1', [0.1, 0, 0.1, 0.9, 0.1, 0, 0.1, 0.2], [0.312, 0.212]],
])('sound for %s is as loud on both sides as in the film', async (layout, channels, sides) => {
  const graph = new OfflineAudioContext(2, 1, 48_000);
  const buffer = graph.createBuffer(channels.length, 1, 48_000);
  for (const [channel, level] of channels.entries()) buffer.getChannelData(channel)[0] = level;
  const source = new AudioBufferSourceNode(graph, { buffer });
  toStereo(source, layout).connect(graph.destination);
  source.start();
  const heard = await graph.startRendering();
  expect([0, 1].map((side) => heard.getChannelData(side)[0])).toEqual(
    sides.map((level) => expect.closeTo(level, 2)),
  );
});
