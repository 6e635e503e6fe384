// Renders a sound effect from its recipe.
import { I18N } from '../../i18n/i18n';
import { RATE } from '../rate';
import { byId, type SfxDef } from './list';
import { _seed } from '../../base/values/random';
import { _rng } from '../filters/random';
import { state } from './state';

/** Level of the loudest sample, 0..1. */
const PEAK = 0.82;
/** Seconds. */
const TAIL = 0.012;
/** Seconds that a loop is rendered beyond its end; none of its events begins before. */
const SEAM = 0.02;
const SILENCE = 0.0001;

const channels = (buffer: AudioBuffer): Float32Array<ArrayBuffer>[] =>
  Array.from({ length: buffer.numberOfChannels }, (_, i) => buffer.getChannelData(i));

function _normalize(buffer: AudioBuffer, target: number): void {
  let peak = 0;
  for (const samples of channels(buffer))
    for (const sample of samples) peak = Math.max(peak, Math.abs(sample));
  if (peak < SILENCE) return;
  for (const samples of channels(buffer)) samples.forEach((v, i) => (samples[i] = (v * target) / peak));
}

/** The last sample becomes 0. */
function _fadeTail(buffer: AudioBuffer, sec: number): void {
  const count = Math.min(buffer.length, Math.round(sec * RATE));
  for (const samples of channels(buffer))
    for (let i = 0; i < count; i++) samples[samples.length - 1 - i] *= i / count;
}

/** The sound after the loop's end goes over into its start, as it is heard where two copies meet. */
function closeLoop(long: AudioBuffer, length: number): AudioBuffer {
  const loop = new AudioBuffer({ length, numberOfChannels: long.numberOfChannels, sampleRate: RATE });
  const seam = long.length - length;
  channels(long).forEach((samples, channel) => {
    for (let i = 0; i < seam; i++) samples[i] += (samples[length + i] - samples[i]) * (1 - i / seam);
    loop.copyToChannel(samples.subarray(0, length), channel);
  });
  return loop;
}

/** A loop may begin at any of its moments. At a silent one the first and the last copy don't click. */
function beginSilently(loop: AudioBuffer): void {
  const sides = channels(loop);
  const levelAt = (i: number): number => Math.max(...sides.map((samples) => Math.abs(samples[i])));
  let quietest = 0;
  for (let i = 1; i < SEAM * RATE; i++) if (levelAt(i) < levelAt(quietest)) quietest = i;
  for (const samples of sides) {
    const before = samples.slice(0, quietest);
    samples.copyWithin(0, quietest);
    samples.set(before, samples.length - quietest);
  }
}

export function defOf(id: string | undefined): SfxDef {
  const def = byId(id ?? '');
  if (!def) throw new Error(`${I18N.t('sfx.unknownEffect')} ${id}`);
  return def;
}

/** For reading only: everybody gets the same buffer. */
export async function render(id: string): Promise<AudioBuffer> {
  const known = state._cache.get(id);
  if (known) return known;
  const def = defOf(id);
  const length = Math.ceil(def.dur * RATE);
  const seam = def.loop ? SEAM * RATE : 0;
  const ctx = new OfflineAudioContext(2, length + seam, RATE);
  def.build({ ctx, out: ctx.destination, r: _rng(_seed(id)) });
  const rendered = await ctx.startRendering();
  const buffer = def.loop ? closeLoop(rendered, length) : rendered;
  _normalize(buffer, def.peak ?? PEAK);
  if (def.loop) beginSilently(buffer);
  else _fadeTail(buffer, TAIL);
  state._cache.set(id, buffer);
  return buffer;
}
