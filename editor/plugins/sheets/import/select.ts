// Selects frames as files are selected: with a click, with Ctrl, with Shift.
import { allFrames, type ImportRow, state, view } from './state';

type Click = Pick<MouseEvent, 'shiftKey' | 'ctrlKey' | 'metaKey'>;

export function wybierz(fid: number, { shiftKey, ctrlKey, metaKey }: Click): void {
  const { _zazn: selected, _kotwica: anchor } = state;
  const adds = ctrlKey || metaKey;
  // The range follows the order of all frames, so it may span several rows and pictures. The
  // anchor stays, and the next Shift click measures from it again.
  if (shiftKey && anchor !== null) {
    const all = allFrames().map((frame) => frame.fid);
    // Sorting allows a click before the anchor. A frame that is gone has index -1, which sorts
    // first and ends the selection unchanged.
    const [from, to] = [all.indexOf(anchor), all.indexOf(fid)].toSorted((a, b) => a - b);
    if (from < 0) return;
    if (!adds) selected.clear();
    for (const one of all.slice(from, to + 1)) selected.add(one);
  } else {
    // Must be read before the set is cleared: a plain click on the only selected frame deselects
    // it.
    const isOnly = selected.size === 1 && selected.has(fid);
    if (!adds) selected.clear();
    // With Ctrl, `delete` answers false for a frame that wasn't selected, and only then is it
    // added.
    if (adds ? !selected.delete(fid) : !isOnly) selected.add(fid);
    state._kotwica = fid;
  }
  view.rysuj();
}

export function selectOnly(frames: readonly { fid: number }[]): void {
  state._zazn = new Set(frames.map(({ fid }) => fid));
  view.rysuj();
}

export const zaznaczRzad = ({ klatki }: ImportRow): void => selectOnly(klatki);
