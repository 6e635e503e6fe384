// The voice effects: rooms, echo, and sounds that sway.
import { clamp } from '../../base/values/numbers';
import type { FX_TYPES } from './filters';
import { _bq, _delay, _gain, _lfo, BUTTERWORTH_Q, kept, type Stage } from './nodes';
import { _impulse, type Room } from './reverb';

interface Building extends Pick<Stage, 'nodes' | 'lfos'> {
  graph: BaseAudioContext;
  input: AudioNode;
  /** 0..1 */
  amount: number;
}

interface Effect {
  /** How loud it is at the full amount, beside the sound as it was. Without it the whole sound goes through the effect. */
  wet?: number;
  /** Builds on from the input, and returns the end. */
  build(building: Building): AudioNode;
}

/** The last repeat of the echo is too quiet to be heard, and of the flanger too quiet to matter. */
const REPEATS = 8;

/**
 * The sound after a delay, again after another, and so on, each time `fading` as loud. A loop would do the same
 * with one delay, but the browser makes every round of a loop longer by 128 samples.
 */
function repeat(
  { graph, input, nodes }: Building,
  seconds: number,
  fading: number,
  between = (sound: AudioNode): AudioNode => sound,
): { output: AudioNode; delays: DelayNode[] } {
  const output = _gain(graph, 1, nodes);
  const delays: DelayNode[] = [];
  let sound = input;
  while (delays.length < REPEATS) {
    const delay = _delay(graph, seconds, nodes);
    delays.push(delay);
    sound.connect(delay).connect(output);
    sound = between(delay).connect(_gain(graph, fading, nodes));
  }
  return { output, delays };
}

/** The browser brings the sound of rooms to a level that is hardly heard beside speech. */
const ROOM_GAIN = 2;

const reverb = (room: Room, wet: number): Effect => ({
  wet: ROOM_GAIN * wet,
  build: ({ graph, input, nodes }) =>
    input.connect(kept(new ConvolverNode(graph, { buffer: _impulse(graph, room) }), nodes)),
});

const echo: Effect = {
  wet: 0.8,
  build(building) {
    const { graph, nodes } = building;
    const darker = (sound: AudioNode) => sound.connect(_bq(graph, 'lowpass', 4000, BUTTERWORTH_Q, nodes));
    return repeat(building, 0.35, 0.35, darker).output;
  },
};

const chorus: Effect = {
  wet: 0.6,
  build({ graph, input, nodes, lfos }) {
    const output = _gain(graph, 1, nodes);
    for (const [seconds, frequency] of [
      [0.02, 0.8],
      [0.027, 1.1],
    ]) {
      const voice = _delay(graph, seconds, nodes);
      _lfo(graph, frequency, [[voice.delayTime, 0.0025]], lfos, nodes);
      input.connect(voice).connect(output);
    }
    return output;
  },
};

const flanger: Effect = {
  wet: 0.7,
  build(building) {
    const { output, delays } = repeat(building, 0.003, 0.5);
    const { graph, nodes, lfos } = building;
    _lfo(
      graph,
      0.25,
      delays.map(({ delayTime }) => [delayTime, 0.002]),
      lfos,
      nodes,
    );
    return output;
  },
};

const phaser: Effect = {
  wet: 1,
  build({ graph, input, nodes, lfos }) {
    const filters = [400, 800, 1600, 3200].map((base) => _bq(graph, 'allpass', base, 0.5, nodes));
    _lfo(
      graph,
      0.4,
      filters.map(({ frequency }) => [frequency, 0.6 * frequency.value]),
      lfos,
      nodes,
    );
    return filters.reduce((sound, filter) => sound.connect(filter), input);
  },
};

const tremolo: Effect = {
  build({ graph, input, amount, nodes, lfos }) {
    const depth = amount / 2;
    const loudness = _gain(graph, 1 - depth, nodes);
    _lfo(graph, 5, [[loudness.gain, depth]], lfos, nodes);
    return input.connect(loudness);
  },
};

const vibrato: Effect = {
  build({ graph, input, amount, nodes, lfos }) {
    const delay = _delay(graph, 0.008, nodes);
    _lfo(graph, 5.5, [[delay.delayTime, 0.003 * amount]], lfos, nodes);
    return input.connect(delay);
  },
};

const rotary: Effect = {
  build({ graph, input, amount, nodes, lfos }) {
    const depth = 0.2 + 0.2 * amount;
    const distance = _delay(graph, 0.006, nodes);
    const loudness = _gain(graph, 1 - depth, nodes);
    // Sound of one channel would lose 3 dB in the middle.
    const side = kept(new StereoPannerNode(graph, { channelCountMode: 'explicit' }), nodes);
    _lfo(
      graph,
      1.3,
      [
        [distance.delayTime, 0.0005 + 0.0015 * amount],
        [loudness.gain, depth],
        [side.pan, 0.8 * amount],
      ],
      lfos,
      nodes,
    );
    return input.connect(distance).connect(loudness).connect(side);
  },
};

const EFFECTS = new Map<string, Effect>(
  Object.entries({
    // So short that it needs more to be heard at all.
    room: reverb('room', 1),
    hall: reverb('hall', 0.6),
    cathedral: reverb('cathedral', 0.7),
    echo,
    chorus,
    flanger,
    phaser,
    tremolo,
    vibrato,
    rotary,
  } satisfies Record<Exclude<(typeof FX_TYPES)[number], 'none'>, Effect>),
);

/** Nothing for "none", and for an effect that this program doesn't know: the sound then stays as it is. */
export function _fxStage(graph: BaseAudioContext, preset: string, amount: number): Stage | null {
  const effect = EFFECTS.get(preset);
  if (!effect) return null;
  const share = clamp(amount, 0, 1);
  const [nodes, lfos]: [AudioNode[], OscillatorNode[]] = [[], []];
  const input = _gain(graph, 1, nodes);
  const output = _gain(graph, 1, nodes);
  const end = effect.build({ graph, input, amount: share, nodes, lfos });
  if (effect.wet === undefined) end.connect(output);
  else {
    input.connect(output);
    end.connect(_gain(graph, share * effect.wet, nodes)).connect(output);
  }
  return { input, output, nodes, lfos };
}
