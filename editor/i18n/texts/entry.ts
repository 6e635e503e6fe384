// What the dictionaries hold for a key: the same text in three languages, side by side.

export type Entry = readonly [polish: string, english: string, spanish: string];
export type Texts = Record<string, Entry>;
