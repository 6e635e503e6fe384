// The colours in which editing is drawn on the picture; they stand out from most films in both themes.
export const TEAL = '#00d5b0';
export const YELLOW = '#ffd400';
export const PINK = '#ff4fd8';
export const DARK = '#04211c';
