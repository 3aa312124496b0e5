// The bowl: cream inside, so that every colour stands out, and wood outside. Invisible walls above its rim keep thrown toys inside.
import { TAU, lathe, part, soft } from './shapes.mjs';

const radius = 2.72, curve = 1.1, wall = 1.3, sides = 20, top = 30;
const arc = steps => Array.from({ length: steps + 1 }, (_, i) => { const a = i / steps * Math.PI / 2; return [radius - curve + Math.sin(a) * curve, curve - Math.cos(a) * curve]; });
const shining = (gloss, piece) => ({ ...piece, gloss });

/** Returns a ring of wedges behind a profile of points [radius, height]. They are `thick` units thick. */
const ring = (line, thick) => line.slice(1).flatMap((to, k) => Array.from({ length: sides }, (_, i) => {
  const from = line[k], l = Math.hypot(to[0] - from[0], to[1] - from[1]), out = [(to[1] - from[1]) / l * thick, (from[0] - to[0]) / l * thick];
  return [from, to].flatMap(([r, y]) => [[r, y], [r + out[0], y + out[1]]]).flatMap(([r, y]) => [-0.52, 0.52].map(half => { const a = (i + half) / sides * TAU, far = r / Math.cos(Math.PI / sides); return [Math.cos(a) * far, y, Math.sin(a) * far, 0]; }));
}));

export const bowl = {
  parts: [
    shining(0.2, part('#ffe3b8', lathe([[radius, wall], ...arc(10).toReversed(), [0, 0]], 64))),
    shining(0.6, part('#f5cd95', lathe(soft([[radius + 0.17, wall - 0.1], [radius + 0.22, wall + 0.01], [radius + 0.12, wall + 0.1], [radius + 0.01, wall + 0.05], [radius, wall - 0.03]], 4), 72))),
    shining(0.6, part('#f0c388', lathe(soft([[radius + 0.12, 0.94], [radius + 0.185, 0.97], [radius + 0.185, 1.03], [radius + 0.13, 1.06]], 3), 72))),
    shining(0.5, part('#d99a58', lathe(soft([[radius - 0.9, -0.2], [radius - 0.3, 0.12], [radius + 0.06, 0.6], [radius + 0.17, wall - 0.1]], 5), 64))),
  ],
  pieces: [[-3, 3].flatMap(x => [-3, 3].flatMap(z => [0, -1].map(y => [x, y, z, 0]))), ...ring([...arc(4), [radius, wall]], 0.6)],
};
export const walls = { parts: [], pieces: ring([[radius, wall - 0.05], [radius, top]], 1.5) };
