// All toys that can lie in the bowl. A toy is about one unit long and lies around (0, 0, 0); y is up.
// `parts` are the visible meshes; one without a colour is invisible, but can be clicked. `pieces` are the collision shapes: each is the convex hull
// of some spheres [x, y, z, radius].
import { TAU, around, ball, box, hose, lathe, leaf, part, put, rad, skin, slab, soft } from './shapes.mjs';

const green = '#4fb83e', wood = '#8a5a34', dark = '#2b3350', cream = '#fff6e6';
/**
 * Returns collision spheres in a level circle. They reach r + thick from the axis, and their
 * convex hull is a full disc: the middle is solid even if the mesh has a hole there.
 */
const ringOf = (n, r, y, thick) => Array.from({ length: n }, (_, i) => [Math.cos(i / n * TAU) * r, y, Math.sin(i / n * TAU) * r, thick]);
/**
 * The centres lie r inside the box, so the hull has exactly the given size. For a width of 1.04
 * and r = 0.1 they are at ±0.42 and reach ±0.52. r must not exceed half of the shortest side.
 */
const corners = (w, h, d, r) => [-1, 1].flatMap(x => [-1, 1].flatMap(y => [-1, 1].map(z => [x * (w / 2 - r), y * (h / 2 - r), z * (d / 2 - r), r])));
/**
 * The pair is mirrored in z, so toys with these eyes look along x.
 */
const eyes = (x, y, z, r = 0.045) => part(dark, [-1, 1].flatMap(s => put(ball(r, 8), { at: [x, y, s * z] })));
/**
 * A hose has no ends of its own. Repeating the last point with radius 0 closes the top; the bottom
 * stays open and must be inside the fruit.
 */
const stalk = (y, lean = 0.05) => hose([[0, y, 0, 0.035], [lean / 3, y + 0.1, 0, 0.03], [lean, y + 0.17, 0, 0.035], [lean, y + 0.17, 0, 0]], 6);

/** An invisible disc that fills the hole of a ring, so that a click there hits the ring. */
const hole = (r, at = [0, 0, 0], turn = [0, 0, 0]) => part(undefined, put(lathe([[0, -0.02], [r, -0.02], [r, 0.02], [0, 0.02]], 10), { at, turn }));

const strawberry = () => {
  // The curve is kept in a variable because the seeds need it too, to find the surface.
  const body = soft([[0, -0.5], [0.13, -0.45], [0.33, -0.14], [0.42, 0.14], [0.33, 0.32], [0.12, 0.37], [0, 0.36]], 3);
  // Interpolates between the two profile points around height y. y must be above the lowest point,
  // -0.5, and not above the highest, or there is no pair to take.
  const radius = y => { const i = body.findIndex(p => p[1] >= y), [a, b] = [body[i - 1], body[i]]; return a[0] + (b[0] - a[0]) * (y - a[1]) / (b[1] - a[1]); };
  // Each row starts 25 degrees further than the one below, so that the seeds don't line up. The
  // four rows have 27 seeds.
  const seeds = [[-0.3, 5], [-0.12, 7], [0.05, 8], [0.2, 7]].flatMap(([y, n], row) => around(n, a => {
    // A ball with 4 sides is an octahedron of 8 triangles, enough for something this small. The
    // centre is 0.004 below the surface, so no seed floats.
    const q = rad(a + row * 25), r = radius(y) - 0.004; return put(ball(1, 4), { size: [0.026, 0.045, 0.026], at: [Math.cos(q) * r, y, Math.sin(q) * r] });
  }));
  // `put` rotates before it moves. The leaf is therefore first placed 0.17 away from the axis, and
  // a second `put` spins it around the axis; a single call would turn it on the spot.
  return { parts: [part('#f2293f', lathe(body, 20)), part('#ffd98a', seeds), part(green, around(6, a => put(leaf([0.17, 0, 0], [0, 0, -14], 0.36, 0.5), { turn: [0, a, 0], at: [0, 0.385, 0] })), stalk(0.36))],
    pieces: [[...ringOf(5, 0.12, 0.1, 0.28), [0, -0.3, 0, 0.19]]] };
};
const banana = () => {
  // Returns a point on an arc of radius 0.62 from 200 to 340 degrees, for t from 0 to 1. The
  // lowest point is at t = 0.5, with y = -0.62 + 0.42 = -0.2. Values slightly outside 0 to 1
  // continue the arc, which the tips use.
  const at = (t, r) => { const a = rad(200 + 140 * t); return [Math.cos(a) * 0.62, Math.sin(a) * 0.62 + 0.42, 0, r]; };
  const body = [[0, 0.05], [0.06, 0.09], [0.2, 0.155], [0.4, 0.185], [0.6, 0.185], [0.8, 0.15], [0.93, 0.085], [1, 0.05]].map(([t, r]) => at(t, r));
  // The pieces share the second and the fourth ball, so neighbours overlap and leave no gap. A
  // single hull would fill the whole hollow of the bend.
  const balls = [[0, 0.07], [0.25, 0.16], [0.5, 0.18], [0.75, 0.16], [1, 0.07]].map(([t, r]) => at(t, r));
  // 15 sides for 5 ribs give three points per rib; the number of sides should remain a multiple of
  // the ribs. Each tip starts or ends with a repeated point of radius 0, which closes it, and its
  // other end is open inside the fruit.
  return { parts: [part('#ffd12e', hose(soft(body, 2), 15, 5)), part('#9a6b2f', hose([at(-0.1, 0), at(-0.1, 0.05), at(0.01, 0.052)], 8), hose([at(0.99, 0.052), at(1.03, 0.045), at(1.03, 0)], 8))],
    pieces: [balls.slice(0, 2), balls.slice(1, 4), balls.slice(3)] };
};
/**
 * The darker rings take the root's approximate radius at their height and are 2% wider, so that
 * they show on the surface. They tilt by -4, 4 and -4 degrees. The leaves have a collision ball of
 * their own, because one hull around root and leaves would be much thicker at the neck.
 */
const carrot = () => ({
  parts: [part('#ff8a1f', lathe(soft([[0, -0.62], [0.06, -0.59], [0.17, -0.25], [0.26, 0.08], [0.29, 0.24], [0.2, 0.35], [0, 0.36]], 3), 18)),
    part('#e56c0e', [[-0.36, 0.142], [-0.12, 0.206], [0.1, 0.264]].flatMap(([y, r], i) => put(lathe([[0.9, -1], [1, -0.6], [1, 0.6], [0.9, 1]].map(([a, b]) => [a * r * 1.02, b * 0.012]), 18), { at: [0, y, 0], turn: [i % 2 * 8 - 4, 0, 5] }))),
    part('#55bf45', around(4, a => put(leaf([0, 0.16, 0], [0, 0, 74], 0.4, 0.46), { turn: [16, a, 0], at: [0, 0.32, 0] })), leaf([0, 0.55, 0], [0, 0, 90], 0.48, 0.44))],
  pieces: [[[0, 0.14, 0, 0.27], [0, -0.56, 0, 0.05]], [[0, 0.48, 0, 0.15]]],
});
/**
 * Two balls are enough: their hull goes from -0.45 to 0.45 and narrows towards the top like the
 * fruit. The stalk, which ends at 0.57, is left out of the collision shape.
 */
