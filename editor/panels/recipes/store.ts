// The user's recipes: all projects share them.
import { U } from '../../base/u';
import { deepClone } from '../../base/values/deep-clone';
import { uid } from '../../base/values/numbers';
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';
import { prompt } from '../../base/window/dialogs/prompt';
import { I18N } from '../../i18n/i18n';
import { isRecord } from '../../model/coerce';
import { opById, valueFor } from './operations';
import { state } from './state';
import type { Recipe, RecipeStep } from './types';

const KEY = 'zx-recipes';
const LONGEST_NAME = 60;

const made = (name: string, steps: RecipeStep[]): Recipe => ({ id: uid(), name, steps });

const samples = (): Recipe[] => [
  made(I18N.t('recipes.sampleAudio'), [
    { op: 'do.denoise', v: 'voice' },
    { op: 'af.hp', v: 100 },
    { op: 'do.normalize', v: 'loudness' },
  ]),
  made(I18N.t('recipes.sampleVideo'), [
    { op: 'fx.sharpen', v: true },
    { op: 'animIn.type', v: 'fade' },
    { op: 'animOut.type', v: 'fade' },
  ]),
];

/** Steps of a later version stay as they are stored; their operations are skipped. */
const isRecipe = (entry: unknown): entry is Recipe =>
  isRecord(entry) && typeof entry.id === 'string' && entry.id !== '' && Array.isArray(entry.steps);

const byId = (id: string | null): Recipe | undefined => state.list.find((one) => one.id === id);
export const active = (): Recipe | undefined => byId(state.activeId);

export function load(): void {
  const stored = storedJson(KEY);
  const list = Array.isArray(stored) ? stored.filter(isRecipe) : [];
  state.list = list.map(({ id, name, steps }) => ({
    id,
    name: String(name),
    steps: steps.filter((step) => isRecord(step)),
  }));
  if (state.list.length === 0) state.list = samples();
  if (!active()) state.activeId = state.list[0].id;
}

export function save(): void {
  try {
    settings.setItem(KEY, JSON.stringify(state.list));
  } catch {
    U.toast(I18N.t('recipes.saveFailed'), true);
  }
}

export function add(name = I18N.t('recipes.newName'), steps: RecipeStep[] = []): Recipe {
  const recipe = made(name, steps);
  state.list.push(recipe);
  state.activeId = recipe.id;
  save();
  return recipe;
}

export function remove(id: string): void {
  state.list = state.list.filter((one) => one.id !== id);
  if (state.activeId === id) state.activeId = state.list[0]?.id ?? null;
  save();
}

export function duplicate(id: string): void {
  const recipe = byId(id);
  if (recipe) add(`${recipe.name} (${I18N.t('recipes.copySuffix')})`, deepClone(recipe.steps));
}

export async function rename(recipe: Recipe): Promise<void> {
  const name = await prompt(I18N.t('recipes.renamePrompt'), recipe.name);
  recipe.name = name?.trim().slice(0, LONGEST_NAME) || recipe.name;
  save();
}

/** What a file's recipe means here: steps that no operation can take are left out. */
function imported(entry: unknown): Recipe | [] {
  if (!isRecord(entry) || !Array.isArray(entry.steps)) return [];
  const steps = entry.steps.flatMap((step: unknown): RecipeStep | [] => {
    const op = isRecord(step) ? opById(step.op) : undefined;
    const v = op && valueFor(op, (step as RecipeStep).v);
    return op && v !== undefined ? { op: op.id, v } : [];
  });
  const name = typeof entry.name === 'string' ? entry.name.slice(0, LONGEST_NAME) : '';
  return made(name || I18N.t('recipes.newName'), steps);
}

/** Answers how many recipes were added; throws for what holds none. */
export function takeFile(text: string): number {
  const file: unknown = JSON.parse(text);
  const list = isRecord(file) ? file.recipes : file;
  if (!Array.isArray(list)) throw new Error(I18N.t('recipes.importBadFile'));
  const recipes = list.flatMap(imported);
  state.list.push(...recipes);
  save();
  return recipes.length;
}

export const fileText = (): string =>
  JSON.stringify({ type: 'tavelo-recipes', version: 1, recipes: state.list }, null, 1);
