// A small ray tracer: one sun with soft shadows, the sky's light that reaches into the gaps (with colour thrown back by neighbours), a soft gloss.
// The game gets the same look from one shadow map with blurred edges, light from above (sky) and below (warm), and darkening in the gaps.
import { Worker, isMainThread, workerData, parentPort } from 'node:worker_threads';
import zlib from 'node:zlib';

/**
 * Turns a colour of the form #rrggbb into linear light, because adding and averaging light is
 * right only there. The value 80 (128 of 255) becomes about 0.216.
 */
const linear = hex => [1, 3, 5].map(i => { const v = parseInt(hex.slice(i, i + 2), 16) / 255; return v <= 0.04045 ? v / 12.92 : ((v + 0.055) / 1.055) ** 2.4; });
const sub = (a, b) => [a[0] - b[0], a[1] - b[1], a[2] - b[2]], dot = (a, b) => a[0] * b[0] + a[1] * b[1] + a[2] * b[2], cross = (a, b) => [a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0]];
/**
 * A zero vector stays zero instead of becoming NaN, for example the normal of a triangle without
 * area.
 */
const unit = a => { const l = Math.hypot(a[0], a[1], a[2]) || 1; return [a[0] / l, a[1] / l, a[2] / l]; };

/**
 * The vector sun points towards the sun. The shadow rays spread over a disc of radius size around
 * it, so a larger size gives softer shadows.
 */
export const light = { sun: unit([-0.62, 1, 0.28]), sunColour: [1.05, 0.98, 0.87], size: 0.12, sky: [0.84, 0.87, 1.0], ground: [0.86, 0.72, 0.72] };

/** Returns the normals at the corners of triangles. Edges look round if the faces meet at a small angle, and otherwise sharp. */
export function smooth(triangles) {
  // The cross products in flat keep their length, twice the area, so large faces count for more in
  // the average. The key rounds positions to 1/20000 of a unit, so that corners which differ by
  // rounding errors usually still meet.
  const flat = triangles.map(([a, b, c]) => cross(sub(b, a), sub(c, a))), sides = flat.map(unit), meet = new Map(), key = p => p.map(v => Math.round(v * 2e4)).join();
  triangles.forEach((t, i) => t.forEach(p => { const k = key(p); if (!meet.has(k)) meet.set(k, []); meet.get(k).push(i); }));
  // A dot product above 0.62 means an angle below about 52 degrees. The faces of a cube meet at 90
  // degrees, so its edges stay sharp.
  return triangles.map((t, i) => t.map(p => { const n = [0, 0, 0]; for (const j of meet.get(key(p))) if (dot(sides[i], sides[j]) > 0.62) for (let k = 0; k < 3; k++) n[k] += flat[j][k]; return unit(n); }));
}
/**
 * Normals by part, computed before placing, so a part that is added many times is smoothed once.
 * The key is the object itself: changing its triangles later would leave the old normals here.
 */
const ready = new Map();
/**
 * Adds the parts of an object to a scene. `place` transforms a point, `turn` a direction. `mark` is a number that identifies the object in the
 * result.
 */
export function add(scene, parts, place = p => p, turn = n => n, mark = 0, gloss = 1) {
  for (const p of parts) {
    if (!ready.has(p)) ready.set(p, smooth(p.triangles));
    const colour = linear(p.colour);
    // Since turn is applied to the stored normals, it must be the same rotation as in place,
    // without the shift. A gloss set on the part wins over the argument.
    p.triangles.forEach((t, i) => scene.push({ at: t.map(place), normals: ready.get(p)[i].map(turn), colour, mark, gloss: p.gloss ?? gloss }));
  }
}

