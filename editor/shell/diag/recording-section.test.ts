/*
 * Checks how the facts of a screen recording become rows, with the stress on the limits at which a
 * row appears or turns into a fault. Facts go in through `nowoNagranie` and `zapiszNagranie`,
 * which write `state._nagranie`, and `recordingSection` reads them from there. Nothing is mocked:
 * the expected texts are the real English ones, so a changed translation can break a test as well.
 */
import { expect, test } from 'vitest';
import type { RecordingReport } from '../../recording/capture/report';
import { recordingSection } from './recording-section';
import { nowoNagranie, zapiszNagranie } from './records';
import { state } from './state';

/**
 * Starts a new recording each time, so no facts leak from one call to the next. The rows are keyed
 * by label, which loses their order; the first test compares `wiersze` itself for that reason.
 */
const rowsOf = (report: RecordingReport): Record<string, string> => {
  nowoNagranie(report);
  return Object.fromEntries(recordingSection().wiersze);
};

test('a recording is told about as its facts come in, and forgets the one before', () => {
  state._nagranie = null;
  zapiszNagranie({ micPorcje: 4, micDlugosc: 5 });
  expect(Object.keys(Object.fromEntries(recordingSection().wiersze))).toContain('voiceover — chunks');
  // Replaces the facts instead of merging them, so the voiceover rows must be gone from the full
  // list below.
  nowoNagranie({ w: 1920, h: 1080, fps: 30, skalowanie: true, zrodloW: 2560, zrodloH: 1440 });
  zapiszNagranie({ dzwiekSystemu: false, bajty: 5 * 1024 * 1024 });
  expect(recordingSection().wiersze).toEqual([
    ['resolution and frame rate', '1920×1080 @ 30 fps  •  scaled from the 2560×1440 screen'],
    ['recording encoder', '—'],
    ['computer audio', 'no'],
    ['MediaRecorder chunks', '—'],
    ['recording size', '5.0 MB'],
    ['raw WebM length', '—'],
    ['length after conversion', '—'],
  ]);
});

test('a low bit rate is a fault only where the encoder could not keep up, not on a quiet screen', () => {
  // 490,000 bytes × 8 in 1 s are 3.92 Mbit/s, 49% of the 8 requested. The 500,000 further down
  // give exactly 50%, which is no longer low.
  const recorded = { bityZadane: 8_000_000, bajty: 490_000, dlugoscWebm: 1 };
  const rate = (more: RecordingReport): string | undefined => rowsOf({ ...recorded, ...more })['bit rate'];
  expect(rate({})).toMatch(
    /^3\.9 Mbit\/s out of the requested 8 Mbit\/s \(49%\) — repeats .* is normal here$/,
  );
  // Either sign alone is enough. In the second, 30 − 20 = 10 frames are lost, above the limit of
  // max(3, 30 / 10) = 3.
  for (const behind of [{ tikowSpoznionych: 1 }, { klatekPrawdziwych: 20, klatekOdebranych: 30 }])
    expect(rate(behind)).toMatch(/^✖ 3\.9 .* — the encoder could not/);
  expect(rate({ bajty: 500_000 })).toBe('4.0 Mbit/s out of the requested 8 Mbit/s (50%)');
  // A length of exactly 0.2 s still counts as too short to measure.
  expect(rate({ dlugoscWebm: 0.2 })).toBeUndefined();
});

test('frames that went missing are told apart by where they did', () => {
  const report: RecordingReport = {
    sprzetowy: true,
    fps: 60,
    dlugoscWebm: 10,
    klatekPrawdziwych: 400,
    klatekDuplikatow: 200,
    klatekOdebranych: 500,
    lukaMediana: 16.7,
    lukaMax: 80.2,
    kolejkaMax: 0,
    statyToru: { total: 600, delivered: 590, discarded: 10 },
    tikMax: 51.4,
    hint: 'motion',
  };
  // Over 10 s, 500 received frames make 50.0 per second. The buffer lost 590 − 500 = 90, above its
  // limit of 59, and the way to the encoder 500 − 400 = 100, above 50.
  expect(rowsOf(report)).toMatchObject({
    'frames captured per second': '50.0 out of 60 — the rest were filled in with repeats',
    'gap between captured frames': 'median 17 ms, longest 80 ms (at 60 fps the expected value is 17 ms)',
    'peak encoder queue': '0',
    'capture track (Chromium counters)': 'produced 600 (60.0/s), delivered 590, discarded by the source 10',
    '✖ frames lost in the stream buffer (the main thread was not reading)': '90',
    'main-thread stalls': 'longest timer gap 51 ms (expected 50), late ticks: 0',
    '✖ frames lost on the way': '100 (500 → 400)',
    'capture priority': 'Smooth motion (more frames)  (motion)',
    'real / filled-in frames': '400 / 200',
  });
  // Now 50 of 500 are lost, exactly a tenth, and the limit has to be exceeded: no row.
  const fine = rowsOf({ ...report, klatekPrawdziwych: 450, klatekOdebranych: 500, tikowSpoznionych: 2 });
  expect(Object.keys(fine).filter((label) => label.includes('lost on'))).toEqual([]);
  expect(fine['main-thread stalls']).toMatch(/^✖ /);
});

// A difference of exactly 0.5 s is tolerated. The 99 s of raw WebM show that the final length is
// preferred for the comparison.
test.each([
  [10.5, undefined],
  [10.51, '0.51 s'],
])('a voice of %f s beside a picture of 10 s', (micDlugosc, mismatch) => {
  const rows = rowsOf({ micDlugosc, dlugoscKoncowa: 10, dlugoscWebm: 99 });
  expect(rows['the picture is shorter than the voice by']).toBe(mismatch);
});
