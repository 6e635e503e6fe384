// What ffmpeg is told when it refreshes old footage: noise out, larger, sharper.
import type { MediaInfo, RefreshParams } from '../../common/bridge';
import { shownSize } from '../../common/shown-size';
import { colourTags, pictureArgs, type ColourInfo } from '../sources/colour-tags';
import { DEINTERLACE_ALL, deinterlaceFilter } from '../sources/deinterlace';
import { evenSizeFilter } from '../ffmpeg/encoders';
import { hasFilter, type Filters } from '../ffmpeg/filters';
import { stretchArgs } from '../ffmpeg/stretch-args';
import { tonemapFilter } from '../sources/tone-mapping';

/** "" leaves the picture as it is. */
export function refreshFilter(p: RefreshParams, info: MediaInfo, filters: Filters): string {
  const { height } = refreshOutSize(p, info);
  return [
    evenSizeFilter(info),
    deinterlacer(p, info),
    tonemapFilter(info, filters),
    p.denoise > 0 && denoiseFilter(p, filters),
    // Noise is taken out first: it would grow with the picture.
    height > shownSize(info).height && `scale=w=-2:h=${height}:flags=lanczos`,
    p.sharpen > 0 && `cas=strength=${p.sharpen.toFixed(2)}`,
  ]
    .filter(Boolean)
    .join(',');
}

const deinterlacer = ({ deinterlace }: RefreshParams, { fieldOrder }: MediaInfo) =>
  ({ on: DEINTERLACE_ALL, off: '', auto: deinterlaceFilter(fieldOrder) })[deinterlace];

/** The strongest that the installed ffmpeg has; "" when it has none. */
export function denoiseFilter(
  { denoise: d, denoiseMode }: Pick<RefreshParams, 'denoise' | 'denoiseMode'>,
  filters: Filters,
): string {
  const fine = hasFilter(filters, 'nlmeans') ? `nlmeans=s=${(1 + d * 0.5).toFixed(1)}:p=7:r=15` : '';
  if (denoiseMode === 'fine' && fine) return fine;

  // Few builds have it, so it must be known to be there.
  if (filters?.has('hqdn3d')) {
    const [ls, cs, lt, ct] = [0.8, 0.6, 1.2, 0.9].map((part) => (d * part).toFixed(1));
    return `hqdn3d=luma_spatial=${ls}:chroma_spatial=${cs}:luma_tmp=${lt}:chroma_tmp=${ct}`;
  }

  const [a, b] = [(d * 0.014).toFixed(3), (d * 0.035).toFixed(3)];
  const overTime =
    hasFilter(filters, 'atadenoise') && `atadenoise=0a=${a}:1a=${a}:2a=${a}:0b=${b}:1b=${b}:2b=${b}:s=9`;
  const inFrame = hasFilter(filters, 'fftdnoiz')
    ? `fftdnoiz=sigma=${d.toFixed(1)}:amount=1:block=16:overlap=0.5`
    : hasFilter(filters, 'bilateral') &&
      `bilateral=sigmaS=${(1 + d * 0.4).toFixed(1)}:sigmaR=${(d * 0.02).toFixed(3)}`;
  return [overTime, inFrame].filter(Boolean).join(',') || fine;
}

/** The picture never gets smaller. */
export function refreshOutSize({ scale }: Pick<RefreshParams, 'scale'>, info: MediaInfo) {
  const size = shownSize(info);
  const height = scale === 'keep' ? 0 : Number(scale);
  if (!size.width || !size.height || size.height >= height) return size;
  return { width: Math.round((size.width * height) / size.height / 2) * 2, height };
}

/** Without `duration` up to the end. */
export function buildRefreshArgs(o: {
  src: string;
  out: string;
  start?: number;
  duration?: number;
  filter: string;
  /** Of the source. */
  info: ColourInfo;
  videoArgs: string[];
  audioArgs: string[];
  noAudio?: boolean;
  /** Of `otherTracksOff`. */
  tracks: string[];
}): string[] {
  return [
    '-y',
    ...stretchArgs(o.start, o.duration),
    ...o.tracks,
    '-i',
    o.src,
    '-map',
    '0:v:0',
    ...(o.noAudio ? [] : ['-map', '0:a?']),
    '-sn',
    '-dn',
    ...pictureArgs([o.filter], colourTags(o.info)),
    ...o.videoArgs,
    ...(o.noAudio ? ['-an'] : o.audioArgs),
    '-movflags',
    '+faststart',
    o.out,
  ];
}
