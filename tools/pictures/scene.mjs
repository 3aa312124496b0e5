// Functions for painted maps that fill one screen. The central 720 x 1280 units are always visible; tall and wide windows show more.
import sharp from 'sharp';
import { circle, content } from './lib.mjs';
import { lighter, mix, n } from './landscape/painting.mjs';

export { lighter, mix, n };
export const darker = (colour, t) => mix(colour, '#2a1d5a', t);

/**
 * The widths of a land: of the central part that all windows show, and of the whole land. The rest comes after the central part and is shown at both
 * sides of it by wide windows. The land repeats without a seam.
 */
export const middle = 1080, around = 3060;
/** Maps of one screen are as high as the tallest possible window. */
export const left = -180, top = -180, tall = 1640;

/** Repeats shapes at the beginning of the land, so that those beyond its end are visible there. */
export const ringed = shapes => `${shapes}<g transform="translate(${-around})">${shapes}</g>`;

/** Saves a land as two pictures, so that only wide windows have to load the second one. */
export async function saveLand(picture, name, options) {
  const whole = sharp(await picture.png(options).toBuffer()), { height } = await whole.metadata();
  for (const [end, left, width] of [['', 0, middle], ['-sides', middle, around - middle]])
    // Keeps the palette that was chosen for the whole land.
    await whole.clone().extract({ left, top: 0, width, height }).png(options.palette ? { ...options, quality: 100, dither: 0 } : end ? { palette: true, quality: 94, effort: 7 } : options).toFile(content(`${name}${end}.png`));
}

let ids = 0;
/** Draws a shape with a vertical gradient between two heights. Each stop is [offset, colour, opacity]. */
export function filled(shape, from, to, ...stops) {
  const id = `s${ids++}`;
  return `<linearGradient id="${id}" gradientUnits="userSpaceOnUse" x1="0" y1="${from}" x2="0" y2="${to}">${stops
    .map(([at, colour, opacity = 1]) => `<stop offset="${at}" stop-color="${colour}" stop-opacity="${opacity}"/>`).join('')}</linearGradient>${shape(`url(#${id})`)}`;
}

export function glow(x, y, radius, colour, opacity) {
  const id = `s${ids++}`;
  return `<radialGradient id="${id}"><stop offset="0" stop-color="${colour}" stop-opacity="${opacity}"/><stop offset=".5" stop-color="${colour}" stop-opacity="${opacity * 0.3}"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></radialGradient>${circle(n(x), n(y), radius, `url(#${id})`)}`;
}

export const at = (x, y, size, shapes) => `<g transform="translate(${n(x)} ${n(y)}) scale(${n(size * 100) / 100})">${shapes}</g>`;

/** Returns the scale of things at a height of the screen. */
export const near = y => 0.62 + 0.42 * (y - 420) / 700;

/** Returns a wave that joins without a seam where the land repeats. `waves` is the approximate number of waves per 720 units. */
export const wave = (x, waves, phase) => Math.sin(x / around * Math.round(waves * around / 720) * 2 * Math.PI + phase);

/** Returns the outline of a hill: a function from x to y. */
export const ridge = (y, swing, waves, phase, bump = () => 0) => x => y + wave(x, waves, phase) * swing + wave(x, waves * 2.23, phase * 2) * swing * 0.3 - bump(x);

/** Returns how densely a place is covered: groves are above 0, glades below. */
export const grove = (x, y, phase) => wave(x, 1.2, phase + y / 75) + wave(x, 1.6, phase * 3 - y / 68) + wave(x, 3.7, y / 50) * 0.4;

/** Draws a hill over the whole width of the land. */
export function hill(line, [left, foot], from, to, ...stops) {
  const right = left + around + 10;
  let path = `M${left - 10} ${foot}`;
  for (let x = left - 10; x <= right; x += 10) path += `L${x} ${n(line(x))}`;
  return filled(fill => `<path d="${path}L${right} ${foot}Z" fill="${fill}"/>`, from, to, ...stops);
}
