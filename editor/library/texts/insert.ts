// Puts titles on the timeline: at the playhead, or where they were dropped.
import { U } from '../../base/u';
import { openTab } from '../../base/window/open-tab';
import { Canvas } from '../../canvas/canvas';
import { I18N } from '../../i18n/i18n';
import { noAnimation } from '../../model/clips/clips';
import { S } from '../../model/s';
import type { Clip, TextData } from '../../model/types';
import { Playback } from '../../playback/playback';
import { fittingScale } from '../../text/presets/fit';
import { TextClips } from '../../text/text-clips';
import type { CustomTextStyle, TextPreset } from '../../text/types';
import { insertClips } from '../new-clips';
import { here } from '../sounds/sfx-insert';

/** The scale at which the texts fit into the frame together. */
const _fittingScale = (texts: TextData[]): number => fittingScale(texts, S.canvasSize().w);

const clipOf = (text: TextData, scale: number): Partial<Clip> => ({
  type: 'text',
  text,
  transform: { ...S.makeClip(null, 0, 0).transform, scale },
});

/** Only what the preset names. */
export const _applyClipAnims = ({ animIn, animOut }: Partial<TextPreset>): Partial<Clip> => ({
  ...(animIn && { animIn: { ...noAnimation(), ...animIn } }),
  ...(animOut && { animOut: { ...noAnimation(), ...animOut } }),
});

/** Without a word to the user. */
export function insertText(preset: Partial<TextPreset>, spot = here(), entry?: CustomTextStyle): Clip {
  const text = entry ? TextClips._customText(entry) : TextClips.makeTextData(preset);
  const element = { ...clipOf(text, _fittingScale([text])), ...(!entry && _applyClipAnims(preset)) };
  return insertClips([element], spot)[0];
}

/** The first key that is pressed replaces the words. While the film plays, a field would have no place to stand. */
export function typeNew(clips: Clip[]): void {
  if (!Playback.playing) Canvas.typeInto(clips[0], { pair: clips });
}

/** With an own style the text has that look, and the preset counts no more. */
export function addToTimeline(preset: TextPreset, entry?: CustomTextStyle, spot = here()): void {
  if (preset.parts) {
    _addPair(preset, spot);
    return;
  }
  typeNew([insertText(preset, spot, entry)]);
  U.toast(I18N.t('textClips.added'));
}

/** The two aren't grouped: a change of one would change the other. */
function _addPair(pair: TextPreset, spot = here()): void {
  const texts = [TextClips._pairPart(pair, 0), TextClips._pairPart(pair, 1)] as const;
  const scale = _fittingScale([...texts]);
  const { yT, yS } = TextClips._pairLayout(...texts, S.canvasSize().h);
  texts[0].y ||= yT * scale;
  texts[1].y ||= yS * scale;
  const clips = insertClips(
    texts.map((text) => clipOf(text, scale)),
    spot,
  );
  openTab('text');
  typeNew(clips);
  U.toast(I18N.t('textClips.pairAdded'));
}
