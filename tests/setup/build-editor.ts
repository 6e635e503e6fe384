// Builds the editor's page once, before the first end-to-end test opens it.
import { build } from '../../scripts/build.mjs';

export const setup = (): Promise<void> => build('editor');
