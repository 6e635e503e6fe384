// The volume line and the fade handles on a clip's block.
import { _clipNode } from '../view/block-place';
import { redraw } from '../../base/redraw';
import { el } from '../../base/window/elements';
import { clamp, toHundredths } from '../../base/values/numbers';
import { I18N, type TextKey } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Playback } from '../../playback/playback';
import { followPointer, holdKeys } from '../../base/window/pointer';
import { timeToX } from '../view/scale';
import { state } from '../state';
import { redrawWave } from '../view/waves';

const MAX_VOLUME = 2;
/** Stands in for the height of a block that isn't laid out. */
const BLOCK_HEIGHT = 40;
/** From a clip's edge to the middle of a handle beside it, in pixels. */
export const BESIDE_EDGE = 20;
/** Half a fade handle and a gap. */
const BESIDE_HANDLE = 9;
/** Behind a longer fade the texts would be too far from the clip's start. */
const LONG_FADE = 160;
/** Texts that would get less than this stay at the clip's start. */
const ROOM_FOR_TEXTS = 80;
/** Pixels after which a movement has shown its direction. */
const DIRECTION_REACH = 3;

interface Control {
  title: TextKey;
  value(clip: Clip): number;
  write(clip: Clip, value: number): void;
  /** What a movement of the mouse by this many pixels adds to the value. */
  change(dx: number, dy: number, blockHeight: number): number;
  max(clip: Clip): number;
  place(handle: HTMLElement, clip: Clip): void;
  label(value: number): string;
  /** Shows and plays the new value while the mouse is still moving. */
  live(clip: Clip): void;
}

const volume: Control = {
  title: 'tl.volumeDragTitle',
  value: (clip) => clip.volume,
  write: (clip, value) => (clip.volume = value),
  change: (_dx, dy, blockHeight) => (-dy / blockHeight) * MAX_VOLUME,
  // The panel goes further; touching the line must not take that away.
  max: (clip) => Math.max(MAX_VOLUME, clip.volume),
  place: (line, clip) => {
    line.style.top = `${(1 - clamp(clip.volume, 0, MAX_VOLUME) / MAX_VOLUME) * 100}%`;
  },
  label: (value) => `🔊 ${Math.round(value * 100)}%`,
  live: (clip) => {
    Playback.refreshGains();
    redrawWave(clip);
  },
};

type Fade = Pick<Control, 'title' | 'value' | 'write' | 'live'> & { text: TextKey };

/** The handle stays clear of the edges that trim, also when the clip has become shorter than its fade. */
const fadeX = (seconds: number, { duration }: Clip): number =>
  Math.max(BESIDE_EDGE, Math.min(timeToX(seconds), timeToX(duration) - BESIDE_EDGE));

const fade = (side: 'left' | 'right', { text, ...own }: Fade): Control => ({
  ...own,
  change: (dx) => (side === 'left' ? dx : -dx) / state.pxPerSec,
  max: (clip) => clip.duration / 2,
  place: (handle, clip) => {
    handle.style[side] = `${fadeX(own.value(clip), clip)}px`;
  },
  label: (value) => `${side === 'left' ? '⟋' : '⟍'} ${I18N.t(text)}${I18N.figures(value.toFixed(2))} s`,
});

const redrawPausedFrame = (): void => {
  if (!Playback.playing) redraw('frame');
};

const CONTROLS = {
  volume,
  fadeIn: fade('left', {
    title: 'tl.fadeInDragTitle',
    text: 'tl.fadeInLabel',
    value: (clip) => clip.audio.fadeIn,
    write: (clip, value) => (clip.audio.fadeIn = value),
    live: redrawWave,
  }),
  fadeOut: fade('right', {
    title: 'tl.fadeOutDragTitle',
    text: 'tl.fadeOutLabel',
    value: (clip) => clip.audio.fadeOut,
    write: (clip, value) => (clip.audio.fadeOut = value),
    live: redrawWave,
  }),
  pictureIn: fade('left', {
    title: 'tl.vfadeInDragTitle',
    text: 'tl.vfadeInLabel',
    value: (clip) => clip.videoFade.in,
    write: (clip, value) => (clip.videoFade.in = value),
    live: redrawPausedFrame,
  }),
  pictureOut: fade('right', {
    title: 'tl.vfadeOutDragTitle',
    text: 'tl.vfadeOutLabel',
    value: (clip) => clip.videoFade.out,
    write: (clip, value) => (clip.videoFade.out = value),
    live: redrawPausedFrame,
  }),
};

