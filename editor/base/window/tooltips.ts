// Tooltips in the window's own look: they show the `title` of what the mouse rests on or the keyboard has reached, or
// the text that a list cuts.
import { Keys } from '../keys/keys';
import { el } from './elements';
import { clamp } from '../values/numbers';

const DELAY_MS = 500;
/** Who has just read a tooltip gets the next one at once. */
const READING_MS = 300;
/** Distances from the element and from the window's edges, in pixels. */
const GAP = 6;
const EDGE = 8;
/** At an element larger than this the tooltip stands at the mouse, below its arrow. */
const LARGE = 120;
const ARROW = 16;

let box: HTMLElement;
/** Its own title is kept in `title` while the mouse is on it: the browser would show a tooltip of its own. */
let owner: HTMLElement | null = null;
let title = '';
let text = '';
let mouse: MouseEvent;
/** The user goes from control to control by keyboard. */
let isWalking = false;
let waiting: ReturnType<typeof setTimeout> | undefined;
let lastRead = 0;

function hide(): void {
  clearTimeout(waiting);
  if (box.classList.contains('open')) lastRead = Date.now();
  box.classList.remove('open');
}

function leave(): void {
  hide();
  if (owner && !owner.title) owner.title = title;
  owner = null;
}

/** For what has other titles in other places. */
export function setTitle(element: HTMLElement, changed: string): void {
  if (changed === (element === owner ? title : element.title)) return;
  if (element === owner) leave();
  element.title = changed;
}

/** For views that leave in the page what would look the same: what the mouse is on still has its title. */
export function looksSame(old: HTMLElement, fresh: HTMLElement): boolean {
  if (!owner || owner.title || !old.contains(owner)) return old.isEqualNode(fresh);
  owner.title = title;
  const isSame = old.isEqualNode(fresh);
  owner.title = '';
  return isSame;
}

/** Letters may reach out of their line by so many pixels. */
const SLACK = 2;

const isCut = ({ scrollWidth, clientWidth, scrollHeight, clientHeight }: Element): boolean =>
  scrollWidth - clientWidth > SLACK || scrollHeight - clientHeight > SLACK;

/** Without the signs and hearts around the words. */
const words = (label: string): string => label.replace(/^[^\p{L}\p{N}\p{P}]+|[^\p{L}\p{N}\p{P}]+$/gu, '');

const isSeenOn = (element: HTMLElement, label: string): boolean =>
  words(element.innerText) === words(label) && ![element, ...element.querySelectorAll('*')].some(isCut);

/** Below the place, or above it when there is no room; `left` is where the box would begin in a window wide enough. */
export function putBeside(box: HTMLElement, place: DOMRect, left: (width: number) => number): void {
  const { width, height } = box.getBoundingClientRect();
  const below = place.bottom + GAP;
  const fits = below + height <= innerHeight - EDGE;
  box.style.left = `${clamp(left(width), EDGE, innerWidth - width - EDGE)}px`;
  box.style.top = `${fits ? below : Math.max(EDGE, place.top - GAP - height)}px`;
}

function show(): void {
  if (!owner?.isConnected) return;
  const label = Keys.withKey(text, owner.dataset.act ?? '');
  if (isSeenOn(owner, label)) return;
  box.textContent = label;
  box.classList.add('open');
  let place = owner.getBoundingClientRect();
  if (!isWalking && Math.max(place.width, place.height) > LARGE)
    place = new DOMRect(mouse.clientX, mouse.clientY, 0, ARROW);
  putBeside(box, place, (width) => place.left + (place.width - width) / 2);
}

function showSoon(): void {
  waiting = setTimeout(show, Date.now() - lastRead < READING_MS ? 0 : DELAY_MS);
}

function follow(event: MouseEvent): void {
  // The page has moved, under a mouse that rests.
  if (isWalking && !event.movementX && !event.movementY) return;
  isWalking = false;
  mouse = event;
  const under = event.target as Element;
  if (!owner?.contains(under)) leave();
  const isCutList = under instanceof HTMLSelectElement && under !== owner && !under.title && isCut(under);
  const titled = isCutList ? under : under.closest<HTMLElement>('[title]:not([title=""])');
  // Who writes a name isn't told about what the field stands in.
  if (under.matches('input:focus') && under !== titled && under !== owner) return leave();
  // What lies around the owner waits until the mouse has left it; a new title of the owner itself counts.
  if (!titled || (titled !== owner && titled.contains(owner))) return;
  leave();
  owner = titled;
  title = titled.title;
  text = isCutList ? under.selectedOptions[0].text : title;
  titled.title = '';
  if (event.buttons === 0) showSoon();
}

/** The title stays: a screen reader is just reading it. */
function reach({ target }: FocusEvent): void {
  if (!isWalking) return;
  leave();
  const reached = target as HTMLElement;
  if (!reached.title) return;
  owner = reached;
  title = text = reached.title;
  showSoon();
}

export function initTooltips(): void {
  box = el('div', 'tooltip');
  document.body.append(box);
  for (const type of ['mouseover', 'mousemove'] as const)
    document.addEventListener(type, follow, { capture: true, passive: true });
  document.documentElement.addEventListener('mouseleave', leave);
  document.addEventListener('focusin', reach);
  window.addEventListener('keydown', ({ key }) => (isWalking = /^(Tab|Arrow)/.test(key)), { capture: true });
  window.addEventListener('mousedown', () => (isWalking = false), { capture: true });
  for (const type of ['mousedown', 'keydown', 'wheel', 'blur'])
    window.addEventListener(type, hide, { capture: true, passive: true });
}
