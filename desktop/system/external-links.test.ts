import { expect, test } from 'vitest';
import { allowedLinks, mayOpen } from './external-links';

const allowed = allowedLinks({
  site: 'cut.example',
  videoSite: 'videos.example/@me',
  donationSite: 'tip.example',
});

test.each([
  ['https://cut.example', true],
  ['HTTPS://WWW.Cut.Example/help?topic=1', true],
  ['https://www.videos.example/channel', true],
  ['https://tip.example/us', true],
  ['mailto:help@cut.example', true],
  ['https://www.tip.example/', false],
  ['http://cut.example/', false],
  ['https://cut.example.evil.example/', false],
  ['https://cut.example@evil.example/', false],
  ['https://cutxexample/', false],
  ['see https://cut.example/', false],
  ['mailto:help@cut.example?subject=x', false],
  ['mailto:thief@evil.example,help@cut.example', false],
  ['file:///etc/passwd', false],
  ['', false],
])('%s may be opened: %s', (url, may) => {
  expect(mayOpen(url, allowed)).toBe(may);
});

test('a build without domains opens nothing', () => {
  const none = allowedLinks({});
  expect(['https://', 'https://undefined/', 'mailto:a@undefined'].some((url) => mayOpen(url, none))).toBe(
    false,
  );
});
