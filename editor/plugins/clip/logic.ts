// Runs the logic of widget clips for the frame that is drawn, within the time that there is.
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Playback } from '../../playback/playback';
import type { LayerEntry, LogicInput, LogicOutputs } from '../engine/types';
import { type Plugin, Plugins, type Resolved } from '../plugins';
import { ZA_DLUGO } from '../sandbox/limits';
import { PLogic } from '../sandbox/logic';
import { _linki, type Links } from './links';
import { _mediaInfo } from './media';
import { type Call, markSoon, type Memory, memories, memoryOf, newCall } from './memory';

/** Frames of the preview for which a late call shows what it showed before: the computer may be busy. */
const SPOZNIONE_MAX = 15;

/** What the logic is told of a frame. */
export interface Input extends LogicInput {
  /** Sizes of the library's pictures in the settings, by their ids. */
  media: Record<string, { w: number; h: number }>;
  links: Links;
}

type Answer<T> = { ok: true; value: T } | { ok: false; blad: string; zaDlugo: boolean };

/** Times of the film's frames in which logic has failed. */
export const lacking = new Set<number>();

/** Plugins whose logic has once used up its time to prepare a widget. */
const outOfTime = new WeakSet<Plugin>();
/** The same in the film that is being made: what was late in the preview gets its time once more. */
let outOfTimeInFilm = new WeakSet<Plugin>();

export function beginFilm(): void {
  lacking.clear();
  outOfTimeInFilm = new WeakSet();
  for (const memory of memories.values()) Object.assign(memory, { isHopeless: false, endless: '' });
}

function tell(memory: Memory, blad: string | null): void {
  memory.blad = blad;
  markSoon(memory);
}

function failed(memory: Memory, blad: string, T: number): null {
  tell(memory, blad);
  if (S.isExporting()) lacking.add(T);
  return null;
}

/** In a film every frame counts, and a picture that stands can wait. */
const budget = (): number =>
  S.isExporting() || !Playback.playing ? PLogic.BUDZET_EKSPORT : PLogic.BUDZET_PODGLAD;

/** Null when there is nothing to show. */
function ask<T>(memory: Memory, call: Call<T>, T: number, run: (ms: number) => Answer<T>): T | null {
  const isFilm = S.isExporting();
  let answer = run(budget());
  if (!answer.ok && answer.zaDlugo && isFilm && !memory.isHopeless) {
    answer = run(PLogic.BUDZET_PREPARE);
    memory.isHopeless = !answer.ok;
  }
  if (answer.ok) {
    Object.assign(call, { late: 0, last: answer.value });
    return answer.value;
  }
  if (answer.zaDlugo && !isFilm && call.last && ++call.late <= SPOZNIONE_MAX) return call.last;
  return failed(memory, answer.blad, T);
}

const entryOf = ({ plugin, def }: Resolved) => Plugins.logic(plugin, def.logic!);

/** The outputs for the frame at `T`, and what the logic was told. */
export function runLogic(
  clip: Clip,
  resolved: Resolved,
  T: number,
  moment: LogicInput,
): { outputs: LogicOutputs; input: Input } {
  const input = { ...moment, media: _mediaInfo(clip), links: _linki(clip, resolved, T) };
  const memory = memoryOf(clip.id);
  const entry = entryOf(resolved);
  const none = { outputs: {}, input };
  if (!entry || entry.blad !== null) {
    failed(memory, entry?.blad ?? I18N.t('pwidget.logicNotReady'), T);
    return none;
  }
  const linked = Object.entries(input.links).map(([key, { widget, params }]) => [key, widget, params]);
  const settings = JSON.stringify([input.params, input.dur, Plugins.rev, linked]);
  if (memory.endless === settings) return none;
  if (memory.prepared !== settings) {
    const late = S.isExporting() ? outOfTimeInFilm : outOfTime;
    const budget = late.has(resolved.plugin) ? PLogic.BUDZET_EKSPORT : PLogic.BUDZET_PREPARE;
    const answer = PLogic.prepare(entry, clip.id, input, budget);
    if (!answer.ok) {
      // Tried for every frame, or with all that time for each setting of a slider, it would stop the window.
      if (answer.zaDlugo) {
        memory.endless = settings;
        late.add(resolved.plugin);
      }
      failed(memory, answer.blad, T);
      return none;
    }
    // Its script may have changed.
    if (memory.entry !== entry) Object.assign(memory, { frame: newCall(), drawings: new Map() });
    Object.assign(memory, { prepared: settings, entry });
  }
  const outputs = ask(memory, memory.frame, T, (ms) => {
    const answer = PLogic.frame(entry, clip.id, input, ms);
    return answer.ok ? { ok: true, value: answer.wartosci } : answer;
  });
  if (outputs && memory.frame.late === 0) tell(memory, null);
  return { outputs: outputs ?? {}, input };
}

/** Layers of which one copy was too late, by what the logic was told of the picture. */
const lateLayers = new WeakMap<Input, Set<string>>();

/** The commands that draw a logic layer. */
export function runDrawing(
  clipId: string,
  resolved: Resolved,
  T: number,
  input: Input,
  { id, klucz, lt, item }: LayerEntry,
): unknown[] {
  const memory = memoryOf(clipId);
  const entry = entryOf(resolved);
  if (!entry || entry.blad !== null) return [];
  const call = memory.drawings.get(klucz) ?? newCall<unknown[]>();
  memory.drawings.set(klucz, call);
  const told = { ...input, layer: id, lt, item: item ?? null };
  const late = lateLayers.get(input) ?? new Set();
  lateLayers.set(input, late);
  let isLate = false;
  const commands = ask(memory, call, T, (ms) => {
    // Hundreds of copies would each take as long.
    if (late.has(id)) return { ok: false, blad: ZA_DLUGO, zaDlugo: true };
    const answer = PLogic.draw(entry, clipId, told, ms);
    isLate = !answer.ok && answer.zaDlugo;
    return answer.ok ? { ok: true, value: answer.polecenia } : answer;
  });
  if (isLate) late.add(id);
  return commands ?? [];
}

/** What it draws takes too long to be tried again for the next frame. */
export function switchOff(resolved: Resolved): void {
  entryOf(resolved)!.blad = ZA_DLUGO;
}

export function forgetLogic(isLive: (clipId: string) => boolean): void {
  for (const [id, { entry }] of memories) {
    if (isLive(id)) continue;
    if (entry) PLogic.forget(entry, id);
    memories.delete(id);
  }
}
