// Which encoders take the place of Windows' own on other systems.

/** For each encoder what may stand for it, best first: the encoder's name, then arguments that it needs. */
const SUBSTITUTES: Record<string, [name: string, ...extra: string[]][]> = {
  h264_mf: [['h264_mf'], ['h264_videotoolbox'], ['libx264', '-preset', 'veryfast'], ['libopenh264']],
  aac_mf: [['aac_mf'], ['aac_at'], ['aac']],
};

/** Of the answer to `ffmpeg -encoders`. */
export const encoderNames = (list: string): Set<string> =>
  new Set(Array.from(list.matchAll(/^ [VAS][A-Z.]{5} (\S+)/gm), ([, name]) => name!));

const bestOf = (name: string, available: ReadonlySet<string>) =>
  SUBSTITUTES[name]!.find(([other]) => available.has(other));

/** What does the work of Windows' own encoders where they are missing, by their names. */
export const substitutes = (available: ReadonlySet<string>): Record<string, string> =>
  Object.fromEntries(
    Object.keys(SUBSTITUTES).flatMap((name) => {
      const [other = name] = bestOf(name, available) ?? [];
      return other === name ? [] : [[name, other]];
    }),
  );

const isCodecOption = (option: string | undefined) => /^-(c|codec):[va](:\d+)?$/.test(option ?? '');

/** The arguments with installed encoders; `available` is asked only when there is something to translate. */
export function translateEncoders(args: string[], available: () => ReadonlySet<string>): string[] {
  const result: string[] = [];
  let inOtherH264 = false;
  for (let i = 0; i < args.length; i++) {
    const [option, value = ''] = [args[i]!, args[i + 1]];
    if (isCodecOption(option) && Object.hasOwn(SUBSTITUTES, value)) {
      const chosen = bestOf(value, available()) ?? [value];
      result.push(option, ...chosen);
      inOtherH264 ||= value === 'h264_mf' && chosen[0] !== value;
      i++;
    } else if (inOtherH264 && option === '-rate_control') {
      const bitrate = args[args.indexOf('-b:v') + 1]!;
      if (value === 'cbr' && args.includes('-b:v')) result.push('-maxrate', bitrate, '-bufsize', bitrate);
      i++;
    } else if (inOtherH264 && option === '-profile:v' && value === '100') {
      result.push(option, 'high');
      i++;
    } else result.push(option);
  }
  return result;
}
