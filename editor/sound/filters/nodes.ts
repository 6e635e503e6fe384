// The parts that filters and voice effects are built of, in any sound graph.

/** One link between a player and its gain. */
export interface Stage {
  input: AudioNode;
  output: AudioNode;
  /** All that is to be disconnected when the stage is taken down. */
  nodes: AudioNode[];
  /** They run until they are stopped. */
  lfos: OscillatorNode[];
}

/** Low-pass and high-pass filters count their quality as a resonance in decibels, all others as a plain factor. */
export const BUTTERWORTH_Q = 20 * Math.log10(Math.SQRT1_2);

const LONGEST_DELAY = 1;

/** Puts a node on its stage's list. */
export function kept<Node extends AudioNode>(node: Node, nodes: AudioNode[]): Node {
  nodes.push(node);
  return node;
}

export const _gain = (graph: BaseAudioContext, gain: number, nodes: AudioNode[]): GainNode =>
  kept(new GainNode(graph, { gain }), nodes);

export const _delay = (graph: BaseAudioContext, delayTime: number, nodes: AudioNode[]): DelayNode =>
  kept(new DelayNode(graph, { delayTime, maxDelayTime: LONGEST_DELAY }), nodes);

export const _bq = (
  graph: BaseAudioContext,
  type: BiquadFilterType,
  frequency: number,
  Q: number,
  nodes: AudioNode[],
): BiquadFilterNode => kept(new BiquadFilterNode(graph, { type, frequency, Q }), nodes);

/** Makes each value swing around what it is set to, by its depth and all in step. */
export function _lfo(
  graph: BaseAudioContext,
  frequency: number,
  targets: [AudioParam, depth: number][],
  lfos: OscillatorNode[],
  nodes: AudioNode[],
): void {
  const lfo = kept(new OscillatorNode(graph, { frequency }), nodes);
  lfos.push(lfo);
  for (const [target, depth] of targets) lfo.connect(_gain(graph, depth, nodes)).connect(target);
  lfo.start();
}

/** Lets all that sways begin where it would be `seconds` after its start. */
export function setPhases(stages: Stage[], seconds: number): void {
  for (const lfo of stages.flatMap(({ lfos }) => lfos)) {
    const angle = 2 * Math.PI * lfo.frequency.value * seconds;
    const [real, imag] = [
      [0, Math.sin(angle)],
      [0, Math.cos(angle)],
    ];
    lfo.setPeriodicWave(new PeriodicWave(lfo.context, { real, imag, disableNormalization: true }));
  }
}
