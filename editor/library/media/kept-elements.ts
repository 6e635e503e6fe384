// Draws lists again without replacing what the user may be clicking or dragging.

/**
 * Makes a thing's element, and answers the same one as long as nothing of its look changes: with a new one, a click or
 * drag under way would be lost.
 */
export function keeper<T extends object>(
  make: (thing: T) => HTMLElement,
): (thing: T, ...look: unknown[]) => HTMLElement {
  const drawn = new WeakMap<T, { look: unknown[]; element: HTMLElement }>();
  return (thing, ...look) => {
    const known = drawn.get(thing);
    if (known?.look.length === look.length && look.every((value, i) => value === known.look[i]))
      return known.element;
    const element = make(thing);
    drawn.set(thing, { look, element });
    return element;
  };
}

/** Touches only the children that aren't in their place yet. */
export function setChildren(box: HTMLElement, children: HTMLElement[]): void {
  const wanted = new Set<Element>(children);
  const gone = [...box.children].filter((child) => !wanted.has(child));
  for (const old of gone) old.remove();
  for (const [i, child] of children.entries())
    if (box.children[i] !== child) box.insertBefore(child, box.children[i] ?? null);
}
