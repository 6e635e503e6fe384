// What the stages share that change single pixels on the graphics card: one surface, and a picture's way there.
import { workBuffer } from '../base/surface';
import { sizeOf } from '../preview/clip/drawable';
import { onSurface } from '../preview/clip/on-surface';
import type { Drawable } from '../preview/types';

/**
 * A shader reads the picture with `pixelHere()`, or another `place` in 0..1 with `pixelAt`, and sets `result`. Alpha isn't
 * multiplied in.
 */
const HEAD = `#version 300 es
precision highp float;
precision highp sampler2D;
uniform sampler2D source;
uniform bool uploaded;
in vec2 place;
out vec4 result;
vec4 pixelAt(vec2 there) {
  vec4 pixel = texture(source, there);
  return uploaded && pixel.a > 0.0 ? vec4(pixel.rgb / pixel.a, pixel.a) : pixel;
}
vec4 pixelHere() { return pixelAt(place); }
`;

/** One triangle, twice as large as the surface, covers it. */
const VERTICES = `#version 300 es
uniform bool uploaded;
out vec2 place;
void main() {
  vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
  // Surfaces begin with their lowest row, pictures with the highest.
  place = vec2(corner.x, uploaded ? 1.0 - corner.y : corner.y);
  gl_Position = vec4(corner * 2.0 - 1.0, 0, 1);
}`;

/** Further pixels that a shader reads, RGBA; they are uploaded anew when `pixels` is another array. */
export interface Table {
  width: number;
  height: number;
  pixels: Uint8Array;
}

interface Card {
  canvas: HTMLCanvasElement;
  gl: WebGL2RenderingContext;
  largestSide: number;
  programs: Map<string, WebGLProgram>;
  /** By the texture unit on which each lies. */
  tables: Map<number, Uint8Array>;
}

let card: Card | null = null;

const SOURCE_UNIT = 0;

/** All that lay on the card is gone after the context was lost. */
function readyCard(): Card | null {
  if (card?.gl.isContextLost()) card = null;
  card ??= openCard();
  return card;
}

function openCard(): Card | null {
  const canvas = document.createElement('canvas');
  const gl = canvas.getContext('webgl2', {
    antialias: false,
    depth: false,
    premultipliedAlpha: false,
    preserveDrawingBuffer: true,
  });
  if (!gl) return null;
  addTexture(gl, SOURCE_UNIT);
  // What surfaces hold is multiplied already, so nothing is converted on the way.
  gl.pixelStorei(gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, true);
  return {
    canvas,
    gl,
    largestSide: gl.getParameter(gl.MAX_TEXTURE_SIZE),
    programs: new Map(),
    tables: new Map(),
  };
}

/** It stays on its unit. */
function addTexture(gl: WebGL2RenderingContext, unit: number): void {
  gl.activeTexture(gl.TEXTURE0 + unit);
  gl.bindTexture(gl.TEXTURE_2D, gl.createTexture());
  for (const filter of [gl.TEXTURE_MIN_FILTER, gl.TEXTURE_MAG_FILTER])
    gl.texParameteri(gl.TEXTURE_2D, filter, gl.LINEAR);
  for (const edge of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T])
    gl.texParameteri(gl.TEXTURE_2D, edge, gl.CLAMP_TO_EDGE);
}

function programOf({ gl, programs }: Card, shader: string): WebGLProgram {
  const known = programs.get(shader);
  if (known) return known;
  const program = gl.createProgram();
  for (const [type, text] of [
    [gl.VERTEX_SHADER, VERTICES],
    [gl.FRAGMENT_SHADER, HEAD + shader],
  ] as const) {
    const part = gl.createShader(type)!;
    gl.shaderSource(part, text);
    gl.compileShader(part);
    gl.attachShader(program, part);
  }
  gl.linkProgram(program);
  if (!gl.getProgramParameter(program, gl.LINK_STATUS)) throw new Error(gl.getProgramInfoLog(program) ?? '');
  programs.set(shader, program);
  return program;
}

