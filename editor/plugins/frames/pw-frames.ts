// The frames of animated characters: their states, their tempo, and the window that edits them.
import { _ctx, _klatki, _lista, _listaZmiana, _max, _maWbudowane, _n, _pozycja, _stany } from './context';
import {
  _naStanie,
  _zmien,
  dodaj,
  nowyStan,
  powiel,
  przenies,
  przywroc,
  ustawPole,
  ustawTempo,
  usun,
  usunStan,
  zamienObraz,
} from './edits';
import { zPlikow } from './from-files';
import { listowo, panel } from './panel';
import { _obraz, zaladuj } from './pictures';
import { _wybierz, state, wybierzStan } from './state';
import { _tempo, _tempoW } from './tempo';
import { _img2, _mini, _nazwaObrazu, _obrazy, _url, wycinek } from './thumbs';
import { close, handleKey, open, otwarte, wire } from './window/window';

export const PWFrames = Object.assign(state, {
  wire,
  open,
  close,
  otwarte,
  handleKey,
  _wybierz,
  wybierzStan,

  _ctx,
  _stany,
  _klatki,
  _maWbudowane,
  _lista,
  _listaZmiana,
  _max,
  _n,
  _pozycja,
  _tempo,
  _tempoW,

  _zmien,
  _naStanie,
  dodaj,
  zamienObraz,
  usun,
  powiel,
  przenies,
  ustawPole,
  przywroc,
  ustawTempo,
  nowyStan,
  usunStan,
  zPlikow,

  _url,
  _obraz,
  zaladuj,
  wycinek,
  _img2,
  _mini,
  _nazwaObrazu,
  _obrazy,

  panel,
  listowo,
});
