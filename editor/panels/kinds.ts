// The register by which areas above the panel bring the names and settings of their own kinds of clips.
import type { Clip } from '../model/types';

export interface PanelKind {
  info(clip: Clip): { name: string; icon: string };
  /** Its own sections, made with the panel's kit. */
  build(box: HTMLElement, clip: Clip): void;
}

export interface WidgetKind extends PanelKind {
  /** A dial, bar or ring has no lines to align, and no letters that move. */
  isGraphic(clip: Clip): boolean;
  hasText(clip: Clip): boolean;
}

/** "widget" is for texts that carry a widget. */
export const panelKinds: { widget?: WidgetKind; pwidget?: PanelKind } = {};
