// What the bars above the timeline and below the preview do beside the keyboard commands.
import { byId } from '../../base/window/elements';
import { wireMenu } from '../../base/window/menus';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { Preview } from '../../preview/preview';
import { Compound } from '../../timeline/edits/compound';
import { Timeline } from '../../timeline/timeline';
import { Widgets } from '../../widgets/widgets';

function updateHistoryButtons(): void {
  byId<HTMLButtonElement>('btnUndo').disabled = S._undo.length === 0;
  byId<HTMLButtonElement>('btnRedo').disabled = S._redo.length === 0;
}

function updateDeleteButton(): void {
  byId<HTMLButtonElement>('btnDelete').disabled = S.selection.length === 0;
}

function switchSnapping(): void {
  Timeline.snap = !Timeline.snap;
  byId('btnSnap').classList.toggle('on', Timeline.snap);
}

function explodeSelected(): void {
  const entry = S.selectedClips().find(({ clip }) => S.isCompound(clip));
  if (entry) Compound.explode(entry);
  else U.toast(I18N.t('app.selectCompoundClip'));
}

export function wireToolbar(): void {
  const commands = {
    btnUncompound: explodeSelected,
    btnRemoveGaps: () => Timeline.removeGaps(),
    btnRemoveEmptyTracks: Timeline.removeEmptyTracks,
    btnSnap: switchSnapping,
    btnAddVideoTrack: () => Timeline.addTrack('video'),
    btnAddAudioTrack: () => Timeline.addTrack('audio'),
    btnAddTextTrack: () => Timeline.addTrack('text'),
  };
  for (const [id, run] of Object.entries(commands)) byId(id).addEventListener('click', () => run());
  wireMenu('btnVoiceMenu', 'voiceMenu');
  S.on('change', updateHistoryButtons);
  S.on('project', updateHistoryButtons);
  updateHistoryButtons();
  S.on('selection', updateDeleteButton);
  updateDeleteButton();
}

const PREVIEW_ZOOM_STEP = 1.25;

export function wirePreviewBar(): void {
  const ratio = byId<HTMLSelectElement>('previewRatio');
  ratio.addEventListener('change', () => {
    S.edit(() => {
      Widgets.turnFrame(ratio.value);
      S.saveDefaults(S.project.ratio, S.project.fps, S.projectRes());
    });
    Preview.resize();
  });
  const commands = {
    pvZoomOut: () => Preview.setZoom(Preview.zoom / PREVIEW_ZOOM_STEP),
    pvZoomVal: () => {
      Preview.setZoom(1);
      U.toast(I18N.t('app.previewZoom100'));
    },
    pvZoomIn: () => Preview.setZoom(Preview.zoom * PREVIEW_ZOOM_STEP),
    btnFastPreview: () => Preview.setFast(!Preview.fast),
  };
  for (const [id, run] of Object.entries(commands)) byId(id).addEventListener('click', run);
  byId('btnFullscreen').addEventListener('click', () => {
    if (document.fullscreenElement) void document.exitFullscreen();
    else void byId('previewWrap').requestFullscreen();
  });
}
