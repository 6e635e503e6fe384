// How the kinds of elements are drawn.
import type { ElementKind, ThumbElement } from '../document/types';

export type Painters<Kind extends ElementKind = ElementKind> = {
  [K in Kind]: (g: CanvasRenderingContext2D, element: ThumbElement<K>) => void;
};
