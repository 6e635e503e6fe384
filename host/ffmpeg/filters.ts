// Which filters the installed ffmpeg has.
import { runTool } from './ffmpeg';

/** Filters that the program needs. */
export const WYMAGANE_FILTRY =
  'yadif scale setsar cas atadenoise fftdnoiz nlmeans zscale tonemap scdet minterpolate tpad colorspace'.split(
    ' ',
  );
/** Asked for one by one where the list isn't understood. */
const FILTRY_DO_SPRAWDZENIA = [...WYMAGANE_FILTRY, 'hqdn3d', 'bilateral', 'bwdif', 'vidstabdetect'];

const TEXT_MAX = 8 * 1024 * 1024;
/** Every ffmpeg has more; fewer means that the list wasn't understood. */
const LIST_MIN = 50;

/** Null where the filters are unknown: then each counts as there. */
export type Filters = ReadonlySet<string> | null;

export const hasFilter = (filters: Filters, name: string): boolean => !filters || filters.has(name);

/** How the filters were found out, for the diagnostics. */
export interface FiltersSource {
  /** The question that was answered. */
  zrodlo: '' | '-filters' | '-h filter=';
  /** The beginning of a list that wasn't understood. */
  naglowek: string;
}

let filters: Filters = null;
export const filtersSource: FiltersSource = { zrodlo: '', naglowek: '' };

/** What ffmpeg prints, also when it fails; "" without an ffmpeg. */
export async function uruchomFfmpegTekst(args: string[]): Promise<string> {
  const ended = await runTool('ffmpeg', args, { maxOutput: TEXT_MAX }).catch(() => null);
  return ended ? `${ended.output}\n${ended.log}` : '';
}

/** The filters of the installed ffmpeg; asked for once. */
export async function filtryBinarki(ask = uruchomFfmpegTekst): Promise<Filters> {
  if (filters) return filters;
  const list = await ask(['-hide_banner', '-filters']);
  let found = filtersInList(list);
  if (found.size > LIST_MIN) Object.assign(filtersSource, { zrodlo: '-filters', naglowek: '' });
  else {
    const naglowek = list.replaceAll(/\s+/g, ' ').slice(0, 300);
    Object.assign(filtersSource, { zrodlo: '-h filter=', naglowek });
    console.warn(`ffmpeg's list of filters is not understood, each is asked for: ${naglowek}`);
    found = new Set();
    for (const name of FILTRY_DO_SPRAWDZENIA) {
      const help = await ask(['-hide_banner', '-h', `filter=${name}`]);
      if (help.trim() && !/unknown filter/i.test(help)) found.add(name);
    }
  }
  if (found.size) filters = found;
  return filters;
}

/** Finds a name followed by what goes in and out, like "V->V"; the other columns differ between versions. */
export function filtersInList(list: string): Set<string> {
  const names = list
    .split(/\r?\n/)
    .map((line) => /(?:^|\s)([a-z][a-z0-9_]*)\s+[AVN|]+->[AVN|]+(?:\s|$)/.exec(line)?.[1]);
  return new Set(names.filter((name) => name !== undefined));
}
