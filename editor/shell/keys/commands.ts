// The keyboard commands of the editor window, in the order of the shortcuts window.
import { Keys, type ShortcutGroup } from '../../base/keys/keys';
import { Canvas } from '../../canvas/canvas';
import { Exporter } from '../../export/exporter';
import { S } from '../../model/s';
import { Playback } from '../../playback/playback';
import { ScreenRec } from '../../recording/capture/screen-rec';
import { Voice } from '../../recording/voice/voice';
import { Compound } from '../../timeline/edits/compound';
import { Timeline } from '../../timeline/timeline';
import { MenuBar } from '../frame/menubar';
import { ofFilm } from '../project/held-files';
import { openSettings } from '../project/project-settings';
import { newProjectFlow, onlyOnce, openProject } from '../project/replace-project';
import { saveProject } from '../project/save';
import { state } from '../state';
import { ShortcutsWindow } from './shortcuts-window';

const step = (frames: number) => () => {
  Playback.stepFrame(frames);
  Timeline.scrollToPlayhead();
};

function jumpTo(time: number, align: 'start' | 'end'): void {
  Playback.seek(time);
  Timeline.scrollToPlayhead(align);
}

/** Without copied clips the page pastes: a picture, perhaps. */
function paste(): boolean {
  const pasted = Timeline.pasteAtPlayhead();
  if (pasted) state._pastedClipsAt = Date.now();
  return pasted;
}

const open = () => onlyOnce(() => openProject('app.projectLoadError'));

const selectAll = (): void => S.select(S.project.tracks.flatMap(({ clips }) => clips.map(({ id }) => id)));

