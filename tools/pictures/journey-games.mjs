// Pictures for each puzzle game: its icon (96 units square), and a drawing that explains the rules without words (470 x 250).
import { circle, emoji, rect } from './lib.mjs';

/**
 * A tile looks its plate colour up here by name, so a name that is missing would end up as the
 * text "undefined" in the fill.
 */
const plates = { coral: '#ffd0d3', gold: '#ffe39a', blue: '#b9e0ff', green: '#c3efc2', purple: '#dccbff' };
/**
 * The order inside each triple matters to cell(): the first two colours are the ends of the
 * gradient, the second is also the inner square, and the third is the strip along the lower edge.
 */
const glass = { purple: ['#b79bff', '#7a4fe6', '#5b34c4'], blue: ['#7dd0ff', '#2f9bf2', '#1f6fc8'], green: ['#93ea86', '#35b85a', '#228a43'], gold: ['#ffe48a', '#ffb72f', '#d98a18'], coral: ['#ff9aa6', '#f4476a', '#c02c50'] };
/**
 * The counter is shared by cell() and bowl() and is never reset, because one drawing holds many
 * gradients and url(#...) needs an id that occurs once. With repeated ids, cells of different
 * tones could be filled with the same gradient. The bowl in signs takes w0, so the cells after it
 * start at c1.
 */
let ids = 0;

/**
 * The point x, y is the centre of the face, without the thick lower edge, which adds 9% below. A
 * tile of size 60 therefore reaches 30 above the point and 35.4 below it. The last argument is the
 * opacity of a dark cover, and 0 leaves the cover out.
 */
const tile = (x, y, size, face, plate, dim = 0) => {
  const h = size / 2, r = size * 0.17;
  // Later shapes cover earlier ones, so the edge comes first and the cover last, 1.09 times as
  // high so that it darkens the edge too. The plate starts 0.82 of the half size from the centre
  // and is 0.82 of the size wide, which keeps it centred: at size 50 the margin is 4.5 on each
  // side.
  return rect(x - h, y - h + size * 0.09, size, size, r, '#d9a862') + rect(x - h, y - h, size, size, r, '#fffaf0') + rect(x - h * 0.82, y - h * 0.82, size * 0.82, size * 0.82, r * 0.7, plates[plate])
    + emoji(face, x, y, size * 0.66) + (dim ? rect(x - h, y - h, size, size * 1.09, r, '#4c4f8f', `opacity="${dim}"`) : '');
};
/**
 * The body has the same measures as in tile(), so a closed and an open tile of one size can take
 * each other's place in a grid.
 */
const back = (x, y, size) => {
  const h = size / 2, r = size * 0.17;
  return rect(x - h, y - h + size * 0.09, size, size, r, '#d9a862') + rect(x - h, y - h, size, size, r, '#fffaf0') + rect(x - h * 0.82, y - h * 0.82, size * 0.82, size * 0.82, r * 0.7, '#5aa4f4')
    + emoji('star', x, y, size * 0.46, 'opacity=".9"');
};
const cell = (x, y, size, tone) => {
  const [light, middle, dark] = glass[tone], id = `c${ids++}`, h = size / 2, r = size * 0.2;
  // The gradient cover is only 94% as high as the dark square under it, which leaves a dark strip
  // at the bottom: 2.4 units at size 40. The white path is a gloss that runs up the left side,
  // round the corner and along the top to the middle.
  return `<linearGradient id="${id}" x1="0" y1="0" x2="1" y2="1"><stop offset="0" stop-color="${light}"/><stop offset="1" stop-color="${middle}"/></linearGradient>`
    + rect(x - h, y - h, size, size, r, dark) + rect(x - h, y - h, size, size * 0.94, r, `url(#${id})`) + rect(x - h * 0.6, y - h * 0.62, size * 0.6, size * 0.6, r * 0.7, middle, 'opacity=".55"')
    + `<path d="M${x - h * 0.78} ${y - h * 0.2}V${y - h * 0.5}Q${x - h * 0.78} ${y - h * 0.8} ${x - h * 0.5} ${y - h * 0.8}H${x}" fill="none" stroke="#fff" stroke-width="${size * 0.07}" stroke-linecap="round" opacity=".9"/>`;
};
/** An empty place on a board. */
const hole = (x, y, size) => rect(x - size / 2, y - size / 2, size, size, size * 0.2, '#3a459e');
/**
 * Width and height are those of the playing area, and the frame adds 8 on each side. Four cells of
 * 40 placed 44 apart take 172, so an area of 176 leaves 2 units around them.
 */
