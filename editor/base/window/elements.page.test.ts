import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { el, esc, setSlider, takeCommas } from './elements';

test('escaped texts stand in markup as they were written', () => {
  const text = `<img src=x onerror="alert('1')"> & "co"`;
  const element = el('p', 'note', `<b title="${esc(text)}">${esc(text)}</b>`);
  expect(element.textContent).toBe(text);
  expect(element.querySelector('b')!.title).toBe(text);
  expect(element.querySelector('img')).toBeNull();
});

test('the track of a slider is coloured between 0 and its thumb', () => {
  const coloured = (min: string, max: string, value: number): string[] => {
    const slider = Object.assign(el('input'), { type: 'range', min, max });
    setSlider(slider, value);
    return ['--from', '--to'].map((name) => slider.style.getPropertyValue(name));
  };
  expect(coloured('-180', '180', 0)).toEqual(['50%', '50%']);
  expect(coloured('-100', '100', -40)).toEqual(['30%', '50%']);
  // Without a 0 from the nearer end.
  expect(coloured('100', '400', 250)).toEqual(['0%', '50%']);
});

test('a number may be typed with a decimal comma, but what an input method composes is its own', async () => {
  takeCommas();
  const field = Object.assign(el('input'), { type: 'number' });
  document.body.append(field);
  await userEvent.type(field, '7,5');
  field.dispatchEvent(new InputEvent('beforeinput', { data: '7,5', bubbles: true }));
  expect(field.value).toBe('7.5');
  field.remove();
});
