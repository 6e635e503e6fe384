// Tells the parts of the window what has changed: they show it anew.

type Part = 'picture' | 'selection' | 'crop' | 'history' | 'templates' | 'colours' | 'settings';

const views = new Map<Part, () => void>();

/** For the window, when it is wired. */
export const showBy = (part: Part, show: () => void): void => void views.set(part, show);

/** The picture is always drawn. */
export function changed(...parts: Part[]): void {
  for (const part of new Set<Part>([...parts, 'picture'])) views.get(part)?.();
}
