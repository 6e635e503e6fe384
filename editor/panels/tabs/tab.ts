// What a tab of the properties panel is made of.
import type { TextKey } from '../../i18n/i18n';
import type { ClipEntry, MediaItem } from '../../model/types';

/** What the panel shows: the clip that was selected first. */
export interface Shown extends ClipEntry {
  media: MediaItem | undefined;
}

export interface PanelTab {
  id: string;
  /** Null for a clip that doesn't have the tab. */
  caption(shown: Shown): TextKey | null;
  /** Looking changes nothing: missing fields are read with their defaults and written with the first change. */
  build(box: HTMLElement, shown: Shown): void;
}

/** Clips that are only heard. */
export const isSound = ({ track, media }: Shown): boolean =>
  track.type === 'audio' || media?.type === 'audio';
