import { execFileSync } from 'node:child_process';
import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { toolPath } from '../desktop/find-program';
import type { LocalServer } from '../desktop/types';
import { makeFilm, SOUND } from '../tests/make-film';
import { probeMedia } from './probe';
import { stabilise } from './stabilise';
import { state } from './state';

const folder = mkdtempSync(join(tmpdir(), "tavelo-stab-it's: a\\b,[c];"));
state.TEMP_DIR = folder;
const push = vi.fn<LocalServer['push']>();
state.server = { push } as Partial<LocalServer> as LocalServer;
afterAll(() => rmSync(folder, { recursive: true }));

const SHAKE = "crop=320:180:'40+9*sin(n*1.9)':'30+7*cos(n*2.3)'";
const shaken = makeFilm(
  join(folder, 'shaken.mkv'),
  `-f lavfi -i testsrc2=s=400x240:r=30,select=eq(n\\,0),loop=-1:1,setpts=N/30/TB,${SHAKE} -f lavfi -i sine -t 3 -pix_fmt yuv420p -c:v ffv1`,
);

function unrest(film: string): number {
  const args = ['-v', 'error', '-i', film, '-vf', 'tblend=all_mode=difference,scale=1:1:flags=area,format=gray'];
  const light = execFileSync(toolPath('ffmpeg')!, [...args, '-f', 'rawvideo', '-']);
  return light.reduce((a, b) => a + b, 0) / light.length;
}

test('x', async () => {
  console.log('source', unrest(shaken));
  for (const strength of ['light', 'std', 'strong'] as const) {
    const out = await stabilise({ filePath: shaken, start: 0.5, duration: 2, strength, hasAudio: true, smooth: 0 });
    console.log(strength, unrest(out), await probeMedia(out));
    execFileSync('ffmpeg', ['-v', 'error', '-y', '-i', out, '-vf', 'tile=6x3', '-frames:v', '1', `/tmp/jstab/${strength}.png`]);
  }
  console.log(push.mock.calls.map(([, p]) => (p as any).pct).join(' '), readdirSync(folder));
}, 60000);
