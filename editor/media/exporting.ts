// Lets what takes long wait for the film that is being exported.
import { S } from '../model/s';
import { state } from './state';

const LOOK_MS = 500;

const ended = async (isRunning: () => boolean): Promise<void> => {
  while (isRunning()) await new Promise((later) => setTimeout(later, LOOK_MS));
};

/** Resolves when no film is being exported. */
export const exportEnded = (): Promise<void> => ended(() => S.isExporting());

/** The same for what would change the answers to the questions before an export. */
export const exportClosed = (): Promise<void> => ended(() => state.isExportOpen());

/**
 * For what takes long and then changes the film: answers what `work` has made once the film may change, and null when
 * another project is open by then. The user has gone on editing: clips are found again by `watchCuts`.
 */
export async function beforeEdit<T>(work: T | Promise<T>): Promise<T | null> {
  const { project } = S;
  const made = await work;
  await exportEnded();
  return S.project === project ? made : null;
}
