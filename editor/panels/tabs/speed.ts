// The speed tab: how fast a clip plays, smoothly, backwards or not at all.
import { _edytowalnaWartosc, shownValue } from '../../base/window/typed-value';
import { I18N } from '../../i18n/i18n';
import { ReverseFx } from '../../jobs/reverse';
import { StabFx } from '../../jobs/stab-fx';
import { fpsOrUsual, isSlowed } from '../../../common/smooth-slow-motion';
import { setSlider, textEl } from '../../base/window/elements';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { _hint } from '../kit/hint';
import { makeRow } from '../kit/row';
import { inEach } from '../kit/run-set';
import { _section } from '../kit/section';
import { _btnRow, _check, checkBox, type Button } from '../kit/simple';
import { onDrag, rangeInput } from '../kit/slider';
import { _setSpeed } from './set-speed';
import type { PanelTab, Shown } from './tab';

const SPEEDS = [0.25, 0.5, 0.75, 1, 1.5, 2, 3, 4];
const EXACT = { min: 0.1, max: 8, step: 0.05, fmt: (speed: number): string => `${speed.toFixed(2)}x` };

/** The film is cut anew only at the end of a drag. */
function exactSpeed(section: HTMLElement, { clip, media }: Shown): void {
  const slider = rangeInput(EXACT);
  const value = textEl('span', 'prop-val num', '');
  const show = (speed: number): void => {
    setSlider(slider, speed);
    value.textContent = shownValue(speed, EXACT.fmt);
  };
  const get = (): number => clip.speed;
  const zapisz = (speed: number): void => {
    if (speed !== get()) _setSpeed(clip, media, speed);
  };
  const odswiez = (): void => show(get());
  makeRow(section, I18N.t('prop.exact'), slider, value);
  show(get());
  let isMoved = false;
  onDrag(
    slider,
    (speed) => {
      isMoved = true;
      show(speed);
    },
    () => {
      if (isMoved) zapisz(slider.valueAsNumber);
      isMoved = false;
    },
  );
  _edytowalnaWartosc(value, { ...EXACT, get, zapisz, odswiez });
}

function playbackSpeed(box: HTMLElement, shown: Shown): void {
  const { clip, media } = shown;
  const section = _section(box, `⏩ ${I18N.t('propSection.speed')}`, 'Prędkość odtwarzania');
  const buttons = SPEEDS.map((speed): Button => [
    I18N.figures(`${speed}x`),
    () => _setSpeed(clip, media, speed),
    clip.speed === speed ? 'primary' : 'ghost',
  ]);
  _btnRow(section, buttons);
  exactSpeed(section, shown);
}

/** What the switch does, or did. */
function smoothNote({ clip }: Shown, media: MediaItem): string {
  if (StabFx.smoothOf(clip)) return I18N.t('propHint.smoothActive', { fps: StabFx.smoothOf(clip) });
  const fps = StabFx.smoothFps(clip, media);
  return fps
    ? I18N.t('propHint.smoothWill', { from: Math.round(fpsOrUsual(media.fps)), fps })
    : I18N.t('propHint.smoothNotNeeded');
}

function smoothSlowMotion(box: HTMLElement, shown: Shown): void {
  const { clip, media } = shown;
  if (!media || !StabFx._eligible(clip) || !(isSlowed(clip.speed) || StabFx.smoothOf(clip))) return;
  const section = _section(box, `🐢 ${I18N.t('propSection.smoothSlow')}`, 'Płynne zwolnienie');
  checkBox(
    section,
    I18N.t('prop.smoothSlow'),
    () => StabFx.smoothOf(clip),
    (on) => void StabFx.setSmooth(shown, on),
  );
  section.append(textEl('p', 'hint', smoothNote(shown, media)));
  _hint(section, I18N.t('propHint.smoothExplain', { max: StabFx.SMOOTH_MAX_SRC }));
}

function backwards(box: HTMLElement, shown: Shown): void {
  const { clip, media } = shown;
  if (S.isCompound(clip) || !media || media.type === 'image') return;
  const section = _section(box, `⏪ ${I18N.t('propSection.reverse')}`, 'Odtwarzanie wstecz');
  checkBox(
    section,
    I18N.t('prop.reverseClip'),
    () => clip.reversed,
    (on) => void ReverseFx.setReversed(shown, on),
  );
  _hint(section, I18N.t('propHint.reverseExplain'));
}

/** Only films have frames to hold; a song would fall silent. */
const isFilm = ({ clip, media }: Pick<Shown, 'clip' | 'media'>): boolean =>
  media?.type === 'video' && !S.isCompound(clip) && !clip.audioOnly;

function freeze(box: HTMLElement, shown: Shown): void {
  if (!isFilm(shown)) return;
  const section = _section(box, `❄️ ${I18N.t('propSection.freeze')}`, 'Zamrożenie');
  _check(
    section,
    I18N.t('prop.freezeFrame'),
    () => shown.clip.freeze,
    (on) =>
      inEach((clip) => {
        if (isFilm({ clip, media: S.mediaById(clip.mediaId) })) clip.freeze = on;
      }),
  );
  section.append(textEl('p', 'hint', I18N.t('propHint.freezeExplain')));
}

export const speedTab: PanelTab = {
  id: 'speed',
  caption: ({ clip }) => (['text', 'bg', 'pwidget'].includes(clip.type) ? null : 'propTab.speed'),
  build(box, shown) {
    playbackSpeed(box, shown);
    smoothSlowMotion(box, shown);
    backwards(box, shown);
    freeze(box, shown);
  },
};
