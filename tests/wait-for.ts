// Gives `vi.waitFor` the patience that Vitest's settings give `expect.poll`.
import { vi } from 'vitest';
import { PATIENCE_MS } from './patience';

const { waitFor } = vi;
vi.waitFor = (check, options = PATIENCE_MS) => waitFor(check, options);