type ControlName = keyof typeof CONTROLS;

function handle(clip: Clip, name: ControlName, className: string): HTMLElement {
  const element = el('div', className);
  element.dataset.control = name;
  element.title = I18N.t(CONTROLS[name].title);
  CONTROLS[name].place(element, clip);
  return element;
}

export const volumeLine = (clip: Clip): HTMLElement => handle(clip, 'volume', 'clip-volume');

export const soundFades = (clip: Clip): HTMLElement[] => [
  handle(clip, 'fadeIn', 'clip-fade'),
  handle(clip, 'fadeOut', 'clip-fade'),
];

export function pictureFades(clip: Clip, belowSound: boolean): HTMLElement[] {
  const className = belowSound ? 'clip-fade picture below' : 'clip-fade picture';
  return [handle(clip, 'pictureIn', className), handle(clip, 'pictureOut', className)];
}

/** The control whose handle this element is. */
export function controlOf(element: HTMLElement): Control | null {
  const name = element.dataset.control;
  return name && Object.hasOwn(CONTROLS, name) ? CONTROLS[name as ControlName] : null;
}

/** The name and the badges stand between the upper handles, unless the fades are long. */
export function placeTexts(block: HTMLElement, clip: Clip): void {
  const [from = 0, to = 0] = [...block.querySelectorAll<HTMLElement>('.clip-fade')]
    .slice(0, 2)
    .map((upper) => fadeX(controlOf(upper)!.value(clip), clip) + BESIDE_HANDLE);
  const room = timeToX(clip.duration) - from;
  const hasRoom = room > ROOM_FOR_TEXTS;
  block.style.setProperty('--text-from', from > 0 && from < LONG_FADE && hasRoom ? `${from}px` : null);
  block.style.setProperty('--text-to', to > 0 && room - to > ROOM_FOR_TEXTS / 2 ? `${to}px` : null);
  block.classList.toggle('narrow', from > 0 && !hasRoom);
}

/**
 * Drags a handle until the button is released; a redraw meanwhile may replace the clip's block. The volume
 * line lies where clips and their edges are taken: `takeClip` takes over when the mouse first goes to the side.
 */
export function dragControl(
  press: PointerEvent,
  control: Control,
  clip: Clip,
  block: HTMLElement,
  takeClip: () => void,
): void {
  const from = control.value(clip);
  const blockHeight = block.clientHeight || BLOCK_HEIGHT;
  let begun = false;
  let freeKeys = (): void => {};
  // An undo puts another record in the clip's place.
  const isThere = (): boolean => S.findClip(clip.id)?.clip === clip;

  function begin(): void {
    S.beginGesture();
    begun = true;
    freeKeys = holdKeys(() => {
      letGo();
      freeKeys();
      S.cancelGesture();
    });
  }

  function show(value: number): void {
    const shown = _clipNode(clip);
    // Keeps its handles in sight while the mouse is beside it.
    shown?.classList.add('adjusting');
    const label = shown?.querySelector('.clip-label');
    if (label) label.textContent = control.label(value);
    for (const element of shown?.querySelectorAll<HTMLElement>('[data-control]') ?? []) {
      if (controlOf(element) === control) control.place(element, clip);
    }
    if (shown) placeTexts(shown, clip);
    control.live(clip);
  }

  const letGo = followPointer(
    ({ clientX, clientY }) => {
      if (!isThere()) return;
      const dx = clientX - press.clientX;
      const dy = clientY - press.clientY;
      if (control === volume && !begun) {
        if (Math.max(Math.abs(dx), Math.abs(dy)) < DIRECTION_REACH) return;
        if (Math.abs(dx) > Math.abs(dy)) {
          letGo();
          return takeClip();
        }
      }
      const change = control.change(dx, dy, blockHeight);
      const value = toHundredths(clamp(from + change, 0, control.max(clip)));
      if (value === control.value(clip)) return;
      if (!begun) begin();
      control.write(clip, value);
      show(value);
    },
    () => {
      freeKeys();
      if (!begun || !isThere()) return;
      S.endGesture();
      redraw('timeline', 'panel');
    },
  );
}
