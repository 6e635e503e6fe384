// A few seconds of the film before and after, side by side.
import type { RefreshResult } from '../../../common/bridge';
import { sampleLength } from '../../../common/refresh-params';
import { zx } from '../../base/bridge';
import { clamp } from '../../base/values/numbers';
import { byId } from '../../base/window/elements';
import { hearing } from '../../base/window/long-job';
import { reason, wasCancelled } from '../../base/failure';
import { releasePlayer } from '../../base/players/release-player';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { setMode } from './mode';
import { keepSettings } from './settings';
import { state } from './state';

const field = (id: string) => byId<HTMLInputElement>(id);
const players = (): HTMLVideoElement[] => ['rfVidA', 'rfVidB'].map((id) => byId<HTMLVideoElement>(id));

const tell = (text: string): void => void (byId('rfStatus').textContent = text);
const tellPercent = (pct: number): void => tell(I18N.t('modalRefresh.sampleBusy', { pct }));

/** The seconds that the fields name; what can't be is put right in them. */
function chosenStretch(): { start: number; duration: number } {
  const [from, length] = [field('rfSampleAt'), field('rfSampleLen')];
  const start = clamp(from.valueAsNumber || 0, 0, Number(from.max));
  const duration = sampleLength(length.valueAsNumber);
  from.value = String(start);
  length.value = String(duration);
  return { start, duration };
}

export async function makeSample(): Promise<void> {
  const { _media: media, _mode: running } = state;
  if (!media || running) return;
  const params = keepSettings();
  setMode('sample');
  tellPercent(0);
  try {
    const sample = await hearing('refresh', tellPercent, () =>
      zx.refresh({ src: media.path, ...chosenStretch(), params, sample: true }),
    );
    tell('');
    // The dialog may be open for another film by now.
    if (state._media === media) show(sample);
  } catch (error) {
    if (!wasCancelled(error)) console.warn('refresh:', error);
    tell(wasCancelled(error) ? '' : I18N.t('modalRefresh.sampleFailed', { msg: reason(error) }));
  } finally {
    setMode(null);
  }
}

function show({ orig, out, width: w, height: h, filter }: RefreshResult): void {
  for (const [i, path] of [orig!, out].entries()) players()[i].src = U.toFileURL(path);
  byId('rfABInfo').textContent = I18N.t('modalRefresh.sampleReady', { w, h, filter: filter || '—' });
  byId('rfAB').hidden = false;
  void playBoth();
}

/** Rate by which a player makes up for a second, until the other one tells its time again. */
const CATCH_UP = 3;

/** No two players start at the same moment: the second one keeps in step with the first. */
function keepStep(): void {
  const [before, after] = players();
  const late = before.currentTime - after.currentTime;
  after.playbackRate = clamp(1 + CATCH_UP * late, 0.5, 2);
}

export function wirePlayers(): void {
  const [before] = players();
  before.addEventListener('timeupdate', keepStep);
  // Players that loop by themselves would drift apart.
  before.addEventListener('ended', () => void playBoth());
}

async function rewind(player: HTMLVideoElement): Promise<void> {
  player.pause();
  if (player.readyState < HTMLMediaElement.HAVE_CURRENT_DATA)
    await new Promise((resolve) => player.addEventListener('loadeddata', resolve, { once: true }));
  await U.seekTo(player, 0);
}

/** From the start, both at once. */
export async function playBoth(): Promise<void> {
  await Promise.all(players().map(rewind));
  // A new sample or the closed dialog stops them; nobody needs to know.
  for (const player of players()) player.play().catch(() => {});
}

/** Stops a running sample too: nobody waits for it any more. */
export function dropSample(): void {
  if (state._mode === 'sample') void zx.jobCancel('refresh');
  byId('rfAB').hidden = true;
  players().forEach(releasePlayer);
  tell('');
}
