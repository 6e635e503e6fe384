// Keeps labels apart that would rather stand close together.
import { clamp } from '../../../base/values/numbers';

/**
 * The middles of labels between `top` and `bottom`, each as near as possible to its wish. They stay in their order, and
 * move evenly when the wishes do.
 */
export function spread(wishes: number[], heights: number[], top: number, bottom: number): number[] {
  let used = 0;
  const before = heights.map((height) => {
    used += height;
    return used - height / 2;
  });
  // Without their heights, nothing but their order is to be kept.
  const free = wishes.map((wish, i) => wish - before[i]);
  const lowest = Math.max(top, bottom - used);
  return free.map((_, i) => {
    const pushedDown = Math.max(...free.slice(0, i + 1));
    const pushedUp = Math.min(...free.slice(i));
    return clamp((pushedDown + pushedUp) / 2, top, lowest) + before[i];
  });
}
