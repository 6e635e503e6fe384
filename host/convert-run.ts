// Runs the conversions that the user may cancel.
import { stoppableJobs } from './stoppable';

const conversions = stoppableJobs();

/** Like `runFfmpeg`, but rejects with "cancelled" when the user stopped it. */
export const runConversion = conversions.ffmpeg;
export const convertCancel = conversions.stop;