const board = (x, y, w, h) => rect(x - w / 2 - 8, y - h / 2 - 8, w + 16, h + 16, 18, '#b9c2f7') + rect(x - w / 2 - 4, y - h / 2 - 4, w + 8, h + 8, 14, '#27306f');
/**
 * Here width and height are the outer ones, unlike in board(). The hollow is 7 smaller on each
 * side, so 206 x 92 leaves 192 x 78, enough for three tiles of 58 placed 64 apart, which take 186.
 */
const tray = (x, y, w, h) => rect(x - w / 2, y - h / 2 + 5, w, h, 20, '#a86a34') + rect(x - w / 2, y - h / 2, w, h, 20, '#d79a57') + rect(x - w / 2 + 7, y - h / 2 + 7, w - 14, h - 14, 14, '#a9713c');
/**
 * Each toy is a name, an offset from the centre, a size and an optional turn in degrees. Offsets
 * and sizes are shares of the radius, so one list suits bowls of any size.
 */
const bowl = (x, y, r, toys) => {
  const id = `w${ids++}`;
  // The clip path is straight at the sides and top, well above the rim, and curved below. Toys can
  // thus rise out of the bowl but are cut off along its front.
  return `<ellipse cx="${x}" cy="${y + r * 0.16}" rx="${r}" ry="${r * 0.82}" fill="#c98f52"/><ellipse cx="${x}" cy="${y}" rx="${r}" ry="${r * 0.82}" fill="#f5d79c"/><ellipse cx="${x}" cy="${y}" rx="${r * 0.9}" ry="${r * 0.72}" fill="#d9ab70"/>`
    + `<clipPath id="${id}"><path d="M${x - r * 1.1} ${y - r * 1.4}H${x + r * 1.1}V${y}A${r * 0.95} ${r * 0.78} 0 0 1 ${x - r * 0.95} ${y}Z"/></clipPath><g clip-path="url(#${id})">${toys.map(([toy, dx, dy, size, turn = 0]) =>
      `<g transform="rotate(${turn} ${x + dx * r} ${y + dy * r})">${emoji(toy, x + dx * r, y + dy * r, size * r)}</g>`).join('')}</g>`;
};
/**
 * Toys are painted in this order, so the doughnut, last and largest, lies on top. At radius 96 it
 * is about 79 units wide.
 */
const heap = [['watermelon', -0.42, -0.28, 0.66, -20], ['teacup-without-handle', 0.02, -0.4, 0.62], ['pear', 0.46, -0.28, 0.66, 14], ['game-die', -0.5, 0.16, 0.6, 12], ['baby-chick', 0.5, 0.18, 0.62], ['doughnut', 0, 0.12, 0.82]];

/**
 * The shaft stops 10 units before the tip, since its round end would otherwise show beyond the
 * point of the head.
 */
const arrow = (x, y) => `<path d="M${x - 22} ${y}H${x + 12}" stroke="#ff7f8a" stroke-width="11" stroke-linecap="round"/><path d="M${x + 2} ${y - 17}L${x + 22} ${y}L${x + 2} ${y + 17}" fill="none" stroke="#ff7f8a" stroke-width="11" stroke-linecap="round" stroke-linejoin="round"/>`;
const shine = (x, y, size) => emoji('sparkles', x, y, size);
/** A frame around a tile that is tapped or highlighted. */
const ring = (x, y, size) => rect(x - size / 2 - 3, y - size / 2 - 3, size + 6, size * 1.09 + 6, size * 0.22, 'none', 'stroke="#ffae2f" stroke-width="6"');
const finger = (x, y, size) => emoji('backhand-index-pointing-up', x, y, size);

/**
 * The keys become parts of file names in journey.mjs, as in door-tiles, and the picture is cut to
 * 0 to 96 both ways.
 */
export const signs = {
  tiles: tile(36, 34, 48, 'four-leaf-clover', 'green') + tile(62, 40, 48, 'lemon', 'gold') + tile(46, 60, 50, 'strawberry', 'coral'),
  flip: `<g transform="rotate(-10 34 48)">${back(34, 50, 52)}</g><g transform="rotate(9 62 50)">${tile(62, 46, 54, 'tropical-fish', 'blue')}</g>`,
  majiang: tile(48, 28, 42, 'mushroom', 'purple', 0.35) + tile(26, 56, 46, 'tulip', 'coral') + tile(70, 56, 46, 'tulip', 'coral'),
  '3d': bowl(48, 54, 44, heap),
  blocks: cell(32, 26, 29, 'purple') + cell(32, 56, 29, 'purple') + cell(62, 56, 29, 'gold') + cell(62, 26, 29, 'blue') + cell(47, 82, 1, 'gold'),
};
// Centres 23 apart with cells of 22 leave gaps of 1 unit, and the group spans 14 to 82.
signs.blocks = [[25, 25, 'purple'], [25, 71, 'green'], [71, 71, 'coral'], [48, 48, 'gold'], [71, 25, 'blue'], [25, 48, 'purple'], [48, 71, 'green']].map(([x, y, tone]) => cell(x, y, 22, tone)).join('');

