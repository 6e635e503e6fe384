// Gives `vi.waitFor` and `vi.waitUntil` the patience that Vitest's settings give `expect.poll`.
import { vi } from 'vitest';
import { PATIENCE_MS } from './patience';

const { waitFor, waitUntil } = vi;
vi.waitFor = (check, options = PATIENCE_MS) => waitFor(check, options);
vi.waitUntil = (check, options = PATIENCE_MS) => waitUntil(check, options);
