// The jobs that the page feeds: the export and the screen recording.
import { fedJob } from './fed-job';

export const exportJob = fedJob();
export const recordingJob = fedJob();
