// Pictures of widgets that lose their background on the way in, like faces that become the heads of characters.
import { przyciski, przyciskZestawu } from './buttons';
import { brzegTla, ramka, szyja } from './figure';
import { ponownie, state, wytnij, zapisz, zestaw, zPliku } from './jobs';
import { przypisz, slowa } from './names';
import { przetworz } from './process';

export const PWCut = Object.assign(state, {
  przyciskZestawu,
  przyciski,
  zPliku,
  ponownie,
  zestaw,
  wytnij,
  przetworz,
  zapisz,
  przypisz,
  slowa,
  brzegTla,
  szyja,
  ramka,
});
