// Finds out what slows screen capture down: captures for some seconds without encoding, asked for in four ways.
import { byId } from '../../base/window/elements';
import { U } from '../../base/u';
import { I18N, type TextKey } from '../../i18n/i18n';
import { ScreenEnc, type CaptureVariant, type DryCapture } from '../../recording/encoder/screen-enc';
import { ScreenRec } from '../../recording/capture/screen-rec';
import { _ustawieniaNagrywania } from './probe-recording';
import { decimals, FAULT, row } from './rows';
import { state, type Row } from './state';

/**
 * This is the length of one variant, not of the whole probe: the loop passes it to each of the
 * four captures, so a complete run captures for about 20 seconds.
 */
const SECONDS = 5;

/** In the order in which they run. */
const VARIANTS: [CaptureVariant, TextKey][] = [
  ['nasze', 'diag.probeRow'],
  ['minimalne', 'diag.probeRowMin'],
  ['oba', 'diag.probeRowBoth'],
  ['hint', 'diag.probeRowHint'],
];

/** `show` draws the report anew, so that each result is seen as soon as it is there. */
export async function suchaProba(show: () => Promise<void>): Promise<void> {
  const button = byId<HTMLButtonElement>('diagProbe');
  // Stays disabled for the whole run, because a second click would start captures that write into
  // the same `state._proby`. The `finally` block enables it again on success and on failure.
  button.disabled = true;
  try {
    U.toast(I18N.t('diag.probeRunning'));
    const { w, h, fps } = _ustawieniaNagrywania();
    const { hint } = ScreenRec.prefs();
    // Empty rather than null, since the loop fills it key by key. `captureRows` skips a variant
    // that has no entry yet, so the report gains one row per finished capture.
    state._proby = {};
    for (const [i, [wariant]] of VARIANTS.entries()) {
      if (i > 0) U.toast(I18N.t('diag.probeRunningN', { n: i + 1 }));
      // Awaited one at a time, so that two captures never run together and distort each other's
      // figures. A refusal that comes back as `blad` in the result is stored like any other, and
      // the loop goes on.
      state._proby[wariant] = await ScreenEnc.suchaProba({ w, h, fps, hint, sekund: SECONDS, wariant });
      await show();
    }
  } catch (error) {
    state._proby = { nasze: { blad: (error as Error).message } };
  } finally {
    // The drawing that follows is the fifth of a complete run; after a throw it is what puts the
    // message on the screen.
    button.disabled = false;
    await show();
  }
}

/** Of the latest tests. */
export const captureRows = (): Row[] =>
  VARIANTS.flatMap(([variant, label]) => {
    const result = state._proby?.[variant];
    return result ? [row(label, resultText(result))] : [];
  });

/**
 * A refused capture may carry nothing but `blad`, hence `Partial` and the zeros below. A `blad` of
 * null counts as no fault.
 */
function resultText({ blad, ustawienia, staty, ...result }: Partial<DryCapture>): string {
  if (blad) return FAULT + blad;
  const { naSek = 0, odebranych = 0, trwalo = 0, lukaMediana = 0, lukaMax = 0 } = result;
  const facts = [
    I18N.t('diag.probeFmt', {
      naSek: decimals(naSek),
      n: odebranych,
      sek: decimals(trwalo),
      mediana: Math.round(lukaMediana),
      max: Math.round(lukaMax),
    }),
  ];
  if (ustawienia?.width) {
    const rate = ustawienia.frameRate ? ` @ ${Math.round(ustawienia.frameRate)} fps` : '';
    facts.push(`${ustawienia.width}×${ustawienia.height}${rate}`);
  }
  if (staty) facts.push(I18N.t('diag.probeTrack', { total: staty.total, discarded: staty.discarded }));
  return facts.join('  •  ');
}
