// The game's name: white letters on a gentle arch. The tail of the Q is a quill that underlines the word.
import fs from 'node:fs';
import opentype from 'opentype.js';
import { modulePath } from './lib.mjs';
import { n } from './landscape/painting.mjs';

const file = fs.readFileSync(modulePath('@fontsource/fredoka/files/fredoka-latin-700-normal.woff'));
/**
 * A Buffer can be a view into a larger ArrayBuffer, so the font's own bytes are cut out before
 * parsing.
 */
const font = opentype.parse(file.buffer.slice(file.byteOffset, file.byteOffset + file.length));

// The left edge and the width of each letter's ink, relative to the font size. The quill turns the O into a Q.
const ink = { O: [0.013, 0.7], u: [0.03, 0.507], i: [0.032, 0.185], l: [0.032, 0.275], e: [0.01, 0.505], t: [0.008, 0.405] };
/**
 * The space between the ink of two letters, relative to the font size. A pair that is not listed
 * counts as 0, which also covers the last letter, where no next one exists.
 */
const gaps = { Ou: 0.075, ui: 0.062, il: 0.058, ll: 0.018, le: 0.018, et: 0.03 };
const word = [...'Ouillet'];
const edge = '#33309a', deep = '#201f6b', rim = '#6f6be0';

const line = points => points.map(p => p.map(n).join(' ')).join('L');

/**
 * Places the letters from left to right, with x at the left edge of the next letter's ink. Each
 * letter in the word needs an entry in ink.
 */
function placeLetters(cx, cy, size, total) {
  let x = cx - total / 2;
  return word.map((c, i) => {
    // The value off runs from -1 at the word's left end to 1 at its right end. For the O it is
    // (0.35 - 1.5565) / 1.5565 = -0.775, which turns the letter by -3.9 degrees and lowers it by
    // 0.051 of the font size.
    const [start, width] = ink[c], middle = x + width * size / 2, off = (middle - cx) / (total / 2);
    const y = cy + off * off * size * 0.085;
    // The font's outline starts a little right of its origin, so start is subtracted to put the
    // ink exactly at x. The turn is stored here and applied in wordmark.
    const glyph = { x: middle, y, turn: off * 5, path: font.getPath(c, x - start * size, y, size).toPathData(1) };
    x += (width + (gaps[c + word[i + 1]] ?? 0)) * size;
    return glyph;
  });
}

/** Draws the quill: a spine from the nib to the tip, and barbs with some gaps. */
function makeQuill(left, cy, s) {
  const P = [[74, -46], [140, 96], [400, 132], [622, 26]].map(([a, b]) => [left + a * s, cy + b * s]);
  // A cubic Bézier curve through the four points of P, with t = 0 at the nib and t = 1 at the tip.
  const spine = t => [0, 1].map(i => (1 - t) ** 3 * P[0][i] + 3 * (1 - t) ** 2 * t * P[1][i] + 3 * (1 - t) * t * t * P[2][i] + t ** 3 * P[3][i]);
  // Returns the point at distance w beside the spine: below it if w is positive, above it if
  // negative. The direction comes from two points close to t.
  const off = (t, w) => {
    const [ax, ay] = spine(t - 0.005), [bx, by] = spine(t + 0.005), l = Math.hypot(bx - ax, by - ay), [mx, my] = spine(t);
    return [mx - (by - ay) / l * w * s, my + (bx - ax) / l * w * s];
  };
  // Returns one edge of the vane, from a third of the way along the spine to the tip. The numbers
  // in parts are the limits of the tufts, and way chooses the side.
  const start = 0.33, tuft = (way, reach, parts) => {
    const points = [spine(start)];
    for (let i = 0; i < parts.length - 1; i++) {
      const [a, b] = [parts[i], parts[i + 1]];
      for (let j = 0; j <= 10; j++) {
        // The width starts at about half of reach, is largest after a third of the edge and ends
        // at 0. The limit of 1 keeps the sine from turning negative, as a fractional power would
        // then give NaN.
        const u = a + (b - a) * j / 10, full = reach * Math.sin(Math.PI * Math.min(1, u * 0.93 + 0.07) ** 0.75) ** 0.8;
        // A tuft ends up to 0.03 further along at full width, and the next one starts further back
        // at 0.8 of it, which makes the notch between them. The first tuft grows from 0.3 instead.
        points.push(off(start + (1 - start) * Math.min(0.995, u + 0.03 * (j / 10) ** 2), way * full * (i ? 0.8 + 0.2 * Math.sin(j / 10 * Math.PI / 2) : Math.min(1, 0.3 + j / 8))));
      }
    }
    return [...points, spine(1)];
  };
  const up = tuft(-1, 25, [0, 0.2, 0.47, 0.74, 1]), low = tuft(1, 32, [0, 0.13, 0.34, 0.6, 0.83, 1]);
  // The rib is thick at the nib and thin at the tip.
  const rib = Array.from({ length: 41 }, (_, i) => 0.006 + 0.96 * i / 40), thick = t => t < 0.04 ? 2.5 + t * 110 : 7 - 5.6 * Math.min(1, (t - 0.04) / 0.9) ** 0.8;
  // The outlines run along one side and return along the other, hence the reversed lists. The
  // outline under covers just the part between the spine and the lower edge, for the shade.
  return {
    from: P[0][0], to: P[3][0],
    vane: `M${line([...up, ...low.toReversed()])}Z`,
    under: `M${line([...low, ...Array.from({ length: 31 }, (_, i) => spine(1 - (1 - start) * i / 30))])}Z`,
    rib: `M${line([...rib.map(t => off(t, -thick(t))), ...rib.toReversed().map(t => off(t, thick(t)))])}Z`,
    shaft: `M${line(Array.from({ length: 31 }, (_, i) => spine(0.5 * i / 30)))}`,
    barbs: Array.from({ length: 26 }, (_, i) => {
      const t = start + 0.03 + (0.94 - start) * i / 26;
      // The barbs lean towards the tip and reach 34 units, more than the vane's 32, so wordmark
      // clips them to the vane.
      return [-1, 1].map(way => `M${line([spine(t), off(t + 0.035, way * 18), off(t + 0.06, way * 34)])}`).join('');
    }).join(''),
  };
}

