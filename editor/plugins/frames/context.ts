// Reads the frames of an animated character: a list parameter whose items are pictures, each for one of its states.
import type { ListItem } from '../../../common/bridge';
import type { WidgetFrames } from '../../../common/plugins/definition';
import { own } from '../../../common/records';
import { deepClone } from '../../base/values/deep-clone';
import { S } from '../../model/s';
import { resolve } from '../clip/resolve';
import { itemsOf, newItem } from '../panel/list/items';
import { _opcje } from '../panel/options';
import type { Param, Subject } from '../panel/subject';
import { state } from './state';

export interface FramesContext extends Subject {
  p: Param<'list'>;
  F: WidgetFrames;
}

export function contextOf(clipId: string, key: string): FramesContext | null {
  const clip = S.findClip(clipId)?.clip;
  const resolved = clip && resolve(clip);
  const p = resolved?.def.params.find((param) => param.key === key);
  return resolved && p?.type === 'list' && p.frames ? { clip, ...resolved, p, F: p.frames } : null;
}

/** Of what is edited, as it stands now: undo replaces clips. */
export const _ctx = (): FramesContext | null => contextOf(state._clipId, state._key);

const LONGEST = 60;

/** By which states are compared. */
export const _n = (value: unknown): string =>
  String(value ?? '')
    .trim()
    .slice(0, LONGEST);

export const _lista = (ctx: FramesContext): ListItem[] => itemsOf(ctx, ctx.p);

export const _max = ({ p }: FramesContext): number => p.max;

/** Another list of the widget, like that of the user's own states. */
interface OtherList {
  p: Param<'list'>;
  items: ListItem[];
}

export function otherList(ctx: FramesContext, key: string): OtherList | null {
  const p = ctx.def.params.find((param) => param.key === key);
  return p?.type === 'list' ? { p, items: itemsOf(ctx, p) } : null;
}

export const isOf = ({ F }: FramesContext, name: string, item: ListItem): boolean =>
  _n(own(item, F.state)) === name;

/** A number of a frame or a state; 0 without one. */
export const numberIn = (item: ListItem | undefined, key: string | undefined): number =>
  (key && Number(own(item, key))) || 0;

export interface FrameState {
  value: string;
  label: string;
  /** Made by the user. */
  isOwn: boolean;
  /** Frames name it, and the character doesn't know it any more. */
  isStray: boolean;
}

export function _stany(ctx: FramesContext): FrameState[] {
  const { p, F } = ctx;
  const field = p.fields.find(({ key }) => key === F.state);
  const builtin = new Set(field?.options?.map(([value]) => value));
  const offered = field ? _opcje(ctx, field) : [];
  const known = new Set(offered.map(([value]) => value));
  const used = new Set(_lista(ctx).map((item) => _n(own(item, F.state))));
  return [
    ...offered.map(([value, label]) => ({ value, label, isOwn: !builtin.has(value), isStray: false })),
    ...[...used]
      .filter((value) => value && !known.has(value))
      .map((value) => ({ value, label: `⚠ ${value}`, isOwn: false, isStray: true })),
  ];
}

export interface StateFrames {
  /** Otherwise those that the plugin brings. */
  isOwn: boolean;
  klatki: ListItem[];
  /** Their places in the list. */
  places: number[];
}

/** What the plugin brings for a state. */
export const builtinOf = ({ F }: FramesContext, name: string) =>
  own(F.builtin, name) as NonNullable<WidgetFrames['builtin']>[string] | undefined;

/** Whether the plugin brings frames for a state. */
export const _maWbudowane = (ctx: FramesContext, name: string): boolean =>
  (builtinOf(ctx, name)?.items.length ?? 0) > 0;

export function _klatki(ctx: FramesContext, name: string): StateFrames {
  const found = [..._lista(ctx).entries()].filter(([, item]) => isOf(ctx, name, item));
  if (found.length === 0) return { isOwn: false, klatki: builtinOf(ctx, name)?.items ?? [], places: [] };
  return { isOwn: true, klatki: found.map(([, item]) => item), places: found.map(([i]) => i) };
}

/** A new frame, like the pattern. */
export const _pozycja = ({ p, F }: FramesContext, name: string, pattern: ListItem): ListItem => ({
  ...newItem(p),
  ...deepClone(pattern),
  [F.state]: name,
});
