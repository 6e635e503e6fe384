/*
 * Records narrations from the press of the button to the clip on the timeline, with a fake
 * microphone and a mocked host in place of the disk. Voice.toggle() starts and stops; the tests
 * then wait for tapeWrite calls or for clips, as the count-down and the saving take real time.
 * Before each test the project is new, with a film of 60 seconds and the playhead at 8, which is
 * why most narrations are expected to start at 8. The tests cover the ways a narration can end,
 * and where its file and its clip go.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { HostApi } from '../../../common/bridge';
import { plugIn, type Microphone } from '../../../tests/page/microphone';
import { byId } from '../../base/window/elements';
import notices from '../../base/window/notices.html?raw';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { Playback } from '../../playback/playback';
import { Preview } from '../../preview/preview';
import preview from '../../preview/view/preview.html?raw';
import { AudioEng } from '../../sound/audio-eng';
import timeline from '../../timeline/timeline.html?raw';
import narration from './narration.html?raw';
import { Voice } from './voice';

/**
 * vi.mock is moved above the imports, so the object it hands out has to be created just as early.
 */
const host = vi.hoisted(() => ({
  tapeBegin: vi.fn<HostApi['tapeBegin']>(),
  tapeWrite: vi.fn<HostApi['tapeWrite']>(),
  tapeEnd: vi.fn<HostApi['tapeEnd']>(),
  tapeDelete: vi.fn<HostApi['tapeDelete']>(),
  saveRecording: vi.fn<HostApi['saveRecording']>(),
  fileExists: async () => true,
}));
vi.mock('../../base/bridge', () => ({ zx: host }));

let microphone: Microphone;
const notice = (): string => byId('toast').textContent;
/**
 * Three pieces have been handed to the host, so the count-down is over and the tape is running.
 */
const isTaping = (): boolean => host.tapeWrite.mock.calls.length > 2;
const seconds = (n: number): Promise<void> => new Promise((next) => setTimeout(next, n * 1000));

beforeAll(() => {
  document.body.innerHTML = preview + timeline + narration + notices;
  microphone = plugIn();
  microphone.loudness = 0.3;
  S.newProject();
  Preview.init();
  Voice.init();
});

beforeEach(() => {
  vi.clearAllMocks();
  S.newProject();
  S.media = [];
  // A film of which nothing can be seen or heard.
  S.project.tracks[1].clips = [S.makeClip(null, 0, 60)];
  S.playhead = 8;
  byId('toast').textContent = '';
  // Clearing the mocks leaves their implementations in place. One test makes tapeWrite reject from
  // its fourth call on, and without the reset that would last into the tests after it.
  for (const request of [host.tapeWrite, host.tapeEnd, host.tapeDelete])
    request.mockReset().mockResolvedValue(true);
  host.tapeBegin.mockResolvedValue('/unfinished/lektor.webm');
  host.saveRecording.mockResolvedValue('/recordings/lektor.webm');
  // Each import lasts 2.5 seconds, which the notice shows as 0:02.
  vi.spyOn(Media, 'importPath').mockImplementation(async (path) => {
    const item = { id: 'voice', type: 'audio', name: '', path, duration: 2.5 } as MediaItem;
    S.media.push(item);
    return item;
  });
});

/**
 * Starts in the order of the tracks, not of time.
 */
const voices = () =>
  S.project.tracks.flatMap(({ type, clips }) => (type === 'audio' ? clips : [])).map(({ start }) => start);

test('the film plays in silence while a narration is recorded, which comes to where it was begun', async () => {
  Voice.toggle();
  await expect.poll(() => byId('countDown').hidden).toBe(false);
  // A look at another place during the count-down.
  Playback.seek(30);
  await expect.poll(isTaping).toBe(true);
  // The playhead was sent to 30 in the count-down; below 30 means that recording took it back to 8
  // before the film played.
  expect([Playback.playing, AudioEng.masterMuted, S.playhead < 30]).toEqual([true, true, true]);
  expect(byId('btnRecord').classList).toContain('on');
  Voice.toggle();
  // Checked without waiting: stopping gives back the sound and halts the film at once, while the
  // clip is still being made.
  expect([Playback.playing, AudioEng.masterMuted]).toEqual([false, false]);
  await expect.poll(notice).toBe('Voiceover recorded and inserted onto the timeline ✔ (0:02)');
  expect([voices(), S.media[0].name, microphone.open()]).toEqual([[8], 'Voiceover 1.webm', 0]);
  S.undo();
  expect(voices()).toEqual([]);
});

test('at the end of the film the voice is recorded alone, and numbered after those of earlier days', async () => {
  S.media = [{ id: 'old', name: 'Voiceover 2.webm' } as MediaItem];
  // The film ends at 60, so nothing is played and the narration follows no clock of the film.
  S.playhead = 60;
  Voice.toggle();
  await expect.poll(isTaping).toBe(true);
  expect([Playback.playing, S.playhead]).toEqual([false, 60]);
  Voice.toggle();
  await expect.poll(voices).toEqual([60]);
  expect(S.media[1].name).toBe('Voiceover 3.webm');
});