/** Sorts triangles into a hierarchy of bounding boxes. Returns flat arrays that all workers share. */
function pack(scene) {
  const n = scene.length, shared = (T, size) => new T(new SharedArrayBuffer(size * 4)), mid = scene.map(({ at: [a, b, c] }) => [0, 1, 2].map(k => (a[k] + b[k] + c[k]) / 3));
  const order = scene.map((_, i) => i), nodes = [];
  (function split(from, to) {
    // A node has eight numbers: the box's low and high corner, then two for its content. A leaf
    // stores its first triangle and their count; an inner node stores its right child and 0. The
    // node is reserved before its children, so the left child is always the next one, which cast
    // relies on.
    const me = nodes.length / 8; nodes.push(0, 0, 0, 0, 0, 0, 0, 0);
    const lo = [1e9, 1e9, 1e9], hi = [-1e9, -1e9, -1e9], ml = [1e9, 1e9, 1e9], mh = [-1e9, -1e9, -1e9];
    for (let i = from; i < to; i++) for (let k = 0; k < 3; k++) { const m = mid[order[i]][k]; if (m < ml[k]) ml[k] = m; if (m > mh[k]) mh[k] = m; for (const p of scene[order[i]].at) { if (p[k] < lo[k]) lo[k] = p[k]; if (p[k] > hi[k]) hi[k] = p[k]; } }
    for (let k = 0; k < 3; k++) { nodes[me * 8 + k] = lo[k]; nodes[me * 8 + 3 + k] = hi[k]; }
    if (to - from <= 4) { nodes[me * 8 + 6] = from; nodes[me * 8 + 7] = to - from; return; }
    const wide = mh.map((v, k) => v - ml[k]), axis = wide.indexOf(Math.max(...wide));
    // Splits the box at the cheapest of 12 planes.
    const bins = Array.from({ length: 12 }, () => ({ count: 0, lo: [1e9, 1e9, 1e9], hi: [-1e9, -1e9, -1e9] })), bin = i => Math.min(11, Math.floor((mid[i][axis] - ml[axis]) / (wide[axis] || 1) * 12));
    for (let i = from; i < to; i++) { const b = bins[bin(order[i])]; b.count++; for (const p of scene[order[i]].at) for (let k = 0; k < 3; k++) { if (p[k] < b.lo[k]) b.lo[k] = p[k]; if (p[k] > b.hi[k]) b.hi[k] = p[k]; } }
    // The cost of a side is its number of triangles times half the surface of their box, as a ray
    // hits a large box more often. An empty side costs 0.
    const cost = list => { const l = [1e9, 1e9, 1e9], h = [-1e9, -1e9, -1e9]; let c = 0; for (const b of list) { c += b.count; for (let k = 0; k < 3; k++) { l[k] = Math.min(l[k], b.lo[k]); h[k] = Math.max(h[k], b.hi[k]); } } const [x, y, z] = h.map((v, k) => v - l[k]); return c ? c * (x * y + y * z + z * x) : 0; };
    // Tries the 11 cuts between the 12 bins.
    let best = Infinity, cut = 6; for (let i = 1; i < 12; i++) { const c = cost(bins.slice(0, i)) + cost(bins.slice(i)); if (c < best) { best = c; cut = i; } }
    const part = order.slice(from, to), left = part.filter(i => bin(i) < cut), right = part.filter(i => bin(i) >= cut);
    // If all centres fall on one side, for example because they are equal, the list is halved
    // instead. Otherwise the same range would be split again without end.
    if (!left.length || !right.length) { part.sort((a, b) => mid[a][axis] - mid[b][axis]); left.length = right.length = 0; part.forEach((v, i) => (i < part.length / 2 ? left : right).push(v)); }
    // Writes the new order back, so that each leaf covers an unbroken range of triangles.
    [...left, ...right].forEach((v, i) => { order[from + i] = v; });
    // The index of the right child is known only after the whole left branch has been added.
    split(from, from + left.length); nodes[me * 8 + 6] = nodes.length / 8; split(from + left.length, to);
  })(0, n);
  const boxes = shared(Float32Array, nodes.length), tri = shared(Float32Array, n * 9), normal = shared(Float32Array, n * 9), paint = shared(Float32Array, n * 5);
  boxes.set(nodes);
  // The arrays follow the sorted order, so a leaf's range is valid in all of them. A triangle is
  // stored as one corner and two edges, the form that cast needs.
  order.forEach((o, i) => { const { at: [a, b, c], normals, colour, mark, gloss } = scene[o]; tri.set([...a, ...sub(b, a), ...sub(c, a)], i * 9); normal.set(normals.flat(), i * 9); paint.set([...colour, gloss, mark], i * 5); });
  return { boxes, tri, normal, paint };
}

