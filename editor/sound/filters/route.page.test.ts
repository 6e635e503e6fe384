import { expect, test } from 'vitest';
import { AudioEng } from '../audio-eng';
import { _buildChain } from './chain';
import { openRoute, takeOver } from './route';

test('a sound goes on without a gap while its effect is changed again and again', async () => {
  const rate = 48000;
  const graph = new OfflineAudioContext(1, rate, rate);
  const source = new ConstantSourceNode(graph);
  source.start();
  const open = (fxAmount: number) =>
    openRoute(
      source,
      _buildChain(graph, { ...AudioEng.FILTERS_DEF, fx: 'vibrato', fxAmount }),
      graph.destination,
    );
  let route = open(0);
  for (let change = 1; change <= 20; change++)
    void graph.suspend(0.2 + change / 60).then(() => {
      const next = open(change / 20);
      takeOver(route, next);
      route = next;
      return graph.resume();
    });
  const heard = (await graph.startRendering()).getChannelData(0).subarray(0.1 * rate);
  for (const sample of [heard.reduce((a, b) => Math.min(a, b)), heard.reduce((a, b) => Math.max(a, b))])
    expect(sample).toBeCloseTo(1, 2);
});