test('stopped in the count-down, or before the microphone is open, nothing is left of it', async () => {
  Voice.toggle();
  // This stop comes before the microphone has opened; the tape is made all the same and then
  // dropped. With the one stopped in the count-down, that makes two deletions.
  Voice.toggle();
  await expect.poll(() => Voice.busy).toBe(false);
  Voice.toggle();
  await expect.poll(() => byId('countDown').hidden).toBe(false);
  Voice.toggle();
  expect([byId('countDown').hidden, byId('voiceLevel').hidden, microphone.open()]).toEqual([true, true, 0]);
  // Longer than the 900 ms of one digit: the abandoned count-down wakes up, sees it is no longer
  // wanted and must not show its box again.
  await seconds(1);
  expect([notice(), byId('countDown').hidden, host.tapeDelete.mock.calls.length]).toEqual(['', true, 2]);
});

// The first two are noticed by following the film: it stands still before its end, or its clock
// was set anew. In the third the tape ends by itself, and finishing it stops the rest.
test.each([
  ['the film is paused', () => Playback.pause()],
  ['the playhead jumps', () => Playback.seek(20)],
  [
    'the microphone is pulled',
    () =>
      microphone.streams
        .at(-1)!
        .getTracks()
        .forEach((track) => track.stop()),
  ],
])('when %s, the narration ends there', async (_, act) => {
  Voice.toggle();
  await expect.poll(isTaping).toBe(true);
  act();
  await expect.poll(voices).toEqual([8]);
  expect([Voice.recording, AudioEng.masterMuted]).toEqual([false, false]);
});

test('during an export a narration waits for its end, and no other one begins', async () => {
  Voice.toggle();
  await expect.poll(isTaping).toBe(true);
  const exporting = vi.spyOn(S, 'isExporting').mockReturnValue(true);
  // The first press ends the running narration, the second asks for a new one and is refused. The
  // notice is read right away, before a later one can replace it.
  Voice.toggle();
  Voice.toggle();
  const said = notice();
  // The file is already imported, but its clip is placed only when the export is over.
  await expect.poll(() => S.media.length).toBe(1);
  expect(voices()).toEqual([]);
  exporting.mockRestore();
  expect(said).toMatch(/^Not during an export/);
  await expect.poll(voices).toEqual([8]);
});

test.each([
  ['The disk is full', 'The disk is full'],
  ['ffmpeg exited with code 1\nStream #0\nBroken pipe', 'ffmpeg exited with code 1 — Broken pipe'],
])('what was recorded until a failure is kept, and the user reads why it ended', async (fault, said) => {
  // Three pieces are written and the fourth fails. Nobody presses stop here; the fault alone ends
  // the narration. Of a message with several lines, the first and the last are shown.
  host.tapeWrite.mockResolvedValueOnce(true).mockResolvedValueOnce(true).mockResolvedValueOnce(true);
  host.tapeWrite.mockRejectedValue(new Error(fault));
  Voice.toggle();
  await expect.poll(voices).toEqual([8]);
  expect(notice()).toContain(`The recording was cut short: ${said}. What was recorded`);
});

test('where the project takes no file the program keeps it, and says so', async () => {
  // Only the first attempt fails. The second is made without a project path, and the host answers
  // with its own folder.
  host.saveRecording.mockRejectedValueOnce(new Error('Nothing can be written here'));
  S.projectPath = '/locked/Trip.ludra';
  Voice.toggle();
  await expect.poll(isTaping).toBe(true);
  Voice.toggle();
  await expect.poll(voices).toEqual([8]);
  expect(notice()).toBe(
    "Couldn't save the recording in the project's folder: Nothing can be written here. It is kept in /recordings",
  );
  expect(host.saveRecording.mock.calls.map(([{ projectPath }]) => projectPath)).toEqual([
    '/locked/Trip.ludra',
    null,
  ]);
  S.projectPath = null;
});

test('a recording takes no track that is locked, muted or taken there', async () => {
  // The first track is muted. On the second a clip lies from 9 to 13, in the way of a voice from 8
  // to 10.5. So a new track is added at the end, and its 8 is listed after the 9.
  const [first, second] = S.project.tracks.filter(({ type }) => type === 'audio');
  first.muted = true;
  second.clips = [S.makeClip(null, 9, 4)];
  Voice.toggle();
  await expect.poll(isTaping).toBe(true);
  Voice.toggle();
  await expect.poll(voices).toEqual([9, 8]);
  expect(S.project.tracks.at(-1)).toMatchObject({ name: 'Voiceover', type: 'audio' });
});
