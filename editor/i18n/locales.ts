// The dictionaries: every text of the window by its key, one table for each language.
import type { Lang } from '../../common/bridge';
import { chartsTexts } from './texts/charts';
import { diagnosticsTexts } from './texts/diagnostics';
import { effectsTexts } from './texts/effects';
import { exportTexts } from './texts/export';
import { imageTexts } from './texts/image';
import { jobsTexts } from './texts/jobs';
import { keyframesTexts } from './texts/keyframes';
import { mediaTexts } from './texts/media';
import { pluginsTexts } from './texts/plugins';
import { previewTexts } from './texts/preview';
import { propertiesTexts } from './texts/properties';
import { recipesTexts } from './texts/recipes';
import { recordingTexts } from './texts/recording';
import { shellTexts } from './texts/shell';
import { soundTexts } from './texts/sound';
import { stickersTexts } from './texts/stickers';
import { textTexts } from './texts/text';
import { thumbnailTexts } from './texts/thumbnail';
import { timelineTexts } from './texts/timeline';
import { transitionsTexts } from './texts/transitions';
import { unshownTexts } from './texts/unshown';
import { whatsnewTexts } from './texts/whatsnew';
import { widgetsTexts } from './texts/widgets';
import type { Entry } from './texts/entry';

const texts = {
  ...chartsTexts,
  ...diagnosticsTexts,
  ...effectsTexts,
  ...exportTexts,
  ...imageTexts,
  ...jobsTexts,
  ...keyframesTexts,
  ...mediaTexts,
  ...pluginsTexts,
  ...previewTexts,
  ...propertiesTexts,
  ...recipesTexts,
  ...recordingTexts,
  ...shellTexts,
  ...soundTexts,
  ...stickersTexts,
  ...textTexts,
  ...thumbnailTexts,
  ...timelineTexts,
  ...transitionsTexts,
  ...unshownTexts,
  ...whatsnewTexts,
  ...widgetsTexts,
};

export type TextKey = keyof typeof texts;

/** In the order in which an entry lists them. */
export const LANGUAGES: readonly Lang[] = ['pl', 'en', 'es'];

export const ZX_LOCALES: Record<Lang, Partial<Record<TextKey, string>>> = { pl: {}, en: {}, es: {} };

for (const [key, entry] of Object.entries<Entry>(texts))
  for (const [column, lang] of LANGUAGES.entries()) ZX_LOCALES[lang][key as TextKey] = entry[column];
