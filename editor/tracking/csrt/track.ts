// Follows one object from frame to frame.
import { clamp } from '../../base/values/numbers';
import { _buildHists, HSIZE } from './colours';
import { _features } from './features';
import { fft2, fftOfTwo } from './fft';
import { _makeFilter } from './filter';
import { _spatialMask } from './mask';
import { DEF, G, type Grab, NCH, NG, type Options, P } from './options';
import { _response, _updateWeights, type Peak, peakOf } from './response';
import { ScaleFilter } from './scale';

/** Pixels of the picture. */
const LEAST_SIDE = 8;
/** Cells. */
const NARROWEST_PEAK = 0.9;
/** Of the usual confidence: less isn't believed. */
const USUAL_SHARE = 0.45;

const channels = () => new Float32Array(NCH * NG);

interface Update {
  /** The object was surely seen. */
  ok: boolean;
  psr: number;
  cx: number;
  cy: number;
  w: number;
  h: number;
  /** Since `init`. */
  scale: number;
}

/** Before each call the frame that `grab` reads must be the wanted one. */
export class Track {
  readonly o: Options;
  readonly grab: Grab;
  cx = 0;
  cy = 0;
  /** At scale 1. */
  w = 0;
  h = 0;
  scale = 1;
  psr = 0;
  psrAvg = 0;
  /** The channels of the last patch, also in frequencies. */
  readonly feat = channels();
  readonly fRe = channels();
  readonly fIm = channels();
  /** The filter, and the one solved last. */
  readonly hRe = channels();
  readonly hIm = channels();
  readonly nRe = channels();
  readonly nIm = channels();
  /** How much each channel counts. */
  readonly wch = new Float32Array(NCH).fill(1 / NCH);
  /** The cells that show the object. */
  readonly mask = new Float32Array(NG).fill(1);
  /** The wanted response. */
  readonly yRe = new Float32Array(NG);
  readonly yIm = new Float32Array(NG);
  readonly histFg = new Float32Array(HSIZE);
  readonly histBg = new Float32Array(HSIZE);
  readonly _answer = new Float32Array(NG);
  readonly _sizes: ScaleFilter;

  constructor(opts: Partial<Options> & { grab: Grab }) {
    this.o = { ...DEF, ...opts };
    this.grab = opts.grab;
    this._sizes = new ScaleFilter(this.o);
  }

  /** Learns the object within this rectangle. */
  init({ x, y, w, h }: { x: number; y: number; w: number; h: number }): true {
    this.setCenter(x + w / 2, y + h / 2);
    this.w = Math.max(LEAST_SIDE, w);
    this.h = Math.max(LEAST_SIDE, h);
    this.scale = 1;
    this._makeLabel();
    this._learn({ filterLr: 1, weightsLr: 1, histLr: 1, scaleLr: 1 });
    this.psr = 30;
    this.psrAvg = 12;
    return true;
  }

  update(): Update {
    const { o } = this;
    const { dx, dy, psr } = this._find(this.cx, this.cy);
    this.psr = psr;
    this.psrAvg = 0.9 * this.psrAvg + 0.1 * psr;
    // Nothing is learnt while the object is hidden: it would be what hides it.
    const ok = psr > Math.max(o.psrMin, USUAL_SHARE * this.psrAvg);
    if (ok) {
      this.setCenter(this.cx + dx, this.cy + dy);
      if (o.useScale) {
        const factor = clamp(this._sizes._scaleDetect(this), 1 / o.scaleMaxStep, o.scaleMaxStep);
        this.scale = clamp(this.scale * factor, o.scaleMin, o.scaleMax);
      }
      this._learn(o);
    }
    const { cx, cy, w, h, scale } = this;
    return { ok, psr, cx, cy, w: w * scale, h: h * scale, scale };
  }

  /** Looks around another point, and changes nothing. */
  probe(cx: number, cy: number): { psr: number; cx: number; cy: number } {
    const { dx, dy, psr } = this._find(cx, cy);
    return { psr, cx: cx + dx, cy: cy + dy };
  }

  setCenter(cx: number, cy: number): void {
    this.cx = cx;
    this.cy = cy;
  }

  /** Width and height of what is searched. */
  get _window(): [w: number, h: number] {
    const factor = this.scale * this.o.padding;
    return [this.w * factor, this.h * factor];
  }

  /** The peak lies on the first cell and wraps round, so that a response's peak tells the movement. */
  _makeLabel(): void {
    const { padding, sigmaFactor } = this.o;
    const sigma = Math.max(NARROWEST_PEAK, (G / padding) * sigmaFactor);
    for (let cell = 0; cell < NG; cell++) {
      const [x, y] = [cell % G, Math.floor(cell / G)];
      const distance = Math.min(x, G - x) ** 2 + Math.min(y, G - y) ** 2;
      this.yRe[cell] = Math.exp(-distance / (2 * sigma * sigma));
    }
    this.yIm.fill(0);
    fft2(this.yRe, this.yIm);
  }

  /** The pixels around a point; their channels are then in `fRe` and `fIm`. */
  _see(cx: number, cy: number): Uint8ClampedArray {
    const pixels = this.grab(cx, cy, ...this._window, P);
    _features(pixels, this.feat);
    this.fRe.set(this.feat);
    for (let from = 0; from < NCH * NG; from += 2 * NG)
      fftOfTwo(this.fRe.subarray(from, from + 2 * NG), this.fIm.subarray(from, from + 2 * NG));
    return pixels;
  }

  /** `dx` and `dy` are pixels of the picture. */
  _find(cx: number, cy: number): Peak {
    this._see(cx, cy);
    _response(this, this, this._answer);
    const { dx, dy, psr } = peakOf(this._answer);
    const [w, h] = this._window;
    return { dx: (dx * w) / G, dy: (dy * h) / G, psr };
  }

  _learn(rates: Pick<Options, 'filterLr' | 'weightsLr' | 'histLr' | 'scaleLr'>): void {
    const { o, hRe, hIm, nRe, nIm } = this;
    const pixels = this._see(this.cx, this.cy);
    _buildHists(pixels, o.padding, this, rates.histLr);
    if (o.useSpatialMask) _spatialMask(pixels, o.padding, this, this.mask);
    _makeFilter(this, o);
    for (let i = 0; i < hRe.length; i++) {
      hRe[i] += rates.filterLr * (nRe[i] - hRe[i]);
      hIm[i] += rates.filterLr * (nIm[i] - hIm[i]);
    }
    if (o.useChannelWeights) _updateWeights(this, this, rates.weightsLr);
    if (o.useScale) this._sizes._scaleUpdate(this, rates.scaleLr);
  }
}
