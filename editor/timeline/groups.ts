// Clips that move together, and the clips that a command works on.
import type { ClipEntry } from '../model/types';

export function _groupMembers(_groupId: string): ClipEntry[] {
  // not built yet
  return [];
}

/** What the editing commands work on. */
export function _targets(): ClipEntry[] {
  // not built yet
  return [];
}

export function groupSelected(): void {
  // not built yet
}

export function ungroupSelected(): void {
  // not built yet
}
