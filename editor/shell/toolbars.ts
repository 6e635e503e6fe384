// The buttons above the timeline and below the preview.
import { byId } from '../base/elements';
import { wireMenu } from '../base/menus';
import { U } from '../base/u';
