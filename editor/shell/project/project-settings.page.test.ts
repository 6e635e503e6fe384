import { expect, test } from 'vitest';
import { S } from '../../model/s';
import { openSettings, wireProjectSettings } from './project-settings';
import layout from './settings-dialog.html?raw';

test('a project from elsewhere keeps a ratio and frame rate that the lists do not offer', () => {
  document.body.innerHTML = layout;
  S.newProject();
  Object.assign(S.project, { ratio: '21:9', fps: 23.976 });
  wireProjectSettings();
  openSettings();
  document.getElementById('setApply')!.click();
  expect(S.project).toMatchObject({ ratio: '21:9', fps: 23.976 });
});
