// Which encoders take the place of Windows' own on other systems.

/** For each encoder what may stand for it, best first: the encoder's name, then arguments that it needs. */
const SUBSTITUTES: Record<string, [name: string, ...extra: string[]][]> = {
  h264_mf: [['h264_mf'], ['h264_videotoolbox'], ['libx264', '-preset', 'veryfast'], ['libopenh264']],
  aac_mf: [['aac_mf'], ['aac_at'], ['aac']],
};

/** Of the answer to `ffmpeg -encoders`. */
export const encoderNames = (list: string): Set<string> =>
  new Set(Array.from(list.matchAll(/^ [VAS][A-Z.]{5} (\S+)/gm), ([, name]) => name));

const bestOf = (name: string, available: ReadonlySet<string>) =>
  SUBSTITUTES[name].find(([other]) => available.has(other));

/** What does the work of Windows' own encoders where they are missing, by their names. */
export const substitutes = (available: ReadonlySet<string>): Record<string, string> =>
  Object.fromEntries(
    Object.keys(SUBSTITUTES).flatMap((name) => {
      const [other = name] = bestOf(name, available) ?? [];
      return other === name ? [] : [[name, other]];
    }),
  );

/** In frames. Only files that the program makes to seek in have keyframes so close. */
const CLOSE_KEYFRAMES = 12;

/**
 * libx264 may use its bit rate, or `most` times that, over so many seconds. Without a limit a scene rich in detail takes
 * the bits of those that follow, which become blocky, or makes the film several times as large as was foretold. Nobody
 * was foretold the size of a file to seek in: there such scenes get more.
 */
function rateLimits(args: string[], control: string, encoder: string): string[] {
  const valueOf = (option: string) => Number(args[args.indexOf(option) + 1]);
  const bitrate = valueOf('-b:v');
  if (!bitrate || (control !== 'cbr' && encoder !== 'libx264')) return [];
  const most = control !== 'cbr' && valueOf('-g') <= CLOSE_KEYFRAMES ? 1.5 : 1;
  const seconds = control === 'cbr' ? 1 : 2;
  return ['-maxrate', `${Math.round(bitrate * most)}`, '-bufsize', `${bitrate * seconds}`];
}

const isCodecOption = (option: string | undefined) => /^-(c|codec):[va](:\d+)?$/.test(option ?? '');

/** The arguments with installed encoders; `available` is asked only when there is something to translate. */
export function translateEncoders(args: string[], available: () => ReadonlySet<string>): string[] {
  const result: string[] = [];
  let otherH264 = '';
  for (let i = 0; i < args.length; i++) {
    const [option, value = ''] = [args[i], args[i + 1]];
    if (isCodecOption(option) && Object.hasOwn(SUBSTITUTES, value)) {
      const chosen = bestOf(value, available()) ?? [value];
      result.push(option, ...chosen);
      if (value === 'h264_mf' && chosen[0] !== value) otherH264 = chosen[0];
      i++;
    } else if (otherH264 && option === '-rate_control') {
      result.push(...rateLimits(args, value, otherH264));
      i++;
    } else if (otherH264 && option === '-profile:v' && value === '100') {
      result.push(option, 'high');
      i++;
    } else result.push(option);
  }
  return result;
}
