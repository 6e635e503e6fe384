// Finds drawings that would stop the window: in a few lines of SVG, groups can repeat one another millions of times.

/** How many times what its file holds a drawing may come to. Letters, markers and symbols of maps stay below it. */
const MOST_REPEATED = 20;
/** Elements: fewer take no time, however often they are repeated within that limit. */
const FEW = 500;

/** In attributes like `href="#a"` and `mask="url(#a)"`. */
const REFERENCE = /(?:^|url\(["']?)#([^"')]+)/g;
const EMBEDDED = /^data:image\/svg\+xml[^,]*?(;base64)?,(.*)$/s;
/** Steps of gradients and filters are no drawings themselves. */
const STEP = /^(?:stop|fe[A-Z]\w*)$/;

const bytesOf = (text: string): string =>
  text.replaceAll(/%([\da-f]{2})/gi, (_, byte: string) => String.fromCharCode(Number.parseInt(byte, 16)));

const parse = (markup: string): Document => new DOMParser().parseFromString(markup, 'image/svg+xml');

const sum = (numbers: number[]): number => numbers.reduce((all, one) => all + one, 0);

/** Elements that are drawn, each as often as others refer to it. */
function drawnIn(page: Document): number {
  const known = new Map<Element, number>();
  const referred = (value: string): number => {
    const [, isBase64, data] = EMBEDDED.exec(value) ?? [];
    if (data) return drawnIn(parse(isBase64 ? atob(bytesOf(data)) : bytesOf(data)));
    return sum(Array.from(value.matchAll(REFERENCE), ([, id]) => drawn(page.getElementById(id))));
  };
  function drawn(element: Element | null): number {
    if (!element) return 0;
    if (!known.has(element)) {
      // Whoever refers to itself isn't drawn again.
      known.set(element, 0);
      const children = Array.from(element.children, drawn);
      const others = Array.from(element.attributes, ({ value }) => referred(value));
      known.set(element, sum([STEP.test(element.localName) ? 0 : 1, ...children, ...others]));
    }
    return known.get(element)!;
  }
  return drawn(page.documentElement);
}

export function isEndless(markup: string): boolean {
  const page = parse(markup);
  return drawnIn(page) > MOST_REPEATED * Math.max(FEW, page.getElementsByTagName('*').length);
}
