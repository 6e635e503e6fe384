// Marks the effects and transitions that the selected clips have, on their tiles.
import { S } from '../../model/s';
import type { Clip } from '../../model/types';

/** As on the tiles. */
const looksOf = ({ fx, overlayFx, effects, transition }: Clip): string[] => [
  `m:${fx.type}`,
  `o:${overlayFx.type}`,
  `p:${effects.preset}`,
  `t:${transition.type}`,
];

export function markApplied(): void {
  const seen = S.selectedClips().filter(({ track }) => track.type !== 'audio');
  const applied = new Set(seen.flatMap(({ clip }) => looksOf(clip)));
  for (const tile of document.querySelectorAll<HTMLElement>('.look-tile'))
    tile.classList.toggle('active', applied.has(tile.dataset.look!));
}

export function followSelection(): void {
  S.on('selection', markApplied);
  S.on('change', markApplied);
}
