// Samples a second of all sound that the program makes or mixes, and of what the host cuts out for it.
export const RATE = 48_000;
