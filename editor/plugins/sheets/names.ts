// Reads off a file's name which animation it holds.
import { SIZE_MARK } from './grid';

const SIZE_MARKS = new RegExp(SIZE_MARK, 'gi');

/** "hero_run_01.png" becomes "hero run". */
export const czystaNazwa = (name: string): string =>
  name
    .replace(/\.[a-z0-9]+$/i, '')
    .replaceAll(SIZE_MARKS, ' ')
    .replaceAll(/[_\-.()[\]]+/g, ' ')
    .replace(/\s*\d+\s*$/, '')
    .replaceAll(/\s+/g, ' ')
    .trim();

/** The first row that fits counts: a "double jump" is no "jump". A "?" stands for a space that may be missing. */
const SYN: [kind: string, words: string][] = [
  ['doublejump', 'double?jump, djump, flip, salto, somersault'],
  ['jumpstart', 'jump?start, take?off, pre?jump, wybicie'],
  ['crouchwalk', 'crouch?walk, sneak, skrad, crawl, czolg'],
  ['jumpup', 'jump?up, rise, ascend, wznosi'],
  ['apex', 'apex, peak, szczyt'],
  ['fall', 'fall, drop, spad, opad'],
  ['land', 'land, ladow, lądow'],
  ['jump', 'jump, skok, skacze'],
  ['sprint', 'sprint'],
  ['run', 'run, bieg'],
  ['walk', 'walk, chod, chód, idzie, step'],
  ['turn', 'turn, obrot, obrót'],
  ['crouch', 'crouch, duck, kuc, squat'],
  ['roll', 'roll, dodge, przewr, tumble'],
  ['dash', 'dash, zryw, slide, wslizg, wślizg'],
  ['hurt', 'hurt, damage, hit, oberw, pain, ouch'],
  ['death', 'death, die, dead, ko$, smierc, śmierć, lezy, leży'],
  ['attack', 'attack, atak, punch, kick, cios, slash, strike, swing, thrust, melee'],
  ['shoot', 'shoot, strzel, fire, bow'],
  ['cast', 'cast, spell, magic, czar'],
  ['idle', 'idle, stand, breath, oddech, stoi, spocz'],
  ['cheer', 'cheer, win, victory, celebrat, happy, ciesz, wave, macha'],
  ['sit', 'sit, siedz'],
  ['sleep', 'sleep, spi$, śpi, zzz'],
  ['think', 'think, mysl, myśl'],
  ['cry', 'cry, placz, płacz'],
  ['sad', 'sad, smut'],
  ['point', 'point, wskaz'],
  ['dizzy', 'dizzy, zawrot, stun'],
  ['angry', 'angry, zly, zły, rage'],
  ['push', 'push, pcha'],
  ['climb', 'climb, wspin, ladder'],
  ['hang', 'hang, wisi'],
  ['fidget', 'fidget, blink, mrug'],
];

const KINDS = SYN.map(([kind, words]) => {
  // "$" asks for a word's end.
  const any = words.replaceAll(', ', '|').replaceAll('?', ' ?').replaceAll('$', '(?![a-z0-9_])');
  return { kind, atStart: new RegExp(`(?<!\\p{L})(?:${any})`, 'u'), anywhere: new RegExp(any, 'u') };
});

/** Words that begin so come first: a "soldier" doesn't die. */
export function rodzaj(name: string): string | null {
  const clean = czystaNazwa(name).toLowerCase();
  const found =
    KINDS.find(({ atStart }) => atStart.test(clean)) ?? KINDS.find(({ anywhere }) => anywhere.test(clean));
  return found?.kind ?? null;
}

const LONGEST = 30;
/** Names that the import itself gives to rows, in all languages. */
const UNNAMED = /^(?:rząd|row|fila)(?: \d+)?$/;

/**
 * The state that an imported row belongs to: one of those there are, a new one after a "+", or none. Without `kind` it
 * is read off the name; null says that there is none.
 */
export function zgadnijStan(
  name: string,
  states: readonly { value: string }[],
  guess: Readonly<Record<string, string>> = {},
  kind: string | null = rodzaj(name),
): string {
  const exists = (value?: string | null): value is string => states.some((state) => state.value === value);
  if (exists(kind)) return kind;
  const hinted = kind && Object.hasOwn(guess, kind) ? guess[kind] : null;
  if (exists(hinted)) return hinted;
  const clean = czystaNazwa(name).toLowerCase().slice(0, LONGEST);
  if (exists(clean)) return clean;
  const own = clean && !UNNAMED.test(clean) ? clean : (kind ?? clean);
  return own && `+${own}`;
}
