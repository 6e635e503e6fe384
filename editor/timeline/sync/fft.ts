// The fast Fourier transform.

function swap(values: Float64Array, i: number, j: number): void {
  const value = values[i];
  values[i] = values[j];
  values[j] = value;
}

function reverseBits(re: Float64Array, im: Float64Array): void {
  const n = re.length;
  for (let i = 1, j = 0; i < n; i++) {
    let bit = n >> 1;
    for (; j & bit; bit >>= 1) j ^= bit;
    j ^= bit;
    if (i >= j) continue;
    swap(re, i, j);
    swap(im, i, j);
  }
}

/** Transforms complex numbers in place; their count must be a power of two. */
export function _fft(re: Float64Array, im: Float64Array, inverse = false): void {
  const n = re.length;
  reverseBits(re, im);
  for (let length = 2; length <= n; length *= 2) {
    const half = length / 2;
    const angle = ((inverse ? 2 : -2) * Math.PI) / length;
    const [stepRe, stepIm] = [Math.cos(angle), Math.sin(angle)];
    for (let begin = 0; begin < n; begin += length) {
      let [turnRe, turnIm] = [1, 0];
      for (let a = begin, b = begin + half; a < begin + half; a++, b++) {
        const oddRe = re[b] * turnRe - im[b] * turnIm;
        const oddIm = re[b] * turnIm + im[b] * turnRe;
        re[b] = re[a] - oddRe;
        im[b] = im[a] - oddIm;
        re[a] += oddRe;
        im[a] += oddIm;
        const nextRe = turnRe * stepRe - turnIm * stepIm;
        turnIm = turnRe * stepIm + turnIm * stepRe;
        turnRe = nextRe;
      }
    }
  }
  if (!inverse) return;
  for (let i = 0; i < n; i++) {
    re[i] /= n;
    im[i] /= n;
  }
}
