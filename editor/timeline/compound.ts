// Several clips as one: making, wrapping and taking apart.
import { activeChildren, toAbs } from '../model/compound';
import type { ClipEntry } from '../model/types';

function createFromSelection(): void {
  // not built yet
}

function wrapAsClip(_entry: ClipEntry): void {
  // not built yet
}

function explode(_entry: ClipEntry): void {
  // not built yet
}

export const Compound = { createFromSelection, wrapAsClip, explode, activeChildren, toAbs };
