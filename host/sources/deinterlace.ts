// Makes whole pictures of the half pictures of old cameras and discs.

export const DEINTERLACE_ALL = 'yadif=mode=0:parity=-1:deint=0';
const DEINTERLACE_MARKED = 'yadif=mode=0:parity=-1:deint=1';

/** "" for films of whole pictures; where the file doesn't say, only marked pictures are touched. */
export function deinterlaceFilter(fieldOrder: string): string {
  const order = fieldOrder.toLowerCase();
  if (order === 'progressive') return '';
  return ['tt', 'bb', 'tb', 'bt'].includes(order) ? DEINTERLACE_ALL : DEINTERLACE_MARKED;
}
