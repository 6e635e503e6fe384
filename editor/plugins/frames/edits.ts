// Changes frames. Each change is one undo step, and the first one of a state copies the frames that the plugin brings.
import type { ListItem } from '../../../common/bridge';
import { zx } from '../../base/bridge';
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { deepClone } from '../../base/values/deep-clone';
import { clamp } from '../../base/values/numbers';
import { I18N } from '../../i18n/i18n';
import { step } from '../../panels/kit/gesture';
import { write } from '../panel/subject';
import {
  _ctx,
  _klatki,
  _lista,
  _max,
  _n,
  _pozycja,
  _stany,
  type FramesContext,
  isOf,
  otherList,
} from './context';
import { state, view, wybierzStan } from './state';
import { _tempoW, addItem } from './tempo';

/**
 * The context is read anew for each change, and without one nothing happens, not even an undo
 * step. Drawing comes after the step, when the new list has been written.
 */
export function _zmien(change: (ctx: FramesContext) => void): void {
  const ctx = _ctx();
  if (!ctx) return;
  step(() => change(ctx));
  redraw('timeline', 'frame', 'panel');
  view._rysuj();
}

const roomIn = (ctx: FramesContext): number => Math.max(0, _max(ctx) - _lista(ctx).length);

/** Makes the plugin's own frames the user's. */
function _przejmij(ctx: FramesContext, name: string): void {
  // Does nothing if the user already has frames here. Otherwise only as many are copied as fit:
  // with a limit of 20 and 18 items in the list, a state of 5 frames gets its first 2.
  const { isOwn, klatki } = _klatki(ctx, name);
  if (isOwn || klatki.length === 0) return;
  const taken = klatki.slice(0, roomIn(ctx)).map((item) => _pozycja(ctx, name, item));
  write(ctx.clip, ctx.p.key, [..._lista(ctx), ...taken]);
}

/** `change` gets the state's frames, and answers what they become; they then lie where the first of them lay. */
function _naStanie(
  name: string,
  change: (frames: ListItem[], ctx: FramesContext) => ListItem[] | undefined,
): void {
  _zmien((ctx) => {
    _przejmij(ctx, name);
    // Must be read after `_przejmij`, which may just have written a longer list.
    const list = _lista(ctx);
    const { isOwn, klatki } = _klatki(ctx, name);
    // Frames that still belong to the plugin at this point found no room, so the change starts
    // from none.
    const changed = change(isOwn ? klatki : [], ctx);
    if (!changed) return;
    const first = list.findIndex((item) => isOf(ctx, name, item));
    const others = list.filter((item) => !isOf(ctx, name, item));
    // Everything before `first` belongs to other states, so the index is also right in `others`.
    // With [B1, A1, B2, A2], changing A gives [B1, A1, A2, B2]. A state without frames goes to the
    // end.
    write(ctx.clip, ctx.p.key, others.toSpliced(first < 0 ? others.length : first, 0, ...changed));
  });
}

/** A frame like the selected one, but with this picture and not held. */
function framesWith(ctx: FramesContext, frames: readonly ListItem[], images: readonly unknown[]): ListItem[] {
  const { image, count } = ctx.F;
  // Without a selected frame the last one serves, and in an empty state the defaults of `newItem`
  // do.
  const pattern = frames[state._sel] ?? frames.at(-1) ?? {};
  return images.map((value) =>
    _pozycja(ctx, state._stan, { ...pattern, [image]: value, ...(count && { [count]: 1 }) }),
  );
}

/** After the selected one, or at a place. */
export const dodaj = (image: unknown, place = state._sel + 1): void =>
  _naStanie(state._stan, (frames, ctx) => {
    // Checked after the plugin's frames have been copied, so these count towards the limit too.
    if (roomIn(ctx) === 0) {
      U.toast(I18N.t('pwf.full', { n: _max(ctx) }), true);
      return undefined;
    }
    const at = clamp(place, 0, frames.length);
    const added = framesWith(ctx, frames, [image]);
    state._sel = at;
    return frames.toSpliced(at, 0, ...added);
  });

/** As many as there is room for; answers how many. */
export function addAll(images: readonly unknown[]): number {
  // Set from within the callback; it stays 0 when there is no context to change.
  let n = 0;
  _naStanie(state._stan, (frames, ctx) => {
    const added = framesWith(ctx, frames, images.slice(0, roomIn(ctx)));
    n = added.length;
    // A place beyond the end is taken as the end, so an outdated selection does no harm here.
    return frames.toSpliced(state._sel + 1, 0, ...added);
  });
  return n;
}

