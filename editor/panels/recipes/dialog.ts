// The window in which recipes are put together and run.
import { zx } from '../../base/bridge';
import { reason } from '../../base/failure';
import { U } from '../../base/u';
import { closeDialog, openDialog } from '../../base/window/dialogs/dialogs';
import { byId as element, el, refill, textEl } from '../../base/window/elements';
import { pickFile } from '../../base/window/dialogs/pick-file';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { optionElement, type Option } from '../kit/simple';
import { grabFromClip } from './grab';
import { groupName, opById, opName, OPS } from './operations';
import { cancel, run, targets, type StepReport } from './run';
import { state } from './state';
import { namesOf, newStep, stepRows } from './steps';
import { active, add, duplicate, fileText, load, remove, rename, save, takeFile } from './store';
import type { Recipe, RecipeOp } from './types';

/**
 * Serves as the default name offered when saving; importing doesn't look at a file's name.
 */
const FILE_NAME = 'przepisy-tavelo.json';

/** Of the steps that are shown, until something about them changes. */
let reports: (StepReport | null)[] = [];

function entryOf(recipe: Recipe): HTMLElement {
  const { id, name, steps } = recipe;
  const entry = el('button', 'rc-entry');
  entry.role = 'option';
  entry.ariaSelected = String(id === state.activeId);
  entry.append(
    textEl('span', '', name),
    textEl('span', 'dim num', I18N.t('recipes.stepCount', { n: steps.length })),
  );
  entry.addEventListener('click', () => {
    // The second click of a double one finds the entry still there.
    if (state.activeId === id) return;
    state.activeId = id;
    render();
  });
  entry.addEventListener('dblclick', () => void named(recipe));
  return entry;
}

function renderList(): void {
  const entries = state.list.map(entryOf);
  refill(element('rcList'), entries.length > 0 ? entries : [textEl('p', 'dim', I18N.t('recipes.noRecipes'))]);
}

/**
 * Nothing here touches the reports, so a changed selection can refresh this part alone. The button
 * needs both clips and steps: with three clips but no active recipe the optional chain gives
 * undefined, which disables it just as a recipe of 0 steps does.
 */
function renderTargets(): void {
  const clips = targets();
  const line = element('rcTargets');
  line.textContent = line.title = namesOf(clips);
  const button = element<HTMLButtonElement>('rcRun');
  button.textContent = `▶ ${I18N.t('recipes.runOnSelected', { n: clips.length })}`;
  button.disabled = clips.length === 0 || !active()?.steps.length;
}

function renderSteps(): void {
  const recipe = active();
  element('rcName').textContent = recipe?.name ?? '';
  const empty = recipe ? 'recipes.noSteps' : 'recipes.pickRecipe';
  refill(
    element('rcSteps'),
    recipe?.steps.length ? stepRows(render, reports) : [textEl('p', 'dim', I18N.t(empty))],
  );
  renderTargets();
}

function render(): void {
  // Has to come before renderSteps, which hands the reports on to the rows. Left in place, they
  // would describe steps that may have been moved, changed or swapped for another recipe's.
  reports = [];
  renderList();
  renderSteps();
}

/**
 * Runs again when the language changes. Replacing the children drops the chosen option too, so its
 * id is read before and set again after; an empty one is left to the browser's own choice.
 */
function fillCatalog(): void {
  const option = (op: RecipeOp): Option => [
    op.id,
    opName(op) + (op.path === undefined && op.slow ? ' ⏳' : ''),
  ];
  // A Set keeps the order in which the groups first turn up, so the sections follow OPS.
  const groups = new Set(OPS.map(({ g }) => g));
  const list = element<HTMLSelectElement>('rcCatalog');
  const { value } = list;
  list.replaceChildren(
    ...Array.from(groups, (g) => {
      const ops = OPS.filter((op) => op.g === g);
      return optionElement([groupName(g), ops.map(option)]);
    }),
  );
  if (value) list.value = value;
}

export function open(): void {
  load();
  openDialog('recipesModal');
  render();
}

function close(): void {
  if (state._running) U.toast(I18N.t('recipes.waitRunning'), true);
  else closeDialog('recipesModal');
}

function addStep(): void {
  const recipe = active();
  if (!recipe) return U.toast(I18N.t('recipes.pickRecipe'), true);
  // The list is filled from OPS, so the id picked there is one that opById knows; the assertion
  // rests on that.
  recipe.steps.push(newStep(opById(element<HTMLSelectElement>('rcCatalog').value)!));
  save();
  render();
  element('rcSteps').lastElementChild?.scrollIntoView({ block: 'nearest' });
}

async function removeActive(): Promise<void> {
  // Held from before the question, so the answer applies to the recipe it named, even if another
  // has become active meanwhile.
  const recipe = active();
  if (!recipe) return;
  const question = I18N.t('recipes.confirmDelete', { name: recipe.name });
  if (!(await zx.confirmLoss(question, I18N.t('recipes.btnDel')))) return;
  remove(recipe.id);
  render();
}

async function exportFile(): Promise<void> {
  // Both the count and the text are taken before the wait for a path, so the notice matches what
  // was written. Without a path there is no notice.
  const n = state.list.length;
  try {
    const path = await zx.saveText({ defaultName: FILE_NAME, text: fileText() });
    if (path) U.toast(I18N.t('recipes.exported', { n }));
  } catch (error) {
    U.toast(reason(error), true);
  }
}

function importFile(): void {
  pickFile('.json,application/json', async (file) => {
    try {
      const n = takeFile(await file.text());
      render();
      U.toast(I18N.t('recipes.imported', { n }));
    } catch (error) {
      U.toast(I18N.t('recipes.importError', { msg: reason(error) }), true);
    }
  });
}

/**
 * Draws with renderSteps, since render would empty the reports just set. If the run gives no
 * result, the earlier reports stay.
 */
async function start(): Promise<void> {
  const result = await run();
  if (!result) return;
  reports = result;
  renderSteps();
}

const named = async (recipe: Recipe | undefined): Promise<void> => {
  if (recipe) await rename(recipe);
  render();
};

/**
 * Draws before asking, so that the new recipe is already in the list while its name is typed;
 * named draws again once that is settled.
 */
function addRecipe(): void {
  const recipe = add();
  render();
  void named(recipe);
}

/**
 * Keyed by the data-recipes value of the buttons. A value used in the markup needs an entry here,
 * as the click handler calls what it finds without checking.
 */
const ACTIONS: Record<string, () => unknown> = {
  close,
  add: addRecipe,
  rename: () => named(active()),
  duplicate() {
    if (state.activeId) duplicate(state.activeId);
    render();
  },
  remove: removeActive,
  exportFile,
  importFile,
  addStep,
  grabFromClip() {
    grabFromClip();
    render();
  },
  run: start,
  cancel,
};

/**
 * Needs the dialog's markup in the page, as it looks up its elements right away. It is meant to
 * run once: a second call would add the listeners again.
 */
export function wire(): void {
  load();
  fillCatalog();
  for (const button of document.querySelectorAll<HTMLElement>('[data-recipes]'))
    button.addEventListener('click', () => void ACTIONS[button.dataset.recipes!]());
  element('btnRecipes').addEventListener('click', open);
  const isOpen = (): boolean => element('recipesModal').classList.contains('open');
  // A full render would drop the reports of the last run merely because other clips were picked.
  S.on('selection', () => {
    if (isOpen() && !state._running) renderTargets();
  });
  I18N.onChange(() => {
    // Done while the window is closed as well, because open doesn't fill the catalogue.
    fillCatalog();
    if (isOpen()) render();
  });
}
