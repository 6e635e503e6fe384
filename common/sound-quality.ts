// How much room the sound of a film takes.

/** Kbit/s of the sound in every film that the program makes. */
export const AUDIO_KBPS = 192;
