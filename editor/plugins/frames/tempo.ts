// How fast a state's frames follow each other, and whether they begin again.
import type { ListItem } from '../../../common/bridge';
import { own } from '../../../common/records';
import { U } from '../../base/u';
import { clamp } from '../../base/values/numbers';
import { I18N } from '../../i18n/i18n';
import { newItem } from '../panel/list/items';
import { write } from '../panel/subject';
import { _n, builtinOf, type FramesContext, numberIn, otherList } from './context';

interface Tempo {
  fps: number;
  loop: boolean;
  source: 'default' | 'builtin' | 'custom';
}

const USUAL_FPS = 8;
const FPS = [1, 30] as const;

/** The item of one of the widget's other lists that speaks of this state. */
function itemFor(ctx: FramesContext, param: string, field: string, name: string): ListItem | undefined {
  return otherList(ctx, param)?.items.find((item) => _n(own(item, field)) === name);
}

/** Undefined when nothing is set. */
const loopIn = (item: ListItem | undefined, key: string | undefined): boolean | undefined => {
  const value = key && own(item, key);
  return value === undefined || value === null || value === '' ? undefined : Boolean(value);
};

export function _tempo(ctx: FramesContext, name: string): Tempo {
  const { speed, custom } = ctx.F;
  const builtin = builtinOf(ctx, name);
  const listed = speed && itemFor(ctx, speed.param, speed.state, name);
  const mine = custom && itemFor(ctx, custom.param, custom.name, name);
  const fps = numberIn(mine, custom?.fps) || numberIn(listed, speed?.fps) || builtin?.fps || USUAL_FPS;
  return {
    fps: clamp(fps, ...FPS),
    loop: loopIn(mine, custom?.loop) ?? loopIn(listed, speed?.loop) ?? builtin?.loop ?? true,
    source: mine ? 'custom' : builtin ? 'builtin' : 'default',
  };
}

/** One more item in one of the widget's other lists; false when that is full. */
export function addItem(ctx: FramesContext, param: string, fields: ListItem): boolean {
  const list = otherList(ctx, param);
  if (!list) return false;
  const { p, items } = list;
  if (items.length >= p.max) {
    U.toast(I18N.t('pwf.full', { n: p.max }), true);
    return false;
  }
  write(ctx.clip, param, [...items, { ...newItem(p), ...fields }]);
  return true;
}

function setField(ctx: FramesContext, param: string, item: ListItem, key: string, value: unknown): void {
  const { items } = otherList(ctx, param)!;
  write(
    ctx.clip,
    param,
    items.map((one) => (one === item ? { ...one, [key]: value } : one)),
  );
}

/** Within a change. A state of the user's holds its tempo itself, for the others there is a list of its own. */
export function _tempoW(
  ctx: FramesContext,
  name: string,
  which: 'fps' | 'loop',
  value: number | boolean,
): void {
  const { speed, custom } = ctx.F;
  const mine = custom?.[which] && itemFor(ctx, custom.param, custom.name, name);
  if (mine) return setField(ctx, custom.param, mine, custom[which]!, value);
  const key = speed?.[which];
  if (!key) return;
  if (!itemFor(ctx, speed.param, speed.state, name)) {
    const { fps, loop } = _tempo(ctx, name);
    const fields: [key: string | undefined, value: unknown][] = [
      [speed.state, name],
      [speed.frames, ''],
      [speed.fps, fps],
      [speed.loop, loop],
    ];
    const used = Object.fromEntries(fields.filter(([field]) => field !== undefined));
    if (!addItem(ctx, speed.param, used)) return;
  }
  setField(ctx, speed.param, itemFor(ctx, speed.param, speed.state, name)!, key, value);
}
