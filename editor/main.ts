// Starts the editor page.
import './styles/editor.css';
import { I18N } from './i18n/i18n';
import { App } from './shell/app';
import { Theme } from './shell/theme';

I18N.init();
Theme.init();
App.init();
