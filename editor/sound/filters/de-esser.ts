// Presses down the hiss of "s", "sh" and "ch", and leaves everything below it alone.
import { clamp } from '../../base/values/numbers';
import { LOOK_AHEAD, undoMakeUp } from './compressor';
import { _bq, _delay, _gain, BUTTERWORTH_Q, kept, type Stage } from './nodes';

const CROSSOVER = 5000;

export function _fxDeess(graph: BaseAudioContext, strength: number): Stage {
  const s = clamp(strength, 0, 1);
  const curve = { threshold: -20 - 30 * s, ratio: 4 + 8 * s, knee: 10 };
  const nodes: AudioNode[] = [];
  const input = _gain(graph, 1, nodes);
  const output = _gain(graph, 1, nodes);
  // Two equal filters in a row on each side: together both sides are as loud as the whole was.
  const side = (type: BiquadFilterType): AudioNode =>
    input
      .connect(_bq(graph, type, CROSSOVER, BUTTERWORTH_Q, nodes))
      .connect(_bq(graph, type, CROSSOVER, BUTTERWORTH_Q, nodes));
  // In whole samples, like the compressor: the sides would weaken each other where they meet.
  const late = Math.floor(LOOK_AHEAD * graph.sampleRate) / graph.sampleRate;
  side('lowpass')
    .connect(_delay(graph, late, nodes))
    .connect(output);
  side('highpass')
    .connect(kept(new DynamicsCompressorNode(graph, { ...curve, attack: 0.003, release: 0.08 }), nodes))
    .connect(_gain(graph, undoMakeUp(curve), nodes))
    .connect(output);
  return { input, output, nodes, lfos: [] };
}
