// Turns sprite sheets and heaps of pictures into the frames of animations.
import { overlay } from '../frames/overlay';
import { _analiza, _usunTlo } from './analyses';
import { kotwica, pasy, pole } from './boxes';
import { bezTla } from './clear-ground';
import { wykryjAuto } from './find-frames';
import { lpc, siatkaZNazwy, ulozCalosc, wykryjSiatke } from './grid';
import { analizuj, maska } from './mask';
import { czystaNazwa, rodzaj, zgadnijStan } from './names';
import {
  nowyRzad,
  odwroc,
  podziel,
  polacz,
  pomin,
  powiel,
  przenies,
  usunRzad,
  usunZaznaczone,
  wahadlo,
} from './import/arrange';
import { dodajPliki, zBiblioteki, zPlikow } from './import/files';
import { cofnij } from './import/history';
import { ustawSiatke, ustawTryb, ustawUklad } from './import/layout';
import { importuj, plan } from './import/plan';
import { wybierz, zaznaczRzad } from './import/select';
import { state } from './import/state';
import { handleKey, mayClose, otwarte, otworz, rysuj, zamknij } from './import/window';
import { tempoCyklu, wysokoscOdniesienia } from './pace';

/** The frame editor opens it, and gives it keys. */
const init = (): void => void Object.assign(overlay, { otworz, zamknij, mayClose, otwarte, handleKey });

export const PWImport = Object.assign(state, {
  init,

  analizuj,
  maska,
  pasy,
  pole,
  kotwica,
  wykryjAuto,
  wykryjSiatke,
  ulozCalosc,
  siatkaZNazwy,
  lpc,
  czystaNazwa,
  rodzaj,
  zgadnijStan,
  wysokoscOdniesienia,
  tempoCyklu,
  bezTla,
  _analiza,
  _usunTlo,

  otworz,
  zamknij,
  otwarte,
  handleKey,
  rysuj,

  dodajPliki,
  zPlikow,
  zBiblioteki,
  ustawUklad,
  ustawTryb,
  ustawSiatke,

  wybierz,
  zaznaczRzad,
  przenies,
  nowyRzad,
  podziel,
  polacz,
  odwroc,
  wahadlo,
  usunRzad,
  powiel,
  usunZaznaczone,
  pomin,
  cofnij,
  plan,
  importuj,
});