/**
 * Renders a scene. camera: { tilt: degrees above the horizon, unit: pixels a unit, x, y: where the point (0,0,0) lies }. Gives { rgba, marks }
 * (marks: how much of each pixel belongs to the thing marked 1).
 */
export async function render(scene, { w, h, camera, samples = 16, threads = 4 }) {
  // Five floats of 4 bytes for each pixel: red, green, blue, coverage and mark.
  const packed = pack(scene), out = new Float32Array(new SharedArrayBuffer(w * h * 20));
  // Each worker loads this same module and starts trace at its end. The arrays lie in shared
  // memory, so the workers write straight into out, and a worker's exit means that its rows are
  // done.
  await Promise.all(Array.from({ length: threads }, (_, part) => new Promise((done, fail) => new Worker(new URL(import.meta.url), { workerData: { ...packed, out, w, h, camera, samples, threads, part, light } }).on('exit', done).on('error', fail))));
  const rgba = Buffer.alloc(w * h * 4), marks = new Float32Array(w * h);
  for (let i = 0; i < w * h; i++) {
    const a = out[i * 5 + 3];
    // The sums include empty samples as zeros, so they are divided by the coverage before
    // conversion to sRGB. If 4 of 16 samples hit a surface of 0.5, out holds 0.125 with coverage
    // 0.25, which gives 0.5 again and then 188.
    for (let k = 0; k < 3; k++) { const v = a ? out[i * 5 + k] / a : 0, s = v <= 0.0031308 ? v * 12.92 : 1.055 * v ** (1 / 2.4) - 0.055; rgba[i * 4 + k] = Math.max(0, Math.min(255, Math.round(s * 255))); }
    rgba[i * 4 + 3] = Math.round(a * 255); marks[i] = out[i * 5 + 4];
  }
  return { rgba, marks, w, h };
}
export function png({ rgba, w, h }) {
  // PNG wants a filter byte before each row. It stays 0, which means no filter.
  const rows = Buffer.alloc(h * (w * 4 + 1));
  for (let y = 0; y < h; y++) rgba.copy(rows, y * (w * 4 + 1) + 1, y * w * 4, (y + 1) * w * 4);
  // A chunk is length, type, data and checksum. The checksum covers type and data but not the
  // length, hence the range from 4 to -4.
  const chunk = (type, data) => { const o = Buffer.alloc(data.length + 12); o.writeUInt32BE(data.length); o.write(type, 4); data.copy(o, 8); o.writeUInt32BE(zlib.crc32(o.subarray(4, -4)), o.length - 4); return o; }, head = Buffer.alloc(13);
  head.writeUInt32BE(w); head.writeUInt32BE(h, 4); head.set([8, 6, 0, 0, 0], 8);
  return Buffer.concat([Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'), chunk('IHDR', head), chunk('IDAT', zlib.deflateSync(rows, { level: 5 })), chunk('IEND', Buffer.alloc(0))]);
}

// --- One worker: every n-th row ---
function trace({ boxes, tri, normal, paint, out, w, h, camera, samples, threads, part, light: L }) {
  const stack = new Int32Array(128); let hitT = 0, hitI = -1, hitU = 0, hitV = 0;
  // Finds the nearest hit, or with any stops at the first one, which is enough for shadows. The
  // result is left in the hit variables, which the next call overwrites, so callers must copy what
  // they need later.
  function cast(ox, oy, oz, dx, dy, dz, any) {
    const ix = 1 / dx, iy = 1 / dy, iz = 1 / dz; let top = 0; stack[top++] = 0; hitT = 1e9; hitI = -1;
    while (top) {
      const n = stack[--top], b = n * 8;
      let a = (boxes[b] - ox) * ix, c = (boxes[b + 3] - ox) * ix, near = a < c ? a : c, far = a < c ? c : a;
      a = (boxes[b + 1] - oy) * iy; c = (boxes[b + 4] - oy) * iy; if (a > c) { const t = a; a = c; c = t; } if (a > near) near = a; if (c < far) far = c;
      a = (boxes[b + 2] - oz) * iz; c = (boxes[b + 5] - oz) * iz; if (a > c) { const t = a; a = c; c = t; } if (a > near) near = a; if (c < far) far = c;
      // Skips a box that the ray misses, that lies behind it, or that starts beyond the nearest
      // hit so far.
      if (near > far || far < 0 || near > hitT) continue;
      const count = boxes[b + 7];
      if (!count) { stack[top++] = boxes[b + 6]; stack[top++] = n + 1; continue; }
      for (let i = boxes[b + 6], end = i + count; i < end; i++) {
        const t = i * 9, ax = tri[t + 3], ay = tri[t + 4], az = tri[t + 5], bx = tri[t + 6], by = tri[t + 7], bz = tri[t + 8];
        const px = dy * bz - dz * by, py = dz * bx - dx * bz, pz = dx * by - dy * bx, det = ax * px + ay * py + az * pz;
        // The ray is parallel to the triangle. Both signs of det are accepted, so triangles are
        // hit from the back as well.
        if (det > -1e-12 && det < 1e-12) continue;
        const k = 1 / det, sx = ox - tri[t], sy = oy - tri[t + 1], sz = oz - tri[t + 2], u = (sx * px + sy * py + sz * pz) * k; if (u < 0 || u > 1) continue;
        const qx = sy * az - sz * ay, qy = sz * ax - sx * az, qz = sx * ay - sy * ax, v = (dx * qx + dy * qy + dz * qz) * k; if (v < 0 || u + v > 1) continue;
        const d = (bx * qx + by * qy + bz * qz) * k;
        if (d > 1e-4 && d < hitT) { hitT = d; hitI = i; hitU = u; hitV = v; if (any) return true; }
      }
    }
    return hitI >= 0;
  }
  // All view rays are parallel to look, so distance does not change the size of things. At a tilt
  // of 90 degrees look points straight down.
  const tilt = camera.tilt * Math.PI / 180, look = [0, -Math.sin(tilt), -Math.cos(tilt)], up = [0, Math.cos(tilt), -Math.sin(tilt)];
  const su = unit(cross([0, 1, 0.3], L.sun)), sv = cross(L.sun, su), half = unit([L.sun[0] - look[0], L.sun[1] - look[1], L.sun[2] - look[2]]);
  const g = 1.1673, steps = [1, 2, 3, 4, 5, 6].map(i => (1 / g ** i) % 1); // spreads samples evenly
  // Each worker takes the rows part, part + threads and so on, so no two of them write to the same
  // pixel.
  for (let y = part; y < h; y += threads) for (let x = 0; x < w; x++) {
    // The seed depends on the pixel alone, so the same scene gives the same picture with any
    // number of threads.
    let r = 0, gr = 0, b = 0, cover = 0, mark = 0, seed = (x * 1973 + y * 9277 + 12345) | 0;
    const start = steps.map(() => { seed = Math.imul(seed ^ (seed >>> 15), 0x2c1b3c6d) + 0x9e3779b9 | 0; seed ^= seed >>> 12; return (Math.imul(seed, 0x297a2d39) >>> 0) / 4294967296; });
    for (let s = 0; s < samples; s++) {
      // The six sequences have fixed uses: 0 and 1 the place within the pixel, 2 and 3 the sun, 4
      // and 5 the sky. Rows count downwards, so y is subtracted.
      const q = i => (start[i] + s * steps[i]) % 1, px = (x + q(0) - camera.x) / camera.unit, py = (camera.y - y - q(1)) / camera.unit;
      const o = [px + up[0] * py - look[0] * 20, up[1] * py - look[1] * 20, up[2] * py - look[2] * 20];
      if (!cast(o[0], o[1], o[2], look[0], look[1], look[2], false)) continue;
      const i = hitI, u = hitU, v = hitV, k = 1 - u - v, m = i * 9, P = [0, 1, 2].map(c => o[c] + look[c] * hitT), colour = [paint[i * 5], paint[i * 5 + 1], paint[i * 5 + 2]], gloss = paint[i * 5 + 3];
      // A normal that points away from the viewer is flipped, so the inner side of a surface is
      // lit too.
      let N = unit([0, 1, 2].map(c => normal[m + c] * k + normal[m + 3 + c] * u + normal[m + 6 + c] * v)); if (dot(N, look) > 0) N = N.map(c => -c);
      // Lifts the point off its surface, so that the next rays don't hit the triangle they start
      // from.
      for (let c = 0; c < 3; c++) P[c] += N[c] * 0.004;
      cover++; if (paint[i * 5 + 4] === 1) mark++;
      // Sun
      const lit = dot(N, L.sun); let sun = 0, shine = 0;
      if (lit > 0) {
        // The square root spreads the points evenly over the sun's disc; without it they would
        // crowd at the centre.
        const a = q(2) * 6.2832, d = Math.sqrt(q(3)) * L.size, D = [0, 1, 2].map(c => L.sun[c] + (su[c] * Math.cos(a) + sv[c] * Math.sin(a)) * d);
        if (!cast(P[0], P[1], P[2], D[0], D[1], D[2], true)) { sun = lit; shine = gloss * (0.3 * Math.max(0, dot(N, half)) ** 70 + 0.07 * Math.max(0, dot(N, half)) ** 12); }
      }
      // The light of the sky, or the light that a neighbour reflects
      const a = q(4) * 6.2832, z = Math.sqrt(1 - q(5)), f = Math.sqrt(q(5)), t = unit(cross(Math.abs(N[1]) < 0.9 ? [0, 1, 0] : [1, 0, 0], N)), bt = cross(N, t), D = [0, 1, 2].map(c => N[c] * z + (t[c] * Math.cos(a) + bt[c] * Math.sin(a)) * f);
      const sky = [0, 1, 2].map(c => L.ground[c] + (L.sky[c] - L.ground[c]) * Math.min(1, Math.max(0, D[1] * 0.8 + 0.4)));
      // A near neighbour takes away the sky's light and adds its own colour. At a distance of 0.4,
      // near is 0.25 and a tenth of the sky's light remains.
      if (cast(P[0], P[1], P[2], D[0], D[1], D[2], false)) { const near = Math.min(1, hitT / 1.6), j = hitI * 5; for (let c = 0; c < 3; c++) sky[c] = sky[c] * near * 0.4 + paint[j + c] * 0.52; }
      const rim = gloss * 0.22 * (1 + dot(N, look)) ** 4;
      const c = [0, 1, 2].map(c => colour[c] * (sun * L.sunColour[c] + sky[c]) * 0.72 + (shine + rim * sky[c]));
      // The curve joins at 0.7 without a step and approaches 1: a value of 1 becomes about 0.89.
      // It is applied to each sample before averaging.
      for (let k = 0; k < 3; k++) if (c[k] > 0.7) c[k] = 1 - 0.3 * Math.exp((0.7 - c[k]) / 0.3); // bright colours never burn out
      r += c[0]; gr += c[1]; b += c[2];
    }
    // Divides by all samples, not just the hits, so edge pixels keep their share of coverage;
    // render undoes this for the colours.
    out.set([r / samples, gr / samples, b / samples, cover / samples, mark / samples], (y * w + x) * 5);
  }
}
// Runs in the workers that render starts. The check for boxes keeps the module quiet when another
// worker imports it with different data.
if (!isMainThread && workerData?.boxes) trace(workerData);
