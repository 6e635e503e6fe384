// The menu of a clip's block.
import { Keys } from '../../base/keys/keys';
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { clamp } from '../../base/values/numbers';
import { I18N, type TextKey } from '../../i18n/i18n';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip, ClipEntry, MediaItem, TimelineTrack } from '../../model/types';
import { Playback } from '../../playback/playback';
import { Scenes } from '../cutting/scenes';
import { _deleteKf, snapToPrevious } from '../edits/commands';
import { Compound } from '../edits/compound';
import { detachAudio } from '../edits/detach';
import { removeGaps } from '../cutting/gaps';
import { canGlue } from '../cutting/glue-plan';
import { isPicture } from '../edits/layers';
import { Loudness } from '../edits/loudness';
import { showMenu, type MenuItem } from './menu';
import { renameClip } from './rename';
import { state } from '../state';

interface Clicked extends ClipEntry {
  media: MediaItem | undefined;
  /** More clips are selected than this one. */
  several: boolean;
}

interface Look {
  label: TextKey;
  tip?: TextKey;
  danger?: boolean;
  /** Without it the row is always there. */
  when?(clicked: Clicked): boolean;
  dim?(clicked: Clicked): boolean;
}

/** A row does what a keyboard command does to the selected clips, or something of its own to the clicked one. */
type Row = Look & ({ command: string; run?: never } | { command?: never; run(entry: Clicked): void });

interface Section {
  /** Without a caption a line stands above the section. */
  head?: TextKey;
  rows: Row[];
}

const isFilm = ({ clip, media }: Clicked): boolean => media?.type === 'video' && !S.isCompound(clip);

function removeAllKeys({ clip }: ClipEntry): void {
  S.edit(() => KF.clear(clip));
  redraw('panel');
  U.toast(I18N.t('tl.allKfRemoved'));
}

function switchImageBackground({ clip }: ClipEntry): void {
  S.edit(() => (clip.imgBg.enabled = !clip.imgBg.enabled));
  redraw('panel');
  U.toast(I18N.t(clip.imgBg.enabled ? 'tl.imageBgRemoved' : 'tl.imageBgRestored'));
}

/** For widgets of plugins, which bring them. */
export const pluginRows: Row[] = [];

/** The keyframe editor brings its own. */
export const keyframeRows: Row[] = [
  {
    label: 'ctx.kfRemoveAtPlayhead',
    when: ({ clip }) => KF.hasAny(clip),
    run: ({ clip }) => _deleteKf(clip, clamp(Playback.editTime() - clip.start, 0, clip.duration)),
  },
  { label: 'ctx.kfRemoveAll', when: ({ clip }) => KF.hasAny(clip), run: removeAllKeys },
];

export const SECTIONS: Section[] = [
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
      { label: 'ctx.split', command: 'split' },
      { label: 'ctx.glue', tip: 'ctxTip.glue', dim: () => !canGlue(), command: 'glue' },
      { label: 'ctx.trimLeft', command: 'trimL' },
      { label: 'ctx.trimRight', command: 'trimR' },
      { label: 'ctx.freeze', command: 'freeze' },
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
      { label: 'ctx.duplicate', command: 'duplicate' },
      { label: 'ctx.copy', command: 'copy' },
      { label: 'ctx.pasteAtPlayhead', when: () => state._clipboard.length > 0, command: 'paste' },
    ],
  },
  {
    head: 'ctxSec.arrange',
    rows: [
      { label: 'ctx.layerUp', when: isPicture, command: 'layerUp' },
      { label: 'ctx.layerDown', when: isPicture, command: 'layerDown' },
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
        command: 'ungroup',
      },
      {
        label: 'ctx.groupSelected',
        tip: 'ctxTip.group',
        when: ({ clip }) => !clip.groupId,
        dim: ({ several }) => !several,
        command: 'group',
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
        command: 'compound',
      },
    ],
  },
  {
    head: 'ctxSec.plugins',
    rows: pluginRows,
  },
  {
    head: 'ctxSec.keyframes',
    rows: keyframeRows,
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
        command: 'syncAudio',
      },
      {
        label: 'ctx.removeImageBg',
        when: ({ media }) => media?.type === 'image',
        run: switchImageBackground,
      },
    ],
  },
  { rows: [{ label: 'ctx.delete', danger: true, command: 'delete' }] },
];

/** A right click on a clip outside the selection selects it alone. */
export function _clipContextMenu(event: MouseEvent, clip: Clip, track: TimelineTrack): void {
  if (!S.selection.includes(clip.id)) S.select([clip.id]);
  const several = S.selectedClips().length > 1;
  const clicked: Clicked = { clip, track, media: S.mediaById(clip.mediaId), several };
  const item = ({ label, tip, danger, dim, command, run }: Row): MenuItem => ({
    label: I18N.t(label),
    title: tip && I18N.t(tip),
    danger,
    dim: dim?.(clicked),
    command,
    // The film may have changed behind the open menu.
    action() {
      const entry = S.findClip(clip.id);
      if (!entry) return;
      if (run) run({ ...clicked, ...entry });
      else Keys.commandById(command)?.run();
    },
  });
  const items = SECTIONS.flatMap(({ head, rows }): MenuItem[] => {
    const shown = rows.filter(({ when }) => when?.(clicked) ?? true).map(item);
    if (shown.length === 0) return [];
    return [head ? { head: I18N.t(head) } : { sep: true }, ...shown];
  });
  showMenu(event, items);
}