const GROUPS: ShortcutGroup[] = [
  {
    cap: 'modalShortcuts.grpProject',
    items: [
      { id: 'save', desc: 'sc.save', def: ['Ctrl+S'], always: true, run: () => void saveProject() },
      { id: 'saveAs', desc: 'sc.saveAs', def: [], run: ofFilm(() => saveProject(true)) },
      { id: 'newProject', desc: 'sc.newProject', def: [], run: ofFilm(() => onlyOnce(newProjectFlow)) },
      { id: 'open', desc: 'sc.open', def: [], run: ofFilm(open) },
      { id: 'settings', desc: 'sc.settings', def: [], run: ofFilm(openSettings) },
      { id: 'export', desc: 'sc.export', def: [], run: ofFilm(Exporter.openModal) },
    ],
  },
  {
    cap: 'modalShortcuts.grpPlayback',
    items: [
      { id: 'play', desc: 'sc.play', def: ['Space'], run: Playback.toggle },
      { id: 'frameBack', desc: 'sc.frameBack', def: ['←'], repeats: true, run: step(-1) },
      { id: 'frameFwd', desc: 'sc.frameFwd', def: ['→'], repeats: true, run: step(1) },
      { id: 'frameBack5', desc: 'sc.frameBack5', def: ['Shift+←'], repeats: true, run: step(-5) },
      { id: 'frameFwd5', desc: 'sc.frameFwd5', def: ['Shift+→'], repeats: true, run: step(5) },
      { id: 'home', desc: 'sc.home', def: ['Home'], run: () => jumpTo(0, 'start') },
      { id: 'end', desc: 'sc.end', def: ['End'], run: () => jumpTo(S.totalDuration(), 'end') },
    ],
  },
  {
    cap: 'modalShortcuts.grpEdit',
    items: [
      { id: 'split', desc: 'sc.split', def: ['B', 'S'], run: Timeline.splitAtPlayhead },
      { id: 'glue', desc: 'sc.glue', def: ['Shift+B'], run: Timeline.glueSelected },
      { id: 'trimL', desc: 'sc.trimL', def: ['Q'], run: () => Timeline.trimToPlayhead('L') },
      { id: 'trimR', desc: 'sc.trimR', def: ['W'], run: () => Timeline.trimToPlayhead('R') },
      { id: 'freeze', desc: 'sc.freeze', def: ['F'], run: Timeline.freezeFrame },
      { id: 'delete', desc: 'sc.delete', def: ['Delete', 'Backspace'], run: Timeline.deleteSelected },
      { id: 'duplicate', desc: 'sc.duplicate', def: ['Ctrl+D'], run: Timeline.duplicateSelected },
      { id: 'copy', desc: 'sc.copy', def: ['Ctrl+C'], run: () => void Timeline.copySelected() },
      { id: 'cut', desc: 'sc.cut', def: ['Ctrl+X'], run: Timeline.cutSelected },
      { id: 'paste', desc: 'sc.paste', def: ['Ctrl+V'], run: paste },
      { id: 'undo', desc: 'sc.undo', def: ['Ctrl+Z'], repeats: true, run: S.undo },
      { id: 'redo', desc: 'sc.redo', def: ['Ctrl+Y', 'Ctrl+Shift+Z'], repeats: true, run: S.redo },
      { id: 'selectAll', desc: 'sc.selectAll', def: ['Ctrl+A'], run: selectAll },
      { id: 'selectAdd', desc: 'sc.selectAdd', show: [['Ctrl', { word: 'sc.kClick' }]] },
      { id: 'compound', desc: 'sc.compound', def: ['G'], run: Compound.convertSelected },
      { id: 'group', desc: 'sc.group', def: ['Ctrl+G'], run: Timeline.groupSelected },
      { id: 'ungroup', desc: 'sc.ungroup', def: ['Ctrl+Shift+G'], run: Timeline.ungroupSelected },
      { id: 'layerUp', desc: 'sc.layerUp', def: ['Ctrl+↑'], run: () => Timeline.moveLayer(-1) },
      { id: 'layerDown', desc: 'sc.layerDown', def: ['Ctrl+↓'], run: () => Timeline.moveLayer(1) },
      { id: 'syncAudio', desc: 'sc.syncAudio', def: [], run: () => void Timeline.syncSelected() },
    ],
  },
  {
    cap: 'modalShortcuts.grpTimeline',
    items: [
      { id: 'zoomIn', desc: 'sc.zoomIn', def: ['+', '='], repeats: true, run: Timeline.zoomIn },
      { id: 'zoomOut', desc: 'sc.zoomOut', def: ['-'], repeats: true, run: Timeline.zoomOut },
    ],
  },
  {
    cap: 'modalShortcuts.grpRecord',
    items: [
      { id: 'recVoice', desc: 'sc.recVoice', def: ['R'], record: 'voice', run: Voice.toggle },
      { id: 'recScreen', desc: 'sc.recScreen', def: ['Shift+R'], record: 'screen', run: ScreenRec.toggle },
      { id: 'recVoiceGlobal', desc: 'sc.recVoiceGlobal', show: [['Ctrl+Shift+L']] },
      { id: 'recScreenGlobal', desc: 'sc.recScreenGlobal', show: [['Ctrl+Shift+R']] },
    ],
  },
  {
    cap: 'modalShortcuts.grpPreview',
    items: [
      { id: 'pvZoom', desc: 'sc.pvZoom', show: [['Ctrl', { word: 'sc.kWheel' }]] },
      { id: 'copyFrame', desc: 'sc.copyFrame', def: ['Ctrl+Shift+C'], run: () => void Canvas.copyFrame() },
      { id: 'pvPan', desc: 'sc.pvPan', show: [[{ word: 'sc.kMiddle' }]] },
      { id: 'objScale', desc: 'sc.objScale', show: [[{ word: 'sc.kWheel2' }]] },
      { id: 'objRotate', desc: 'sc.objRotate', show: [['Shift', { word: 'sc.kWheel3' }]] },
      { id: 'noSnap', desc: 'sc.noSnap', show: [['Alt', { word: 'sc.kDrag' }]] },
    ],
  },
  {
    cap: 'modalShortcuts.grpOther',
    items: [
      { id: 'esc', desc: 'sc.esc', show: [['Escape']] },
      { id: 'mediaArrows', desc: 'sc.mediaArrows', show: [['←', '→']] },
      { id: 'toggleRibbon', desc: 'sc.toggleRibbon', def: ['Ctrl+F1'], run: MenuBar.toggle },
      { id: 'showShortcuts', desc: 'sc.showShortcuts', def: [], run: ShortcutsWindow.openModal },
    ],
  },
];

const isRecording = (kind: 'voice' | 'screen'): boolean => (kind === 'voice' ? Voice : ScreenRec).recording;

export const initKeys = (): void => Keys.init(GROUPS, isRecording);
