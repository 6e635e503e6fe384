// Dragging the borders of the panels; their sizes stay for the next start.
import { clamp } from '../../base/values/numbers';
import { byId } from '../../base/window/elements';
import { redraw } from '../../base/redraw';
import { settings } from '../../base/settings/settings';

interface Border {
  key: string;
  handle: string;
  panel: string;
  side: 'width' | 'height';
  /** The size that a pointer at this place means, in pixels. */
  size(pointer: MouseEvent, panel: HTMLElement): number;
  min: number;
  max(): number;
}

const SIDE_PANEL_SHARE = 0.45;
const TIMELINE_SHARE = 0.7;

const BORDERS: Border[] = [
  {
    key: 'zx-w-left',
    handle: 'resizeLeft',
    panel: 'leftPanel',
    side: 'width',
    size: ({ clientX }) => clientX,
    min: 200,
    max: () => innerWidth * SIDE_PANEL_SHARE,
  },
  {
    key: 'zx-w-right',
    handle: 'resizeRight',
    panel: 'rightPanel',
    side: 'width',
    size: ({ clientX }) => innerWidth - clientX,
    min: 220,
    max: () => innerWidth * SIDE_PANEL_SHARE,
  },
  {
    key: 'zx-h-tl',
    handle: 'resizeTl',
    panel: 'timelinePanel',
    side: 'height',
    size: ({ clientY }) => innerHeight - clientY,
    min: 140,
    max: () => innerHeight * TIMELINE_SHARE,
  },
  {
    key: 'zx-w-tracks',
    handle: 'resizeTracks',
    panel: 'trackHeaders',
    side: 'width',
    size: ({ clientX }, panel) => clientX - panel.getBoundingClientRect().left,
    min: 90,
    max: () => 420,
  },
];

function wire(border: Border): void {
  const handle = byId(border.handle);
  const panel = byId(border.panel);
  const stored = Number.parseInt(settings.getItem(border.key) ?? '', 10);
  if (stored) panel.style[border.side] = `${stored}px`;

  handle.addEventListener('mousedown', (press) => {
    press.preventDefault();
    handle.classList.add('active');
    let size: number | undefined;
    const move = (pointer: MouseEvent) => {
      size = clamp(border.size(pointer, panel), border.min, border.max());
      panel.style[border.side] = `${size}px`;
    };
    const release = () => {
      handle.classList.remove('active');
      document.removeEventListener('mousemove', move);
      document.removeEventListener('mouseup', release);
      if (size !== undefined) settings.setItem(border.key, String(Math.trunc(size)));
      redraw('timeline');
    };
    document.addEventListener('mousemove', move);
    document.addEventListener('mouseup', release);
  });
}

export function initResizers(): void {
  BORDERS.forEach(wire);
}
