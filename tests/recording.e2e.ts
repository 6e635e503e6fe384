/*
 * Records a drawn screen together with a microphone and checks the files and clips that come out.
 * The browser's capture functions are replaced inside the page, so no real screen, sound card or
 * graphics encoder is needed. The test runs twice, once with an encoder that claims to be
 * supported and once with one that doesn't. It waits for growing files instead of fixed times,
 * enlarges the screen halfway, then stops and inspects the finished film and narration.
 */
import { readdir, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { afterEach, expect, test } from 'vitest';
import { probeMedia } from '../host/sources/probe';
import { notice, openEditor, type OpenEditor } from './editor';
import { frameNumbers, makeFilm } from './films/make-film';

let editor: OpenEditor;

// `editor` is still unset when the very first start fails.
afterEach(() => editor?.close());

/** A screen on which a ball moves, and a computer that hums; the hardware's part is played by the software encoder. */
function shareScreen(isHardware: boolean): void {
  // Playwright sends this function to the page as text, so it can use only its argument and the
  // browser's globals.
  const screen = document.createElement('canvas');
  // A window whose size no H.264 film can have.
  Object.assign(screen, { width: 641, height: 361 });
  const picture = screen.getContext('2d')!;
  let x = 0;
  setInterval(() => {
    x = (x + 9) % screen.width;
    picture.fillStyle = `hsl(${x} 70% 50%)`;
    picture.fillRect(0, 0, screen.width, screen.height);
    picture.fillStyle = 'white';
    picture.fillRect(x, 100, 60, 60);
  }, 30);
  // Setting a canvas's size changes the captured picture too; the test sends this event in the
  // middle of the recording.
  addEventListener('enlarge', () => Object.assign(screen, { width: 800, height: 600 }));
  const hum = (frequency: number): MediaStream => {
    const context = new AudioContext();
    const sound = context.createMediaStreamDestination();
    const tone = new OscillatorNode(context, { frequency });
    tone.connect(sound);
    tone.start();
    return sound.stream;
  };
  const devices = navigator.mediaDevices;
  devices.getUserMedia = async () => hum(300);
  // The browser's care for voices silences everything else.
  devices.getDisplayMedia = async (options) => {
    // The screen's sound comes along only if gain control was switched off in the request.
    // Otherwise the film would have no audio track, and the check for `aac` would fail.
    const isHeard = (options!.audio as MediaTrackConstraints).autoGainControl === false;
    const [track] = screen.captureStream().getTracks();
    // What the browser says of every window before it has seen its first picture.
    track.getSettings = () => ({ width: 1920, height: 1080 });
    return new MediaStream([track, ...(isHeard ? hum(100).getTracks() : [])]);
  };

  const { isConfigSupported } = VideoEncoder;
  const { configure } = VideoEncoder.prototype;
  const inSoftware = (config: VideoEncoderConfig): VideoEncoderConfig => ({
    ...config,
    hardwareAcceleration: 'prefer-software',
  });
  // The answer for the second case is always no, which forces the program onto its other way of
  // recording. In the first case the real check runs with the software encoder's settings.
  VideoEncoder.isConfigSupported = async (config) =>
    isHardware ? isConfigSupported.call(VideoEncoder, inSoftware(config)) : { supported: false, config };
  // The encoder must be started with the same change as the check, or it could ask for hardware
  // that isn't there.
  VideoEncoder.prototype.configure = function start(config) {
    configure.call(this, inSoftware(config));
  };
}

/** Bytes of the shortest tape that grows there. */
async function leastRecorded(folder: string): Promise<number> {
  // The folder may not exist yet at the first polls.
  const names = await readdir(join(folder, 'unfinished')).catch(() => []);
  const tapes = names.filter((name) => name.endsWith('.webm'));
  const sizes = await Promise.all(
    tapes.map(async (name) => (await stat(join(folder, 'unfinished', name))).size),
  );
  // Film and narration each have a tape. With fewer than two the answer is 0, so polling goes on
  // until both grow.
  return sizes.length > 1 ? Math.min(...sizes) : 0;
}

test.each([
  ['the graphics hardware', true],
  ['the browser', false],
])('%s records the screen, and film and narration lie on the timeline', async (_, isHardware) => {
  editor = await openEditor();
  const { page, host } = editor;
  const folder = join(host.dataFolder, 'recordings');
  await page.evaluate(shareScreen, isHardware);
  await page.click('#btnScreenRec');
  await page.check('#screenRecMic');
  await page.click('#screenRecStart');
  await page.waitForSelector('#btnScreenRec.on');
  await expect.poll(() => leastRecorded(folder)).toBeGreaterThan(40_000);
  await page.evaluate(() => dispatchEvent(new Event('enlarge')));
  // Another 40 000 bytes on both tapes make sure that the larger window is recorded as well.
  await expect.poll(() => leastRecorded(folder)).toBeGreaterThan(80_000);
  await page.keyboard.press('Shift+R');
  await notice(page, 'Voice-over inserted on its own audio track');
  expect(await page.locator('.clip-label').allTextContents()).toEqual([
    expect.stringContaining('Screen 1.mp4'),
    expect.stringContaining('Voice-over (screen) 1.webm'),
  ]);

  // The narration is expected first and the film second; besides them only the emptied work folder
  // may remain.
  const [voice, film, ...others] = await readdir(folder);
  expect(others).toEqual(['unfinished']);
  expect(await readdir(join(folder, 'unfinished'))).toEqual([]);
  expect(await probeMedia(join(folder, voice))).toMatchObject({ hasVideo: false, hasAudio: true });
  const { duration, ...info } = (await probeMedia(join(folder, film)))!;
  // The odd 641 by 361 is cut to even sides.
  expect(info).toMatchObject({ width: 640, height: 360, fps: 30, codec: 'h264', audioCodec: 'aac' });
  expect(duration).toBeGreaterThan(1);
  // The enlarged window is higher: it leaves the picture's sides free.
  const side = `-sseof -0.2 -i ${join(folder, film)} -an -vf crop=60:360:0:0 -c:v ffv1`;
  // At a height of 360 the 800 by 600 window is 480 wide, which leaves 80 pixels at each side of
  // 640. The 60 columns taken from the last 0.2 s lie inside that strip and must be dark.
  expect(Math.max(...frameNumbers(makeFilm(join(editor.folder, 'side.mkv'), side)))).toBeLessThan(9);
});
