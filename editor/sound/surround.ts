// Brings surround sound down to two sides as the film's mix does; of most kinds the browser would drop the voices.

/** What the left and the right side hear of each speaker. The low effects belong to the cinema. */
const SHARES: Record<string, [left: number, right: number]> = {
  FL: [1, 0],
  FR: [0, 1],
  FC: [Math.SQRT1_2, Math.SQRT1_2],
  BL: [Math.SQRT1_2, 0],
  BR: [0, Math.SQRT1_2],
  SL: [Math.SQRT1_2, 0],
  SR: [0, Math.SQRT1_2],
  BC: [0.5, 0.5],
  LFE: [0, 0],
};

/** The speakers of the channels, by ffmpeg's names of their layouts. */
const LAYOUTS = new Map([
  ['2.1', 'FL FR LFE'],
  ['3.0', 'FL FR FC'],
  ['3.1', 'FL FR FC LFE'],
  ['4.0', 'FL FR FC BC'],
  ['4.1', 'FL FR FC LFE BC'],
  ['quad', 'FL FR BL BR'],
  ['quad(side)', 'FL FR SL SR'],
  ['5.0', 'FL FR FC BL BR'],
  ['5.0(side)', 'FL FR FC SL SR'],
  ['5.1', 'FL FR FC LFE BL BR'],
  ['5.1(side)', 'FL FR FC LFE SL SR'],
  ['6.1', 'FL FR FC LFE BC SL SR'],
  ['7.0', 'FL FR FC BL BR SL SR'],
  ['7.1', 'FL FR FC LFE BL BR SL SR'],
]);

/** Other sound stays as it is. */
export function toStereo(sound: AudioNode, layout: string): AudioNode {
  const speakers = LAYOUTS.get(layout)?.split(' ');
  if (!speakers) return sound;
  const { context } = sound;
  const channels = new ChannelSplitterNode(context, { numberOfOutputs: speakers.length });
  const sides = new ChannelMergerNode(context, { numberOfInputs: 2 });
  sound.connect(channels);
  for (const [channel, speaker] of speakers.entries())
    for (const [side, gain] of SHARES[speaker].entries())
      if (gain > 0) channels.connect(new GainNode(context, { gain }), channel).connect(sides, 0, side);
  return sides;
}