const pear = () => ({
  parts: [part('#a5d93a', lathe(soft([[0, -0.42], [0.18, -0.43], [0.37, -0.26], [0.385, -0.05], [0.24, 0.18], [0.19, 0.34], [0.11, 0.43], [0, 0.42]], 3), 22)), part(wood, stalk(0.4)), part('#3f9e3a', leaf([0.17, 0.46, 0], [0, 0, 14], 0.34, 0.5))],
  pieces: [[[0, -0.08, 0, 0.37], [0, 0.28, 0, 0.17]]],
});
const grapes = () => {
  // Berries are written as distance from the axis, height and angle in degrees, and converted to
  // x, y and z below. The rows of 1, 3, 5 and 5 have different angles, so that berries rest in the
  // gaps of the row beneath.
  const berries = [[0, -0.44, 0], ...[0, 120, 240].map(a => [0.16, -0.24, a]), ...[30, 110, 180, 260, 330].map(a => [0.24, -0.01, a]), ...[0, 72, 144, 216, 288].map(a => [0.25, 0.23, a])]
    .map(([r, y, a]) => [Math.cos(rad(a)) * r, y, Math.sin(rad(a)) * r]);
  return { parts: [part('#8a4fe0', berries.flatMap(at => put(ball(0.17, 10), { at }))), part(wood, stalk(0.36)), part('#5cc04a', leaf([0.15, 0.41, 0.03], [0, 0, 8], 0.38, 0.7), leaf([-0.1, 0.4, 0.1], [0, 130, 8], 0.3, 0.7))],
    pieces: [[...ringOf(5, 0.22, 0.18, 0.18), [0, -0.42, 0, 0.17]]] };
};
/**
 * The single hull also covers the hole, so no toy can slip through it. The disc for clicks has a
 * radius of 0.2225 and ends inside the dough, whose inner edge is at 0.135, so there is no gap
 * between them.
 */
const doughnut = () => {
  // R is the distance from the axis to the middle of the tube, r the tube's radius. `from` and
  // `to` are degrees around the tube: 0 is the outside, 90 the top, 180 the side of the hole. The
  // dough from -30 to 210 and the lower icing from -150 to -30 together close the full circle.
  const R = 0.31, r = 0.175, ring = (from, to, thick, steps, wave = 0) => skin(Array.from({ length: steps + 1 }, (_, k) => Array.from({ length: 24 }, (_, i) => {
    // With a wave, the two edges swing in angle, five times around the outside and four times
    // around the hole, and sink 0.01 into the dough so that no gap shows under the icing. The
    // swing must stay below the distance to the next row: the outer edge gets to -6 + 12 = 6
    // degrees, and the next row is at about 15.
    const q = i / 24 * TAU, a = rad(from + (to - from) * k / steps + (k === 0 ? wave * Math.sin(5 * q) : k === steps ? wave * Math.sin(4 * q) : 0)), s = r + (wave && (k === 0 || k === steps) ? -0.01 : thick); return [Math.cos(q) * (R + Math.cos(a) * s), Math.sin(a) * s, Math.sin(q) * (R + Math.cos(a) * s)];
  })));
  // Each sprinkle is about 137.5 degrees further around than the one before, which spreads them
  // without visible rows. Around the tube they stay between 52 and 135 degrees, within the icing:
  // i = 2 gives 52 + 94 % 84 = 62. Their centres are 0.008 above the icing, less than half their
  // thickness, so they stick in it.
  const sprinkle = i => { const q = i * 2.39996, a = rad(52 + (i * 47) % 84), s = r + 0.03; return put(ball(1, 4), { size: [0.055, 0.02, 0.02], turn: [0, i * 71, 0], at: [Math.cos(q) * (R + Math.cos(a) * s), Math.sin(a) * s, Math.sin(q) * (R + Math.cos(a) * s)] }); };
  // The icing is on both sides, so that players recognise the toy however it lies.
  return { parts: [part('#f0b26a', ring(-30, 210, 0, 8)), part('#ff7db4', ring(-6, 186, 0.022, 9, 12)), part('#ff7db4', ring(-150, -30, 0, 4)), hole(R - r / 2), ...['#ffffff', '#ffe14d', '#5cc8ff'].map((c, k) => part(c, Array.from({ length: 8 }, (_, i) => sprinkle(i * 3 + k)).flat()))],
    pieces: [ringOf(8, R, 0, r + 0.01)] };
};
/**
 * The outside consists of two curves that meet at [0.32, 0.3], so the smoothing doesn't run across
 * the rim; `skin` drops the empty triangles of the double point. The inside has its profile from
 * the top down, which makes its triangles face the axis and its floor face up. For collisions the
 * mug is solid, so nothing can fall into it.
 */
const mug = () => ({
  parts: [part('#22b8b0', lathe(soft([[0, -0.36], [0.24, -0.36], [0.3, -0.28], [0.32, 0], [0.32, 0.3]], 2).concat(soft([[0.32, 0.3], [0.305, 0.34], [0.28, 0.34]], 2)), 22), hose(soft([[0.28, 0.2, 0, 0.05], [0.45, 0.2, 0, 0.05], [0.54, 0.02, 0, 0.05], [0.44, -0.17, 0, 0.05], [0.27, -0.19, 0, 0.05]], 3), 8)),
    part(cream, lathe([[0.28, 0.34], [0.268, 0.31], [0.265, -0.2], [0.2, -0.28], [0, -0.28]], 22)), part(cream, lathe([[0.318, -0.08], [0.327, -0.075], [0.329, 0.055], [0.32, 0.06]], 22))],
  pieces: [[...ringOf(6, 0.25, -0.28, 0.08), ...ringOf(6, 0.25, 0.26, 0.08)], [[0.42, 0.16, 0, 0.06], [0.49, 0.02, 0, 0.06], [0.42, -0.14, 0, 0.06]]],
});
/**
 * The lower collision box is moved down by 0.06 and spans -0.24 to 0.12. That is where the wheels
 * end, -0.1 - 0.14, so the car rests on them without shapes for each wheel. The wheels are lathed
 * around y and turned by 90 degrees to roll about z.
 */
