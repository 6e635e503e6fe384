import { execFileSync } from 'node:child_process';
import { mkdtempSync, readdirSync, readFileSync, rmSync, statSync, utimesSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { frameNumbers, makeFilm, numbered, PICTURE, SOUND } from '../../tests/films/make-film';
import { temporaryName } from '../../desktop/safe-write';
import type { RecordingPart } from '../../common/bridge';
import * as space from '../files/free-space';
import { saveRecording } from '../projects/save-recording';
import { probeMedia } from '../sources/probe';
import { state } from '../state';
import { recAddSound } from './add-sound';
import { endRecordings, rescueRecordings } from './rescue';
import { recCancel, recData, recFinish, recStart } from './screen-film';
import { streamArgs } from './stream-args';
import { tapeBegin, tapeDelete, tapeEnd, tapeWrite } from './tapes';
import { unfinishedFolder } from './unfinished';

vi.mock(import('../files/free-space'), async (original) => {
  const real = await original();
  return { ...real, wolneMiejsce: vi.fn(real.wolneMiejsce) };
});

let folder = '';
const unfinished = (): string[] => readdirSync(unfinishedFolder());
const stored = (): string[] =>
  readdirSync(join(folder, 'recordings')).filter((name) => name !== 'unfinished');

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'tavelo-recording-'));
  Object.assign(state, { dataFolder: folder, TEMP_DIR: join(folder, 'temp'), currentLang: 'en' });
});
afterEach(async () => {
  await recCancel();
  rmSync(folder, { recursive: true });
});

/** One second of an H.264 stream, as a graphics card gives it. */
const stream = (pictures: string): Buffer =>
  readFileSync(makeFilm(join(folder, 'screen.h264'), `${pictures} -c:v libx264 -bf 0 -pix_fmt yuv420p`));

const startFilm = async (pictures = numbered(30, 1), soundTape = ''): Promise<void> => {
  await recStart({ fps: 30, audioPath: '', soundTape });
  const bytes = stream(pictures);
  for (let at = 0; at < bytes.length; at += 500) await recData(bytes.subarray(at, at + 500));
};

async function recordSound(part: RecordingPart): Promise<string> {
  const tape = await tapeBegin(part);
  await tapeWrite(tape, readFileSync(makeFilm(join(folder, 'sound.webm'), `${SOUND} -c:a libopus`)));
  return tape;
}

test('the stream is copied at whole frames a second', () => {
  const rateOf = (fps: number) => streamArgs({ fps, audioPath: '' }, 'out.mp4').join(' ');
  expect(rateOf(29.97)).toBe('-y -fflags +genpts -f h264 -r 30 -i - -c:v copy -movflags +faststart out.mp4');
  expect([rateOf(0.4), rateOf(0)]).toEqual([
    expect.stringContaining('-r 1 '),
    expect.stringContaining('-r 30 '),
  ]);
  expect(streamArgs({ fps: 60, audioPath: 'sound.wav' }, 'out.mp4').join(' ')).toBe(
    '-y -fflags +genpts -f h264 -r 60 -i - -i sound.wav -c:v copy -c:a aac_mf -b:a 192k -movflags +faststart out.mp4',
  );
});

test('a recorded stream becomes a film with every frame, and gets the sound that was recorded beside it', async () => {
  expect(await recFinish()).toBe('');
  await startFilm();
  await expect(recStart({ fps: 30, audioPath: '/none.wav' })).rejects.toThrow('Export already in progress');
  const silent = await recFinish();
  expect(frameNumbers(silent)).toEqual(Array.from({ length: 30 }, (_, n) => n));

  expect(await recAddSound({ videoPath: silent, audioPath: '' })).toBe(silent);
  const sound = makeFilm(join(folder, 'sound.webm'), `${SOUND} -c:a libopus`);
  const film = await recAddSound({ videoPath: silent, audioPath: sound });
  expect(await probeMedia(film)).toMatchObject({ nbFrames: 30, hasAudio: true, audioCodec: 'aac' });
  expect(unfinished()).toHaveLength(1);

  const path = await saveRecording({
    srcPath: film,
    ext: '.mp4',
    base: 'nagranie-ekranu',
    projectPath: null,
  });
  expect([unfinished(), stored()]).toEqual([[], [expect.stringMatching(/^nagranie-ekranu-\d+-\d+\.mp4$/)]]);
  expect(await probeMedia(path)).toMatchObject({ nbFrames: 30 });
});

