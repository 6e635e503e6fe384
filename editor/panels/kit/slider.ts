// Sliders with their value, which can be typed, and the button for keyframes.
import { el, rewrite, setSlider } from '../../base/window/elements';
import { letGo, takeInHand } from '../../base/window/hand';
import type { Range } from '../../base/window/typed-number';
import { _edytowalnaWartosc, shownValue } from '../../base/window/typed-value';
import { KF } from '../../model/keyframes';
import { makeGesture, step } from './gesture';
import { keyframeButton, type KeyTarget } from './keyframe-button';
import { onRefresh } from './refresh';
import { makeRow } from './row';
import { _runSet } from './run-set';

export function rangeInput({ min, max, step }: Range): HTMLInputElement {
  const slider = el('input');
  Object.assign(slider, { type: 'range', min: String(min), max: String(max), step: String(step) });
  return slider;
}

/** `end` is called once for each drag, at the release of the mouse or of a held key. */
export function onDrag(slider: HTMLInputElement, move: (value: number) => void, end: () => void): void {
  let isKeyHeld = false;
  const release = (): void => {
    isKeyHeld = false;
    // First: an edit that begins at the end of the drag would end the drag again.
    letGo(release);
    end();
  };
  slider.addEventListener('pointerdown', () => {
    takeInHand(release);
    window.addEventListener('pointerup', release, { once: true });
  });
  slider.addEventListener('keydown', () => (isKeyHeld = true));
  slider.addEventListener('input', () => {
    takeInHand(release);
    move(slider.valueAsNumber);
  });
  // A held key raises one for each repeat.
  slider.addEventListener('change', () => {
    if (!isKeyHeld) release();
  });
  for (const type of ['keyup', 'blur', 'pointercancel']) slider.addEventListener(type, release);
}

/** With a `key` the slider also sets keyframes of that property. */
export function _slider(
  parent: HTMLElement,
  label: string,
  min: number,
  max: number,
  step_: number,
  get: () => number,
  set: (value: number) => void,
  fmt?: (value: number) => string,
  key?: KeyTarget,
): HTMLInputElement {
  const range: Range = { min, max, step: step_, fmt };
  const slider = rangeInput(range);
  const value = el('span', 'prop-val num');
  const [button, showKey] = key ? keyframeButton(key, label, get) : [];
  const showValue = (): void => {
    if (!value.firstElementChild) rewrite(value, shownValue(get(), fmt));
    showKey?.();
  };
  const show = (): void => {
    setSlider(slider, get());
    showValue();
  };
  makeRow(parent, label, slider, value, ...(button ? [button] : []));
  show();
  onRefresh(slider, show, () => key !== undefined && KF.has(key.clip, key.prop));
  const gesture = makeGesture();
  const move = (moved: number): void => {
    gesture.write(() => _runSet(set, moved, true));
    setSlider(slider, moved);
    showValue();
  };
  onDrag(slider, move, gesture.end);
  _edytowalnaWartosc(value, {
    ...range,
    get,
    zapisz(typed) {
      step(() => _runSet(set, typed, true));
      // Like the end of a drag, for whoever waits for it.
      slider.dispatchEvent(new Event('change'));
    },
    odswiez: show,
  });
  return slider;
}
