// What lies between a clip's sound and its gain, the same for playing and for the film.
import { clamp } from '../../base/values/numbers';
import type { AudioFilters } from '../../model/types';
import { _fxDeess } from './de-esser';
import { complete } from './filters';
import { _bq, BUTTERWORTH_Q, type Stage } from './nodes';
import { _fxStage } from './voice-effects';

const HUM_Q = 30;
const MOST_HARMONICS = 8;
/** The part of the frequencies that a graph can hold up to which a filter works. */
const TOP = 0.98;

/** The filters in their order, not connected yet. */
function _buildFilterNodes(graph: BaseAudioContext, filters?: AudioFilters): BiquadFilterNode[] {
  const { hum, humHarm, hp, lp, notch, notchQ } = complete(filters);
  const harmonics = clamp(Math.round(humHarm), 1, MOST_HARMONICS);
  const bands: [BiquadFilterType, frequency: number, quality: number][] = [
    ['highpass', hp, BUTTERWORTH_Q],
    ...Array.from({ length: harmonics }, (_, i): [BiquadFilterType, number, number] => [
      'notch',
      hum * (i + 1),
      HUM_Q,
    ]),
    ['notch', notch, clamp(notchQ, 0.5, 60)],
    ['lowpass', lp, BUTTERWORTH_Q],
  ];
  const top = (graph.sampleRate / 2) * TOP;
  return bands
    .filter(([, frequency]) => frequency > 0 && frequency < top)
    .map(([type, frequency, quality]) => _bq(graph, type, frequency, quality, []));
}

/** The filters, then the de-esser and the voice effect, which so work on the cleaned sound. */
export function _buildChain(graph: BaseAudioContext, filters?: AudioFilters): Stage[] {
  const { deess, fx, fxAmount } = complete(filters);
  const bands = _buildFilterNodes(graph, filters).map((node): Stage => ({
    input: node,
    output: node,
    nodes: [node],
    lfos: [],
  }));
  const effects = [deess > 0 && _fxDeess(graph, deess), _fxStage(graph, fx, fxAmount)];
  return [...bands, ...effects.filter((stage) => !!stage)];
}

/** Leads the sound through all stages, and returns where it comes out. */
export function _connectChain(source: AudioNode, stages: Stage[]): AudioNode {
  return stages.reduce((sound, { input, output }) => {
    sound.connect(input);
    return output;
  }, source);
}

/** Without this every change of a setting would leave oscillators running. */
export function _teardownChain(stages: Stage[]): void {
  for (const { nodes, lfos } of stages) {
    for (const lfo of lfos) lfo.stop();
    for (const node of nodes) node.disconnect();
  }
}
