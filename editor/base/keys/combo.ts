// Key presses as texts that can be compared: "Ctrl+Shift+Z", on every keyboard layout.

const NAMED = 'Delete Backspace Home End PageUp PageDown Insert Enter Tab Escape'.split(' ');
const OTHER_NAMES: Record<string, string> = {
  ' ': 'Space',
  Del: 'Delete',
  ArrowLeft: '←',
  ArrowRight: '→',
  ArrowUp: '↑',
  ArrowDown: '↓',
};

const LETTER = /^\p{L}$/u;
const FUNCTION_KEY = /^F([1-9]|1\d|2[0-4])$/;

/** Windows reports AltGr as Ctrl and Alt together; it types characters. */
const isAltGr = (press: KeyboardEvent): boolean => press.getModifierState('AltGraph');

/** The key's own name; a letter of a layout that isn't Latin becomes the one that the same key bears on a Latin one. */
export function latinKey(press: KeyboardEvent): string {
  const { key, code, shiftKey } = press;
  const physical = /^Key([A-Z])$/.exec(code)?.[1];
  if (!physical || !LETTER.test(key) || /^[a-z]$/i.test(key) || isAltGr(press)) return key;
  return shiftKey ? physical : physical.toLowerCase();
}

function keyName(press: KeyboardEvent): string | null {
  if (press.code === 'Space') return 'Space';
  const key = latinKey(press);
  if (Object.hasOwn(OTHER_NAMES, key)) return OTHER_NAMES[key];
  if (NAMED.includes(key) || FUNCTION_KEY.test(key)) return key;
  // Names longer than a character: Shift alone, dead keys, media keys.
  if ([...key].length !== 1) return null;
  const capital = key.toUpperCase();
  return LETTER.test(capital) ? capital : key;
}

/** Null for what is no combination, like Shift alone or a letter still being composed. */
export function combo(press: KeyboardEvent): string | null {
  // Chosen autofill entries send key events without a key.
  if (!press.key || press.isComposing) return null;
  const name = keyName(press);
  if (!name) return null;
  const types = isAltGr(press);
  const control = !types && (press.ctrlKey || press.metaKey);
  const alt = !types && press.altKey;
  // Shift has already changed a sign: "=" into "+".
  const isSign = [...name].length === 1 && !/[\p{L}\p{N}←→↑↓]/u.test(name);
  const shift = press.shiftKey && !isSign;
  return `${control ? 'Ctrl+' : ''}${alt ? 'Alt+' : ''}${shift ? 'Shift+' : ''}${name}`;
}

/** True for combinations that type nothing. */
export const safeInField = (combination: string): boolean =>
  /^(Ctrl\+|Alt\+|(Shift\+)?F\d)/.test(combination);

/** "Ctrl++" is Ctrl and the plus key. */
export function parts(combination: string): string[] {
  if (combination === '+') return ['+'];
  if (combination.endsWith('++')) return [...combination.slice(0, -2).split('+'), '+'];
  return combination.split('+');
}
