// Runs the conversions that the user may cancel.
import { stoppableJobs } from '../ffmpeg/stoppable';
import { whileUnchanged } from '../files/work-file';

const conversions = stoppableJobs();

/** Like `runFfmpeg`, but rejects with "cancelled" when the user stopped it. */
export const runConversion = (
  sources: string[],
  args: string[],
  onStderr: (text: string) => void,
): Promise<string> => whileUnchanged(sources, () => conversions.ffmpeg(args, onStderr));

export const convertCancel = conversions.stop;
