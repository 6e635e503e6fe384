// The first stage of an export: the host makes working copies of films in which seeking is slow.
import { zx } from '../../base/bridge';
import { hearing } from '../../base/window/long-job';
import { toTenths } from '../../base/values/numbers';
import { I18N } from '../../i18n/i18n';
import { cancelled } from '../cancel';
import { _kawalkiKopii, _videoMediaInRange } from './copies';
import { copyOptions } from '../dialog/copy-options';
import type { FilmPlan } from '../film-plan';
import { showShare, showStage } from '../dialog/progress';
import type { SourceRecord } from '../report';
import { _bladMiejsca } from '../dialog/space';
import { state, type VideoSource } from '../state';

export async function copySources({ t0, t1 }: FilmPlan): Promise<void> {
  const sources = _videoMediaInRange(t0, t1);
  for (const [i, source] of sources.entries()) {
    const text = I18N.t('export.preparingSources', { i: i + 1, n: sources.length, name: source.name });
    const show = (percent: number): void => showStage(percent ? `${text} — ${percent}%` : text);
    show(0);
    showShare('copies', i / sources.length);
    await hearing('exportSource', show, () => copySource(source, t0, t1));
    if (state._cancel) throw cancelled();
  }
  state._zrodla = sources.map(recordOf);
}

/** A film without a copy is read as it is, only slower. */
async function copySource(source: VideoSource, t0: number, t1: number): Promise<void> {
  const copy = await zx.workCopy(source.src, copyOptions(source, t0, t1)).catch((error: unknown) => {
    console.warn('Przygotowanie materiału nie udało się — eksport pójdzie z oryginału:', error);
    return null;
  });
  if (copy && typeof copy === 'object' && 'brakMiejsca' in copy) throw _bladMiejsca(copy.katalog);
  const pieces = _kawalkiKopii(copy);
  if (pieces) state._proxies.set(source.id, pieces);
}

function recordOf({ id, name, src, fps }: VideoSource): SourceRecord {
  const pieces = state._proxies.get(id);
  const record: SourceRecord = { nazwa: name, plik: src, fps, kopia: !!pieces };
  if (!pieces || pieces[0].b === Infinity) return record;
  const seconds = pieces.reduce((sum, { a, b }) => sum + b - a, 0);
  return { ...record, fragmentow: pieces.length, sekundKopii: toTenths(seconds) };
}
