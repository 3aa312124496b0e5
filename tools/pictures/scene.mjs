// What painted maps of one screen share: 720 x 1280 units in the middle, and more around them for tall and wide windows.
import { circle } from './lib.mjs';
import { lighter, mix, n } from './landscape/painting.mjs';

export { lighter, mix, n };
export const darker = (colour, t) => mix(colour, '#2a1d5a', t);

let ids = 0;
/** A shape with a gradient from one height to another: [offset, colour, opacity] each. */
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

/** How large things look at this height of the screen. */
export const near = y => 0.62 + 0.42 * (y - 420) / 700;

/** The top of a hill, by x. */
export const ridge = (y, swing, waves, phase, bump = () => 0) => x => y + Math.sin(x / 720 * waves * 6.283 + phase) * swing + Math.sin(x / 720 * waves * 14 + phase * 2) * swing * 0.3 - bump(x);

/** A hill from one edge of the picture to the other. */
export function hill(line, [left, right, foot], from, to, ...stops) {
  let path = `M${left} ${foot}`;
  for (let x = left; x <= right; x += 10) path += `L${x} ${n(line(x))}`;
  return filled(fill => `<path d="${path}L${right} ${foot}Z" fill="${fill}"/>`, from, to, ...stops);
}