const car = () => ({
  parts: [part('#2f7df2', box(1.04, 0.26, 0.56, 0.1, 2), put(box(0.46, 0.09, 0.44, 0.045, 1), { at: [-0.07, 0.33, 0] }), [-0.2, 0.2].flatMap(z => put(box(0.07, 0.24, 0.05, 0.02, 1), { at: [-0.07, 0.21, z * 1.13] }))), part('#d4f0ff', put(box(0.6, 0.3, 0.45, 0.09, 2), { at: [-0.07, 0.18, 0] })),
    part('#ffffff', put(box(0.9, 0.02, 0.12, 0.01, 1), { at: [0.02, 0.128, 0] })),
    part(dark, [-0.3, 0.3].flatMap(x => [-0.25, 0.25].flatMap(z => put(lathe([[0, -0.06], [0.11, -0.06], [0.14, -0.035], [0.14, 0.035], [0.11, 0.06], [0, 0.06]], 14), { turn: [90, 0, 0], at: [x, -0.1, z] })))),
    part('#ffd75a', [-0.17, 0.17].flatMap(z => put(ball(0.055, 6), { at: [0.49, 0.02, z] })), [-0.3, 0.3].flatMap(x => [-0.31, 0.31].flatMap(z => put(ball(0.055, 6), { at: [x, -0.1, z], size: [1, 1, 0.3] }))))],
  pieces: [corners(1.04, 0.36, 0.6, 0.1).map(([x, y, z, r]) => [x, y - 0.06, z, r]), corners(0.6, 0.36, 0.46, 0.08).map(([x, y, z, r]) => [x - 0.07, y + 0.18, z, r])],
});
const dice = () => {
  // Each rotation takes a mark from the top to its side of the cube. Opposite sides add up to 7: 1
  // and 6, 2 and 5, 3 and 4. The 1 must stay first, because its mark gets a colour of its own
  // below.
  const faces = [[1, [0, 0, 0]], [6, [180, 0, 0]], [2, [90, 0, 0]], [5, [-90, 0, 0]], [3, [0, 0, 90]], [4, [0, 0, -90]]], s = 0.165;
  const dots = { 1: [[0, 0]], 2: [[-s, -s], [s, s]], 3: [[-s, -s], [0, 0], [s, s]], 4: [[-s, -s], [s, s], [-s, s], [s, -s]], 5: [[-s, -s], [s, s], [-s, s], [s, -s], [0, 0]], 6: [[-s, -s], [-s, 0], [-s, s], [s, -s], [s, 0], [s, s]] };
  // The dots start at 0.322, just inside the face at 0.325, and bulge out of it: a small one rises
  // to 0.322 + 0.16 * 0.064, about 0.332. Starting exactly on the face would put two surfaces in
  // the same plane.
  const marks = faces.map(([n, turn]) => dots[n].flatMap(([x, z]) => put(put(lathe([[1, 0], [0.8, 0.12], [0, 0.16]], 9), { size: n === 1 ? 0.1 : 0.064, at: [x, 0.322, z] }), { turn })));
  return { parts: [part('#fff8ea', box(0.65, 0.65, 0.65, 0.12, 3)), part('#ff5f6d', marks[0]), part('#39477e', ...marks.slice(1))], pieces: [corners(0.65, 0.65, 0.65, 0.12)] };
};
const beachball = () => {
  // `skin` closes each ring, so a slice of 60 degrees also gets a flat wall from its last edge
  // back to its first. The filter removes triangles with a side longer than 0.47 r: the wall is up
  // to r wide, whereas the diagonals on the surface are about 0.4 r. With fewer steps the surface
  // itself would exceed the limit. Small bits of wall remain near the poles, inside the ball.
  const r = 0.43, slice = i => skin(Array.from({ length: 11 }, (_, k) => { const a = k / 10 * Math.PI; return Array.from({ length: 5 }, (_, j) => { const q = (i + j / 4) / 6 * TAU; return [Math.cos(q) * Math.sin(a) * r, -Math.cos(a) * r, Math.sin(q) * Math.sin(a) * r]; }); })).filter(t => !t.some((p, i) => Math.hypot(...p.map((v, k) => v - t[(i + 1) % 3][k])) > r * 0.47));
  // The flat caps cover the poles, where the six slices meet. A single sphere is the exact
  // collision shape.
  return { parts: [...['#ff5f6d', '#ffffff', '#ffc928', '#ffffff', '#3aa0ff', '#ffffff'].map((c, i) => part(c, slice(i))), part('#ffffff', [-1, 1].flatMap(s => put(ball(0.1, 8), { size: [1, 0.2, 1], at: [0, s * (r - 0.012), 0] })))], pieces: [[[0, 0, 0, r]]] };
};
/**
 * The duck looks along x. Body with tail and head with beak are separate hulls, which keeps the
 * hollow between head and tail free. The lowest collision point, -0.14 - 0.27 = -0.41, is also
 * that of the mesh.
 */
const duck = () => ({
  parts: [part('#ffd426', put(ball(1, 18), { size: [0.42, 0.27, 0.31], at: [-0.04, -0.14, 0] }), put(ball(1, 8), { size: [0.2, 0.1, 0.14], at: [-0.4, 0.02, 0], turn: [0, 0, -38] }), put(ball(0.235, 16), { at: [0.19, 0.24, 0] }), [-1, 1].flatMap(s => put(ball(1, 10), { size: [0.21, 0.12, 0.06], at: [-0.1, -0.1, s * 0.285], turn: [0, 0, -14] }))),
    part('#ff8a1f', put(ball(1, 10), { size: [0.14, 0.045, 0.12], at: [0.43, 0.2, 0] })), eyes(0.345, 0.31, 0.135)],
  pieces: [[[0.12, -0.14, 0, 0.27], [-0.16, -0.14, 0, 0.27], [-0.42, 0.03, 0, 0.08]], [[0.19, 0.24, 0, 0.235], [0.48, 0.2, 0, 0.06]]],
});
const melon = () => {
  // Returns the lower half of a circle, anti-clockwise as `slab` needs it; the closing edge is the
  // cut. Smaller halves are slightly higher: the cut is at 0.2 for r = 0.56 and at about 0.213 for
  // 0.455, so the flesh stands out above the rind.
  const half = r => Array.from({ length: 17 }, (_, i) => { const a = rad(180 + 180 * i / 16); return [Math.cos(a) * r, Math.sin(a) * r + 0.2 + (0.56 - r) * 0.12]; });
  // The seeds lie on both faces of the flesh, at half its thickness of 0.27.
  const seeds = [[-0.25, 0.08], [0, 0.06], [0.25, 0.08], [-0.13, -0.09], [0.13, -0.09]].flatMap(([x, y]) => [-1, 1].flatMap(s => put(ball(1, 6), { size: [0.032, 0.05, 0.014], at: [x, y, s * 0.135] })));
  // Each inner layer is 0.02 thicker than the one around it and so covers it by 0.01 on both
  // sides. With equal thickness the faces would coincide.
  return { parts: [part('#2fa14b', slab(half(0.56), 0.23)), part('#eaf7c0', slab(half(0.5), 0.25, 0.01)), part('#ff5160', slab(half(0.455), 0.27, 0.01)), part('#3b2430', seeds)],
    pieces: [[...[-0.43, -0.3, 0, 0.3, 0.43].flatMap((x, i) => [-0.03, 0.03].map(z => [x, [0.1, -0.14, -0.26, -0.14, 0.1][i], z, 0.1]))]] };
};
const mushroom = () => {
  // `turn` is in radians, but `tilt` in degrees, because only the tilt goes through `put`. The dot
  // starts on top of a sphere of radius 0.385 and is tilted. Then the stretching by 1.28 and 0.86
  // brings it onto the flatter cap: 0.385 * 1.28 is about 0.49, close to the cap's widest radius.
  // A new cap shape needs new factors.
  const dot = (turn, tilt, size) => put(put(ball(1, 10), { size: [size, size * 0.35, size], at: [0, 0.385, 0] }), { turn: [tilt, 0, 0] }).map(t => t.map(([x, y, z]) => [x * 1.28, y * 0.86 + 0.02, z * 1.28]).map(([x, y, z]) => [x * Math.cos(turn) + z * Math.sin(turn), y, z * Math.cos(turn) - x * Math.sin(turn)]));
  // Cap and stem have separate hulls, so the space under the edge of the cap stays free. The
  // underside of the cap is a lathe whose profile runs outwards, which makes it face down.
  return { parts: [part(cream, lathe(soft([[0, -0.46], [0.2, -0.45], [0.22, -0.34], [0.16, -0.12], [0.17, 0.06]], 2), 16), lathe([[0.16, -0.02], [0.44, 0.0], [0.47, 0.05]], 20)), part('#e8382f', lathe(soft([[0.47, 0.03], [0.485, 0.1], [0.38, 0.27], [0.2, 0.35], [0, 0.37]], 3), 22)),
    part('#ffffff', dot(0, 8, 0.11), ...[0, 1, 2, 3, 4].map(i => dot(i * TAU / 5, 54, 0.085)))],
    pieces: [[...ringOf(7, 0.4, 0.09, 0.08), [0, 0.2, 0, 0.17]], [[0, -0.32, 0, 0.17], [0, 0, 0, 0.14]]] };
};
/**
 * Returns 2n outline points, alternately far and near, anti-clockwise from `turn`. For n = 5 they
 * are 36 degrees apart, and the first is a tip that points up.
 */
