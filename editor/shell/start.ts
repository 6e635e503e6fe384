// Brings the editor window up, in a fixed order.
import { runAll } from '../../desktop/page/run-all';
import { wireModals } from '../base/window/dialogs/dialogs';
import { byId, takeCommas } from '../base/window/elements';
import { initMenus } from '../base/window/menus';
import { redraw } from '../base/redraw';
import { initTileKeys } from '../base/window/tile-keys';
import { initTooltips } from '../base/window/tooltips';
import { debounce } from '../base/debounce';
import { Canvas } from '../canvas/canvas';
import { onPutAway } from '../canvas/kinds';
import { Exporter } from '../export/exporter';
import { I18N } from '../i18n/i18n';
import { Bg } from '../image/backgrounds/bg';
import { BgRemove } from '../image/cut-out/bg-remove';
import { ColorGrade } from '../image/grading/color-grade';
import { Chroma } from '../image/keying/chroma';
import { ImgBg } from '../image/keying/img-bg';
import { lookAgain, lookLater } from '../jobs/changed-files';
import { CleanSound } from '../jobs/clean-sound/clean-sound';
import { Refresh } from '../jobs/refresh/refresh';
import { restoreWorkFiles } from '../jobs/restore';
import { KfEditor } from '../keyframes/kf-editor';
import { BgPane } from '../library/backgrounds/bg-pane';
import { Library } from '../library/library';
import { SfxPane } from '../library/sounds/sfx-pane';
import { Media } from '../media/media';
import { S } from '../model/s';
import { Meter } from '../playback/meter';
import { Properties } from '../panels/properties';
import { Recipes } from '../panels/recipes/recipes';
import { Playback } from '../playback/playback';
import { Effects } from '../preview/effects/effects';
import { wire as wirePluginManager } from '../plugins/manager/manager';
import { Plugins } from '../plugins/plugins';
import { initPluginTiles } from '../plugins/tiles/tiles';
import { PWidgetEditor } from '../plugins/maker/maker';
import { PWFrames } from '../plugins/frames/pw-frames';
import { PWidget } from '../plugins/pwidget';
import { PWImport } from '../plugins/sheets/pw-import';
import { Censored } from '../preview/censored/censored';
import { Preview } from '../preview/preview';
import { Shapes } from '../text/shapes/shapes';
import { TextClips } from '../text/text-clips';
import { Thumb } from '../thumbnail/thumbnail';
import { Logo } from '../timeline/placing/logo';
import { Timeline } from '../timeline/timeline';
import { ScreenRec } from '../recording/capture/screen-rec';
import { MicTest } from '../recording/voice/mic-test';
import { offerRescued } from '../recording/rescue';
import { Voice } from '../recording/voice/voice';
import { Tracker } from '../tracking/tracker';
import { Widgets } from '../widgets/widgets';
import { autosaveSoon, autosaveTick, checkRecovery, initAutosave } from './project/autosave';
import { projectIsBusy } from './project/held-files';
import { saved } from './project/save';
import { initCloseGuard } from './project/close-guard';
import { Diag } from './diag/diag';
import { initKeys } from './keys/commands';
import { initLibSections, renderLists, wireLeftTabs } from './frame/left-panel';
import { MenuBar } from './frame/menubar';
import { initPaste } from './picture-paste';
import { showTitle, wireProjectSettings } from './project/project-settings';
import { initResizers } from './frame/resizers';
import { ShortcutsWindow } from './keys/shortcuts-window';
import { wirePreviewBar, wireToolbar } from './frame/toolbars';
import { wireTopbar } from './frame/topbar';
import { wireUpdates } from './frame/update-bar';
import { initVersion } from './frame/version';
import { renderWelcomeList, showWelcome, wireWelcome } from './windows/welcome';
import { WhatsNew } from './windows/whatsnew';
import { wireShortcuts } from './keys/wire-shortcuts';

const RESIZE_DELAY_MS = 150;

function onProject(): void {
  showTitle();
  byId<HTMLSelectElement>('previewRatio').value = S.project.ratio;
  Preview.resize();
}