/** The surface gets the picture's size, or the largest that the card can do. */
function resize({ canvas, gl, largestSide }: Card, w: number, h: number): void {
  const scale = Math.min(1, largestSide / Math.max(w, h));
  const [width, height] = [w, h].map((length) => Math.max(1, Math.round(length * scale)));
  if (canvas.width === width && canvas.height === height) return;
  Object.assign(canvas, { width, height });
  // Without enough memory the card takes fewer pixels, and says so only here.
  const { drawingBufferWidth, drawingBufferHeight } = gl;
  if (drawingBufferWidth < width || drawingBufferHeight < height)
    Object.assign(canvas, { width: drawingBufferWidth, height: drawingBufferHeight });
  gl.viewport(0, 0, gl.drawingBufferWidth, gl.drawingBufferHeight);
}

const buffer = workBuffer();

export function hasSize(picture: Drawable, width: number, height: number): boolean {
  const { w, h } = sizeOf(picture);
  return width === w && height === h;
}

/** The picture with so many pixels, until the next one is drawn. */
export function resized(source: Drawable, width: number, height: number): HTMLCanvasElement {
  const g = buffer(width, height);
  // The usual smoothing skips pixels of what is drawn in less than half its size.
  if (width < sizeOf(source).w / 2) g.imageSmoothingQuality = 'medium';
  g.drawImage(onSurface(source), 0, 0, width, height);
  return g.canvas;
}

/**
 * Makes a stage of a shader. It draws the picture with `w` × `h` pixels onto a surface that all stages share and answers
 * that: it holds until any of them runs again, and may be smaller. Where the card fails, the picture itself comes back.
 */
export function gpuStage(shader: string) {
  return (
    source: Drawable,
    w: number,
    h: number,
    numbers: Record<string, number>,
    tables: Record<string, Table> = {},
  ): Drawable => {
    const ready = readyCard();
    if (!ready) return source;
    try {
      draw(ready, { source, w, h }, shader, numbers, tables);
      return ready.gl.isContextLost() ? source : ready.canvas;
    } catch (error) {
      console.warn('GPU:', error);
      return source;
    }
  };
}

function draw(
  ready: Card,
  { source, w, h }: { source: Drawable; w: number; h: number },
  shader: string,
  numbers: Record<string, number>,
  tables: Record<string, Table>,
): void {
  const { canvas, gl } = ready;
  const program = programOf(ready, shader);
  gl.useProgram(program);
  const at = (name: string) => gl.getUniformLocation(program, name);
  gl.activeTexture(gl.TEXTURE0 + SOURCE_UNIT);
  // What the last stage has drawn.
  const isThere = source === canvas;
  if (isThere) gl.copyTexImage2D(gl.TEXTURE_2D, 0, gl.RGBA, 0, 0, canvas.width, canvas.height, 0);
  else {
    resize(ready, w, h);
    const { width, height } = canvas;
    const picture = hasSize(source, width, height) ? source : resized(source, width, height);
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, picture);
  }
  gl.uniform1i(at('uploaded'), Number(!isThere));
  for (const [name, value] of Object.entries(numbers)) gl.uniform1f(at(name), value);
  Object.entries(tables).forEach(([name, table], i) => {
    const unit = SOURCE_UNIT + 1 + i;
    useTable(ready, unit, table);
    gl.uniform1i(at(name), unit);
  });
  gl.drawArrays(gl.TRIANGLES, 0, 3);
}

function useTable({ gl, tables }: Card, unit: number, { width, height, pixels }: Table): void {
  if (tables.get(unit) === pixels) return;
  if (tables.has(unit)) gl.activeTexture(gl.TEXTURE0 + unit);
  else addTexture(gl, unit);
  gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, width, height, 0, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
  tables.set(unit, pixels);
}
