// Grids of tiles by keyboard: Tab passes each in one step, the arrows go from tile to tile.

const TILE = '.tile, .thumb-tpl';

/** The tile itself, or the buttons in it. */
const controlsOf = (tile: HTMLElement): HTMLElement[] =>
  [tile, ...tile.querySelectorAll('button')].filter(({ tabIndex }) => tabIndex >= 0);

function inDirection(key: string, tile: HTMLElement, tiles: HTMLElement[]): HTMLElement | undefined {
  const { offsetTop: top, offsetLeft: left } = tile;
  const i = tiles.indexOf(tile);
  if (key === 'ArrowLeft') return tiles[i - 1];
  if (key === 'ArrowRight') return tiles[i + 1];
  const isBeyond = (other: HTMLElement): boolean =>
    key === 'ArrowDown' ? other.offsetTop > top : other.offsetTop < top;
  const distance = (a: number, b: number): number => Math.abs(a - b);
  return tiles
    .filter(isBeyond)
    .toSorted(
      (a, b) =>
        distance(a.offsetTop, top) - distance(b.offsetTop, top) ||
        distance(a.offsetLeft, left) - distance(b.offsetLeft, left),
    )[0];
}

/** What else the focused tile has still gets its turn. */
function passOthers(tile: HTMLElement, tiles: HTMLElement[]): void {
  const others = tiles.filter((other) => other !== tile);
  for (const other of others) other.inert = true;
  // By then the browser has moved the focus.
  setTimeout(() => {
    for (const other of others) other.inert = false;
  });
}

function onKey(press: KeyboardEvent): void {
  const control = press.target as HTMLElement;
  const tile = control.closest<HTMLElement>(TILE);
  if (!tile || press.ctrlKey || press.altKey || press.metaKey) return;
  const tiles = [...tile.parentElement!.children].filter((child): child is HTMLElement =>
    child.matches(TILE),
  );
  if (press.key === 'Tab') return passOthers(tile, tiles);
  if (press.shiftKey || !/^Arrow(Left|Right|Up|Down)$/.test(press.key)) return;
  press.preventDefault();
  press.stopPropagation();
  const next = inDirection(press.key, tile, tiles);
  if (!next) return;
  const controls = controlsOf(next);
  (controls[controlsOf(tile).indexOf(control)] ?? controls[0])?.focus();
}

export const initTileKeys = (): void => document.body.addEventListener('keydown', onKey);
