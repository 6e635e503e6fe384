// Turns the HDR films of phones into ordinary colours; unmapped they look grey and washed out.
import type { MediaInfo } from '../../common/bridge';
import { hasFilter, type Filters } from '../ffmpeg/filters';

/** Filters that the mapping needs. */
const TONEMAP_FILTRY = ['zscale', 'tonemap'];

/** For every tone-mapped output: a player would take it for HDR otherwise. */
export const SDR_TAGI = '-color_primaries bt709 -color_trc bt709 -colorspace bt709 -color_range tv'.split(
  ' ',
);

/** The kind of HDR that a film has. */
export function rodzajHdr(info: Pick<MediaInfo, 'colorTransfer'> | null): 'pq' | 'hlg' | null {
  const transfer = info?.colorTransfer.toLowerCase();
  return transfer === 'smpte2084' ? 'pq' : transfer === 'arib-std-b67' ? 'hlg' : null;
}

/** "" for ordinary films, and where ffmpeg can't do it. */
export function tonemapFilter(info: MediaInfo | null, filters: Filters): string {
  if (!info || !rodzajHdr(info) || !TONEMAP_FILTRY.every((name) => hasFilter(filters, name))) return '';
  const transfer = info.colorTransfer.toLowerCase();
  const range = info.colorRange.toLowerCase() === 'pc' ? 'pc' : 'tv';
  // Many phones name the colours in the stream's header only, not with each frame.
  return [
    `zscale=tin=${transfer}:pin=bt2020:min=bt2020nc:rin=${range}:t=linear:p=bt2020:npl=100`,
    'format=gbrpf32le',
    'zscale=p=bt709',
    'tonemap=tonemap=mobius:desat=0',
    'zscale=t=bt709:m=bt709:r=tv',
    'format=yuv420p',
  ].join(',');
}
