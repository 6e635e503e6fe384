// Puts the label of a widget beside its value.

interface Labelled {
  label: string;
  /** One of `LABEL_POS`. */
  labelPos: string;
}

export function withLabel(value: string, { label: written, labelPos }: Labelled): string {
  const label = written.trim();
  if (!label) return value;
  if (labelPos === 'above') return `${label}\n${value}`;
  if (labelPos === 'below') return `${value}\n${label}`;
  return labelPos === 'after' ? `${value} ${label}` : `${label} ${value}`;
}
