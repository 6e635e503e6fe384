import { expect, test } from 'vitest';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { _suggestProjectRes } from './project-size';

test('a key that meets the question while the user works leaves the project as it is', async () => {
  S.newProject();
  S.project.res = 1080;
  const answer = async (press: (buttons: HTMLButtonElement[]) => void): Promise<number> => {
    const asked = _suggestProjectRes({ width: 1280, height: 720 } as MediaItem);
    press([...document.querySelectorAll<HTMLButtonElement>('dialog button')]);
    await asked;
    return S.projectRes();
  };
  expect(await answer(() => (document.activeElement as HTMLElement).click())).toBe(1080);
  expect(await answer((buttons) => buttons.at(-1)!.click())).toBe(720);
});