/**
 * Each drawing reads from left to right: the move, an arrow near x = 230, and the result. In flip,
 * the two places left out of the grid are exactly where the open fish lie, at 36, 188 and 160,
 * 124. In blocks, the gold piece is shifted by 8, -12 so that it seems to hover over the gap in
 * the third row; on the right that row is full, and the piece's fourth-column cell remains above
 * it.
 */
export const rules = {
  tiles: tile(62, 70, 60, 'lemon', 'gold', 0.5) + tile(126, 70, 60, 'four-leaf-clover', 'green', 0.5) + tile(94, 186, 60, 'tulip', 'purple', 0.5) + tile(36, 122, 62, 'strawberry', 'coral') + tile(96, 122, 62, 'strawberry', 'coral')
    + tile(156, 122, 62, 'strawberry', 'coral') + ring(96, 122, 62) + finger(116, 172, 62) + arrow(226, 125) + tray(364, 128, 206, 92) + tile(300, 124, 58, 'strawberry', 'coral') + tile(364, 124, 58, 'strawberry', 'coral')
    + tile(428, 124, 58, 'strawberry', 'coral') + shine(364, 56, 60) + shine(440, 186, 40) + shine(290, 190, 36),
  flip: [0, 1, 2].flatMap(i => [0, 1, 2].map(j => (i === 0 && j === 2) || (i === 2 && j === 1) ? '' : back(36 + i * 62, 60 + j * 64, 56))).join('') + tile(36, 188, 56, 'tropical-fish', 'blue') + tile(160, 124, 56, 'tropical-fish', 'blue') + ring(36, 188, 56) + ring(160, 124, 56)
    + finger(182, 178, 58) + arrow(234, 125) + tile(324, 108, 74, 'tropical-fish', 'blue') + tile(412, 108, 74, 'tropical-fish', 'blue') + shine(368, 40, 56) + emoji('hourglass-not-done', 330, 204, 56) + emoji('wrapped-gift', 404, 204, 54),
  majiang: tile(66, 64, 52, 'lemon', 'gold', 0.5) + tile(126, 64, 52, 'mushroom', 'purple', 0.5) + tile(36, 128, 58, 'tulip', 'coral') + tile(96, 128, 58, 'four-leaf-clover', 'green', 0.5) + tile(156, 128, 58, 'tulip', 'coral') + ring(36, 128, 58) + ring(156, 128, 58)
    + tile(66, 192, 52, 'mushroom', 'purple', 0.5) + tile(126, 192, 52, 'lemon', 'gold', 0.5) + finger(176, 180, 58) + arrow(234, 125) + `<g transform="rotate(-8 332 126)">${tile(330, 126, 76, 'tulip', 'coral')}</g><g transform="rotate(8 406 126)">${tile(410, 126, 76, 'tulip', 'coral')}</g>`
    + shine(370, 48, 60) + shine(448, 190, 40) + shine(292, 196, 36),
  '3d': bowl(98, 126, 96, heap) + finger(124, 176, 60) + arrow(232, 125) + tray(364, 128, 206, 92) + [300, 364, 428].map(x => emoji('doughnut', x, 127, 60)).join('') + shine(364, 54, 60) + shine(440, 190, 40) + shine(290, 194, 36),
  blocks: board(100, 125, 176, 176) + [0, 1, 2, 3].flatMap(i => [0, 1, 2, 3].map(j => hole(34 + i * 44, 59 + j * 44, 40))).join('') + [[0, 2, 'blue'], [1, 2, 'blue'], [3, 3, 'green'], [2, 3, 'green'], [0, 3, 'purple'], [0, 0, 'coral']].map(([i, j, tone]) => cell(34 + i * 44, 59 + j * 44, 40, tone)).join('')
    + `<g transform="translate(8 -12)">${cell(122, 147, 40, 'gold')}${cell(166, 147, 40, 'gold')}${cell(166, 103, 40, 'gold')}</g>` + finger(178, 186, 58) + arrow(234, 125)
    + board(366, 125, 176, 176) + [0, 1, 2, 3].flatMap(i => [0, 1, 2, 3].map(j => hole(300 + i * 44, 59 + j * 44, 40))).join('') + rect(270, 126, 192, 42, 16, '#ffd35c', 'opacity=".8"') + [0, 1, 2, 3].map(i => cell(300 + i * 44, 147, 40, 'gold')).join('')
    + [[3, 1, 'gold'], [3, 3, 'green'], [2, 3, 'green'], [0, 3, 'purple'], [0, 0, 'coral']].map(([i, j, tone]) => cell(300 + i * 44, 59 + j * 44, 40, tone)).join('') + shine(284, 134, 40) + shine(446, 150, 40),
};