const across = (id, { from, to }, ...stops) => `<linearGradient id="${id}" gradientUnits="userSpaceOnUse" x1="${n(from)}" y1="0" x2="${n(to)}" y2="0">
  ${stops.map(([offset, colour]) => `<stop offset="${offset}" stop-color="${colour}"/>`).join('')}</linearGradient>`;

/**
 * Returns the name as SVG text, centred on cx, with cy as the baseline at the middle of the arch.
 * The other measures were set for a font size of 190 and are scaled by s.
 */
export function wordmark(cx, cy, size) {
  const total = word.reduce((sum, c, i) => sum + ink[c][1] + (gaps[c + word[i + 1]] ?? 0), 0) * size, s = size / 190;
  const glyphs = placeLetters(cx, cy, size, total), quill = makeQuill(cx - total / 2, cy, s);
  // The turn is applied before the shift, so drop moves all letters straight down however far they
  // are turned.
  const letters = (fill, more = '', drop = 0) => glyphs.map(g =>
    `<path d="${g.path}" transform="translate(0 ${n(drop)}) rotate(${n(g.turn)} ${n(g.x)} ${n(g.y)})" fill="${fill}" ${more}/>`).join('');
  const feather = (colour, width) => `<path d="${quill.vane}" fill="${colour}" stroke="${colour}" stroke-width="${n(width)}" stroke-linejoin="round"/>
    <path d="${quill.shaft}" fill="none" stroke="${colour}" stroke-width="${n(15 * s + width)}" stroke-linecap="round"/>`;
  // A silhouette in one colour for the layers behind the letters. The circle fills the hole of the
  // O, which would otherwise let the layers below show through.
  const w = 28 * s, body = (c, drop) => `<g transform="translate(0 ${n(drop)})"><circle cx="${n(glyphs[0].x)}" cy="${n(glyphs[0].y - size * 0.34)}" r="${n(size * 0.2)}" fill="${c}"/>
    ${letters(c, `stroke="${c}" stroke-width="${n(w)}" stroke-linejoin="round"`)}${feather(c, w * 0.8)}</g>`;

  // The layers are painted from back to front: the blurred shadow, four copies that rise from 12
  // to 3 units as the thickness, the light rim, the edge, and then the letters and the quill.
  return `<defs><linearGradient id="white" gradientUnits="userSpaceOnUse" x1="0" y1="${n(cy - size * 0.72)}" x2="0" y2="${n(cy + size * 0.1)}"><stop offset="0" stop-color="#fff"/><stop offset=".5" stop-color="#fffdf6"/><stop offset="1" stop-color="#ffe6b8"/></linearGradient>
    ${across('vane', quill, [0, '#ff5c6d'], [0.6, '#ff7d78'], [1, '#ffb796'])}${across('rib', quill, [0, '#ffbe45'], [0.3, '#ffe08c'], [0.5, '#fff3da'])}
    <filter id="blur" x="-20%" y="-40%" width="140%" height="200%"><feGaussianBlur stdDeviation="${n(9 * s)}"/></filter><clipPath id="inside"><path d="${quill.vane}"/></clipPath></defs>
    <g opacity=".34" filter="url(#blur)">${body('#1a1250', 22 * s)}</g>${[12, 9, 6, 3].map(drop => body(deep, drop * s)).join('')}${body(rim, -1.6 * s)}${body(edge, 0)}
    ${letters('#f2ac74', '', 5 * s)}${letters('url(#white)')}${feather(edge, 13 * s)}
    <path d="${quill.vane}" fill="url(#vane)"/><g clip-path="url(#inside)"><path d="${quill.under}" fill="#d8405a" opacity=".5"/><path d="${quill.barbs}" fill="none" stroke="#fff" stroke-width="${n(1.6 * s)}" opacity=".28"/></g>
    <path d="${quill.rib}" fill="url(#rib)"/>`;
}