/** The texts that carry marks have been translated already. */
function onLanguage(): void {
  runAll('i18n refresh', [
    renderWelcomeList,
    showTitle,
    () => S.keepSaved(S.retranslateTrackNames),
    Meter.applyLang,
    renderLists,
    () => redraw('library', 'timeline', 'panel', 'frame'),
  ]);
}

/** Missing files often come back several at once. */
const RETURN_DELAY_MS = 500;

function wireModel(): void {
  S.on('project', onProject);
  // What was edited, or took long to convert, is soon safe.
  Media.onImport.push(autosaveSoon);
  const restoreSoon = debounce(() => void restoreWorkFiles(), RETURN_DELAY_MS);
  Media.onReturn.push(({ id }) => {
    Playback.forgetMedia(id);
    restoreSoon();
  });
  Media.onBroken.push(lookLater);
  addEventListener('focus', lookAgain);
  zx.on('drivesChanged', lookAgain);
  S.on('change', autosaveSoon);
  S.on('change', CleanSound.checkDenoiseCoverageSoon);
}

/** Resolves when no save is running, also none that was begun meanwhile, and the film is safe. */
async function keepFilm(): Promise<void> {
  const saving = saved();
  await saving;
  await autosaveTick();
  if (saving !== saved()) await keepFilm();
}

function wireWidgetEditor(): void {
  PWidgetEditor.isBusy = projectIsBusy;
  PWidgetEditor.keepFilm = keepFilm;
  PWidgetEditor.wire();
}

/** Whatever else fails: the last steps guard the user's work. */
export function init(): void {
  runAll('start-up', [
    S.newProject,
    Effects.init,
    Preview.init,
    Censored.init,
    Shapes.init,
    TextClips.init,
    Widgets.init,
    PWidget.init,
    PWImport.init,
    Bg.init,
    ImgBg.init,
    Chroma.init,
    BgRemove.init,
    ColorGrade.init,
    Media.init,
    Timeline.init,
    Playback.init,
    Properties.init,
    Canvas.initGizmo,
    () => onPutAway.push(Tracker.cancel),
    KfEditor.init,

    initMenus,
    initTooltips,
    initTileKeys,
    wireModals,
    takeCommas,
    Exporter.initDialog,
    Exporter.initRun,
    wireTopbar,
    MenuBar.init,
    wireLeftTabs,
    initLibSections,
    Library.init,
    SfxPane.init,
    BgPane.init,
    Logo.init,
    wireToolbar,
    // Keys that it takes for a new shortcut are no presses for the diagnostics.
    ShortcutsWindow.init,
    MicTest.init,
    ScreenRec.init,
    Voice.init,
    Diag.init,
    WhatsNew.init,
    wirePreviewBar,
    wireProjectSettings,
    Refresh.wire,
    Recipes.wire,
    Thumb.init,
    PWFrames.wire,
    initKeys,
    wireShortcuts,
    wireWelcome,
    wireUpdates,

    TextClips.migrateRemembered,
    TextClips.rememberStyles,
    Widgets.migrateRemembered,
    Widgets.rememberLooks,
    wireModel,
    initVersion,
    onProject,
    () => redraw('panel'),
    () =>
      window.addEventListener(
        'resize',
        debounce(() => redraw('timeline'), RESIZE_DELAY_MS),
      ),
    initResizers,
    initPaste,
    showWelcome,
    // Their many pictures and files must not hold the window up.
    () => requestIdleCallback(() => void TextClips.loadBundledFonts()),
    () => requestIdleCallback(renderLists),
    initPluginTiles,
    wirePluginManager,
    wireWidgetEditor,
    Plugins.init,
    initCloseGuard,
    initAutosave,
    () =>
      void checkRecovery()
        // Into the project that is open then.
        .finally(offerRescued)
        .catch((error: unknown) => console.warn('odzyskiwanie:', error)),
    Meter.init,
    () => void TextClips.loadSystemFonts(),
    () => I18N.onChange(onLanguage),
  ]);
}
