// Turns a drawing of the icon collection into the one form in which icons stand in the page.

/** `file` is the text of an SVG file of lucide-static; size, line width and colour come from the class `ico`. */
export function iconMarkup(file: string, extraClass = ''): string {
  const start = file.indexOf('>', file.indexOf('<svg')) + 1;
  const shapes = file.slice(start, file.lastIndexOf('</svg>')).replace(/\s*\n\s*/g, '');
  const names = extraClass ? `ico ${extraClass}` : 'ico';
  return `<svg class="${names}" viewBox="0 0 24 24" aria-hidden="true">${shapes}</svg>`;
}
