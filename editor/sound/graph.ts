// The live mix: every player through its own gain into the limiter, and the level of the whole.
import { clamp } from '../base/values/numbers';
import type { AudioFilters } from '../model/types';
import { _buildChain } from './filters/chain';
import { undoMakeUp } from './filters/compressor';
import { filtKey, UNFILTERED } from './filters/filters';
import type { Stage } from './filters/nodes';
import { closeRoute, fadeAway, openRoute, takeOver, type Route } from './filters/route';
import { state } from './state';
import { toStereo } from './surround';

declare global {
  interface HTMLMediaElement {
    /** What it plays, a moment late, silent when it stops. The browser allows one for the player's whole life. */
    _zxSource?: GainNode;
    _zxGain?: GainNode;
    /** What lies between its source and its gain, and the key of the settings that this follows. */
    _zxFilters?: Route;
    _zxFiltKey?: string;
  }
}

const LIMITER = { threshold: -1.5, knee: 0, ratio: 20, attack: 0.002, release: 0.15 };
const WINDOW = 2048;
/** Seconds in which a gain comes near its new value; a jump would click. */
const GLIDE = 0.03;
const MASTER_GLIDE = 0.05;
/** Players stop at once, in the middle of a wave. They are heard this much later, so that they can fade out first. */
const STOP_SAMPLES = 64;
const STOP_GLIDE = 0.0003;

/** A delay whose channels follow its inputs would lose what it holds when another player joins. */
const STEREO = { channelCount: 2, channelCountMode: 'explicit' } as const;

const samples = new Float32Array(WINDOW);

/** The live graph, running. */
export function ensureCtx(): AudioContext {
  state.ctx ??= build();
  if (state.ctx.state === 'suspended') state.ctx.resume().catch(console.warn);
  return state.ctx;
}

function build(): AudioContext {
  const ctx = new AudioContext();
  // Sound of one channel is heard, and measured, on both sides.
  state.master = new GainNode(ctx, STEREO);
  try {
    state.limiter = new DynamicsCompressorNode(ctx, LIMITER);
    const output = new GainNode(ctx, { gain: undoMakeUp(LIMITER) });
    state.master.connect(state.limiter).connect(output).connect(ctx.destination);
  } catch (error) {
    console.warn('The sound plays without a limiter:', error);
    state.master.connect(ctx.destination);
  }
  state.film = new GainNode(ctx);
  state.film.connect(state.master);
  const splitter = ctx.createChannelSplitter(2);
  state.master.connect(splitter);
  const [left, right] = [0, 1].map((channel) => {
    const analyser = new AnalyserNode(ctx, { fftSize: WINDOW });
    splitter.connect(analyser, channel);
    return analyser;
  });
  state.anL = left;
  state.anR = right;
  return ctx;
}

function sourceOf(player: HTMLMediaElement, ctx: AudioContext, layout: string): GainNode {
  const sound = toStereo(ctx.createMediaElementSource(player), layout);
  // By whole samples: between two of them high tones would get lost.
  const late = new DelayNode(ctx, { delayTime: STOP_SAMPLES / ctx.sampleRate, ...STEREO });
  const gate = new GainNode(ctx);
  sound.connect(late).connect(gate);
  return gate;
}

/**
 * Takes a player into the mix. Without a gain of its own, after a failure, it is heard directly. `layout` is needed
 * for surround sound only.
 */
export function attach(player: HTMLMediaElement, layout = ''): GainNode | undefined {
  try {
    const ctx = ensureCtx();
    player._zxSource ??= sourceOf(player, ctx, layout);
    player._zxGain ??= ctx.createGain();
    if (!player._zxFilters) {
      player._zxFilters = openRoute(player._zxSource, [], player._zxGain);
      player._zxFiltKey = UNFILTERED;
      player._zxGain.connect(state.film!);
      letSound(player, true);
    }
  } catch (error) {
    console.warn('A player stays outside the mix:', error);
  }
  return player._zxGain;
}

/** Takes a player out of the mix, so that it can be freed. */
export function detach(player: HTMLMediaElement): void {
  if (!player._zxFilters) return;
  letSound(player, false);
  if (player.paused) closeRoute(player._zxFilters);
  else fadeAway(player._zxFilters);
  player._zxFilters = undefined;
}

/** Makes what is heard of a player match its clip's filters and effects. Called on every frame. */
export function applyElementFilters(player: HTMLMediaElement, filters: AudioFilters): void {
  const key = filtKey(filters);
  if (!player._zxFilters || key === player._zxFiltKey) return;
  try {
    lead(player, _buildChain(state.ctx!, filters));
    player._zxFiltKey = key;
  } catch (error) {
    console.warn('filtry audio — powrót do sygnału bez filtrów:', error);
    if (player._zxFiltKey !== UNFILTERED) lead(player, []);
    player._zxFiltKey = UNFILTERED;
  }
}

function lead(player: HTMLMediaElement, chain: Stage[]): void {
  const old = player._zxFilters!;
  player._zxFilters = openRoute(old.source, chain, player._zxGain!);
  // A paused player must not start with a moment of its old sound.
  if (player.paused) closeRoute(old);
  else takeOver(old, player._zxFilters);
}

/** A paused player takes the value at once, so that it starts with it. */
export function setElementGain(player: HTMLMediaElement, value: number): void {
  if (player._zxGain && state.ctx)
    player._zxGain.gain.setTargetAtTime(value, state.ctx.currentTime, player.paused ? 0 : GLIDE);
  else player.volume = clamp(value, 0, 1);
}

/** Lets a player be heard, or not, before it stops or jumps. From a stand its first beat is heard at full loudness. */
export const letSound = (player: HTMLMediaElement, on: boolean): void => {
  const glide = on && player.paused ? 0 : STOP_GLIDE;
  player._zxSource?.gain.setTargetAtTime(on ? 1 : 0, state.ctx!.currentTime, glide);
};

/** When the film stops, the echoes of its rooms would go on. */
export const letFilmSound = (on: boolean): void => {
  state.film?.gain.setTargetAtTime(on ? 1 : 0, state.ctx!.currentTime, STOP_GLIDE);
};

/** Makes the whole film silent, or as loud as `level`, whatever its clips are set to. */
export function setMasterMute(on: boolean, level = 0): void {
  const { currentTime } = ensureCtx();
  state.masterMuted = on;
  state.master!.gain.setTargetAtTime(on ? level : 1, currentTime, MASTER_GLIDE);
}

/** The highest sample of the last moment, 1 at full scale. */
export function peak(analyser: AnalyserNode | null): number {
  if (!analyser) return 0;
  analyser.getFloatTimeDomainData(samples);
  let highest = 0;
  for (let i = 0; i < WINDOW; i += 2) highest = Math.max(highest, Math.abs(samples[i]));
  return highest;
}
