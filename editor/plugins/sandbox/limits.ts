// How long and how much the logic of plugins may work.

/** Milliseconds for one frame while the user edits; an export, which shows every frame, gives more. */
export const BUDZET_PODGLAD = 8;
export const BUDZET_EKSPORT = 60;
/** Milliseconds to prepare a widget, and to run a file for the first time. */
export const BUDZET_PREPARE = 2000;
/** Milliseconds for what the program itself asks of the sandbox. */
export const BUDGET_OF_SERVICES = 50;

/** Bytes for all logic of a plugin. */
export const PAMIEC = 32 * 1024 ** 2;
/** Bytes. Where more are used the browser's own stack may end first, and the interpreter with it. */
export const STOS = 96 * 1024;

/** Drawing commands for one picture. */
export const MAX_POLECEN = 20_000;

export const ZA_DLUGO = 'logika liczyła za długo i została przerwana';
