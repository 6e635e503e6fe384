// The menu of a clip's block.
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { I18N, type TextKey } from '../../i18n/i18n';
import { Loudness } from '../../jobs/loudness';
import { Scenes } from '../../jobs/scenes';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip, ClipEntry, MediaItem, TimelineTrack } from '../../model/types';
import { stages } from '../../preview/kinds';
import { copySelected, duplicateSelected, pasteAtPlayhead } from '../edits/clipboard';
import { _deleteKf, deleteSelected, snapToPrevious, syncSelected } from '../edits/commands';
import { Compound } from '../edits/compound';
import { detachAudio } from '../edits/detach';
import { freezeFrame } from '../edits/freeze';
import { removeGaps } from '../edits/gaps';
import { glueSelected } from '../edits/glue';
import { canGlue } from '../edits/glue-plan';
import { groupSelected, ungroupSelected } from '../edits/groups';
import { moveLayer } from '../edits/layers';
import { showMenu, type MenuItem } from './menu';
import { renameClip } from './rename';
import { splitAtPlayhead, trimToPlayhead } from '../edits/split';
import { state } from '../state';

interface Clicked extends ClipEntry {
  media: MediaItem | undefined;
  /** More clips are selected than this one. */
  several: boolean;
}

interface Row {
  label: TextKey;
  tip?: TextKey;
  danger?: boolean;
  /** Without it the row is always there. */
  when?(clicked: Clicked): boolean;
  dim?(clicked: Clicked): boolean;
  run(entry: Clicked): void;
}

interface Section {
  /** Without a caption a line stands above the section. */
  head?: TextKey;
  rows: Row[];
}

const isPicture = ({ clip, track }: ClipEntry): boolean => track.type !== 'audio' && clip.type !== 'bg';

const isFilm = ({ clip, media }: Clicked): boolean => media?.type === 'video' && !S.isCompound(clip);

/** Texts, shapes, censored areas and pictures lack what can be done to videos until they are compound clips. */
export function _wrappable(clip: Clip, track: TimelineTrack): boolean {
  if (S.isCompound(clip) || !isPicture({ clip, track })) return false;
  return ['text', 'shape', 'censor'].includes(clip.type) || S.mediaById(clip.mediaId)?.type === 'image';
}

function combine({ clip, track, several }: Clicked): void {
  if (!several && _wrappable(clip, track)) Compound.wrapAsClip({ clip, track });
  else Compound.createFromSelection();
}

function removeAllKeys({ clip }: ClipEntry): void {
  S.beginChange();
  KF.clear(clip);
  S.commitAfter();
  redraw('panel');
  U.toast(I18N.t('tl.allKfRemoved'));
}

function switchImageBackground({ clip }: ClipEntry): void {
  S.beginChange();
  clip.imgBg.enabled = !clip.imgBg.enabled;
  S.commitAfter();
  redraw('panel');
  U.toast(I18N.t(clip.imgBg.enabled ? 'tl.imageBgRemoved' : 'tl.imageBgRestored'));
}

