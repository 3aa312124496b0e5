// The shapes that toys are made of. Everything is a list of triangles [a, b, c], turning anti-clockwise as seen from outside.
export const TAU = Math.PI * 2, rad = d => d * Math.PI / 180;

/** Joins closed rings of points to a surface. All rings have the same number of points. */
export function skin(rings) {
  const out = [], same = (p, q) => Math.hypot(p[0] - q[0], p[1] - q[1], p[2] - q[2]) < 1e-5;
  const add = (a, b, c) => { if (!same(a, b) && !same(b, c) && !same(c, a)) out.push([a, b, c]); };
  for (let k = 0; k + 1 < rings.length; k++) for (let i = 0, n = rings[k].length; i < n; i++) {
    const a = rings[k], b = rings[k + 1], j = (i + 1) % n;
    add(a[i], b[i], a[j]); add(a[j], b[i], b[j]);
  }
  return out;
}
/** Returns a solid of revolution. Its profile is a list of points [radius, height], from the bottom up. */
export const lathe = (profile, sides = 28) => skin(profile.map(([r, y]) => Array.from({ length: sides }, (_, i) => [Math.cos(i / sides * TAU) * r, y, Math.sin(i / sides * TAU) * r])));
export const ball = (r = 1, sides = 20) => lathe(Array.from({ length: sides / 2 + 1 }, (_, i) => { const a = i / (sides / 2) * Math.PI; return [Math.sin(a) * r, -Math.cos(a) * r]; }), sides);
/** A box with round edges. */
export function box(w, h, d, r, steps = 3) {
  const axis = [], out = [], core = [w / 2 - r, h / 2 - r, d / 2 - r];
  for (const side of [-1, 1]) for (let i = 0; i <= steps; i++) axis.push([side, Math.tan(rad(side < 0 ? -45 + 45 * i / steps : 45 * i / steps))]);
  for (let f = 0; f < 3; f++) for (const face of [-1, 1]) {
    const at = (p, q) => {
      const dir = [], sign = [];
      dir[f] = sign[f] = face; [sign[(f + 1) % 3], dir[(f + 1) % 3]] = p; [sign[(f + 2) % 3], dir[(f + 2) % 3]] = q;
      const l = Math.hypot(...dir);
      return dir.map((v, i) => sign[i] * core[i] + v / l * r);
    };
    for (let i = 0; i + 1 < axis.length; i++) for (let j = 0; j + 1 < axis.length; j++) {
      const a = at(axis[i], axis[j]), b = at(axis[i + 1], axis[j]), c = at(axis[i + 1], axis[j + 1]), e = at(axis[i], axis[j + 1]);
      out.push(...(face > 0 ? [[a, b, c], [a, c, e]] : [[a, c, b], [a, e, c]]));
    }
  }
  return out;
}
/** Returns a tube along points [x, y, z, radius] in the plane z = 0, with a number of ribs along it. */
export const hose = (path, sides = 16, ribs = 0) => skin(path.map(([x, y, z, r], k) => {
  const a = path[Math.max(0, k - 1)], b = path[Math.min(path.length - 1, k + 1)], l = Math.hypot(b[0] - a[0], b[1] - a[1]) || 1, tx = (b[0] - a[0]) / l, ty = (b[1] - a[1]) / l;
  return Array.from({ length: sides }, (_, i) => { const q = i / sides * TAU, s = r * (1 + (ribs ? 0.07 * Math.cos(ribs * q) : 0)), u = Math.cos(q) * s; return [x + ty * u, y - tx * u, z + Math.sin(q) * s]; });
}));
/** Returns a plate of thickness `deep` with soft edges. Its outline of points [x, y] must be anti-clockwise and star-shaped around (0, 0). */
export const slab = (outline, deep, soft = 0.03) => skin([[0, -1, 0], [1 - soft * 2, -1, 0], [1, -1, soft], [1, 1, -soft], [1 - soft * 2, 1, 0], [0, 1, 0]]
  .map(([k, side, in_]) => outline.toReversed().map(([x, y]) => [x * k, y * k, side * deep / 2 + in_])));

/** Moves, rotates (in degrees about x, then y, then z) and scales triangles. */
export function put(triangles, { at = [0, 0, 0], turn = [0, 0, 0], size = 1 }) {
  const s = Array.isArray(size) ? size : [size, size, size], [cx, cy, cz] = turn.map(d => Math.cos(rad(d))), [sx, sy, sz] = turn.map(d => Math.sin(rad(d)));
  return triangles.map(t => t.map(p => {
    let [x, y, z] = p.map((v, i) => v * s[i]);
    [y, z] = [y * cx - z * sx, y * sx + z * cx]; [x, z] = [x * cy + z * sy, z * cy - x * sy]; [x, y] = [x * cz - y * sz, x * sz + y * cz];
    return [x + at[0], y + at[1], z + at[2]];
  }));
}
/** Returns a smooth curve through points. */
export function soft(points, steps = 5) {
  const out = [];
  for (let i = 0; i + 1 < points.length; i++) for (let s = 0; s < steps; s++) {
    const [a, b, c, d] = [-1, 0, 1, 2].map(k => points[Math.min(points.length - 1, Math.max(0, i + k))]), t = s / steps;
    out.push(b.map((_, k) => 0.5 * (2 * b[k] + (c[k] - a[k]) * t + (2 * a[k] - 5 * b[k] + 4 * c[k] - d[k]) * t * t + (3 * b[k] - a[k] - 3 * c[k] + d[k]) * t ** 3)));
  }
  return [...out, points.at(-1)].map(p => p.length === 2 ? [Math.max(0, p[0]), p[1]] : p);
}
export const part = (colour, ...shapes) => ({ colour, triangles: shapes.flat() });
export const leaf = (at, turn, long, wide = 0.4) => put(ball(1, 8), { size: [long / 2, long * 0.07, long * wide / 2], at, turn });
export const around = (n, make) => Array.from({ length: n }, (_, i) => make(i / n * 360, i)).flat();
