// Compares sounds beside the window's own work: minutes of them take longer than a frame.
import { match } from './match';
import { onsets } from './onsets';

const jobs = { match, onsets };

export type Jobs = typeof jobs;

addEventListener('message', ({ data: [name, args] }: MessageEvent<[keyof Jobs, never]>) =>
  postMessage((jobs[name] as (...args: unknown[]) => unknown)(...(args as unknown[]))),
);
