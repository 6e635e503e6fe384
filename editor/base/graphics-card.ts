// Tells whether a graphics card draws, or the processor in its place.

/** Names of programs that take a card's place. */
const SLOW_CARD = /swiftshader|llvmpipe|basic render/i;

function isSlowCard(gl: WebGL2RenderingContext): boolean {
  const names = gl.getExtension('WEBGL_debug_renderer_info');
  return names !== null && SLOW_CARD.test(String(gl.getParameter(names.UNMASKED_RENDERER_WEBGL)));
}

let hasOne: boolean | undefined;

export function hasCard(): boolean {
  if (hasOne !== undefined) return hasOne;
  const gl = document.createElement('canvas').getContext('webgl2');
  hasOne = gl !== null && !isSlowCard(gl);
  gl?.getExtension('WEBGL_lose_context')?.loseContext();
  return hasOne;
}