const SECTIONS: Section[] = [
  {
    rows: [
      {
        label: 'ctx.rename',
        tip: 'ctxTip.rename',
        when: ({ several }) => !several,
        run: ({ clip }) => renameClip(clip),
      },
    ],
  },
  {
    head: 'ctxSec.cut',
    rows: [
      { label: 'ctx.split', run: splitAtPlayhead },
      { label: 'ctx.glue', tip: 'ctxTip.glue', dim: () => !canGlue(), run: () => void glueSelected() },
      { label: 'ctx.trimLeft', run: () => trimToPlayhead('L') },
      { label: 'ctx.trimRight', run: () => trimToPlayhead('R') },
      { label: 'ctx.freeze', run: freezeFrame },
      {
        label: 'ctx.splitScenes',
        tip: 'ctxTip.splitScenes',
        when: isFilm,
        run: () => void Scenes.split('std'),
      },
      {
        label: 'ctx.splitScenesHigh',
        tip: 'ctxTip.splitScenesHigh',
        when: isFilm,
        run: () => void Scenes.split('high'),
      },
    ],
  },
  {
    head: 'ctxSec.clipboard',
    rows: [
      { label: 'ctx.duplicate', run: duplicateSelected },
      { label: 'ctx.copy', run: copySelected },
      { label: 'ctx.pasteAtPlayhead', when: () => state._clipboard.length > 0, run: pasteAtPlayhead },
    ],
  },
  {
    head: 'ctxSec.arrange',
    rows: [
      { label: 'ctx.layerUp', when: isPicture, run: () => moveLayer(-1) },
      { label: 'ctx.layerDown', when: isPicture, run: () => moveLayer(1) },
      {
        label: 'ctx.snapPrev',
        tip: 'ctxTip.snapPrev',
        run: ({ clip, track }) => snapToPrevious(clip, track),
      },
      { label: 'ctx.removeGapsOnTrack', run: ({ track }) => removeGaps(track) },
    ],
  },
  {
    head: 'ctxSec.combine',
    rows: [
      {
        label: 'ctx.ungroup',
        tip: 'ctxTip.ungroup',
        when: ({ clip }) => Boolean(clip.groupId),
        run: ungroupSelected,
      },
      {
        label: 'ctx.groupSelected',
        tip: 'ctxTip.group',
        when: ({ clip }) => !clip.groupId,
        dim: ({ several }) => !several,
        run: groupSelected,
      },
      {
        label: 'ctx.explodeCompound',
        tip: 'ctxTip.explode',
        when: ({ clip }) => S.isCompound(clip),
        run: Compound.explode,
      },
      {
        label: 'ctx.combineSelected',
        tip: 'ctxTip.compound',
        when: ({ clip }) => !S.isCompound(clip),
        run: combine,
      },
    ],
  },
  {
    head: 'ctxSec.plugins',
    rows: [
      // not built yet: ctx.pwEdit
      // not built yet: ctx.pwToClips
      // not built yet: ctx.pwCreate
    ],
  },
  {
    head: 'ctxSec.keyframes',
    rows: [
      // not built yet: ctx.kfEditor
      {
        label: 'ctx.kfRemoveAtPlayhead',
        when: ({ clip }) => KF.hasAny(clip),
        run: ({ clip }) => _deleteKf(clip, U.clamp(S.playhead - clip.start, 0, clip.duration)),
      },
      { label: 'ctx.kfRemoveAll', when: ({ clip }) => KF.hasAny(clip), run: removeAllKeys },
    ],
  },
  {
    head: 'ctxSec.media',
    rows: [
      { label: 'ctx.detachAudio', run: detachAudio },
      { label: 'ctx.normalizeVolume', run: () => void Loudness.normalizeSelected() },
      {
        label: 'ctx.syncAudio',
        tip: 'ctxTip.syncAudio',
        when: () => S.selectedClips().filter(({ clip }) => clip.mediaId && clip.type !== 'text').length > 1,
        run: () => void syncSelected(),
      },
      {
        label: 'ctx.removeImageBg',
        // not built yet: the stage; then pictures always have this row
        when: ({ media }) => media?.type === 'image' && Boolean(stages.flatBackground),
        run: switchImageBackground,
      },
    ],
  },
  { rows: [{ label: 'ctx.delete', danger: true, run: deleteSelected }] },
];

/** A right click on a clip outside the selection selects it alone. */
export function _clipContextMenu(event: MouseEvent, clip: Clip, track: TimelineTrack): void {
  if (!S.selection.includes(clip.id)) S.select([clip.id]);
  const several = S.selectedClips().length > 1;
  const clicked: Clicked = { clip, track, media: S.mediaById(clip.mediaId), several };
  const item = ({ label, tip, danger, dim, run }: Row): MenuItem => ({
    label: I18N.t(label),
    title: tip && I18N.t(tip),
    danger,
    dim: dim?.(clicked),
    // The film may have changed behind the open menu.
    action() {
      const entry = S.findClip(clip.id);
      if (entry) run({ ...clicked, ...entry });
    },
  });
  const items = SECTIONS.flatMap(({ head, rows }): MenuItem[] => {
    const shown = rows.filter(({ when }) => when?.(clicked) ?? true).map(item);
    if (shown.length === 0) return [];
    return [head ? { head: I18N.t(head) } : { sep: true }, ...shown];
  });
  showMenu(event, items);
}
