// Completes the clips of a widget's template, in which only what its maker has set is written.
import type { WidgetLayer } from '../../../common/bridge';
import { isRecord } from '../../../common/records';
import { ColorGrade } from '../../image/grading/color-grade';
import { S } from '../../model/s';
import type { Clip, ShapeData } from '../../model/types';
import { Frames } from '../../text/frames/frames';
import { Shapes } from '../../text/shapes/shapes';
import { TextClips } from '../../text/text-clips';

type Template = WidgetLayer['clip'];

/** Would open any file of the disk, or sound. */
const NOT_FROM_STRANGERS = ['stab', 'stabilized', 'reverse', 'reversed', 'audio'];

/** The table of colours that a layer of the package has with it, as `withLut` wrote it there. */
function lendTable(clip: Clip): void {
  const { lut, ...grade } = clip.grade as Clip['grade'] & { lut?: unknown };
  if (!isRecord(lut)) return;
  clip.grade = { ...grade, lutId: ColorGrade.lendLut(S._coerce({ size: 0, data: '', name: '' }, lut)) };
}

/** In a film that knows nothing of this one's tables, the template needs its own. */
export function withLut(template: Template): Template {
  const { grade } = template as Partial<Clip>;
  const found = grade && ColorGrade.lutById(grade.lutId);
  if (!found) return template;
  const { id: _, ...lut } = found;
  return { ...template, grade: { ...grade, lutId: '', lut } };
}

export function _uzupelnijKlip(template: Template): Template {
  const given = Object.entries(template).filter(([field]) => !NOT_FROM_STRANGERS.includes(field));
  const clip = S.sanitizeClip({ start: 0, duration: 1, ...Object.fromEntries(given) })!;
  lendTable(clip);
  if (template.type === 'text') clip.text = S._coerce(TextClips.makeTextData({ text: '' }), clip.text);
  const { shape } = clip;
  if (template.type === 'shape') {
    const missing = Frames.isFrame(shape)
      ? Frames.defaults(shape!.style ?? '')
      : Shapes.defaults(shape?.kind ?? '');
    clip.shape = S._coerce<ShapeData>(missing, shape);
  }
  // 0 means the whole template.
  const duration = Math.max(0, S._coerce(0, template.duration));
  return { ...clip, type: template.type, duration };
}
