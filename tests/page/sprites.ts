// Draws sprite sheets of the habits that their makers have, with the number of frames that each row holds.

export interface Sprites {
  canvas: HTMLCanvasElement;
  rows: number[];
}

type Ctx = CanvasRenderingContext2D;

interface Pose {
  /** Of the feet. */
  x: number;
  y: number;
  height: number;
  /** From 0 to 1 through the steps. */
  step: number;
}

const line = (g: Ctx, ...points: [number, number][]): void => {
  g.beginPath();
  for (const [x, y] of points) g.lineTo(x, y);
  g.stroke();
};

/** A walking figure with white eyes. */
export function drawFigure(g: Ctx, { x, y, height: h, step }: Pose): void {
  const swing = Math.sin(2 * Math.PI * step) * h * 0.14;
  Object.assign(g, { strokeStyle: '#27408b', lineWidth: h * 0.09, lineCap: 'round', fillStyle: '#27408b' });
  line(g, [x - swing, y - h * 0.05], [x, y - h * 0.4], [x + swing, y - h * 0.05]);
  line(g, [x, y - h * 0.4], [x, y - h * 0.7]);
  line(g, [x + swing, y - h * 0.42], [x, y - h * 0.62], [x - swing, y - h * 0.42]);
  g.beginPath();
  g.arc(x, y - h * 0.82, h * 0.16, 0, 2 * Math.PI);
  g.fill();
  g.fillStyle = '#fff';
  g.fillRect(x + h * 0.02, y - h * 0.87, h * 0.08, h * 0.08);
}

interface Habit {
  /** Frames in each row. */
  rows: number[];
  cell?: number;
  height?: number;
  ground?: string;
  extra?(g: Ctx, pose: Pose, i: number, row: number): void;
}

function sheet({ rows, cell = 64, height = 52, ground, extra }: Habit): Sprites {
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width: cell * Math.max(...rows), height: cell * rows.length });
  const g = canvas.getContext('2d')!;
  if (ground) {
    g.fillStyle = ground;
    g.fillRect(0, 0, canvas.width, canvas.height);
  }
  rows.forEach((frames, row) => {
    for (let i = 0; i < frames; i++) {
      const pose = {
        x: (i + 0.5) * cell,
        y: (row + 1) * cell - (cell - height) / 2,
        height,
        step: i / frames,
      };
      extra?.(g, pose, i, row);
      drawFigure(g, pose);
    }
  });
  return { canvas, rows };
}

export const HABITS: Record<string, () => Sprites> = {
  'clear ground': () => sheet({ rows: [6, 6, 6] }),
  'white ground': () => sheet({ rows: [5, 5], ground: '#ffffff' }),
  'rows of different lengths': () => sheet({ rows: [4, 8, 3], ground: '#00b140' }),
  'little room': () => sheet({ rows: [8, 8], cell: 44, height: 41 }),
  'a strip of large frames': () => sheet({ rows: [7], cell: 300, height: 260 }),
  'names over the rows': () =>
    sheet({
      rows: [5, 5, 5],
      cell: 80,
      extra(g, { x, y, height }, i, row) {
        if (i > 0) return;
        g.fillStyle = '#333';
        g.font = '10px sans-serif';
        g.fillText(['IDLE', 'WALK', 'JUMP'][row], x - 36, y - height - 6);
      },
    }),
  halos: () =>
    sheet({
      rows: [6, 6],
      cell: 72,
      extra(g, { x, y, height }) {
        Object.assign(g, { strokeStyle: '#e0a800', lineWidth: 2 });
        g.beginPath();
        g.ellipse(x, y - height - 5, 9, 2, 0, 0, 2 * Math.PI);
        g.stroke();
      },
    }),
  'puffs of dust': () =>
    sheet({
      rows: [6, 6],
      cell: 90,
      extra(g, { x, y }, i) {
        g.fillStyle = '#999';
        if (i % 3 === 1) g.fillRect(x - 22, y - 8, 5, 5);
      },
    }),
  'jumps into the row above': () =>
    sheet({
      rows: [6, 6],
      cell: 64,
      height: 48,
      extra: (_, pose, i, row) => {
        if (row === 1) pose.y -= [0, 6, 14, 14, 6, 0][i];
      },
    }),
};
