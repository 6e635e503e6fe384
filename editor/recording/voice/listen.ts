// Measures how loud a microphone is; nothing of it reaches the speakers.
import { AudioEng } from '../../sound/audio-eng';

export interface Ear {
  /** The highest sample of the last moment, 1 at full scale. */
  peak(): number;
  close(): void;
}

export function listen(stream: MediaStream): Ear {
  const ctx = AudioEng.ensureCtx();
  const source = ctx.createMediaStreamSource(stream);
  const analyser = new AnalyserNode(ctx, { fftSize: 2048 });
  source.connect(analyser);
  return { peak: () => AudioEng.peak(analyser), close: () => source.disconnect() };
}
