// What widgets have in common that are made from pictures of the library.
import { sizeOf } from '../../../preview/clip/drawable';
import type { Ctx, Drawable } from '../../../preview/types';
import { polygon } from '../space/solid';
import type { WidgetKind } from '../types';

/** `fields` are the settings that hold the ids of its pictures. */
export const pictureKind = (fields: string[]) =>
  ({
    group: 'objects',
    place: 'c',
    text: { size: 60, font: 'Bahnschrift', color: '#ffffff', bold: true },
    noText: true,
    graphic: () => true,
    perClip: fields,
    mediaIds: (w) => fields.flatMap((field) => (w[field] as string | null) ?? []),
    replaceMedia(w, oldId, newId) {
      const places = fields.filter((field) => w[field] === oldId);
      for (const field of places) w[field] = newId;
      return places.length;
    },
  }) satisfies Partial<WidgetKind>;

/** How a picture lies in a room: "contain" shows it whole, "stretch" bends it, and everything else fills the room. */
export function fit(
  g: Ctx,
  picture: Drawable,
  x: number,
  y: number,
  width: number,
  height: number,
  mode: string,
): void {
  const { w, h } = sizeOf(picture);
  if (!w || !h) return;
  const scale = (mode === 'contain' ? Math.min : Math.max)(width / w, height / h);
  const [dw, dh] = mode === 'stretch' ? [width, height] : [w * scale, h * scale];
  g.drawImage(picture, x + (width - dw) / 2, y + (height - dh) / 2, dw, dh);
}

/** Begins a path with the star that stands where no picture is chosen yet. */
export function star(g: Ctx, outer: number, inner: number): void {
  const points = Array.from({ length: 10 }, (_, i) => {
    const angle = (i / 10) * 2 * Math.PI - Math.PI / 2;
    const radius = i % 2 ? inner : outer;
    return [radius * Math.cos(angle), radius * Math.sin(angle)] as const;
  });
  polygon(g, points);
}
