// What the media panel remembers between redraws.
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';

export const state = {
  /** The sound being listened to, and its item in the library. */
  _audEl: null as HTMLAudioElement | null,
  _audId: null as string | null,

  /** What the large preview shows. */
  _viewEl: null as HTMLImageElement | HTMLVideoElement | null,
  _viewId: null as string | null,

  /** Set by the plugins: takes the package files that are dropped onto the window. */
  // not built yet: the plugins
  installFromPath: async (path: string): Promise<unknown> =>
    U.toast(I18N.t('media.unsupportedFormat', { name: U.fileName(path) }), true),
};