const points = (n, far, near, turn = 90) => Array.from({ length: n * 2 }, (_, i) => { const a = rad(turn + i * 180 / n), r = i % 2 ? near : far; return [Math.cos(a) * r, Math.sin(a) * r]; });
/** Returns a cushion with this outline, thickest in the centre. */
const cushion = (outline, deep) => skin([[0, -1], [0.4, -0.92], [0.75, -0.66], [0.95, -0.3], [1, 0], [0.95, 0.3], [0.75, 0.66], [0.4, 0.92], [0, 1]].map(([k, side]) => outline.toReversed().map(([x, y]) => [x * k, y * k, side * deep / 2])));
/**
 * The hull of the five tips is a pentagon that fills the notches, so that stars can't hook into
 * each other. Two balls in the middle make it thicker there, up to 0.04 + 0.13 = 0.17 on each
 * side. The eyes are on both faces, so one pair shows however the star lies.
 */
const star = () => ({
  parts: [part('#ffbe1a', cushion(points(5, 0.57, 0.32), 0.4)), part('#b0531c', [-1, 1].flatMap(z => [-0.09, 0.09].flatMap(x => put(ball(1, 8), { size: [0.032, 0.055, 0.025], at: [x, 0.05, z * 0.165] }))))],
  pieces: [Array.from({ length: 5 }, (_, i) => { const a = rad(90 + i * 72); return [Math.cos(a) * 0.5, Math.sin(a) * 0.5, 0, 0.05]; }).concat([[0, 0, 0.04, 0.13], [0, 0, -0.04, 0.13]])],
});
const heart = () => {
  // The formula runs clockwise as t grows, so the list is reversed: `cushion` needs the outline
  // anti-clockwise, or the surface would be inside out. The factor 0.032 makes the heart 2 * 16 *
  // 0.032 = 1.024 wide.
  const outline = Array.from({ length: 24 }, (_, i) => { const t = i / 24 * TAU; return [0.032 * 16 * Math.sin(t) ** 3, 0.032 * (13 * Math.cos(t) - 5 * Math.cos(2 * t) - 2 * Math.cos(3 * t) - Math.cos(4 * t)) + 0.04]; }).toReversed();
  // One hull of three balls bridges the notch between the two lobes.
  return { parts: [part('#f03d8c', cushion(outline, 0.4))], pieces: [[[-0.25, 0.2, 0, 0.19], [0.25, 0.2, 0, 0.19], [0, -0.4, 0, 0.08]]] };
};
const cactus = () => {
  // Every third point is pulled towards the axis and forms a groove. With 8 ribs there are 24
  // points per ring, and a depth of 0.14 puts the grooves at 86% of the radius.
  const rib = (profile, ribs, deep) => skin(profile.map(([r, y]) => Array.from({ length: ribs * 3 }, (_, i) => { const a = i / ribs / 3 * TAU, s = r * (i % 3 ? 1 : 1 - deep); return [Math.cos(a) * s, y, Math.sin(a) * s]; })));
  // The arms start inside the trunk, which hides their open ends, and close at the tip with radius
  // 0. Pot, trunk and both arms are separate collision pieces, because one hull would fill the
  // space between arms and trunk.
  return { parts: [part('#2f9e5b', rib(soft([[0.16, -0.16], [0.19, 0.1], [0.18, 0.4], [0.1, 0.54], [0, 0.57]], 2), 8, 0.14), hose(soft([[0.1, 0.04, 0, 0.07], [0.3, 0.06, 0, 0.08], [0.37, 0.17, 0, 0.08], [0.37, 0.34, 0, 0.07], [0.37, 0.39, 0, 0]], 2), 8), hose(soft([[-0.1, 0.16, 0, 0.06], [-0.27, 0.18, 0, 0.07], [-0.33, 0.28, 0, 0.07], [-0.33, 0.4, 0, 0.06], [-0.33, 0.45, 0, 0]], 2), 8)),
    part('#d9683c', lathe([[0, -0.52], [0.2, -0.52], [0.27, -0.24], [0.32, -0.24], [0.33, -0.12], [0.29, -0.11]], 18)), part('#7a4a2e', lathe([[0.29, -0.14], [0, -0.13]], 14)), part('#ff6fa8', around(5, a => put(leaf([0.06, 0, 0], [0, 0, 20], 0.16, 0.7), { turn: [0, a, 0], at: [0, 0.57, 0] })))],
    pieces: [[...ringOf(5, 0.15, -0.46, 0.06), ...ringOf(5, 0.27, -0.17, 0.05)], [[0, 0, 0, 0.18], [0, 0.39, 0, 0.18]], [[0.3, 0.08, 0, 0.08], [0.37, 0.32, 0, 0.08]], [[-0.27, 0.2, 0, 0.07], [-0.33, 0.38, 0, 0.07]]] };
};
/**
 * The rings follow the cone: 0.1, 0.165 and 0.23 are close to its radius at their heights. The
 * chips are placed on a sphere around height 0.15 with a squared radius of 0.115; at y = 0.42 this
 * gives the root of 0.0421, about 0.205. The lower limit of 0.004 keeps the root valid if a chip
 * is set higher than the sphere.
 */
const icecream = () => ({
  parts: [part('#e3a04e', lathe([[0, -0.62], [0.04, -0.6], [0.26, 0.02], [0.29, 0.02], [0.3, 0.1], [0.2, 0.11]], 18)), part('#c47f30', [-0.42, -0.24, -0.07].flatMap((y, i) => put(lathe([[0.98, -0.012], [1.04, 0], [0.98, 0.012]].map(([k, h]) => [k * (0.1 + i * 0.065), h]), 14), { at: [0, y, 0], turn: [0, 0, i % 2 ? 12 : -12] }))),
    part('#8ee6c0', lathe(soft([[0.25, 0.09], [0.34, 0.11], [0.33, 0.28], [0.2, 0.44], [0, 0.48]], 3), 20)), part('#5a3424', [[0, 0.42], [60, 0.3], [130, 0.36], [200, 0.28], [270, 0.37], [330, 0.25], [100, 0.2], [235, 0.2]].flatMap(([a, y]) => { const r = Math.sqrt(Math.max(0.004, 0.115 - (y - 0.15) ** 2)); return put(ball(0.035, 6), { at: [Math.cos(rad(a)) * r, y, Math.sin(rad(a)) * r] }); })), part('#e8253c', put(ball(0.09, 10), { at: [0, 0.53, 0] }))],
  pieces: [[[0, 0.16, 0, 0.32], [0, -0.56, 0, 0.05]], [[0, 0.5, 0, 0.1]]],
});
/**
 * The windows are on both sides: the inner `put` moves one to the front of the hull and the outer
 * one spins it about the axis by 0 or 180 degrees. The two calls can't be merged, since `put`
 * rotates before it moves.
 */
