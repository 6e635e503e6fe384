// How the frames are to be written, and the button that writes them.
import { I18N } from '../../../i18n/i18n';
import type { FramesContext } from '../../frames/context';
import { numberField } from '../../frames/window/number-field';
import { read } from '../../panel/subject';
import { button, check } from './controls';
import { importuj, isCrisp, plan, referenceHeight } from './plan';
import { state, view } from './state';

const HEIGHT = { min: 40, max: 1200, step: 10 };

/** `close` is called once something was written. */
export function drawOptions(box: HTMLElement, ctx: FramesContext, close: () => void): void {
  const { t } = I18N;
  const { _opcje: options } = state;
  const { crisp, height } = ctx.F;
  box.replaceChildren(
    check(t('pwi.replace'), t('pwi.replaceTip'), options.zastap, (isOn) => (options.zastap = isOn)),
    check(t('pwi.mirror'), t('pwi.mirrorTip'), options.lustro, (isOn) => (options.lustro = isOn)),
  );
  if (crisp) {
    // Without rows the reference is 0, and the label then names no pixel size.
    const ref = referenceHeight(ctx);
    const label = t('pwi.crisp') + (ref > 0 ? ` (${t('pwi.refPx', { n: ref })})` : '');
    // While `options.ostre` is null the box shows what `isCrisp` derives from the reference
    // height. The first click stores true or false, and from then on the pictures' size no longer
    // decides.
    box.append(check(label, t('pwi.crispTip'), isCrisp(ref), (isOn) => (options.ostre = isOn)));
  }
  const param = ctx.def.params.find(({ key }) => key === height);
  if (param) {
    const now = state._height ?? Number(read(ctx, param));
    numberField(box, t('pwi.height'), now, HEIGHT, (typed) => {
      state._height = Math.round(typed);
      view.rysuj();
    });
  }
  // Rows without a state and skipped frames are already left out here. Rows for one state count
  // once: 6 and 4 frames for the same state give n = 10 and s = 1.
  const entries = plan();
  const n = entries.flatMap(({ klatki }) => klatki).length;
  const s = new Set(entries.map(({ stan }) => stan)).size;
  // `importuj` answers false when nothing was written, and `close` isn't called then.
  const run = (): void => void (importuj() && close());
  box.append(button(`✔ ${t('pwi.import', { n, s })}`, { title: '', run, isOff: n === 0, look: 'primary' }));
}
