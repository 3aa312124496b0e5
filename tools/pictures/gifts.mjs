// The gifts of each day and the lucky wheel: content/gifts/. Numbers are written on them by the game.
import { circle, content, emoji, fade, halo, rect, render, save } from './lib.mjs';

/**
 * The filter area reaches 30 percent past the shape at the top and sides and 40 percent below, as
 * the shadow falls downwards. Beyond this area the blur is cut off.
 */
const shadow = (id, dy, blur, opacity) =>
  `<filter id="${id}" x="-30%" y="-30%" width="160%" height="170%"><feDropShadow dx="0" dy="${dy}" stdDeviation="${blur}" flood-color="#0b2545" flood-opacity="${opacity}"/></filter>`;
/**
 * Each picture is an SVG of its own, and url(#...) finds only ids inside it, so these definitions
 * go in front of every drawing that uses them. The disc is rendered without them and brings its
 * own gradients.
 */
const defs = `<defs>${fade('gold', [0, '#ffe680'], [1, '#ffae2f'])}${fade('coral', [0, '#ffa796'], [1, '#ff5c6d'])}${fade('gloss', [0, '#fff', 0.5], [1, '#fff', 0.1])}
  ${fade('rim', [0, '#fff', 0.85], [0.4, '#fff', 0.1], [1, '#fff', 0])}${shadow('soft', 2.5, 2.2, 0.26)}${shadow('deep', 6, 6, 0.3)}${shadow('far', 14, 14, 0.45)}${shadow('tiny', 1.7, 1, 0.3)}</defs>`;

/** Converts a distance from the centre and an angle, clockwise from the top, to a point. */
const at = (r, degrees) => { const a = (degrees - 90) * Math.PI / 180; return [r * Math.cos(a), r * Math.sin(a)]; };
const around = (count, draw) => Array.from({ length: count }, (_, i) => draw(i)).join('');
/**
 * Slice i is centred on i * 45 degrees: slice 0 is at the top, and slice 2, from 67.5 to 112.5
 * degrees, at the right.
 */
const slice = (r, i, fill) => {
  const [x1, y1] = at(r, i * 45 - 22.5), [x2, y2] = at(r, i * 45 + 22.5);
  return `<path d="M0 0L${x1} ${y1}A${r} ${r} 0 0 1 ${x2} ${y2}Z" fill="${fill}"/>`;
};

// --- The wheel. Only the disc turns, so light and shadow are drawn on the fixed parts ---
const [R, r] = [312, 268];
/**
 * The index is the number of the slice, clockwise from the top. Even slices are red and odd ones
 * cream, so all coins lie on cream.
 */
const kinds = ['magnifying-glass-tilted-left', 'coin', 'sparkles', 'coin', 'light-bulb', 'coin', 'magnifying-glass-tilted-left', 'coin'];
/**
 * With userSpaceOnUse, one gradient spreads from the centre over the whole disc; by default each
 * slice would get its own, fitted to its bounding box. Each picture is placed at the top and then
 * rotated, so it is upright when its slice is at the top. The studs reach 275 units from the
 * centre, but the highest, 22.5 degrees off the axis, only about 255 upwards, so the box of 268
 * does not cut them.
 */
const disc = `<defs><radialGradient id="red" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="${r}"><stop offset=".2" stop-color="#ff8f8a"/><stop offset="1" stop-color="#ff5466"/></radialGradient>
  <radialGradient id="cream" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="${r}"><stop offset=".2" stop-color="#fffdf6"/><stop offset="1" stop-color="#ffecc4"/></radialGradient></defs>
  ${around(8, i => slice(r, i, i % 2 ? 'url(#cream)' : 'url(#red)'))}
  ${around(8, i => { const [x, y] = at(r, i * 45 + 22.5); return `<path d="M0 0L${x} ${y}" stroke="#fff" stroke-width="4" opacity=".9"/>`; })}
  ${around(8, i => `<g transform="rotate(${i * 45})">${i % 2 ? emoji(kinds[i], 0, -152, 92) : circle(0, -156, 43, '#fffaf0') + emoji(kinds[i], 0, -156, 64)}</g>`)}
  ${around(8, i => { const [x, y] = at(r - 3, i * 45 + 22.5); return circle(x, y, 10, '#b0601c') + circle(x, y, 8.5, '#fff6d8'); })}`;
const arc = (radius, from, to) => {
  const [x1, y1] = at(radius, from), [x2, y2] = at(radius, to);
  return `<path d="M${x1} ${y1}A${radius} ${radius} 0 0 1 ${x2} ${y2}" fill="none" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".8"/>`;
};
/**
 * The 16 lamps are shifted by 11.25 degrees, so each border between slices, such as the one at
 * 22.5 degrees, points midway between two lamps.
 */
const rim = `<g filter="url(#far)">${circle(0, 9, R, '#b0601c')}</g>${circle(0, 0, R, 'url(#gold)')}${circle(0, 0, R - 2, 'none', 'stroke="url(#rim)" stroke-width="4"')}
  ${arc(R - 8, -54, -16)}${circle(0, 0, r + 6, '#c9741c')}
  ${around(16, i => { const [x, y] = at((R + r) / 2 + 2, i * 22.5 + 11.25); return circle(x, y, 9, '#e08a20') + circle(x, y, 7, '#ffd98a'); })}`;
