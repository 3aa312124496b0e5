// Pictures for the shop: content/shop/. Piles of coins in several sizes, limited packs, and their backgrounds.
import { circle, content, emoji, fade, halo, rect, render, save } from './lib.mjs';

/**
 * The ids in this block are what `lying` and `leaning` refer to by url(#...), so it must stand in
 * front of each drawing with coins. The gradients have no units of their own and therefore span
 * the shape they fill: a coin of any radius gets the full shading from edge to edge.
 */
const defs = `<defs><linearGradient id="side"><stop offset="0" stop-color="#e58a2c"/><stop offset=".3" stop-color="#ffc54d"/><stop offset=".55" stop-color="#f9a93c"/><stop offset="1" stop-color="#c96a2a"/></linearGradient>
  <linearGradient id="face" x1="0" y1="0" x2="1" y2="1"><stop offset="0" stop-color="#ffe07a"/><stop offset="1" stop-color="#ffbd42"/></linearGradient>
  <linearGradient id="well" x1="0" y1="0" x2="1" y2="1"><stop offset="0" stop-color="#ee9a45"/><stop offset="1" stop-color="#f8b154"/></linearGradient>
  <filter id="tiny" x="-30%" y="-30%" width="160%" height="170%"><feDropShadow dx="0" dy="1.700" stdDeviation="1" flood-color="#0b2545" flood-opacity=".3"/></filter></defs>`;

/** A coin that lies flat. See also `leaning`. */
const lying = (x, y, r) => `<g transform="translate(${x} ${y})"><path d="M${-r} 0v${r * 0.3}a${r} ${r * 0.42} 0 0 0 ${2 * r} 0v${-r * 0.3}z" fill="url(#side)"/>
  <ellipse rx="${r}" ry="${r * 0.42}" fill="url(#face)"/><ellipse rx="${r * 0.76}" ry="${r * 0.31}" fill="url(#well)"/></g>`;
/**
 * Stacks coins upwards from the base line. The step of 0.3 r equals the thickness of a coin in
 * `lying`, so the sides meet without gaps, and each coin is drawn over the one below it. The shift
 * to the side is worked out from the index and stays the same in each run: for i = 0 to 4 the
 * factor is -2, 0, 2, -1, 1, which at r = 27 gives -1.35, 0, 1.35, -0.675 and 0.675 units.
 */
const pile = (x, y, count, r = 27) => Array.from({ length: count }, (_, i) => lying(x + (i * 37 % 5 - 2) * r * 0.025, y - (i + 1) * r * 0.3 - r * 0.3, r)).join('');
/**
 * Placed last in each heap and pack, so that this coin stands in front of the piles.
 */
const leaning = (x, y, size) => `<g filter="url(#tiny)">${emoji('coin', x, y, size)}</g>`;
/**
 * The width is a radius: 38 gives a shadow 76 units across. It comes first in each drawing,
 * because later shapes cover earlier ones.
 */
const ground = (y, width) => `<ellipse cx="0" cy="${y}" rx="${width}" ry="${width * 0.16}" fill="#8a4a10" opacity=".18"/>`;

// From few coins to many. All piles have the same base line and centre.
const heaps = [
  ground(32, 38) + pile(-8, 34, 2) + leaning(20, 18, 42),
  ground(36, 54) + pile(-22, 33, 5) + pile(18, 38, 3) + leaning(42, 22, 40),
  ground(38, 62) + pile(-28, 30, 6) + pile(16, 26, 7) + pile(-4, 42, 3) + leaning(40, 28, 42),
  ground(38, 70) + pile(-2, 22, 7) + pile(-40, 32, 5) + pile(38, 31, 6) + pile(-14, 44, 3) + leaning(26, 30, 44),
  ground(38, 74) + pile(-6, 20, 8) + pile(-44, 26, 6) + pile(36, 24, 8) + pile(-22, 36, 4) + pile(54, 36, 2) + pile(20, 42, 3) + leaning(-46, 30, 42) + leaning(50, 32, 46),
];

// Gifts with coins around them, in three sizes.
const paper = /#(F1A738|FAD42C|C97525|C2773F|FFF733|F6D729|F39B3A|FFF850|E8AF21|BE7841|C87C28|DE7550|C57E10)/g;
/** Draws a gift. The hue of its paper is rotated by `turn` degrees, and the ribbon stays red. */
const gift = (x, y, size, turn) => emoji('wrapped-gift', x, y, size).replace(paper, (_, colour) => {
  // From here on the colour goes from RGB to hue and lightness and back. The captured text has no
  // "#", so the pairs of digits start at 0, 2 and 4.
  const [r, g, b] = [0, 2, 4].map(at => parseInt(colour.slice(at, at + 2), 16) / 255);
  const [most, least] = [Math.max(r, g, b), Math.min(r, g, b)];
  // This formula for the hue only holds where red is the strongest channel, which is true of each
  // colour in `paper`; a new colour there must keep to that and must not be grey, or the division
  // is by zero. #F1A738 has the hue 60 * 111 / 185 = 36, and a turn of 125 makes it 161. Its
  // lightness rises from 0.58 to 0.68.
  const [hue, light] = [60 * (g - b) / (most - least) + turn, Math.min((most + least) / 2 + 0.1, 0.8)];
  // The usual conversion from HSL with a fixed saturation of 0.8. The remainder keeps the sign of
  // its left side, so hue and turn together must not be negative.
  const part = n => light - 0.8 * Math.min(light, 1 - light) * Math.max(-1, Math.min((n + hue / 30) % 12 - 3, 9 - (n + hue / 30) % 12, 1));
  // The offsets 0, 8 and 4 give red, green and blue in this order. The example above ends as
  // #6defc6. Padding keeps channels below 16 at two digits.
  return '#' + [0, 8, 4].map(n => Math.round(part(n) * 255).toString(16).padStart(2, '0')).join('');
});
/**
 * The order within a pack is its depth: a pile written before a gift is partly hidden by it where
 * they overlap, and one written after it lies in front. The position in the list becomes the
 * number in the file name.
 */
