// How loud a sound is to the ear.

const RATE = 48_000;
/** Samples of the window in which the ear takes a sound in. */
const WINDOW = 0.4 * RATE;
/** The weighting of ITU-R BS.1770 at 48 kHz: the head's shape, then what the ear loses of the bass. */
const EAR = [
  {
    feedforward: [1.53512485958697, -2.69169618940638, 1.19839281085285],
    feedback: [1, -1.69065929318241, 0.73248077421585],
  },
  { feedforward: [1, -2, 1], feedback: [1, -1.99004745483398, 0.99007225036621] },
];

/** Of the loudest 0.4 s, in LUFS. */
export async function loudness(sound: AudioBuffer): Promise<number> {
  const ctx = new OfflineAudioContext(2, sound.length, RATE);
  const player = new AudioBufferSourceNode(ctx, { buffer: sound });
  const [head, bass] = EAR.map((filter) => new IIRFilterNode(ctx, filter));
  player.connect(head).connect(bass).connect(ctx.destination);
  player.start();
  const heard = await ctx.startRendering();
  const [left, right] = [heard.getChannelData(0), heard.getChannelData(1)];
  const power = left.map((v, i) => v ** 2 + right[i] ** 2);
  let [sum, highest] = [0, 0];
  for (const [i, now] of power.entries()) {
    sum += now - (power[i - WINDOW] ?? 0);
    highest = Math.max(highest, sum);
  }
  return -0.691 + 10 * Math.log10(highest / WINDOW);
}
