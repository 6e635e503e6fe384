// Turns what the user changes on a text by hand into a style of the user's own: one for each series of changes.
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { S } from '../../model/s';
import type { Clip, TextData } from '../../model/types';
import { _presetById } from '../presets/presets';
import { makeTextData } from '../record';
import { state } from '../state';
import { customStyles, newStyle, saveCustom } from './custom';
import { _styleJSON, _styleOf, canRestyle } from './look';

const REDRAW_DELAY_MS = 400;
const showSoon = U.debounce(() => redraw('library'), REDRAW_DELAY_MS);

/** Ends the series of changes: later ones are compared with the looks that the selected texts have now. */
export function onSelection(): void {
  state._seria = null;
  // not built yet: the looks of widgets
  const texts = S.selectedClips().flatMap(({ clip }) => (canRestyle(clip) ? clip : []));
  state._wzorce = new Map(texts.map(({ id, text }) => [id, _styleJSON(text)]));
}

/** To be called after every edit with the first selected clip, whatever was edited. */
export function remember(clip: Clip | undefined): void {
  // not built yet: widgets remember their looks
  if (clip && canRestyle(clip)) _rememberCustom(clip);
}

function _rememberCustom(clip: Clip & { text: TextData }): void {
  const look = _styleJSON(clip.text);
  const before = state._wzorce.get(clip.id);
  if (before === undefined) state._wzorce.set(clip.id, look);
  if (before === undefined || before === look) return;

  const list = customStyles();
  const series = state._seria?.clipId === clip.id ? state._seria.entryId : null;
  const others = list.filter(({ id }) => id !== series);
  const base = _presetById(clip.text._preset);
  if (base && _styleJSON(makeTextData(base)) === look) return;
  if (others.some(({ style }) => _styleJSON(style) === look)) return;

  const running = list.find(({ id }) => id === series);
  const entry = running ? { ...running, style: _styleOf(clip.text) } : newStyle(base?.id ?? null, clip.text);
  saveCustom([entry, ...others]);
  state._seria = { clipId: clip.id, entryId: entry.id };
  clip.text._styleId = entry.id;
  showSoon();
}

export function rememberStyles(): void {
  S.on('selection', onSelection);
  // An undo is no change by hand.
  S.on('project', onSelection);
  S.on('change', () => remember(S.selectedClips()[0]?.clip));
}
