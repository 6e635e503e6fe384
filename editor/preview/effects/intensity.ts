// How strongly a motion effect or an overlay of a clip shows.

/** 0..1; clips of older projects may lack it, and 0 is a real value. */
export const intensityOf = ({ intensity }: { intensity?: number | null }): number => intensity ?? 0.5;