/** Changes one frame, if it is there. */
const onFrame = (
  j: number,
  change: (frames: ListItem[], frame: ListItem, ctx: FramesContext) => ListItem[],
) => _naStanie(state._stan, (frames, ctx) => (frames[j] ? change(frames, frames[j], ctx) : undefined));

/**
 * `with` throws for a place outside the array; `onFrame` has already made sure that the frame
 * exists.
 */
export const ustawPole = (j: number, key: string, value: unknown): void =>
  onFrame(j, (frames, frame) => frames.with(j, { ...frame, [key]: value }));

export const zamienObraz = (image: unknown): void =>
  onFrame(state._sel, (frames, frame, { F }) =>
    frames.with(state._sel, { ...frame, [F.image]: deepClone(image) }),
  );

export const usun = (j: number): void =>
  onFrame(j, (frames) => {
    // The selection moves to the frame before, or stays at the first. Once the last own frame is
    // gone, `_klatki` answers with the plugin's frames again.
    state._sel = Math.max(0, j - 1);
    return frames.toSpliced(j, 1);
  });

export const powiel = (j: number): void =>
  onFrame(j, (frames, frame, ctx) => {
    // Returning the same frames leaves the list and the selection as they were.
    if (roomIn(ctx) === 0) return frames;
    state._sel = j + 1;
    return frames.toSpliced(j + 1, 0, deepClone(frame));
  });

/**
 * `k` is the place once the frame has been taken out: moving 0 to 2 in [a, b, c] gives [b, c, a].
 * Equal places return early, so that no empty undo step arises.
 */
export function przenies(j: number, k: number): void {
  if (j === k) return;
  onFrame(j, (frames, frame) => {
    const others = frames.toSpliced(j, 1);
    state._sel = clamp(k, 0, others.length);
    return others.toSpliced(state._sel, 0, frame);
  });
}

/** The frames that the plugin brings come back. */
export const przywroc = (): void =>
  _zmien((ctx) => {
    // Goes through `_zmien` directly, as `_naStanie` would first copy the plugin's frames into the
    // list. Removing the user's frames is enough, because `_klatki` then falls back to the
    // plugin's.
    const others = _lista(ctx).filter((item) => !isOf(ctx, state._stan, item));
    write(ctx.clip, ctx.p.key, others);
    state._sel = 0;
  });

export const ustawTempo = (which: 'fps' | 'loop', value: number | boolean): void =>
  _zmien((ctx) => _tempoW(ctx, state._stan, which, value));

/** Answers whether there is such a state of the user's now. */
export function nowyStan(typed: string): boolean {
  // Trimmed and shortened as for every comparison of states, so that the stored name will match
  // its frames later.
  const name = _n(typed);
  const ctx = _ctx();
  const custom = ctx?.F.custom;
  if (!custom || !name) return false;
  // This list also has the plugin's states and those that only frames still name, so none of these
  // can be taken twice.
  if (_stany(ctx).some(({ value }) => value === name)) {
    U.toast(I18N.t('pwf.stateExists', { name }), true);
    return false;
  }
  let isAdded = false;
  _zmien((ctx) => (isAdded = addItem(ctx, custom.param, { [custom.name]: name })));
  // Selected only after the step, when the new state is in the list.
  if (isAdded) wybierzStan(name);
  return isAdded;
}

export async function usunStan(name: string): Promise<void> {
  // Remembered before the question is asked: if another clip or parameter is being edited by the
  // time of the answer, nothing may be deleted there.
  const { _clipId, _key } = state;
  if (!(await zx.confirmLoss(I18N.t('pwf.deleteStateConfirm', { name }), I18N.t('pwf.delete')))) return;
  if (state._clipId !== _clipId || state._key !== _key) return;
  _zmien((ctx) => {
    const { clip, p, F } = ctx;
    write(
      clip,
      p.key,
      _lista(ctx).filter((item) => !isOf(ctx, name, item)),
    );
    // The state's entry and its speed go in the same step as its frames, so one undo brings all of
    // them back. A widget that doesn't declare one of these lists gives an undefined `param`,
    // which is skipped.
    for (const [param, field] of [
      [F.custom?.param, F.custom?.name],
      [F.speed?.param, F.speed?.state],
    ]) {
      const list = param && otherList(ctx, param);
      if (list)
        write(
          clip,
          param,
          list.items.filter((item) => _n(item[field!]) !== name),
        );
    }
  });
  // The deleted state must not stay selected, or the next edit would add frames under its name.
  wybierzStan('');
}