const rocket = () => ({
  parts: [part('#f4f6fb', lathe(soft([[0.1, -0.38], [0.2, -0.3], [0.25, 0], [0.2, 0.27]], 3), 18)), part('#ef3f52', lathe(soft([[0.21, 0.25], [0.13, 0.45], [0.03, 0.6], [0, 0.61]], 3), 18), around(3, a => put(slab([[0.16, 0.16], [-0.06, 0.1], [-0.08, -0.14], [0.05, -0.06], [0.16, -0.26]].map(([x, y]) => [x * 1.25, y * 1.25]).toReversed(), 0.08, 0.02), { at: [-0.33, -0.28, 0], turn: [0, a, 0] }))),
    part('#ff9d1c', lathe(soft([[0, -0.66], [0.07, -0.56], [0.13, -0.46], [0.1, -0.36]], 2), 12)), part('#37b4ee', [0, 180].flatMap(a => put(put(ball(0.1, 12), { size: [1, 1, 0.35], at: [0, 0.08, 0.235] }), { turn: [0, a, 0] }))), part('#ffc928', [0, 180].flatMap(a => put(put(lathe([[0.1, -0.02], [0.14, 0], [0.12, 0.03], [0.1, 0.03]], 14), { turn: [90, 0, 0], at: [0, 0.08, 0.225] }), { turn: [0, a, 0] })))],
  pieces: [[[0, -0.2, 0, 0.22], [0, 0.1, 0, 0.23], [0, 0.54, 0, 0.05]], [0, 120, 240].map(a => [-Math.cos(rad(a)) * 0.46, -0.5, Math.sin(rad(a)) * 0.46, 0.04]).concat([[0, -0.25, 0, 0.2]])],
});
/**
 * The pale belly is a smaller ellipsoid, placed 0.09 lower, so it only comes out of the body
 * below: it reaches -0.35 and the body -0.33. Both jets of water share their first two points and
 * look like one until they part. The tail has its own hull, which leaves the hollow behind the
 * back free.
 */
const whale = () => ({
  parts: [part('#3e9bdc', put(ball(1, 18), { size: [0.48, 0.33, 0.36], at: [0.08, 0, 0] }), hose(soft([[-0.25, 0, 0, 0.2], [-0.42, 0.1, 0, 0.11], [-0.5, 0.26, 0, 0.07], [-0.5, 0.3, 0, 0]], 2), 10), [-1, 1].flatMap(s => put(ball(1, 10), { size: [0.12, 0.05, 0.2], turn: [s * 14, s * 28, 0], at: [-0.56, 0.33, s * 0.15] })), [-1, 1].flatMap(s => put(ball(1, 8), { size: [0.14, 0.04, 0.14], turn: [s * 30, 0, 0], at: [0.05, -0.14, s * 0.37] }))),
    part('#eef8ff', put(ball(1, 14), { size: [0.43, 0.26, 0.33], at: [0.13, -0.09, 0] })), eyes(0.41, 0.04, 0.245, 0.05), part('#a6e4ff', hose(soft([[0.05, 0.3, 0, 0.05], [0.05, 0.44, 0, 0.05], [-0.04, 0.52, 0, 0.06], [-0.12, 0.46, 0, 0]], 2), 8), hose(soft([[0.05, 0.3, 0, 0.05], [0.05, 0.44, 0, 0.05], [0.14, 0.52, 0, 0.06], [0.22, 0.46, 0, 0]], 2), 8))],
  pieces: [[[0.18, 0, 0, 0.34], [-0.05, 0, 0, 0.33], [-0.42, 0.1, 0, 0.1]], [[-0.56, 0.33, 0.24, 0.05], [-0.56, 0.33, -0.24, 0.05], [-0.45, 0.12, 0, 0.08]], [[0.05, 0.4, 0, 0.12]]],
});
const egg = () => {
  // The sines go through 3 and 5 whole periods per turn, so the uneven outline closes without a
  // step. Other factors must be whole numbers too.
  const wave = q => 0.46 * (1 + 0.13 * Math.sin(3 * q + 0.6) + 0.07 * Math.sin(5 * q));
  const white = skin([[0, -0.07], [0.9, -0.07], [1, -0.02], [0.95, 0.04], [0.75, 0.07], [0, 0.09]].map(([k, y]) => Array.from({ length: 26 }, (_, i) => { const q = i / 26 * TAU; return [Math.cos(q) * wave(q) * k, y, Math.sin(q) * wave(q) * k]; })));
  // A second, flat yolk reaches 0.02 below the white, so the egg is also recognisable upside down.
  return { parts: [part('#fffdf6', white), part('#ffb300', put(ball(1, 16), { size: [0.22, 0.15, 0.22], at: [0.02, 0.07, 0] }), put(ball(1, 12), { size: [0.2, 0.03, 0.2], at: [0.02, -0.06, 0] }))], pieces: [[...ringOf(7, 0.4, 0, 0.07), [0.02, 0.1, 0, 0.11]]] };
};
const cheese = () => {
  const wedge = [[-0.5, -0.2], [0.5, -0.2], [0.5, 0.22]], holes = [[0.28, -0.04, 0.08], [0.02, -0.09, 0.055], [0.39, 0.1, 0.05]];
  // `slab` shrinks its outline towards (0, 0), which lies almost on the slope of this wedge. The
  // wedge is therefore moved so that its centroid is at the origin, and moved back afterwards. The
  // holes are flattened balls on the faces, so nothing has to be cut out.
  return { parts: [part('#ffcf3f', put(slab(wedge.map(([x, y]) => [x - 0.17, y + 0.06]), 0.6, 0.02), { at: [0.17, -0.06, 0] })), part('#e39a1c', holes.flatMap(([x, y, r]) => [-1, 1].flatMap(s => put(ball(r, 10), { size: [1, 1, 0.12], at: [x, y, s * 0.3] }))), [[-0.12, 0.13], [0.12, -0.16], [-0.02, -0.02]].flatMap(([y, z], i) => put(ball(0.075 - i * 0.012, 10), { size: [0.12, 1, 1], at: [0.5, y * 0.8, z] })))],
    pieces: [[-0.26, 0.26].flatMap(z => [[-0.42, -0.16, z, 0.03], [0.46, -0.16, z, 0.03], [0.46, 0.18, z, 0.03]])] };
};
const cupcake = () => {
  // Every other point is at 90% of the radius, which gives 14 folds. The number of points must be
  // even, or two equal ones would meet where the ring closes.
  const paper = skin([[0, -0.42], [0.24, -0.42], [0.36, -0.02], [0.33, 0]].map(([r, y]) => Array.from({ length: 28 }, (_, i) => { const a = i / 28 * TAU, s = r * (i % 2 ? 1 : 0.9); return [Math.cos(a) * s, y, Math.sin(a) * s]; })));
  return { parts: [part('#6ac6f5', paper), part('#f9c7dc', lathe(soft([[0.34, -0.02], [0.41, 0.05], [0.36, 0.14], [0.3, 0.15], [0.31, 0.22], [0.25, 0.29], [0.19, 0.3], [0.19, 0.36], [0.1, 0.43], [0, 0.45]], 2), 20)), part('#e8253c', put(ball(0.1, 10), { at: [0, 0.49, 0] })), part('#ffffff', around(7, a => put(ball(0.028, 6), { at: [Math.cos(rad(a)) * 0.375, 0.12, Math.sin(rad(a)) * 0.375] })))],
    pieces: [[...ringOf(6, 0.2, -0.38, 0.04), ...ringOf(6, 0.32, 0.05, 0.09), [0, 0.46, 0, 0.13]]] };
};
/**
 * Shaft and ends are three hulls. A single one would be as thick in the middle as at the ends, and
 * the bone would roll and stack like a block.
 */
