// Runs the jobs that make or measure what a clip plays, which the user may cancel.
import { stoppableJobs } from '../ffmpeg/stoppable';

export const clipJobs = stoppableJobs();
