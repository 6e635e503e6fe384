// Asks the installed AV1 encoder what it knows.
import { runTool } from './ffmpeg';

const TRIAL =
  '-hide_banner -loglevel error -f lavfi -i nullsrc=s=64x64:d=0.1 -frames:v 1 -c:v libsvtav1 -svtav1-params tune=2 -f null -';
const TIMEOUT_MS = 20_000;

let _svtSsimTune: Promise<boolean> | undefined;

/** Whether it takes "tune=2"; otherwise it refuses to encode anything with it. */
export const svtHasSsimTune = (): Promise<boolean> =>
  (_svtSsimTune ??= runTool('ffmpeg', TRIAL.split(' '), { timeoutMs: TIMEOUT_MS }).then(
    ({ code }) => code === 0,
    () => false,
  ));