const bone = () => ({
  parts: [part('#f3ead6', hose([[-0.42, 0, 0, 0.1], [-0.2, 0, 0, 0.095], [0.2, 0, 0, 0.095], [0.42, 0, 0, 0.1]], 12), [-1, 1].flatMap(x => [-1, 1].flatMap(y => put(ball(0.16, 12), { at: [x * 0.46, y * 0.12, 0] }))))],
  pieces: [[[-0.4, 0, 0, 0.1], [0.4, 0, 0, 0.1]], ...[-1, 1].map(x => [[x * 0.46, 0.12, 0, 0.16], [x * 0.46, -0.12, 0, 0.16]])],
});
/**
 * The ribbons are slightly larger than box and lid, and have different heights, 0.88 and 0.87, so
 * that no two faces coincide where they cross. The second loop of the bow is mirrored in both x
 * and z. That equals half a turn and keeps the triangles facing outwards; mirroring one axis would
 * turn them inside out.
 */
const gift = () => ({
  parts: [part('#9b4fd6', box(0.66, 0.5, 0.66, 0.05, 1), put(box(0.74, 0.14, 0.74, 0.04, 1), { at: [0, 0.21, 0] })), part('#ffd23e', put(box(0.15, 0.66, 0.76, 0.02, 1), { at: [0, 0, 0], size: [1, 0.88, 1.005] }), put(box(0.76, 0.66, 0.15, 0.02, 1), { size: [1.005, 0.87, 1] }),
    [-1, 1].flatMap(s => put(skin(Array.from({ length: 11 }, (_, k) => { const a = k / 10 * TAU; return Array.from({ length: 6 }, (_, i) => { const q = i / 6 * TAU; return [Math.cos(a) * 0.13 + Math.cos(a) * Math.cos(q) * 0.045 + 0.15, Math.sin(a) * 0.1 + Math.sin(a) * Math.cos(q) * 0.045, Math.sin(q) * 0.06]; }); })), { size: [s, 1, s], turn: [0, 45, 0], at: [0, 0.38, 0] })))],
  pieces: [corners(0.74, 0.56, 0.74, 0.05), [[-0.15, 0.39, 0.15, 0.09], [0.15, 0.39, -0.15, 0.09]]],
});
/**
 * The ring, the shaft and the bit are separate collision pieces. The hull of the ring is solid, so
 * nothing can get threaded onto it, and an invisible disc makes its hole clickable. The disc's
 * radius of 0.15 overlaps the metal, which starts at 0.2 - 0.075 = 0.125.
 */
const key = () => {
  const ring = skin(Array.from({ length: 19 }, (_, k) => { const a = -k / 18 * TAU; return Array.from({ length: 8 }, (_, i) => { const q = i / 8 * TAU; return [Math.cos(a) * (0.2 + Math.cos(q) * 0.075) - 0.34, Math.sin(a) * (0.2 + Math.cos(q) * 0.075), Math.sin(q) * 0.085]; }); }));
  return { parts: [hole(0.15, [-0.34, 0, 0], [90, 0, 0]), part('#c9d4e3', ring, hose([[-0.08, 0, 0, 0.075], [0.56, 0, 0, 0.075], [0.6, 0, 0, 0.05], [0.6, 0, 0, 0]], 10), put(box(0.1, 0.24, 0.11, 0.025, 1), { at: [0.48, -0.14, 0] }), put(box(0.1, 0.18, 0.11, 0.025, 1), { at: [0.3, -0.12, 0] }))],
    pieces: [Array.from({ length: 6 }, (_, i) => [Math.cos(i / 6 * TAU) * 0.2 - 0.34, Math.sin(i / 6 * TAU) * 0.2, 0, 0.08]), [[-0.1, 0, 0, 0.075], [0.55, 0, 0, 0.075]], [[0.48, -0.2, 0, 0.055], [0.3, -0.16, 0, 0.055], [0.4, 0, 0, 0.06]]] };
};
/**
 * All parts are made thicker together at the end, by 1.25 in x and z. The numbers in the profiles
 * are therefore not the final radii: 0.12 becomes 0.15, and the collision balls are given in final
 * size.
 */
const pencil = () => ({
  parts: [part('#27b04a', lathe([[0.12, -0.36], [0.12, 0.3]], 6)), part('#f6d7a7', lathe([[0.125, 0.29], [0.045, 0.5]], 12)), part(dark, lathe([[0.047, 0.49], [0, 0.6]], 10)), part('#cfd7e2', lathe([[0.12, -0.45], [0.13, -0.44], [0.13, -0.36], [0.11, -0.35]], 14)), part('#ff8fb1', lathe(soft([[0, -0.6], [0.09, -0.59], [0.12, -0.53], [0.12, -0.44]], 2), 14))].map(p => ({ ...p, triangles: put(p.triangles, { size: [1.25, 1, 1.25] }) })),
  pieces: [[[0, -0.48, 0, 0.13], [0, 0.26, 0, 0.14], [0, 0.57, 0, 0.02]]],
});
/**
 * The crown's profile is written from the top down and then reversed, because a lathe faces
 * outwards only from the bottom up. Brim and crown are separate hulls; a single one would slope
 * from the brim to the top like a cone.
 */
const hat = () => ({
  parts: [part('#3a3f55', lathe(soft([[0, 0.36], [0.26, 0.36], [0.3, 0.33], [0.28, 0.1], [0.27, -0.2]], 2).toReversed(), 20), lathe([[0, -0.24], [0.5, -0.2], [0.53, -0.17], [0.5, -0.14], [0.27, -0.18]], 24)), part('#ef3f52', lathe([[0.274, -0.19], [0.292, -0.18], [0.298, -0.04], [0.282, -0.03]], 20))],
  pieces: [ringOf(8, 0.49, -0.18, 0.04), [...ringOf(6, 0.24, -0.12, 0.05), ...ringOf(6, 0.24, 0.31, 0.05)]],
});
/**
 * The snowman looks along z: the nose is lathed around y and turned by 90 degrees. The buttons
 * follow the belly with a parabola: z is 0.325 at its middle, y = -0.24, and about 0.296 at y =
 * -0.1. With other heights the result should be compared with the ball of radius 0.33.
 */
