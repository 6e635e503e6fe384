// What many parts of the editor window call and tests replace.
import { copyText } from './clipboard';
import { toFileURL } from './values/paths';
import { progress } from './window/progress';
import { ask, confirm } from './window/dialogs/questions';
import { seekTo } from './players/seek';
import { toast } from './window/toast';

export const U = { toast, confirm, ask, copyText, progress, seekTo, toFileURL };
