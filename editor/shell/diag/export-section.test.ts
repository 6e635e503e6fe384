import { expect, test } from 'vitest';
import type { FailedExport, FinishedExport, SoundRecord } from '../../export/report';
import { exportSection } from './export-section';
import { _opisDzwiek } from './export-values';
import { zapiszEksport } from './records';

const sound: SoundRecord = { blad: null, klipow: 3, wMiksie: 2, pominiete: [], sekund: 61.5, szczytDb: -3 };
const common = {
  format: 'H.264',
  sprzetowy: false,
  szybki: true,
  w: 1920,
  h: 1080,
  fps: 30,
  klatek: 100,
  sekund: 12,
  plik: '/films/Trip.mp4',
  seq: null,
  wolne: [],
};

const finished: FinishedExport = {
  ...common,
  tor: 'sw',
  faststart: false,
  dzwiek: sound,
  jakosc: 'high',
  bitrate: 8_400_000,
  sekPrzygotowania: 1.04,
  sekPetli: 10,
  sekFinalizacji: 0.9,
  kopie: 2,
  przygotowanie: 2000,
  render: 4000,
  transport: 3000,
  wysylka: 500,
  koder: 0,
  klatkaVf: 25,
  zrodla: [
    { nazwa: 'a.mp4', plik: '/a.mp4', fps: 30000 / 1001, kopia: false },
    { nazwa: 'b.mp4', plik: '/b.mp4', fps: 25, kopia: true, fragmentow: 3, sekundKopii: 7.5 },
    { nazwa: 'c.mp4', plik: '', fps: 0, kopia: true },
  ],
  seq: {
    zrodel: 2,
    klatek: 120,
    pominietych: 9,
    pustych: 1,
    awarie: 1,
    powody: ['no frame'],
    sprzetowo: false,
    wideo: 1,
  },
  wolne: [
    {
      f: 31,
      ms: 1240,
      czas: 61,
      przygotowanie: 1200,
      render: 30,
      koder: 0,
      klatkaVf: 0,
      klipy: ['x'],
      zdarzenia: ['opened', 'sought'],
    },
  ],
};

test('a finished export tells how the film was made and where the time went', () => {
  zapiszEksport(finished);
  expect(exportSection().wiersze).toEqual([
    ['format', 'H.264 • compatibility mode • 8.4 Mbit/s • quality: High — smaller file'],
    ['resolution', '1920×1080 @ 30 fps • fast mode'],
    ['frames', '100'],
    ['audio', '2 of 3 clips in the mix, 61.5 s'],
    [
      'export time',
      '12 s  =  preparation 1.0 s + frame loop 10.0 s + finalisation 0.9 s (no faststart — large file)',
    ],
    ['per frame', '100.0 ms'],
    ['seeking sources', '20.0 ms'],
    ['composing the picture', '40.0 ms'],
    ['JPEG compression', '30.0 ms'],
    ['handing over to ffmpeg', '5.0 ms'],
    ['wrapping the picture in a VideoFrame', '0.3 ms'],
    ['encoder', '0.0 ms'],
    [
      'video sources',
      'a.mp4 — 29.97 fps, no copy (straight from file) (/a.mp4)\n' +
        'b.mp4 — 25 fps, from a working copy — only the needed parts (3, 7.5 s in total) (/b.mp4)\n' +
        'c.mp4 — ? fps, via working copy',
    ],
    [
      'sequential decoder',
      'sources: 2 • decoded frames: 120 (run-up: 9) • software • empty samples skipped: 1 • ' +
        'clips switched to the <video> player: 1 (no frame)',
    ],
    [
      'slowest frames',
      '#31 (1:01): 1.2 s — preparation 1200 ms, compositing 30 ms, encoder 10 ms • opened; sought',
    ],
    ['output file', '/films/Trip.mp4'],
  ]);
});

test('a failed export tells why and where, with what is known by then', () => {
  const failed: FailedExport = { ...common, blad: 'disk full', klatka: 7, tor: null, zrodla: [] };
  zapiszEksport(failed);
  expect(exportSection().wiersze).toEqual([
    ['aborted', '✖ at frame 7 of 100: disk full'],
    ['format', 'H.264 • compatibility mode'],
    ['resolution', '1920×1080 @ 30 fps • fast mode'],
    ['export time', '12 s'],
    ['video sources', '—'],
    ['sequential decoder', 'not used'],
    ['slowest frames', 'no frame took longer than 0.3 s'],
    ['output file', '/films/Trip.mp4'],
  ]);
});

test.each<[string, Partial<SoundRecord>]>([
  ['✖ NONE — the mix was not created: no memory', { blad: 'no memory', klipow: 0 }],
  ['no clips with sound in the exported range', { klipow: 0, wMiksie: 0 }],
  [
    '✖ 0 of 3 clips in the mix, 61.5 s • skipped 1: a.mp3 (gone)',
    { wMiksie: 0, pominiete: [{ nazwa: 'a.mp3', powod: 'gone' }] },
  ],
  [
    '2 of 3 clips in the mix, 61.5 s • limiter: peak 2.1 dBFS, up to 3.1 dB reduction for 0.4 s',
    { szczytDb: 2.1, ogranicznikDb: 3.1, ogranicznikS: 0.4 },
  ],
])('sound: %s', (expected, facts) => {
  expect(_opisDzwiek({ ...sound, ...facts })).toBe(expected);
});