const snowman = () => ({
  parts: [part('#ffffff', put(ball(0.33, 16), { at: [0, -0.24, 0] }), put(ball(0.24, 14), { at: [0, 0.24, 0] })), part('#ff8a1f', put(lathe([[0, 0], [0.05, 0], [0, 0.2]], 8), { turn: [90, 0, 0], at: [0, 0.24, 0.21] })), part(dark, [-0.09, 0.09].flatMap(x => put(ball(0.035, 8), { at: [x, 0.31, 0.205] })), [-0.1, -0.24].flatMap(y => put(ball(0.038, 8), { at: [0, y, 0.325 - (y + 0.24) ** 2 * 1.5] }))),
    part('#e8253c', put(lathe(soft([[0.19, -0.05], [0.25, -0.03], [0.25, 0.04], [0.19, 0.06]], 2), 18), { at: [0, 0.05, 0] }), put(box(0.1, 0.26, 0.06, 0.025, 1), { at: [0.15, -0.08, 0.25], turn: [-10, 0, 10] })), part('#2b3350', [-0.14, 0.14].flatMap(x => put(ball(1, 10), { size: [0.12, 0.08, 0.15], at: [x, -0.52, 0.05] }))), part('#3a78d8', lathe(soft([[0.235, 0.33], [0.25, 0.36], [0.16, 0.5], [0, 0.54]], 2), 16), put(ball(0.07, 8), { at: [0, 0.56, 0] }))],
  pieces: [[[0, -0.24, 0, 0.33]], [[0, 0.24, 0, 0.24], [0, 0.5, 0, 0.1]]],
});
const cone = () => {
  // Returns the cone's radius at height y: 0.3 at the base, -0.4, and 0.057 at 0.5. All bands use
  // it, so neighbouring colours meet without a step.
  const at = y => 0.3 - (y + 0.4) * 0.27;
  const band = (from, to) => lathe([[at(from), from], [at(to), to]], 18);
  return { parts: [part('#ff6a1a', put(box(0.82, 0.1, 0.82, 0.045, 1), { at: [0, -0.42, 0] }), band(-0.4, -0.18), band(0, 0.18), lathe([[at(0.36), 0.36], [at(0.5), 0.5], [0.04, 0.53], [0, 0.53]], 18)), part('#ffffff', band(-0.18, 0), band(0.18, 0.36))],
    pieces: [corners(0.82, 0.1, 0.82, 0.045).map(([x, y, z, r]) => [x, y - 0.42, z, r]), [...ringOf(6, 0.26, -0.36, 0.03), [0, 0.46, 0, 0.06]]] };
};
/**
 * One flat hull covers all six studs up to 0.27 + 0.04 = 0.31, which is also their height, so that
 * nothing gets caught between them. The studs start 0.01 inside the block, which hides their open
 * undersides.
 */
