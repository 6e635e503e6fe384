// The colours of sections: each has its own, the same in every panel.
import { fold } from '../../../common/fold';

/** Hues by a part of the section's Polish name, written without marks; the first that fits counts. */
const HUES: [name: string, hue: number][] = [
  ['transformacja', 4],
  ['pozycja i rozmiar', 4],
  ['cenzura', 4],
  ['polozenie', 210],
  ['efekty', 276],
  ['pojawianie', 190],
  ['zanikanie', 190],
  ['fade', 190],
  ['korekcja', 34],
  ['kolory zaawansowane', 320],
  ['cien', 232],
  ['winieta', 258],
  ['sledzenie', 16],
  ['jakosc', 132],
  ['stabilizacja', 82],
  ['tlo obrazka', 92],
  ['greenscreen', 122],
  ['chroma', 122],
  ['usuwanie tla', 152],
  ['maska', 292],
  ['glosnosc', 205],
  ['rozdzielanie', 44],
  ['odszumianie', 174],
  ['filtry dzwieku', 188],
  ['normalizacja', 104],
  ['predkosc', 50],
  ['zamrozenie', 196],
  ['animacja wejscia', 138],
  ['animacja wyjscia', 350],
  ['przejscie', 316],
  ['tresc', 210],
  ['czcionka', 250],
  ['zamiana w klip', 160],
];

/** A title without its marks of style. */
export const plainTitle = (title: string): string => title.replace(/<[^>]*>/g, ' ').toLowerCase();

/** `name` is the section's key, or its title. */
export function _sectionColor(name: string): string {
  const text = plainTitle(name);
  const known = HUES.find(([part]) => fold(text).includes(part));
  if (known) return `hsl(${known[1]} var(--sec-s, 72%) var(--sec-l, 64%))`;
  let hue = 7;
  for (let i = 0; i < text.length; i++) hue = (hue * 31 + text.charCodeAt(i)) % 360;
  return `hsl(${hue} var(--sec-s, 60%) var(--sec-l, 64%))`;
}
