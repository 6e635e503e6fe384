/*
 * Checks that long jobs are cancelled by name and that their progress reaches the page as whole
 * percents. The server is replaced by a mocked `push`, emptied before each test, from whose calls
 * `percents` reads what was told.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { LocalServer } from '../../desktop/types';
import { state } from '../state';
import { ffmpegStep, jobCancel, longJob, partOf, telling, type Step } from './long-job';

const push = vi.fn<LocalServer['push']>();
state.server = { push } as Partial<LocalServer> as LocalServer;
beforeEach(() => void push.mockClear());

const percents = () => push.mock.calls.map(([, news]) => (news as { pct: number }).pct);
const make = (source: string) => (step: Step) =>
  ffmpegStep(step, `-re -f lavfi -i ${source} -f null -`.split(' '), 0);
/**
 * Without "d" the source never ends. The length 0 given by `make` keeps these runs from telling
 * any progress.
 */
const [endless, short] = ['testsrc2', 'testsrc2=d=0.1'].map(make);

test('a cancel ends the jobs of its name, also between two steps, and no others', async () => {
  let goOn!: () => void;
  const pause = new Promise<void>((resolve) => (goOn = resolve));
  const jobs = [
    longJob('clip', '', endless),
    longJob('clip', '', (step) => pause.then(() => endless(step))),
    // Its drive doesn't answer.
    longJob('clip', '', () => new Promise(() => {})),
    longJob('refresh', '', short),
  ];
  jobCancel('clip');
  // The second job starts its ffmpeg only now, after the abort event has passed, so the step must
  // look at `signal.aborted` to kill it. The third never settles and is given up a second after
  // the cancel.
  goOn();
  const cancelled = { status: 'rejected', reason: new Error('cancelled') };
  expect(await Promise.allSettled(jobs)).toEqual([
    cancelled,
    cancelled,
    cancelled,
    { status: 'fulfilled', value: expect.any(String) },
  ]);
  // What begins later runs.
  await longJob('clip', '', short);
});

// 10 of 40 seconds are 25 percent, and a finished 10 of 10 is held at 99. In the third row the
// latest time counts: 3600 + 60 + 6.6 = 3666.6, half of 7333.2. Times that don't parse and a
// length of 0 tell nothing.
test.each([
  ['frame=1 time=00:00:10.00 bitrate=1', 40, [25]],
  ['time=00:00:10.00', 10, [99]],
  ['time=00:00:00.00 time=01:01:06.60', 7333.2, [50]],
  ['time=N/A', 10, []],
  ['time=-00:00:00.02', 10, []],
  ['time=00:00:10.00', 0, []],
])('"%s" of %d seconds is %j percent', async (log, length, expected) => {
  await longJob('sound', '', async (step) => telling(step, length)(log));
  expect(percents()).toEqual(expected);
});

test('the parts of a job fill its bar one after another', async () => {
  await longJob('clip', '', async (step) => {
    const [first, second] = [partOf(step, 0, 0.4), partOf(step, 0.4, 0.6)];
    // Some films are longer than they say.
    for (const done of [0.5, 1.2]) first.tell(done);
    // Parts nest: 0.4 + 0.6 * 0.5 = 0.7, told as 70.
    partOf(second, 0.5, 0.5).tell(0);
    second.tell(1);
  });
  expect(percents()).toEqual([20, 40, 70, 99]);
});
