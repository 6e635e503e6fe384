import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ANSWER_LIMIT_MS, zabezpieczZamykanie } from './close-guard';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function guardedWindow() {
  let pressClose = () => {};
  const window = {
    onCloseRequest: (f: () => void) => void (pressClose = f),
    close: vi.fn(async () => {}),
  };
  const askEditor = vi.fn();
  const guard = zabezpieczZamykanie(window, askEditor);
  return {
    ...guard,
    pressClose: () => pressClose(),
    askEditor,
    closed: () => window.close.mock.calls.length > 0,
  };
}

const HOUR = 3_600_000;

test.each([
  { answers: ['close'], closes: true },
  { answers: ['cancel'], closes: false },
  { answers: ['nonsense'], closes: false },
  { answers: ['asking'], closes: false },
  { answers: ['asking', 'close'], closes: true },
  { answers: ['asking', 'cancel'], closes: false },
  { answers: ['cancel', 'close'], closes: false },
])('answers $answers: closes $closes', ({ answers, closes }) => {
  const window = guardedWindow();
  window.pressClose();
  expect(window.askEditor).toHaveBeenCalledOnce();
  for (const status of answers) {
    window.answer(status);
    if (status === 'asking') vi.advanceTimersByTime(HOUR);
  }
  vi.advanceTimersByTime(HOUR);
  expect(window.closed()).toBe(closes);
});

test('a silent editor is closed after its time, counted from the first try', () => {
  const window = guardedWindow();
  window.pressClose();
  vi.advanceTimersByTime(ANSWER_LIMIT_MS - 1);
  window.pressClose();
  expect(window.closed()).toBe(false);
  vi.advanceTimersByTime(1);
  expect(window.closed()).toBe(true);
});

test('an editor that hangs while asking can still be closed by a second try', () => {
  const window = guardedWindow();
  window.pressClose();
  window.answer('asking');
  window.pressClose();
  vi.advanceTimersByTime(ANSWER_LIMIT_MS);
  expect(window.closed()).toBe(true);
});

test('an answer that nobody asked for closes nothing, and a cancelled close can be tried again', () => {
  const window = guardedWindow();
  window.answer('close');
  expect(window.closed()).toBe(false);
  window.pressClose();
  window.answer('cancel');
  window.pressClose();
  window.answer('close');
  expect(window.closed()).toBe(true);
});
