// Generates the toys of the 3D game: a model in the engine's format and a picture for cards and guides.
//   node make.mjs [--plain] [names ...]     --plain: without the pictures, which take a minute
import fs from 'node:fs';
import { bowl, walls } from './bowl.mjs';
import { add, png, render, smooth } from './light.mjs';
import { put } from './shapes.mjs';
import { poses, toys } from './toys.mjs';

/**
 * Both the picture's camera and the rotation stored in each model use this angle, so after a
 * change the models and the pictures must be made again together.
 */
const portraitTilt = 38;
const content = new URL('../../content/tile3d/', import.meta.url).pathname;
for (const folder of ['common', 'icon']) fs.mkdirSync(content + folder, { recursive: true });

/** Returns a model in the engine's format. Corners with the same position, normal and colour are stored once. */
function model({ parts, pieces }, pose = [0, 0, 0]) {
  // A map keeps its insertion order, so a corner's number is also its position in the file.
  const corners = new Map(), order = [], seen = parts.filter(p => p.colour);
  // Invisible parts go last, so the count of visible triangles is enough to separate the two
  // groups.
  for (const { colour = '#000000', gloss = 1, triangles } of [...seen, ...parts.filter(p => !p.colour)]) {
    const normals = smooth(triangles);
    triangles.forEach((t, i) => t.forEach((place, k) => {
      const corner = Buffer.alloc(20);
      // Rounding to four decimals gives nearly equal positions the same bytes, so that they merge
      // below.
      place.forEach((v, axis) => corner.writeFloatLE(Math.round(v * 1e4) / 1e4, axis * 4));
      [...normals[i][k], gloss].forEach((v, axis) => corner.writeInt8(Math.round(v * 127), 12 + axis));
      [1, 3, 5].forEach((at, byte) => corner.writeUInt8(parseInt(colour.slice(at, at + 2), 16), 16 + byte));
      corner.writeUInt8(255, 19);
      // Latin1 turns each byte into one character and back, so the keys of the map double as the
      // corner data.
      const name = corner.toString('latin1');
      if (!corners.has(name)) corners.set(name, corners.size);
      order.push(corners.get(name));
    }));
  }
  const shorts = (...values) => Buffer.from(new Uint16Array(values).buffer), floats = (...values) => Buffer.from(new Float32Array(values).buffer);
  // Counts and indices have 16 bits and Uint16Array wraps silently, so a model must stay within
  // 65535 corners and 65535 triangles.
  return Buffer.concat([Buffer.from('SLD1'), floats(...front(pose)), shorts(corners.size), Buffer.from([...corners.keys()].join(''), 'latin1'), shorts(order.length / 3, seen.reduce((sum, p) => sum + p.triangles.length, 0)), shorts(...order),
    Buffer.from([pieces.length]), ...pieces.map(balls => Buffer.concat([Buffer.from([balls.length]), floats(...balls.flat())]))]);
}

/** Returns the rotation of a toy in its picture as a quaternion [x, y, z, w], for a camera straight ahead. */
function front([x, y, z]) {
  // A quaternion holds half the angle, hence 360: for 90 degrees, both the sine and the cosine are
  // those of 45.
  const turn = (axis, degrees) => { const a = degrees * Math.PI / 360, q = [0, 0, 0, Math.cos(a)]; q[axis] = Math.sin(a); return q; };
  const after = ([a, b, c, w], [x, y, z, o]) => [w * x + a * o + b * z - c * y, w * y - a * z + b * o + c * x, w * z + a * y - b * x + c * o, w * o - a * x - b * y - c * z];
  // The innermost rotation applies first: x, y and z in the same order as in `put`, then the tilt
  // of the camera.
  return after(turn(0, portraitTilt), after(turn(2, z), after(turn(1, y), turn(0, x))));
}

async function portrait(name) {
  const parts = toys[name].parts.filter(p => p.colour).map(p => ({ ...p, triangles: put(p.triangles, { turn: poses[name] ?? [0, 0, 0] }) })), scene = [], points = parts.flatMap(p => p.triangles.flat()), a = portraitTilt * Math.PI / 180;
  const span = values => values.reduce(([lo, hi], v) => [Math.min(lo, v), Math.max(hi, v)], [9, -9]), [x0, x1] = span(points.map(p => p[0])), [y0, y1] = span(points.map(p => p[1] * Math.cos(a) - p[2] * Math.sin(a)));
  // The longer side fills 168 of the 176 pixels, which leaves 4 at each edge. A toy 1.2 units long
  // gets 140 pixels per unit.
  const side = 176, unit = 168 / Math.max(x1 - x0, y1 - y0);
  add(scene, parts);
  return png(await render(scene, { w: side, h: side, samples: 16, threads: 4, camera: { tilt: portraitTilt, unit, x: side / 2 - (x0 + x1) / 2 * unit, y: side / 2 + (y0 + y1) / 2 * unit } }));
}

fs.writeFileSync(`${content}bowl.model`, model(bowl));
fs.writeFileSync(`${content}walls.model`, model(walls));
/**
 * Names that aren't toys are dropped. If none is left, all toys are made.
 */
const [, , ...args] = process.argv, plain = args.includes('--plain'), names = args.filter(name => toys[name]);
for (const name of names.length ? names : Object.keys(toys)) {
  const file = model(toys[name], poses[name]);
  fs.writeFileSync(`${content}common/${name}.model`, file);
  if (!plain) fs.writeFileSync(`${content}icon/${name}.png`, await portrait(name));
  console.log(`${name.padEnd(12)} ${toys[name].parts.reduce((sum, p) => sum + p.triangles.length, 0)} triangles, ${Math.round(file.length / 1024)} kB`);
}
