// Ends what is being made for a project when another one takes its place.
import { zx } from '../base/bridge';
import { S } from '../model/s';

export function init(): void {
  let project = S.film();
  S.on('project', () => {
    // An undo raises the event too.
    if (S.film() === project) return;
    project = S.film();
    // Refreshed footage is a film of its own, and stays.
    for (const job of ['conversion', 'clip'] as const) zx.jobCancel(job).catch(() => {});
  });
}
