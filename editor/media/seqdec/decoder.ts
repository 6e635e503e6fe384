// Finds a decoder for a film, and words for what it stumbled over.
import type { SeqFailure } from './limits';
import { _nal } from './codecs';
import type { SeqTrack } from './moov';
import type { Sample } from './sample-stream';

/** Rejects when the browser can't decode the film. */
export async function decoderConfig(track: SeqTrack, programowo?: boolean): Promise<VideoDecoderConfig> {
  const preferences: HardwareAcceleration[] = programowo
    ? ['prefer-software']
    : ['prefer-hardware', 'no-preference'];
  for (const hardwareAcceleration of preferences) {
    const config: VideoDecoderConfig = {
      codec: track.codec,
      description: track.description!,
      optimizeForLatency: false,
      hardwareAcceleration,
      ...displayAspect(track),
      colorSpace: colourSpace(track),
    };
    const answer = await VideoDecoder.isConfigSupported(config).catch(() => null);
    if (answer?.supported) return config;
  }
  throw new Error(`dekoder odrzucił ${track.codec}`);
}

/** Players give what the file says of the pixels' shape precedence over the pictures' own word. */
function displayAspect({ pixel, width, height }: SeqTrack): Partial<VideoDecoderConfig> {
  const [across = 0, down = 0] = pixel ?? [];
  return across && down && across !== down
    ? { displayAspectWidth: width * across, displayAspectHeight: height * down }
    : {};
}

const PRIMARIES: Record<number, VideoColorPrimaries> = { 1: 'bt709', 5: 'bt470bg', 6: 'smpte170m' };
const TRANSFERS: Record<number, VideoTransferCharacteristics> = {
  1: 'bt709',
  6: 'smpte170m',
  13: 'iec61966-2-1',
};
const MATRICES: Record<number, VideoMatrixCoefficients> = { 1: 'bt709', 5: 'bt470bg', 6: 'smpte170m' };
const HD_HEIGHT = 720;

/** Players judge films that don't say by their height; the decoder would take them all for HD. */
function colourSpace({ colours, height }: SeqTrack): VideoColorSpaceInit {
  const guessed = height < HD_HEIGHT ? 6 : 1;
  const [primaries, transfer, matrix] = colours ?? [guessed, guessed, guessed];
  return {
    primaries: PRIMARIES[primaries],
    transfer: TRANSFERS[transfer],
    matrix: MATRICES[matrix],
  };
}

/** As "K12.345[9,7,8,5]": a keyframe, its second and the types of its units. */
const sampleText = ({ key, ts, data }: Sample, { codec }: SeqTrack): string =>
  `${key ? 'K' : 'd'}${(ts / 1e6).toFixed(3)}[${_nal(data, codec.startsWith('hvc1.')).join(',')}]`;

export function _opiszBlad(
  error: Error,
  track: SeqTrack,
  {
    sprzetowo,
    _podano,
    klatek,
    _dziennik,
  }: { sprzetowo: boolean | null; _podano: number; klatek: number; _dziennik: Sample[] },
): SeqFailure {
  const { codec, width, height } = track;
  const last = _dziennik.map((sample) => sampleText(sample, track)).join(' ');
  const film = `${codec} ${width}×${height}, ${sprzetowo ? 'sprzętowo' : 'programowo'}`;
  const progress = `po ${_podano} próbkach, zdekodowanych ${klatek}, ostatnie: ${last}`;
  return Object.assign(new Error(`${error.name}: ${error.message} — ${film}, ${progress}`), {
    dekoder: true as const,
  });
}
