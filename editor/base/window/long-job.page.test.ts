import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { HostEvents, LongJob } from '../../../common/bridge';
import { wasCancelled } from '../failure';
import { zx } from '../bridge';
import { U } from '../u';
import { longJob, oneAtATime, type Bar } from './long-job';

vi.mock('../../i18n/i18n', () => ({
  I18N: { t: (key: string, vars?: object) => [key, ...Object.values(vars ?? {})].join(' ') },
}));

let tell: (news: HostEvents['jobProgress']) => void;
vi.spyOn(zx, 'on').mockImplementation((_, f) => void (tell = f as typeof tell));
const jobCancel = vi.spyOn(zx, 'jobCancel').mockResolvedValue(true);
const news = (job: LongJob, pct: number, file = 'a.avi'): void => tell({ job, file, pct });

const part = (name: string): string => document.querySelector(`.progress-${name}`)!.textContent;
const shown = (): string | null => (U.progress._shown ? `${part('title')}: ${part('pct')}` : null);

/** A job that runs until it is told to end. */
function begin(panel: Parameters<typeof longJob>[0]) {
  let bar!: Bar;
  let end!: () => void;
  const job = longJob(panel, (given) => {
    bar = given;
    return new Promise<void>((resolve) => (end = resolve));
  });
  return { bar, end: () => (end(), job) };
}

beforeEach(() => {
  document.body.innerHTML = `<div id="toast"></div><div id="progressPanel">
    <b class="progress-title"></b><i class="progress-fill"></i><i class="progress-pct"></i>
    <i class="progress-eta"></i><button class="progress-cancel"></button></div>`;
});
afterEach(() => void jobCancel.mockClear());

test('the panel shows the job that began last, and the other one again afterwards', async () => {
  const film = begin({ title: 'Film', host: 'conversion', path: '/films/a.avi' });
  news('conversion', 10);
  news('conversion', 80, 'b.avi');
  news('refresh', 90);
  expect(shown()).toBe('Film: 10%');

  const quiet = begin({ title: 'Renewed', host: 'clip', quiet: true });
  quiet.bar.toClip(1, 2);
  expect(shown()).toBe('Film: 10%');
  news('clip', 20);
  expect(shown()).toBe('Renewed: progress.clipOfN 2 2 20');
  const sound = begin({ title: 'Sound', host: 'sound' });
  for (const job of ['conversion', 'clip'] as const) news(job, 30);
  expect(shown()).toBe('Sound: progress.starting');
  await sound.end();
  expect(shown()).toBeNull();

  news('clip', 50);
  expect(shown()).toBe('Renewed: progress.clipOfN 2 2 50');
  await film.end();
  expect(shown()).toBe('Renewed: progress.clipOfN 2 2 50');
  await quiet.end();
  news('clip', 60);
  expect(shown()).toBeNull();
});

test('a cancel ends what the host does, and what the page would do next', async () => {
  const clips: number[] = [];
  const job = longJob({ title: 'Clips', host: 'clip' }, async ({ toClip }) => {
    for (const i of [0, 1, 2]) {
      toClip(i, 3);
      clips.push(i);
      // The host has just finished this one: its cancel finds nothing.
      if (i === 1) document.querySelector<HTMLButtonElement>('.progress-cancel')!.click();
    }
  });
  expect(await job.catch(wasCancelled)).toBe(true);
  expect([clips, shown()]).toEqual([[0, 1], null]);
  expect(jobCancel).toHaveBeenCalledExactlyOnceWith('clip');
});

test('a job that is refused leaves the running one alone', async () => {
  const alone = oneAtATime();
  let end!: (result: string) => void;
  const first = alone('scenes.busy', () => new Promise<string>((resolve) => (end = resolve)));
  const refused = vi.fn(async () => 'second');
  expect(await alone('scenes.busy', refused)).toBeUndefined();
  expect(await alone('scenes.busy', refused)).toBeUndefined();
  expect([refused.mock.calls.length, document.getElementById('toast')!.textContent]).toEqual([
    0,
    'scenes.busy',
  ]);
  end('first');
  expect([await first, await alone('scenes.busy', refused)]).toEqual(['first', 'second']);
});
