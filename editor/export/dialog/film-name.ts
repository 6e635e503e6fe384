// The name of the film's file, which must suit every system and never be that of a file of the project.
import { FORBIDDEN, samePath, shortened } from '../../../common/file-names';
import { field } from '../../base/window/elements';
import { fileName } from '../../base/values/paths';
import { projectName } from '../../model/project-paths';
import { S } from '../../model/s';
import { state } from '../state';

/** What the field holds before anything was typed or suggested. */
const DEFAULT_NAME = 'film-tavelo';

/** Names of devices in Windows. */
const _RESERVED = /^(con|prn|aux|nul|(com|lpt)[1-9])$/i;

const NAME_LENGTH = 80;

/** Without ending; "" when nothing usable is left. */
export function safeName(text: unknown): string {
  const name = String(text ?? '')
    // oxlint-disable-next-line no-control-regex
    .replace(/[\u0000-\u001f\u007f]/g, '')
    .replaceAll(FORBIDDEN, '-')
    .replace(/\s+/g, ' ')
    .replace(/^[\s.]+|[\s.]+$/g, '');
  return shortened(_RESERVED.test(name) ? `${name}-film` : name, NAME_LENGTH).trim();
}

interface Collision {
  rodzaj: 'media' | 'projekt';
  nazwa: string;
}

/** The file of the project that a film of this path would replace. */
export function _outCollision(outPath: string): Collision | null {
  const media = S.media.find(({ path, playPath }) => samePath(path, outPath) || samePath(playPath, outPath));
  if (media) return { rodzaj: 'media', nazwa: media.name || fileName(media.path) };
  if (samePath(S.projectPath, outPath)) return { rodzaj: 'projekt', nazwa: fileName(S.projectPath!) };
  return null;
}

/** Names the film after its project, unless the user has typed a name. */
export function _suggestName(): void {
  if (!S.projectPath) return;
  const name = safeName(projectName(S.projectPath));
  const shown = field('expName').value.trim();
  if (!name || (shown && shown !== state._nameSuggested && shown !== DEFAULT_NAME)) return;
  field('expName').value = name;
  state._nameSuggested = name;
}
