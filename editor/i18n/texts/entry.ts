// What the dictionaries hold for a key: the same text in three languages, side by side.

/** Null: not translated yet; another language's text is shown. */
type Text = string | null;

export type Entry = readonly [polish: Text, english: Text, spanish: Text];
export type Texts = Record<string, Entry>;
