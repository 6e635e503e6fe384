// The clips that the panel was built for. What is typed or picked reaches these, whatever is selected by then.
import { S } from '../../model/s';
import type { Clip, ClipEntry } from '../../model/types';

let shown: Clip | null = null;
/** Ids of the other clips that were selected. */
let others: string[] = [];

export function showClips([first, ...rest]: ClipEntry[]): void {
  shown = first?.clip ?? null;
  others = rest.map(({ clip }) => clip.id);
}

/** The clip that the panel shows. */
export const shownClip = (): Clip | null => shown;

/** False once an undo or another project has put another record in its place. */
export const isShownClipThere = (): boolean => shown !== null && S.findClip(shown.id)?.clip === shown;

/** Clips share edits when they are of one kind. */
export function _clipKind(clip: Clip): string {
  if (clip.type === 'text') return clip.text?.widget ? `widget:${clip.text.widget.kind}` : 'text';
  if (clip.type === 'pwidget') {
    const { plugin, widget } = (clip.pw ?? {}) as { plugin?: string; widget?: string };
    return `pwidget:${clip.pw ? `${plugin}/${widget}` : ''}`;
  }
  if (clip.type === 'bg' || clip.type === 'censor' || clip.type === 'shape') return clip.type;
  if (clip._logo) return 'logo';
  return clip.audioOnly || S.mediaById(clip.mediaId)?.type === 'audio' ? 'audio' : 'visual';
}

/** Of these, the clips that share the clip's edits; what lies on locked tracks is left alone. */
const sharing = (clip: Clip, entries: ClipEntry[]): Clip[] =>
  entries
    .filter(
      (entry) => entry.clip !== clip && !entry.track.locked && _clipKind(entry.clip) === _clipKind(clip),
    )
    .map((entry) => entry.clip);

/** The other clips that a change of this one reaches: for the shown clip those that were selected with it. */
export const _siblings = (clip = shown): Clip[] => {
  if (!clip) return [];
  return sharing(clip, clip === shown ? others.flatMap((id) => S.findClip(id) ?? []) : S.selectedClips());
};

/** All clips that the panel's edits reach, the shown one first. */
export const targets = (): Clip[] => (isShownClipThere() ? [shown!, ..._siblings()] : []);

/** The clip and all others that are selected with it, of every kind; what lies on locked tracks is left alone. */
export const selectedWith = (clip: Clip): Clip[] =>
  [clip.id, ...others].flatMap((id) => {
    const entry = S.findClip(id);
    return entry && !entry.track.locked ? entry.clip : [];
  });
