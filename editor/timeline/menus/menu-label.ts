// Takes a menu's label apart, so that signs, texts and keys stand below each other in every language.

/** Spanish keyboards write Mayús for Shift. */
const MODIFIERS = /^(?:ctrl|alt|shift|mayús|cmd|win|altgr)$/i;
/** The names that Polish, English and Spanish labels use. */
const KEY =
  /^(?:f\d{1,2}|[\p{L}\p{Nd}↑↓←→]|del|supr|entf|canc|esc|enter|intro|tab|space|spacja|espacio|ins|home|end)$/iu;
const IN_BRACKETS = /\s*\(([^()]{1,20})\)$/u;
const LONGEST_SIGN = 3;

/** "Ctrl+↑" of "ctrl + ↑" with their letter case; nothing for what isn't a key combination. */
function keys(text: string): string | undefined {
  const parts = text.split('+').map((part) => part.trim());
  const isKeys = KEY.test(parts.at(-1)!) && parts.slice(0, -1).every((part) => MODIFIERS.test(part));
  return isKeys ? parts.join('+') : undefined;
}

/** "✂ Split (B)" → "✂", "Split", "B"; sign and key may be empty. */
export function _splitLabel(label: string): { ico: string; text: string; key: string } {
  let text = label.trim();
  let ico = '';
  const space = text.indexOf(' ');
  const first = text.slice(0, space);
  if (space > 0 && space <= LONGEST_SIGN && !/[\p{L}\p{Nd}]/u.test(first)) {
    ico = first;
    text = text.slice(space).trim();
  }
  const brackets = IN_BRACKETS.exec(text);
  const key = keys(brackets?.[1] ?? '') ?? '';
  if (brackets && key) text = text.slice(0, brackets.index);
  return { ico, text, key };
}