const brick = () => ({
  parts: [part('#13a07a', box(0.92, 0.4, 0.62, 0.035, 1), [-0.29, 0, 0.29].flatMap(x => [-0.15, 0.15].flatMap(z => put(lathe([[0.1, 0], [0.1, 0.1], [0.085, 0.12], [0, 0.12]], 12), { at: [x, 0.19, z] }))))],
  pieces: [corners(0.92, 0.4, 0.62, 0.03), [-0.34, 0.34].flatMap(x => [-0.2, 0.2].map(z => [x, 0.27, z, 0.04]))],
});
const ladybird = () => {
  // The height comes from the ellipsoid of the shell: for x = 0 and z = 0.3 it is 0.32 * 0.614 -
  // 0.08, about 0.116. The limit at 0 keeps the root valid beyond the edge. Each spot is mirrored
  // in z, and a radius of 0 makes none.
  const spots = [[0, 0.3, 0.08], [-0.18, 0.17, 0.075], [0.14, 0.22, 0.07], [0.02, -0.02, 0]].flatMap(([x, z, r]) => r ? [-1, 1].flatMap(s => { const y = 0.32 * Math.sqrt(Math.max(0, 1 - (x / 0.44) ** 2 - (z / 0.38) ** 2)); return put(ball(r, 8), { size: [1, 0.5, 1], at: [x, y - 0.08, s * z] }); }) : []);
  // The dark line along the back is a thin ring, turned upright. The filter keeps the triangles
  // that are completely above -0.12, so that no arc sticks out below the flat underside.
  return { parts: [part('#e02418', skin(Array.from({ length: 8 }, (_, k) => { const a = k / 7 * Math.PI / 2; return Array.from({ length: 20 }, (_, i) => { const q = i / 20 * TAU; return [Math.cos(q) * Math.cos(a) * 0.44, Math.sin(a) * 0.34 - 0.1, Math.sin(q) * Math.cos(a) * 0.38]; }); }))), part('#23202b', spots, put(ball(0.2, 12), { at: [0.4, -0.02, 0] }), put(lathe([[0, -0.04], [1, 0]], 20), { size: [0.43, 1, 0.37], at: [0, -0.1, 0] }), put(lathe([[1, -0.016], [1.02, 0], [1, 0.016]], 24), { size: [0.44, 1, 0.34], turn: [90, 0, 0], at: [0, -0.1, 0] }).filter(t => t.every(p => p[1] > -0.12)), around(6, a => put(ball(0.055, 6), { at: [Math.cos(rad(a + 30)) * 0.33, -0.14, Math.sin(rad(a + 30)) * 0.31] }))),
    part('#ffffff', [-1, 1].flatMap(s => put(ball(0.06, 8), { at: [0.52, 0.07, s * 0.1] })))],
    pieces: [[...ringOf(7, 0.32, -0.08, 0.08), [0, 0.1, 0, 0.15]], [[0.4, -0.02, 0, 0.2]]] };
};
const pretzel = () => {
  // The strand crosses itself in one plane, so the tubes simply run through each other. Its two
  // ends are thinner, 0.07 instead of 0.095, and the smoothing also blends the radius.
  const path = soft([[0.3, -0.36], [0.12, -0.16], [-0.12, 0.1], [-0.33, 0.3], [-0.53, 0.1], [-0.42, -0.2], [0, -0.4], [0.42, -0.2], [0.53, 0.1], [0.33, 0.3], [0.12, 0.1], [-0.12, -0.16], [-0.3, -0.36]].map(([x, y], i) => [x, y, 0, i === 0 || i === 12 ? 0.07 : 0.095]), 3);
  // The first and last points are repeated with radius 0 to close the hose. Three invisible discs
  // make the openings clickable, and one hull over everything keeps other toys from getting caught
  // in them. The salt is on both faces.
  return { parts: [...[[-0.3, 0.02], [0.3, 0.02], [0, -0.26]].map(([x, y]) => hole(0.17, [x, y, 0], [90, 0, 0])), part('#b5652a', hose([[...path[0].slice(0, 3), 0], ...path, [...path.at(-1).slice(0, 3), 0]], 9)), part('#ffffff', [[-0.45, 0.2], [-0.5, -0.02], [-0.28, -0.3], [0, -0.4], [0.28, -0.3], [0.5, -0.02], [0.45, 0.2], [0, -0.02]].flatMap(([x, y], i) => [-1, 1].flatMap(s => put(box(0.06, 0.06, 0.04, 0.012, 1), { at: [x, y, s * 0.088], turn: [0, 0, i * 31] }))))],
    pieces: [[[-0.33, 0.26, 0, 0.1], [0.33, 0.26, 0, 0.1], [0.5, 0.02, 0, 0.1], [-0.5, 0.02, 0, 0.1], [0.25, -0.35, 0, 0.1], [-0.25, -0.35, 0, 0.1]]] };
};
const lollipop = () => {
  // Each of the 8 rows is 24 degrees further around than the one inside it, which bends the stripe
  // into a spiral from radius 0.03 to 0.32. The height falls with the square of the radius to
  // follow the domed sweet. The back is the same stripe turned by 180 degrees, not mirrored, so
  // its triangles still face outwards.
  const swirl = (from, to) => [-1, 1].flatMap(s => { const out = skin(Array.from({ length: 8 }, (_, k) => { const r = 0.03 + k / 7 * 0.29; return [from, (from + to) / 2, to].map(a => { const q = rad(a + k * 24); return [Math.cos(q) * r, Math.sin(q) * r, 0.085 - r * r * 0.3]; }); }).map(row => [...row, row[0]])).filter((_, i) => i % 8 < 4); return s > 0 ? out : put(out, { turn: [0, 180, 0] }); });
  // Four stripes of 45 degrees leave gaps of the same width. The stick has an open top at -0.06,
  // which is hidden in the sweet, whose edge is at 0.25 - 0.33 = -0.08.
  return { parts: [part('#ff4f8b', put(lathe(soft([[0, -0.075], [0.28, -0.06], [0.33, 0], [0.28, 0.06], [0, 0.075]], 2), 22), { turn: [90, 0, 0], at: [0, 0.25, 0] })), part('#fff3c4', put([0, 90, 180, 270].flatMap(a => swirl(a, a + 45)), { at: [0, 0.25, 0] })), part('#ffffff', lathe([[0, -0.62], [0.045, -0.61], [0.045, -0.06]], 8))],
    pieces: [Array.from({ length: 8 }, (_, i) => [Math.cos(i / 8 * TAU) * 0.27, 0.25 + Math.sin(i / 8 * TAU) * 0.27, 0, 0.07]), [[0, -0.56, 0, 0.05], [0, 0, 0, 0.05]]] };
};
const pumpkin = () => {
  // The absolute cosine has 8 peaks per turn, and the grooves between them are at 90% of the
  // radius. With 32 points, each rib gets 4, so peaks and grooves fall exactly on points; a number
  // that isn't a multiple of 16 would miss some of them.
  const body = skin(soft([[0, -0.3], [0.2, -0.34], [0.42, -0.2], [0.47, 0], [0.38, 0.22], [0.16, 0.29], [0, 0.2]], 2).map(([r, y]) => Array.from({ length: 32 }, (_, i) => { const a = i / 32 * TAU, s = r * (0.9 + 0.1 * Math.abs(Math.cos(a * 4))); return [Math.cos(a) * s, y, Math.sin(a) * s]; })));
  return { parts: [part('#f58a12', body), part('#3f7d2c', hose(soft([[0, 0.18, 0, 0.09], [0.01, 0.34, 0, 0.06], [0.09, 0.45, 0, 0.07], [0.09, 0.45, 0, 0]], 2), 7))], pieces: [[...ringOf(8, 0.24, 0, 0.22)], [[0.04, 0.38, 0, 0.08]]] };
};
// The collision shapes of the sails reach into the hull. Otherwise, thin toys would get stuck in the gap and tremble.
const boat = () => ({
  parts: [part('#d33a2c', skin([[0, -0.4], [0.5, -0.4], [0.62, -0.3], [0.8, -0.16], [0.76, -0.14], [0, -0.17]].map(([k, y]) => Array.from({ length: 20 }, (_, i) => { const q = i / 20 * TAU; return [Math.cos(q) * k * 0.68, y, Math.sin(q) * k * 0.3 * (1 - 0.3 * Math.cos(q) ** 2)]; })))), part(wood, lathe([[0.035, -0.2], [0.03, 0.56], [0, 0.57]], 8)),
    part('#ffffff', put(cushion([[-0.14, 0.34], [-0.17, -0.24], [0.27, -0.24]], 0.09), { at: [0.2, 0.18, 0] })), part('#38b6e8', put(cushion([[0.1, 0.24], [-0.2, -0.16], [0.1, -0.16]], 0.08), { at: [-0.14, 0.1, 0] }))],
  pieces: [[[-0.46, -0.2, 0, 0.05], [0.46, -0.2, 0, 0.05], [0, -0.2, 0.2, 0.05], [0, -0.2, -0.2, 0.05], [-0.28, -0.35, 0, 0.05], [0.28, -0.35, 0, 0.05]], [[0.03, 0.5, 0, 0.05], [0.42, -0.03, 0, 0.04], [-0.3, -0.03, 0, 0.04], [0.42, -0.2, 0, 0.04], [-0.3, -0.2, 0, 0.04]]],
});

/**
 * The names here are also the names of the files, the arguments of make.mjs and the keys of
 * `poses`, so a toy must be renamed everywhere at once.
 */
const makers = {
  strawberry, banana, carrot, pear, grapes, doughnut, mug, car, dice, beachball, duck, melon,
  mushroom, star, heart, cactus, icecream, rocket, whale, egg, cheese, cupcake, bone, gift, key, pencil, hat, snowman, cone, brick, ladybird, pretzel, lollipop, pumpkin, boat,
};
/**
 * All toys are built once, when the module is loaded. Their triangles are shared by everything
 * that imports them, so callers should make changed copies, as `put` does.
 */
export const toys = Object.fromEntries(Object.entries(makers).map(([name, make]) => [name, make()]));

/** The rotation of each toy in its picture, in degrees about x, y and z. Toys that aren't listed stand upright with their front to the right. */
export const poses = {
  strawberry: [-14, 20, -12], banana: [-38, 0, -14], carrot: [-30, 0, -40], pear: [-10, 10, -6], grapes: [-16, 20, 0], doughnut: [30, 0, 0], mug: [-4, -24, 0], car: [6, -34, 0], dice: [0, 38, 0], beachball: [20, 0, 24], duck: [0, -34, 0], melon: [-36, 0, -10],
  mushroom: [8, 0, -8], star: [-34, 0, 8], heart: [-34, 0, 8], cactus: [-16, 0, 0], icecream: [-20, 0, 24], rocket: [-20, 20, -32], whale: [0, -30, 0], egg: [24, 0, 0], cheese: [0, 32, 0], cupcake: [-4, 0, 0], bone: [-38, 0, 24], gift: [0, 30, 0], key: [-38, 0, 34], pencil: [-38, 0, -40],
  hat: [4, 0, -6], snowman: [-14, 10, 0], cone: [-6, 30, 0], brick: [0, 30, 0], ladybird: [6, -50, 0], pretzel: [-38, 0, 0], lollipop: [-36, 0, -26], pumpkin: [4, 0, 0], boat: [-20, -20, 0],
};
