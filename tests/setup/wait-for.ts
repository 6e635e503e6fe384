// Gives `vi.waitFor` and `vi.waitUntil` the patience that Vitest's settings give `expect.poll`.
import { vi } from 'vitest';
import { PATIENCE_MS } from './patience';

type Options = Parameters<typeof vi.waitFor>[1];

const patient = (options?: Options): Options =>
  typeof options === 'number' ? options : { timeout: PATIENCE_MS, ...options };

const { waitFor, waitUntil } = vi;
vi.waitFor = (check, options) => waitFor(check, patient(options));
vi.waitUntil = (check, options) => waitUntil(check, patient(options));
