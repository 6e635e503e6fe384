// Lets what takes long wait for the film that is being exported.
import { state } from './state';

const LOOK_MS = 500;

/**
 * Resolves when no film is being exported. Jobs wait for that before they change clips, which the film would show from
 * the middle on; afterwards they find the clips again.
 */
export async function exportEnded(): Promise<void> {
  while (state.isExporting()) await new Promise((later) => setTimeout(later, LOOK_MS));
}
