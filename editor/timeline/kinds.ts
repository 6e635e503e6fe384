// The register by which areas above the timeline bring blocks for their own kinds of clips.
import type { Clip, ClipEntry, ClipType } from '../model/types';

/** A moment of a clip that its block marks. */
export interface Moment {
  /** Seconds from the clip's start. */
  t: number;
  title: string;
  /** A point of a reading area: it has a colour of its own, and its title says everything. */
  isArea?: boolean;
  /** Takes the moment out of the clip, as an edit of its own. */
  remove(): void;
}

export interface BlockKind {
  /** Icon and name: the label until the user gives the clip a name. */
  label(clip: Clip): string;
  /** Why the clip isn't drawn as it should be; shown as a badge. */
  fault(clip: Clip): 'missing' | 'logic' | null;
  moments(clip: Clip): Moment[];
  /** The tab of the properties panel that a double click opens. */
  tab: string;
}

/** "widget" is for texts that carry a widget. */
export const blockKinds = new Map<ClipType | 'widget', BlockKind>();

/** While a widget is made, clips are its layers: they have names, and each may lie on any track of the picture. */
export const layers = { nameOf: (_clip: Clip): string | null => null };

/** Takes the user from a title's block into its words; the properties panel brings it. */
export const titles = { edit: (_clip: Clip): void => {} };

/** Keeps clips inside the frame; the widgets bring it. */
export const frames = {
  /** Fits clips that were copied in a frame of that ratio into today's. */
  turnCopies: (_copies: ClipEntry[], _ratio: string): void => {},
  /** Asked before a change of what clips show; the answer is called after it, within the edit. */
  holdPlace:
    (_clip: Clip, _isByHand?: boolean): (() => void) =>
    () => {},
};

export const blockKindOf = ({ type, text }: Clip): BlockKind | undefined =>
  blockKinds.get(text?.widget ? 'widget' : type);
