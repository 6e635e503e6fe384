// Starts the editor page.
import './styles/editor.css';
import { installGuard } from '../desktop/page/guard';
import { runAll } from '../desktop/page/run-all';
import { openExternal } from './base/bridge';
import { shareLanguage } from './base/host-language';
import { I18N } from './i18n/i18n';
import { ColorPick } from './panels/colour-picker/colour-picker';
import { App } from './shell/app';
import { Theme } from './shell/frame/theme';

installGuard({ openExternal });
runAll('start', [I18N.init, shareLanguage, ColorPick.wire, Theme.init, App.init]);
