// Lets what takes long wait for the film that is being exported.
import { state } from './state';

const LOOK_MS = 500;

const ended = async (isRunning: () => boolean): Promise<void> => {
  while (isRunning()) await new Promise((later) => setTimeout(later, LOOK_MS));
};

/**
 * Resolves when no film is being exported. Jobs wait for that before they change clips, which the film would show from
 * the middle on; afterwards they find the clips again.
 */
export const exportEnded = (): Promise<void> => ended(() => state.isExporting());

/** The same for what would change the answers to the questions before an export. */
export const exportClosed = (): Promise<void> => ended(() => state.isExportOpen());
