// What ffprobe tells of a media file: asked once for each state of the file, for all who need some of it.
import { runTool } from '../ffmpeg/ffmpeg';
import { answersByFile } from '../files/answers-by-file';

const OUTPUT_MAX = 10 * 1024 * 1024;

/** What ffprobe prints of a stream; outside input, so every field may be missing or odd. */
export interface Stream {
  codec_type?: string;
  codec_name?: string;
  width?: number;
  height?: number;
  channels?: number;
  channel_layout?: string;
  r_frame_rate?: string;
  nb_frames?: string;
  pix_fmt?: string;
  field_order?: string;
  time_base?: string;
  start_time?: string;
  duration?: string;
  sample_aspect_ratio?: string;
  color_transfer?: string;
  color_primaries?: string;
  color_space?: string;
  color_range?: string;
  side_data_list?: { side_data_type?: string; rotation?: number }[];
  disposition?: { default?: number; attached_pic?: number };
  tags?: { rotate?: string; alpha_mode?: string };
}

export interface Report {
  /** Not 0 when it could read only some of it. */
  code?: number | null;
  format?: { format_name?: string; duration?: string; start_time?: string };
  streams?: Stream[];
}

/** Null when there is nothing to read. `input` is a path or a "concat:" of the host's own making. */
export async function readReport(input: string): Promise<Report | null> {
  const args = ['-v', 'error', '-print_format', 'json', '-show_format', '-show_streams', '-i', input];
  try {
    const { code, output } = await runTool('ffprobe', args, { maxOutput: OUTPUT_MAX });
    return { ...JSON.parse(output), code };
  } catch {
    return null;
  }
}

export const fileReport = answersByFile(readReport);
