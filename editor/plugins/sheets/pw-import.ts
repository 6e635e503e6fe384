// Turns sprite sheets and heaps of pictures into the frames of animations.
import { _analiza, _usunTlo } from './analyses';
import { kotwica, pasy, pole } from './boxes';
import { bezTla } from './clear-ground';
import { wykryjAuto } from './find-frames';
import { lpc, siatkaZNazwy, ulozCalosc, wykryjSiatke } from './grid';
import { analizuj, maska } from './mask';
import { czystaNazwa, rodzaj, zgadnijStan } from './names';
import { tempoCyklu, wysokoscOdniesienia } from './pace';

export const PWImport = {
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
};
