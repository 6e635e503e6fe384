// Looks every visible text up by its key, in the language of the interface, and switches the language.
import type { Lang } from '../../common/bridge';
import { runAll } from '../../desktop/page/run-all';
import { settings } from '../../desktop/page/store';
import { LANGUAGES, ZX_LOCALES, type TextKey } from './locales';
import { state } from './state';

export { ZX_LOCALES, type TextKey } from './locales';

const STORAGE_KEY = 'zx-lang';
const DEFAULT: Lang = 'pl';

type Values = Readonly<Record<string, string | number>>;

type Group<K extends string = TextKey> = K extends `${infer G}.${string}` ? G : never;

/** A key that ends in an id known only at run time, `effectFilter.${string}`: some text must begin like it. */
type ComposedKey<K extends string> = K extends `${Group}.${string}`
  ? [Extract<TextKey, K>] extends [never]
    ? never
    : K
  : never;

/** What each mark on an element of the layout sets. */
const marks: readonly [attribute: string, write: (element: HTMLElement, text: string) => void][] = [
  ['data-i18n', (element, text) => (element.textContent = text)],
  ['data-i18n-html', (element, text) => (element.innerHTML = text)],
  ['data-i18n-title', (element, text) => (element.title = text)],
  ['data-i18n-placeholder', (element, text) => ((element as HTMLInputElement).placeholder = text)],
  ['data-i18n-value', (element, text) => ((element as HTMLInputElement).value = text)],
];

const listeners: ((lang: Lang) => void)[] = [];

const isLang = (code: string | null): code is Lang => LANGUAGES.some((lang) => lang === code);

function lookUp(key: string): string | undefined {
  for (const lang of [I18N.lang, DEFAULT, 'en'] as const) {
    const table: Readonly<Record<string, string>> = ZX_LOCALES[lang];
    if (Object.hasOwn(table, key)) return table[key];
  }
  return undefined;
}

/**
 * The text of a key, with `{name}` replaced by the value of that name; the key itself when there is no such text.
 * An id may be put in at run time: t(`effectFilter.${id}`).
 */
function t(key: TextKey, values?: Values): string;
function t<K extends string>(key: ComposedKey<K>, values?: Values): string;
function t(key: string, values: Values = {}): string {
  const text = lookUp(key);
  if (text === undefined) return state.missing(key);
  return text.replace(/\{(\w+)\}/g, (written, name: string) =>
    Object.hasOwn(values, name) ? String(values[name]) : written,
  );
}

const POLISH = new Intl.PluralRules('pl');

/**
 * Which of a counted word's three forms to take: t(`tl.clipWord${countForm(n)}`). By the Polish rule, since the
 * other languages have the same text for Few and Many: 1 klip, 2 and 22 klipy, 5 and 12 klipów.
 */
function countForm(n: number): 'One' | 'Few' | 'Many' {
  const form = POLISH.select(n);
  return form === 'one' ? 'One' : form === 'few' ? 'Few' : 'Many';
}

const QUOTES: Record<Lang, [string, string]> = { pl: ['„', '”'], en: ['“', '”'], es: ['«', '»'] };

/** The text in the quotation marks of the language. */
const quoted = (text: string): string => QUOTES[I18N.lang].join(text);

/** Figures with the decimal sign of the language, to be put into a text. */
const figures = (written: string | number): string =>
  I18N.lang === 'en' ? String(written) : String(written).replace(/(\d)\.(?=\d)/g, '$1,');

/** Writes the texts of all marked elements inside the root. */
function apply(root: ParentNode = document): void {
  for (const [attribute, write] of marks) {
    for (const element of root.querySelectorAll<HTMLElement>(`[${attribute}]`)) {
      const key = element.getAttribute(attribute) ?? '';
      write(element, lookUp(key) ?? state.missing(key));
    }
  }
}

function show(): void {
  document.documentElement.lang = I18N.lang;
  apply();
  const langSwitch = document.querySelector<HTMLSelectElement>('#langSwitch');
  if (langSwitch) langSwitch.value = I18N.lang;
}

export function setLang(lang: string): void {
  if (!isLang(lang) || lang === I18N.lang) return;
  I18N.lang = lang;
  settings.setItem(STORAGE_KEY, lang);
  show();
  runAll(
    'language switch',
    listeners.map((listener) => () => listener(lang)),
  );
  window.dispatchEvent(new CustomEvent('zx-lang-changed', { detail: { lang } }));
}

function init(): void {
  const stored = settings.getItem(STORAGE_KEY);
  I18N.lang = isLang(stored) ? stored : DEFAULT;
  show();
  document.addEventListener('change', ({ target }) => {
    if (target instanceof HTMLSelectElement && target.id === 'langSwitch') setLang(target.value);
  });
}

export const I18N = Object.assign(state, {
  SUPPORTED: LANGUAGES,
  t,
  countForm,
  figures,
  quoted,
  /** Calls `f` after every switch, for what is built at run time and carries no marks. */
  onChange: (f: (lang: Lang) => void): void => void listeners.push(f),
  apply,
  init,
});
