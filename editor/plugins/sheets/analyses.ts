// The analyses of the library's pictures while an import is open, and copies of sheets without their ground.
import type { MediaItem } from '../../model/types';
import { zaladuj } from '../frames/pictures';
import { saveClear, surfaceOf } from './clear-copy';
import { bezTla } from './clear-ground';
import { wykryjAuto } from './find-frames';
import { analizuj } from './mask';
import type { SheetAnalysis, SheetRow } from './types';

/** By the ids of library items. */
const analyses = new Map<string, SheetAnalysis>();

/** They are large. */
export const forgetAnalyses = (): void => analyses.clear();
export const forgetAnalysis = (id: string): boolean => analyses.delete(id);

export const knownAnalysis = (id: string): SheetAnalysis | undefined => analyses.get(id);

export const framesIn = (analysis: SheetAnalysis): SheetRow[] =>
  (analysis.found ??= wykryjAuto(analysis.m, analysis.W, analysis.H));

export async function _analiza({ id, url }: Pick<MediaItem, 'id' | 'url'>): Promise<SheetAnalysis | null> {
  const known = analyses.get(id);
  if (known) return known;
  const image = await zaladuj(url);
  if (!image) return null;
  const { naturalWidth: W, naturalHeight: H } = image;
  const g = surfaceOf(W, H);
  g.drawImage(image, 0, 0);
  try {
    const { data: d } = g.getImageData(0, 0, W, H);
    const analysis = { ...analizuj(d, W, H), W, H, d };
    analyses.set(id, analysis);
    return analysis;
  } catch (error) {
    console.warn('PWImport:', error);
    return null;
  }
}

/** Where the frames of an import come from. */
export interface Source {
  it: MediaItem;
  /** The name of the copy without a ground. */
  bezTla?: string;
}

async function savedCopy(name: string, { W, H, d, m, bg, tlo }: SheetAnalysis): Promise<MediaItem | null> {
  if (!d || !bg || !tlo) return null;
  const g = surfaceOf(W, H);
  g.putImageData(new ImageData(bezTla(d, W, H, { m, bg, tlo }), W, H), 0, 0);
  return saveClear(g.canvas, name, 'arkusz');
}

/** The source goes over to a copy that the project keeps; if that fails it stays as it is. */
export async function _usunTlo(source: Source, analysis: SheetAnalysis): Promise<void> {
  const { W, H, m, found } = analysis;
  try {
    const copy = await savedCopy(source.it.name, analysis);
    if (!copy) return;
    analyses.set(copy.id, { W, H, m, found, przezr: true, bg: null, tlo: null });
    Object.assign(source, { it: copy, bezTla: copy.name });
  } catch (error) {
    console.warn('PWImport:', error);
  } finally {
    // Nobody needs its colours any more.
    delete analysis.d;
    analysis.tlo = null;
  }
}
