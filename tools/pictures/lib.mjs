import fs from 'node:fs';
import path from 'node:path';
import { createRequire } from 'node:module';
import { fileURLToPath } from 'node:url';
import { Resvg } from '@resvg/resvg-js';
import sharp from 'sharp';

const require = createRequire(import.meta.url);
const here = path.dirname(fileURLToPath(import.meta.url));

/** Returns the path of a file in content/, and creates its folder. */
export function content(name) {
  const file = path.join(here, '../../content', name);
  fs.mkdirSync(path.dirname(file), { recursive: true });
  return file;
}

export const modulePath = name => path.join(here, 'node_modules', name);

/** Returns an emoji as SVG shapes, in a square of `size` around x, y. Ids get a prefix, so that a drawing can contain many emojis. */
let icons = 0;
export function emoji(name, x, y, size, extra = '') {
  const body = set('fluent-emoji')[name]?.body;
  if (!body) throw new Error(`No emoji ${name}`);
  const prefix = `i${icons++}_`;
  const own = body
    .replace(/id="([^"]+)"/g, `id="${prefix}$1"`)
    .replace(/url\(#([^)]+)\)/g, `url(#${prefix}$1)`)
    .replace(/href="#([^"]+)"/g, `href="#${prefix}$1"`);
  return `<g transform="translate(${x - size / 2},${y - size / 2}) scale(${size / 32})" ${extra}>${own}</g>`;
}

export function glyph(name, x, y, size) {
  const body = set('ph')[name]?.body;
  if (!body) throw new Error(`No glyph ${name}`);
  return `<g transform="translate(${x - size / 2},${y - size / 2}) scale(${size / 256})">${body}</g>`;
}

const set = name => require(`@iconify-json/${name}/icons.json`).icons;

export const rect = (x, y, w, h, r, fill, extra = '') =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}" ${extra}/>`;
export const circle = (x, y, r, fill, extra = '') => `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}" ${extra}/>`;

/** Returns a vertical gradient. Each stop is [offset, colour, opacity]. */
export const fade = (id, ...stops) =>
  `<linearGradient id="${id}" x1="0" y1="0" x2="0" y2="1">${stops.map(stop).join('')}</linearGradient>`;
export const halo = (id, ...stops) => `<radialGradient id="${id}">${stops.map(stop).join('')}</radialGradient>`;
const stop = ([offset, colour, opacity = 1]) =>
  `<stop offset="${offset}" stop-color="${colour}" stop-opacity="${opacity}"/>`;

/** Draws an SVG of width x height units. */
export function draw(body, [x, y, width, height], scale) {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink"
    width="${width * scale}" height="${height * scale}" viewBox="${x} ${y} ${width} ${height}">${body}</svg>`;
  return sharp(new Resvg(svg, { font: { loadSystemFonts: false } }).render().asPng());
}

/** Like `draw`, but draws at twice the scale and shrinks the result, for clean edges. */
export const render = (body, box, scale) => draw(body, box, scale * 2).resize(Math.round(box[2] * scale), Math.round(box[3] * scale), { kernel: 'lanczos2' });

export const save = (picture, file) => picture.png({ compressionLevel: 9 }).toFile(file);

/** Returns a random number generator that always gives the same numbers for a seed. */
export function random(seed) {
  let state = seed * 7919 + 17;
  const next = () => (state = state * 16807 % 2147483647) / 2147483647;
  next(); next();
  return next;
}
