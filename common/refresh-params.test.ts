import { expect, test } from 'vitest';
import { REFRESH_DEFAULTS, refreshParams } from './refresh-params';

test.each([
  [{}, {}],
  [null, {}],
  [{ denoise: NaN, sharpen: null, denoiseMode: 'slow', scale: undefined, deinterlace: 1 }, {}],
  [
    { denoise: 12, sharpen: '0.456', scale: 900 },
    { denoise: 10, sharpen: 0.46 },
  ],
  [
    { denoise: -1, sharpen: 2, scale: 720 },
    { denoise: 0, sharpen: 1, scale: '720' },
  ],
  [
    { denoise: 2.6, denoiseMode: 'fine' },
    { denoise: 3, denoiseMode: 'fine' },
  ],
  [
    { scale: 'keep', deinterlace: 'off', other: 1 },
    { scale: 'keep', deinterlace: 'off' },
  ],
])('%j', (given, expected) => expect(refreshParams(given)).toEqual({ ...REFRESH_DEFAULTS, ...expected }));
