// What the user changes on a text by hand becomes a style of the user's own.
import { redraw } from '../../base/redraw';
import { debounce } from '../../base/debounce';
import { _presetById } from '../presets/presets';
import { makeTextData } from '../record';
import { state } from '../state';
import type { CustomTextStyle } from '../types';
import { customStyles, newStyle, saveCustom } from './custom';
import { _styleJSON, _styleOf, canRestyle } from './look';
import { type OwnLooks, watchHand } from './series';

const REDRAW_DELAY_MS = 400;
/**
 * The list is stored at every change, but the library is redrawn through the debounce, as a
 * dragged slider can bring many changes in a row.
 */
const showSoon = debounce(() => redraw('library'), REDRAW_DELAY_MS);

const ownStyles: OwnLooks<CustomTextStyle> = {
  series: state,
  // Null makes the series pass over the clip.
  lookOf: (clip) => (canRestyle(clip) ? _styleJSON(clip.text) : null),
  list: customStyles,
  save(list) {
    saveCustom(list);
    showSoon();
  },
  // The entry of the running series isn't among the others, so it can't count as known to itself.
  isKnown({ text }, look, others) {
    const base = _presetById(text?._preset);
    if (base && _styleJSON(makeTextData(base)) === look) return true;
    return others.some(({ style }) => _styleJSON(style) === look);
  },
  make({ text }, running) {
    // Keeping the id and the base lets the series overwrite its entry instead of adding one.
    if (running) return { ...running, style: _styleOf(text!) };
    return newStyle(_presetById(text!._preset)?.id ?? null, text!);
  },
};

export const rememberStyles = (): void => watchHand(ownStyles);
