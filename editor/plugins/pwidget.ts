// Clips that show a widget of a plugin.
import { followers } from '../../editor/jobs/refresh/swap';