// Drawn over the disc: the shadow of the rim, and the hub.
const hub = `${circle(0, 0, r - 7, 'none', 'stroke="#7a1c30" stroke-width="14" opacity=".12"')}
  <g filter="url(#soft)">${circle(0, 5, 56, '#c9741c')}${circle(0, 0, 56, 'url(#gold)')}</g>${circle(0, 0, 54, 'none', 'stroke="url(#rim)" stroke-width="4"')}${emoji('star', 0, -1, 70)}`;
const shape = 'M0 -36C24 -36 38 -22 38 -2C38 20 18 40 5 68Q0 77 -5 68C-18 40 -38 20 -38 -2C-38 -22 -24 -36 0 -36Z';
/**
 * Half of the white stroke, 7 units, shows around the coral copy as a border, and the shadow
 * belongs to the white copy alone.
 */
const hand = `<path d="${shape}" fill="#fff" stroke="#fff" stroke-width="14" stroke-linejoin="round" filter="url(#deep)"/><path d="${shape}" fill="url(#coral)"/>
  <ellipse cx="0" cy="-20" rx="26" ry="12" fill="url(#gloss)" opacity=".9"/>${circle(0, 4, 19, '#b5283c')}${circle(0, 1, 19, 'url(#gold)')}${circle(0, 1, 17.5, 'none', 'stroke="url(#rim)" stroke-width="3"')}`;

// The background of the prize, which is shown over the darkened disc.
const plate = `${circle(0, 0, r, '#171446', 'opacity=".6"')}<g filter="url(#deep)">${circle(0, 5, 158, '#c9741c')}${circle(0, 0, 158, 'url(#gold)')}</g>
  ${circle(0, 0, 156, 'none', 'stroke="url(#rim)" stroke-width="4"')}${circle(0, 0, 140, '#fffaf0')}`;

/** The small wheel for lists. */
const small = `<g filter="url(#tiny)">${circle(0, 0, 49, '#df8618')}${circle(0, -1, 48, 'url(#gold)')}<g transform="rotate(12)">${around(8, i => slice(39, i, i % 2 ? '#fff6e2' : '#ff6d7a'))}</g>
  ${around(8, i => { const [x, y] = at(43.5, i * 45 + 34.5); return circle(x, y, 2.6, '#fffbe8'); })}${circle(0, 1, 12, '#c96a2a')}${circle(0, 0, 12, 'url(#gold)')}</g>`;

// --- The golden background of today's gift and of the next step in the level race ---
/** Draws the background with rays from (x, y). */
const golden = (w, h, x, y) => `<defs>${fade('today', [0, '#fff3c4'], [1, '#ffd768'])}<clipPath id="clip">${rect(0, 0, w, h - 8, 46, '#fff')}</clipPath>
  ${halo('light', [0, '#fff'], [0.25, '#fff', 0.62], [0.55, '#fff', 0.2], [0.8, '#fff', 0.05], [1, '#fff', 0])}
  <radialGradient id="ray" gradientUnits="userSpaceOnUse" cx="${x}" cy="${y}" r="400"><stop offset="0" stop-color="#fff" stop-opacity=".45"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>
  <filter id="aura" x="-20%" y="-40%" width="140%" height="180%"><feGaussianBlur stdDeviation="16"/></filter></defs>
  <g filter="url(#aura)">${rect(0, 0, w, h, 46, '#ffc94d')}</g>${rect(0, 0, w, h, 46, '#e8951f')}${rect(0, 0, w, h - 8, 46, 'url(#today)')}
  <g clip-path="url(#clip)">${around(14, i => `<path d="M${x} ${y}l-48 -400h96Z" fill="url(#ray)" transform="rotate(${i * 360 / 14} ${x} ${y})"/>`)}${circle(x, y, 230, 'url(#light)', 'opacity=".9"')}</g>
  ${rect(2, 2, w - 4, h - 12, 44, 'none', 'stroke="#fff" stroke-width="4" opacity=".85"')}`;

export async function gifts() {
  // The disc, hub and plate share one box, and the rim's larger box has the same centre, so all
  // four line up when laid middle on middle.
  const square = half => [-half, -half, half * 2, half * 2];
  await save(render(disc, square(r), 2), content('gifts/disc.png'));
  await save(render(defs + rim, square(360), 2), content('gifts/rim.png'));
  await save(render(defs + hub, square(r), 2), content('gifts/hub.png'));
  await save(render(defs + plate, square(r), 2), content('gifts/plate.png'));
  await save(render(defs + hand, square(90), 2), content('gifts/hand.png'));
  // The box is 40 units larger than the panel on every side, which leaves room for the blurred
  // aura. The last two numbers of golden() are the point the rays start from.
  await save(render(defs + golden(640, 240, 406, 104), [-40, -40, 720, 320], 2), content('gifts/today.png'));
  await save(render(defs + golden(668, 168, 440, 80), [-40, -40, 748, 248], 2), content('gifts/next.png'));
  // The slices of the small wheel are turned by 12 degrees, and its dots stand at i * 45 + 34.5,
  // where 34.5 is 22.5 + 12. Both have to change together to keep the dots on the borders.
  await save(render(defs + small, square(52), 2), content('ui/icon-wheel.png'));
}