const packs = [
  ground(42, 62) + gift(-14, 2, 88, 125) + pile(46, 44, 3) + leaning(26, 32, 38),
  ground(46, 78) + pile(-54, 40, 5) + pile(58, 38, 6) + gift(0, -8, 112, 165) + pile(-34, 50, 2) + leaning(44, 36, 42),
  ground(48, 92) + pile(-72, 36, 6) + gift(42, -18, 92, 285) + pile(80, 38, 7) + gift(-20, -8, 116, 165) + pile(-56, 50, 3) + pile(46, 52, 4) + leaning(-80, 38, 40) + leaning(78, 38, 44),
];
/**
 * Each entry holds the light, dark and edge colours in the order that `stage` unpacks, and its key
 * ends up in the file name.
 */
const plates = { gold: ['#ffe9a8', '#ffc653', '#d98c22'], purple: ['#a883fb', '#7a4fe0', '#4a2699'], coral: ['#ff9aa3', '#f5626f', '#a82f40'] };

/** Draws the background of a pack: rays in one of the colours of the user interface. */
const stage = ([light, dark, edge], width, height) => `<defs>${fade('stage', [0, light], [1, dark])}${halo('light', [0, '#fff', 0.85], [0.45, '#fff', 0.3], [1, '#fff', 0])}
  <radialGradient id="ray" gradientUnits="userSpaceOnUse" cx="${width / 2}" cy="${height / 2}" r="300"><stop offset="0" stop-color="#fff" stop-opacity=".5"/><stop offset="1" stop-color="#fff" stop-opacity=".08"/></radialGradient>
  <clipPath id="inside">${rect(0, 0, width, height - 6, 32, '#fff')}</clipPath></defs>
  ${rect(0, 0, width, height, 32, edge)}${rect(0, 0, width, height - 6, 32, 'url(#stage)')}
  <g clip-path="url(#inside)" transform="translate(0 0)">${Array.from({ length: 16 }, (_, i) => `<path d="M${width / 2} ${height / 2}l-34 -320h68z" fill="url(#ray)" transform="rotate(${i * 22.5 + 8} ${width / 2} ${height / 2})"/>`).join('')}
  ${circle(width / 2, height / 2, 190, 'url(#light)')}</g>`;

/**
 * The rays start at (116, 122) instead of the centre. Each is 380 units long, the radius of the
 * gradient that fades it out, and the 14 turns of about 25.7 degrees close the circle. The face is
 * 6 units shorter than the dark shape below it, which leaves a strip as the lower edge. The rim is
 * inset by half its stroke of 3, so its outer side follows the face exactly.
 */
const plate = (width, height) => `<defs>${fade('sale', [0, '#9a70f5'], [1, '#6336c4'])}${fade('rim', [0, '#fff', 0.85], [0.4, '#fff', 0.1], [1, '#fff', 0])}
  ${halo('light', [0, '#fff'], [0.25, '#fff', 0.62], [0.55, '#fff', 0.2], [0.8, '#fff', 0.05], [1, '#fff', 0])}
  <radialGradient id="ray" gradientUnits="userSpaceOnUse" cx="116" cy="122" r="380"><stop offset="0" stop-color="#fff" stop-opacity=".2"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>
  <clipPath id="inside">${rect(0, 0, width, height - 6, 38, '#fff')}</clipPath></defs>
  ${rect(0, 0, width, height, 38, '#4a2699')}${rect(0, 0, width, height - 6, 38, 'url(#sale)')}
  <g clip-path="url(#inside)">${Array.from({ length: 14 }, (_, i) => `<path d="M116 122L72 -258H160Z" fill="url(#ray)" transform="rotate(${i * 360 / 14} 116 122)"/>`).join('')}${circle(116, 122, 140, 'url(#light)', 'opacity=".6"')}</g>
  ${rect(1.5, 1.5, width - 3, height - 9, 36.5, 'none', 'stroke="url(#rim)" stroke-width="3" opacity=".7"')}`;

export async function shop() {
  for (const [i, heap] of heaps.entries()) await save(render(defs + heap, [-84, -66, 168, 120], 2), content(`shop/coins-${i + 1}.png`));
  // The size is given both to the drawing and to the visible area, and the two must agree, or the
  // plate is cut off or leaves an empty margin.
  await save(render(plate(572, 300), [0, 0, 572, 300], 2), content('shop/sale.png'));
  for (const [i, pack] of packs.entries()) await save(render(defs + pack, [-112, -74, 224, 148], 2.75), content(`shop/pack-${i + 1}.png`));
  for (const [name, colours] of Object.entries(plates)) await save(render(stage(colours, 470, 234), [0, 0, 470, 234], 2), content(`shop/plate-${name}.png`));
}
