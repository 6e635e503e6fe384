// Moving the selected keys with the mouse: on the lanes in time, on the graph in value too.
import { clamp } from '../../base/values/numbers';
import { I18N } from '../../i18n/i18n';
import type { Clip, Keyframe } from '../../model/types';
import { fmtTime, fmtVal } from '../figures';
import { seekLocal } from '../operations/navigate';
import { type Chosen, chosenKeys, isSame, select } from '../operations/selection';
import { sortKeys, tidy } from '../operations/timing';
import { clampV, keys } from '../properties';
import { type ChosenKey, state } from '../state';
import { frameOf, snapT } from '../time';
import { GRAPH_SPAN, rangeOf } from '../view/graph';
import { _status } from '../view/say';
import { secondsOf } from '../view/scale';
import { drag } from './drag';

/** How far the mouse has gone in time and value; on one axis only while Shift is held. */
function wayOf(event: PointerEvent, press: PointerEvent, isPoint: boolean): [dt: number, dv: number] {
  let x = event.clientX - press.clientX;
  let y = isPoint ? press.clientY - event.clientY : 0;
  if (isPoint && event.shiftKey) {
    if (Math.abs(x) >= Math.abs(y)) y = 0;
    else x = 0;
  }
  const { lo, hi } = state._yr!;
  return [secondsOf(x), (y / GRAPH_SPAN) * (hi - lo)];
}

function showWay(clip: Clip, by: number, { t, v }: Keyframe, isPoint: boolean): void {
  const frames = frameOf(by);
  const texts = [`${frames > 0 ? '+' : ''}${frames} ${I18N.t('kfe.framesShort')}`, fmtTime(t)];
  if (isPoint) texts.push(fmtVal(state.focus!, v, clip));
  _status(texts.join(' · '));
}

/** Selects the pressed key; false when the press took it out of the selection. */
function selectByPress(press: PointerEvent, pressed: ChosenKey): boolean {
  const isControl = press.ctrlKey || press.metaKey;
  const isChosen = state.sel.some((key) => isSame(key, pressed));
  if (isChosen && isControl) {
    state.sel = state.sel.filter((key) => !isSame(key, pressed));
    return false;
  }
  if (!isChosen) state.sel = isControl || press.shiftKey ? [...state.sel, pressed] : [pressed];
  return true;
}

export function pressKey(press: PointerEvent, clip: Clip, pressed: ChosenKey, isPoint: boolean): void {
  const isPlain = !press.ctrlKey && !press.metaKey && !press.shiftKey;
  // What was being typed may just have moved it away.
  if (!keys(clip, pressed.p).some(({ t }) => isSame({ p: pressed.p, t }, pressed))) return;
  if (!selectByPress(press, pressed)) return;
  if (isPoint || isPlain) state.focus = pressed.p;

  let chosen: Chosen;
  let starts: Map<Keyframe, Keyframe>;
  let held: Keyframe;
  drag(press, clip, {
    edits: true,
    begin() {
      chosen = chosenKeys(clip);
      starts = new Map(Array.from(chosen.keys(), (key) => [key, { ...key }]));
      held = [...chosen].find(([{ t }, p]) => isSame({ p, t }, pressed))![0];
      state._yr = rangeOf(clip, state.focus!);
    },
    move(event) {
      const [dt, dv] = wayOf(event, press, isPoint);
      const by = dt === 0 ? 0 : snapT(clip, pressed.t + dt, event.altKey) - pressed.t;
      for (const [key, p] of chosen) {
        const { t, v } = starts.get(key)!;
        key.t = clamp(t + by, 0, clip.duration);
        if (isPoint && p === state.focus) key.v = clampV(p, v + dv);
      }
      sortKeys(clip, chosen);
      select(chosen);
      showWay(clip, by, held, isPoint);
    },
    end: () => tidy(clip, chosen),
    click() {
      if (!isPlain) return;
      state.sel = [pressed];
      seekLocal(pressed.t);
    },
    clear: () => (state._yr = null),
  });
}