test('a cancelled recording leaves nothing, and one without pictures fails', async () => {
  await startFilm();
  await recCancel();
  expect(unfinished()).toEqual([]);
  await recStart({ fps: 30, audioPath: '', soundTape: await recordSound('dzwiek-komputera') });
  await expect(recFinish()).rejects.toThrow('ffmpeg exited with code');
  expect(unfinished()).toEqual([]);
});

test('pictures that can’t become a film yet keep their sound', async () => {
  const soundTape = await recordSound('dzwiek-komputera');
  await recStart({ fps: 30, audioPath: '', soundTape });
  const film = soundTape.replace('dzwiek-komputera', 'nagranie-ekranu').replace('.webm', '-30.mp4');
  writeFileSync(film, Buffer.alloc(9000));
  await expect(recFinish()).rejects.toThrow(/ffmpeg exited with code[^]*what was recorded is kept/);
  expect(unfinished()).toHaveLength(2);
});

test('on a nearly full disk nothing more is taken, and what was recorded is whole', async () => {
  await startFilm();
  const tape = await tapeBegin('lektor');
  await tapeWrite(tape, new Uint8Array(3));
  vi.mocked(space.wolneMiejsce).mockResolvedValue({ dir: '', root: '', free: 50_000_000, total: 0 });
  for (const more of [
    () => recData(new Uint8Array(3)),
    () => tapeWrite(tape, new Uint8Array(3)),
    () => tapeBegin('lektor'),
    () => recStart({ fps: 30, audioPath: '' }),
  ])
    await expect(more()).rejects.toThrow('The disk is full');
  vi.mocked(space.wolneMiejsce).mockReset();
  expect(frameNumbers(await recFinish())).toHaveLength(30);
  await tapeEnd(tape);
  expect(readFileSync(tape)).toHaveLength(3);
});

test('what was being recorded when the page crashed is stored: the film with its sound, the voice by itself', async () => {
  await startFilm(numbered(30, 1), await recordSound('dzwiek-komputera'));
  await recordSound('lektor-ekran');
  await tapeBegin('lektor');
  // Film and sound were being joined.
  writeFileSync(temporaryName(unfinishedFolder(), '.mp4'), Buffer.alloc(9000));
  endRecordings();
  const [film, voice, ...others] = await rescueRecordings();
  expect(await probeMedia(film)).toMatchObject({ nbFrames: 30, hasAudio: true });
  expect(await probeMedia(voice)).toMatchObject({ hasVideo: false, hasAudio: true });
  expect([others, unfinished(), await rescueRecordings()]).toEqual([[], [], []]);
});

test('a rescued film gets no other recording’s sound', async () => {
  await recordSound('dzwiek-komputera');
  await startFilm();
  endRecordings();
  const [film, sound] = await rescueRecordings();
  expect(await probeMedia(film)).toMatchObject({ hasAudio: false });
  expect(await probeMedia(sound)).toMatchObject({ hasAudio: true });
});

test('a film whose encoder was killed is made whole again', async () => {
  await startFilm(PICTURE);
  const film = await recFinish();
  // The list of the pictures, which is written last, stands before them; the last picture is cut.
  const bytes = readFileSync(film);
  writeFileSync(film, bytes.subarray(bytes.indexOf('mdat') - 4, -20));
  utimesSync(film, 0, 0);
  endRecordings();
  const [mended] = await rescueRecordings();
  expect(frameNumbers(mended)).toHaveLength(29);
  expect(unfinished()).toEqual([]);
});

test('when the encoder is killed in the middle, what was recorded until then is a film at once', async () => {
  await recStart({ fps: 30, audioPath: '' });
  // It reads some megabytes before it writes anything.
  await recData(stream('-f lavfi -i color=gray:s=640x360:r=30:d=2,noise=alls=99:allf=t'));
  const [begun] = unfinished();
  await expect.poll(() => statSync(join(unfinishedFolder(), begun)).size).toBeGreaterThan(99_000);
  execFileSync('pkill', ['-KILL', '-P', String(process.pid), '-f', begun]);
  await expect.poll(() => recData(new Uint8Array(3)).catch(String)).toContain('SIGKILL');
  expect(frameNumbers(await recFinish()).length).toBeGreaterThan(3);
  expect(unfinished()).toHaveLength(1);
});

test('only parts of recordings are begun and deleted', async () => {
  await expect(tapeBegin('../../film' as 'lektor')).rejects.toThrow('nieznana część');
  const film = makeFilm(join(folder, 'film.mp4'), numbered(30, 1));
  await tapeDelete(film);
  expect(readFileSync(film).length).toBeGreaterThan(0);
});
